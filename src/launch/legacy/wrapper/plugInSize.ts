/** Lets a plug-in that fills the window follow its size. */

/** The plug-in follows its container in both directions. False: it only grows. */
var g_bExactFit = true;

var g_nLastWidth = 0;
var g_nLastHeight = 0;
var g_nLargestWidth = 0;
var g_nLargestHeight = 0;

/** For a host page that scrolls what no longer fits. */
function InitJSResize(): boolean {
  if (!isChrome || !g_bFillWindow) return false;
  g_bExactFit = false;
  return true;
}

function InitResizeListeners(): void {
  document.getElementById('divSwf')?.classList.add('no-scroll');
  window.addEventListener('resize', FitPlugIn);
}

function FitPlugIn(): void {
  const { clientWidth = 0, clientHeight = 0 } = document.getElementById('divSwf') ?? {};
  if (clientWidth !== g_nLastWidth || clientHeight !== g_nLastHeight) {
    CallPlugIn('UpdateSize', clientWidth, clientHeight);
  }
  const bHasGrown = clientWidth > g_nLargestWidth || clientHeight > g_nLargestHeight;
  const player = GetPlayer();
  if (player && (bHasGrown || g_bExactFit)) {
    player.style.width = `${clientWidth}px`;
    player.style.height = `${clientHeight}px`;
    g_nLargestWidth = clientWidth;
    g_nLargestHeight = clientHeight;
  }
  g_nLastWidth = clientWidth;
  g_nLastHeight = clientHeight;
}
