/** What the plug-in is told when it loads: pairs in one text, in an order that it relies on. */

/** An app that embeds the course. */
interface HostApp {
  isBrenn?: boolean;
  LmsUpdate?: (statement: unknown) => void;
}

/** The launch query. */
var g_strQuery = location.search.slice(1);

/** These parts of the launch query are passed on, under the plug-in's own names. */
var QUERY_PARAMETERS = new Map([
  ['kelcommid', 'vCommId'],
  ['kelhostresume', 'vResumeOverride'],
  ['kelvolume', 'InitVolume'],
]);

interface PlugInOptions {
  nWidth: number;
  nHeight: number;
  /** The host page's own parameters. */
  strFlashVars: string;
  bCaptureRC: boolean;
  strWMode: string;
}

/** Gives the parameters, and the window mode in which the plug-in can take what it is to take. */
function BuildStartParameters(options: PlugInOptions): { strParameters: string; strWMode: string } {
  const { nWidth, nHeight, strFlashVars, bCaptureRC } = options;
  let { strWMode } = options;
  // First of all: Chrome's plug-in never sees the right button itself.
  if (isChrome && strWMode !== 'transparent') strWMode = 'opaque';
  const bIsCaptured = bCaptureRC && strWMode === 'window';
  if (bIsCaptured) strWMode = 'opaque';
  if (g_strQuery.includes('kelcommid') && strWMode === 'window') strWMode = 'opaque';

  const aryPairs = [
    ...(strFlashVars ? [strFlashVars] : []),
    'vHtmlContainer=true',
    `TinCan=${Boolean(g_bTinCan)}`,
    `vBrenn=${Boolean(g_oInterfaceObject?.isBrenn)}`,
    ...(bIsCaptured ? ['vCaptureRC=true'] : []),
    `vLMSPresent=${g_bLMSPresent}`,
    `vZelSupport=${Boolean(g_bZelSupport)}`,
    `vPublishWidth=${nWidth}`,
    `vPublishHeight=${nHeight}`,
    `vThemeName=${g_strThemeName}`,
    `vPreloaderColor=${g_strPreloaderColor}`,
    ...(g_bLMSPresent ? [`vResumeData=${EncodeResumeText(ReadResumeText())}`] : []),
    ...ReadLaunchQuery(),
  ];
  return { strParameters: aryPairs.join('&'), strWMode };
}

function ReadResumeText(): string {
  RetrieveStateData();
  return g_strResumeData;
}

/** The plug-in ends a value at "&" and reads "+" as a blank: a learner's answer may hold both. */
function EncodeResumeText(strText: string): string {
  return encodeURI(strText).replace(/[&+]/g, encodeURIComponent);
}

function ReadLaunchQuery(): string[] {
  return g_strQuery.split('&').flatMap((strPair) => {
    const [strKey = '', ...aryValue] = strPair.split('=');
    const strName = QUERY_PARAMETERS.get(strKey);
    return strName ? [`${strName}=${encodeURIComponent(DecodePercent(aryValue.join('=')))}`] : [];
  });
}

/** Of a value that itself holds "=", only the part before it. */
function parseFlashVars(strFlashVars: string): Map<string, string> {
  const aryPairs = strFlashVars.split('&').map((strPair) => strPair.split('='));
  return new Map(aryPairs.map(([strKey = '', strValue = '']) => [strKey, strValue]));
}

/** The parameters may name the window's property that holds the app. */
function getInterfaceObject(strFlashVars: string): HostApp {
  const oWindow = window as unknown as Record<string, HostApp | undefined>;
  const strName = parseFlashVars(strFlashVars).get('vInterfaceObject');
  return (strName && oWindow[strName]) || oWindow.vInterfaceObject || {};
}
