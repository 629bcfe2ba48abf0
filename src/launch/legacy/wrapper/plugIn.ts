/** Places the plug-in in the host page, and speaks to it. */

type PlugIn = HTMLObjectElement & Record<string, unknown>;

/**
 * Null only until WriteSwfObject runs. After that an empty object stands for "no app", so readers
 * test for isBrenn or LmsUpdate, not for null.
 */
var g_oInterfaceObject: HostApp | null = null;

/** Where the plug-in was placed: in an element, or in the page itself. */
var g_bElement = false;
var g_oContainer: HTMLElement | null = null;
var g_bFillWindow = false;

function WriteSwfObject(
  strSwfFile: string,
  nWidth: number,
  nHeight: number,
  strScale: string,
  strAlign: string,
  strQuality: string,
  strBgColor: string,
  bCaptureRC: boolean,
  strWMode: string,
  strFlashVars = '',
  targetElement: HTMLElement | null = null,
  bFillWindow = false,
): void {
  // Has to come before the parameters are built, because BuildStartParameters reads isBrenn from
  // this object for the vBrenn pair.
  g_oInterfaceObject = getInterfaceObject(strFlashVars);
  // The window mode may come back changed, for example "window" as "opaque" in Chrome, so the
  // plug-in below gets start.strWMode and not the argument.
  const start = BuildStartParameters({ nWidth, nHeight, strFlashVars, bCaptureRC, strWMode });
  const bFits = g_strResizeType === 'fit';
  const aryPlace = bFits ? ['100%', '100%'] : [`${nWidth}px`, `${nHeight}px`];
  const divSwf = PlaceBlock(aryPlace, targetElement, bFillWindow);

  // In this case the plug-in starts with the block's measured pixels, and FitPlugIn adjusts it on
  // each resize. The measuring works only because PlaceBlock has already put the block into the
  // page.
  const bFollowsWindow = isChrome && bFillWindow && bFits && strScale === 'noscale';
  // The size attributes take bare numbers or percentages: "800px" becomes "800", while "100%"
  // passes unchanged.
  const arySize = bFollowsWindow
    ? [`${divSwf.clientWidth}`, `${divSwf.clientHeight}`]
    : aryPlace.map((strSize) => strSize.replace('px', ''));
  divSwf.append(
    CreatePlugIn(strSwfFile, arySize, strAlign, {
      movie: strSwfFile,
      scale: strScale,
      quality: strQuality,
      name: 'player',
      allowFullScreen: 'true',
      bgcolor: strBgColor,
      flashvars: start.strParameters,
      wmode: start.strWMode,
      allowScriptAccess: 'always',
    }),
  );
  if (bFollowsWindow) InitResizeListeners();
  if (bCaptureRC) AddRightClickListener();
  // Runs once, half a second later. SetPlayerFocus looks the element up again then, and does
  // nothing if it has gone.
  setTimeout(SetPlayerFocus, 500);
  document.addEventListener('visibilitychange', UpdateVisibility);
}

function PlaceBlock(
  [strWidth = '', strHeight = '']: string[],
  targetElement: HTMLElement | null,
  bFillWindow: boolean,
): HTMLElement {
  const divSwf = document.createElement('div');
  divSwf.id = 'divSwf';
  divSwf.setAttribute('role', 'application');
  divSwf.style.width = strWidth;
  divSwf.style.height = strHeight;
  g_bElement = targetElement !== null;
  g_oContainer = targetElement;
  // Without a target element the plug-in counts as filling the window, whatever the caller passed.
  // InitJSResize relies on this value.
  g_bFillWindow = targetElement === null || bFillWindow;
  (targetElement ?? document.body).append(divSwf);
  return divSwf;
}

function CreatePlugIn(
  strSwfFile: string,
  [strWidth = '', strHeight = '']: string[],
  strAlign: string,
  parameters: Record<string, string>,
): HTMLObjectElement {
  const player = document.createElement('object');
  player.id = 'player';
  player.type = 'application/x-shockwave-flash';
  player.data = strSwfFile;
  player.width = strWidth;
  player.height = strHeight;
  player.align = strAlign;
  // The parameters are children of the object element, and all are in place before the caller
  // appends it to the page.
  for (const [strName, strValue] of Object.entries(parameters)) {
    const param = document.createElement('param');
    param.setAttribute('name', strName);
    param.setAttribute('value', strValue);
    player.append(param);
  }
  return player;
}

function GetPlayer(): PlugIn | null {
  return document.getElementById('player') as PlugIn | null;
}

/** A plug-in that is not ready yet, or lacks the function, answers nothing. */
function CallPlugIn(strName: string, ...args: unknown[]): unknown {
  const player = GetPlayer();
  const Operation = player?.[strName];
  if (typeof Operation !== 'function') return undefined;
  return Attempt(strName, () => Operation.apply(player, args));
}

function SetPlayerFocus(): void {
  const player = GetPlayer();
  if (!player) return;
  player.tabIndex = 1;
  player.focus();
}

function UpdateVisibility(): void {
  CallPlugIn(document.hidden ? 'TriggerPause' : 'TriggerPlay');
}
