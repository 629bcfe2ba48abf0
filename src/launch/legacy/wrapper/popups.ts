/** Opens the browser windows that the plug-in asks for: web pages, plug-in files and videos. */

/** The latest plug-in or video window: there is one at a time. */
var g_wndSwf: Window | null = null;
/** The latest window of any kind. */
var g_wndLast: Window | null = null;

/**
 * Empty until OpenSwfWindow fills it. The sizes here are those limited to the screen, whereas the
 * query of the opened page carries the sizes as the plug-in gave them.
 */
var g_oSwfInfo = {} as {
  strContentFolder: string;
  strFileName: string;
  nWidth: number;
  nHeight: number;
};

/** "1" for "true" in any case, "0" for the rest. */
function Switch(strValue: string): string {
  return strValue.toLowerCase() === 'true' ? '1' : '0';
}

/** Chrome has no menu bar to show. */
function MenuBarSwitch(strMenuBar: string): string {
  return isChrome ? '0' : Switch(strMenuBar);
}

/**
 * Pairs keep the order in which the caller wrote them: { width: 400, toolbar: '0' } becomes
 * "width=400, toolbar=0".
 */
function WriteFeatures(features: Record<string, number | string>): string {
  return Object.entries(features)
    .map(([strName, value]) => `${strName}=${value}`)
    .join(', ');
}

/** No window is larger than the screen. */
function LimitToScreen(strWidth: string, strHeight: string): { width: number; height: number } {
  // Text that does not start with a number counts as 0, and a unit after the number is dropped. On
  // a screen with 1920 available pixels, "800px" gives 800, "5000" gives 1920 and "" gives 0.
  return {
    width: Math.min(Number.parseInt(strWidth, 10) || 0, screen.availWidth),
    height: Math.min(Number.parseInt(strHeight, 10) || 0, screen.availHeight),
  };
}

function OpenUrl(
  strUrl: string,
  strWindow: string,
  strWindowSize: string,
  strWidth: string,
  strHeight: string,
  strUseDefaultControls: string,
  _strStatus: string,
  strToolBar: string,
  strLocationBar: string,
  strMenuBar: string,
  strScrollBars: string,
  strResizable: string,
): void {
  // The plug-in writes the "?" of an address this way.
  const strAddress = ReplaceAll(strUrl, '%25', '?');
  const strSize = strWindowSize.toLowerCase();
  // Here the browser decides on size and bars: no feature text is passed, and the remaining
  // arguments have no effect.
  if (strSize === 'default' || Switch(strUseDefaultControls) === '1') {
    g_wndLast = window.open(strAddress, strWindow);
    return;
  }
  const { availWidth: width, availHeight: height } = screen;
  // Only a full-screen window is given a position. For the others left and top are missing from
  // the features, which leaves the place to the browser.
  const place =
    strSize === 'fullscreen'
      ? { left: 0, top: 0, width, height }
      : LimitToScreen(strWidth, strHeight);
  const strFeatures = WriteFeatures({
    ...place,
    toolbar: Switch(strToolBar),
    scrollbars: Switch(strScrollBars),
    resizable: Switch(strResizable),
    menubar: MenuBarSwitch(strMenuBar),
    location: Switch(strLocationBar),
  });
  g_wndLast = window.open(strAddress, strWindow, strFeatures);
}

/** The window always has all its bars. */
function OpenSwfWindow(strFileName: string, strWidth: string, strHeight: string): void {
  const size = LimitToScreen(strWidth, strHeight);
  // Read once, so that the stored info and the query name the same folder.
  const strContentFolder = g_strContentFolder;
  g_oSwfInfo = { strContentFolder, strFileName, nWidth: size.width, nHeight: size.height };
  const strQuery = `path=${strContentFolder}&file=${strFileName}&w=${strWidth}&h=${strHeight}`;
  const strFeatures = WriteFeatures({
    ...size,
    status: 1,
    toolbar: 1,
    location: 1,
    menubar: 1,
    scrollbars: 1,
    resizable: 1,
  });
  OpenContentPage(`swf.html?${strQuery}`, 'SwfWnd', strFeatures);
}

function OpenVideo(
  strUrl: string,
  strWindowWidth: string,
  strWindowHeight: string,
  strVideoWidth: string,
  strVideoHeight: string,
  strDuration: string,
  strPlaybar: string,
  strVolume: string,
  strAutoPlay: string,
  strStatus: string,
  strToolBar: string,
  _strLocationBar: string,
  strMenuBar: string,
  strScrollBars: string,
  strResizable: string,
  strType: string,
  strASVersion: string,
): void {
  // These names are the ones VideoPlayer.html receives in its query. The window size is passed on
  // as it came, and only the features below use the limited one.
  const query = {
    exUrl: strUrl,
    exWndWidth: strWindowWidth,
    exWndHeight: strWindowHeight,
    exWidth: strVideoWidth,
    exHeight: strVideoHeight,
    exDuration: strDuration,
    exPlaybar: strPlaybar,
    exVolume: strVolume,
    exAutoPlay: strAutoPlay,
    exType: strType,
    exASVersion: strASVersion,
  };
  const strQuery = Object.entries(query)
    .map(([strName, strValue]) => `${strName}=${strValue}`)
    .join('&');
  const { width, height } = LimitToScreen(strWindowWidth, strWindowHeight);
  // Centres the window over the page, not over the screen: with the browser at 100, a page 1200
  // wide and a video window 400 wide, left is 100 + (1200 - 400) / 2 = 500.
  const left = screenX + (innerWidth - width) / 2;
  const top = screenY + (innerHeight - height) / 2;
  // The position is given under both pairs of names, left with screenX and top with screenY, and
  // each pair must hold the same value.
  const strFeatures = WriteFeatures({
    width,
    height,
    status: Switch(strStatus),
    toolbar: Switch(strToolBar),
    menubar: MenuBarSwitch(strMenuBar),
    scrollbars: Switch(strScrollBars),
    resizable: Switch(strResizable),
    left,
    screenX: left,
    top,
    screenY: top,
  });
  OpenContentPage(`VideoPlayer.html?${strQuery}`, 'Video', strFeatures);
}

function OpenContentPage(strPage: string, strWindow: string, strFeatures: string): void {
  // Plug-in files and videos use different window names, so opening one would not replace the
  // other. Closing the former window first is what keeps it to one at a time.
  Attempt('Closing the last window', () => g_wndSwf?.close());
  const strAddress = `${GetBasePath()}${g_strContentFolder}/${strPage}`;
  g_wndSwf = window.open(strAddress, strWindow, strFeatures);
  // Both variables become null when the browser blocks the window. OpenUrl sets only g_wndLast, so
  // a web page it opens is not closed here.
  g_wndLast = g_wndSwf;
}

/** The folder of the page, with its slash. */
function GetBasePath(): string {
  const strPage = location.href.replace(/(.)#.*$/, '$1');
  const nEnd = Math.max(strPage.lastIndexOf('/'), strPage.lastIndexOf('\\'));
  return nEnd < 0 ? strPage : strPage.slice(0, nEnd + 1);
}

function ReplaceAll(strText: string, strPart: string, strReplacement: string): string {
  // Both texts are taken literally, with no pattern characters to escape, and every occurrence is
  // replaced: "a%25b%25c" becomes "a?b?c".
  return strText.split(strPart).join(strReplacement);
}
