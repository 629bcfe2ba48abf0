/** Sizes the browser window to the course, where the browser lets a page do that. */

/** The outer size that is aimed at. */
var g_nWindowWidth = 0;
var g_nWindowHeight = 0;

var g_nSizeInterval: number | undefined;
/** Never starts anew: later series of checks end after their first. */
var g_nIntervalCount = 0;

function GetContentWidth(): number {
  return IE || Safari3 ? document.body.clientWidth : innerWidth;
}

function GetContentHeight(): number {
  return IE || Safari3 ? document.body.clientHeight : innerHeight;
}

function GetXPos(): number {
  return IE ? screenLeft : screenX;
}

function GetYPos(): number {
  return IE ? screenTop : screenY;
}

function ResizeBrowser(strSize: string): void {
  if (strSize === 'fullscreen') ResizeFullScreen();
  if (strSize === 'optimal') ResizeOptimal();
}

function ResizeFullScreen(): void {
  MoveWindow(0, 0);
  SizeWindow(screen.availWidth, screen.availHeight);
}

function ResizeOptimal(): void {
  const nWidth = Number(g_nWidth);
  const nHeight = Number(g_nHeight);
  g_nWindowWidth = nWidth + 30;
  g_nWindowHeight = nHeight + 30;
  const { availWidth, availHeight } = screen;
  if (availWidth <= g_nWindowWidth || availHeight <= g_nWindowHeight) {
    ResizeFullScreen();
    return;
  }
  if (HasPublishSize()) return;
  MoveOntoScreen();
  SizeWindow(g_nWindowWidth, g_nWindowHeight);
  setTimeout(() => {
    AddWindowFrame();
    clearInterval(g_nSizeInterval);
    g_nSizeInterval = setInterval(CheckSize, 500);
  });
}

/** With room for the browser's own bars. */
function MoveOntoScreen(): void {
  const nRight = screen.availWidth - g_nWindowWidth;
  const nBottom = screen.availHeight - g_nWindowHeight;
  const nXPos = GetXPos();
  const nYPos = GetYPos();
  const bIsTooFarRight = nXPos > nRight;
  const bIsTooLow = nYPos + 160 > nBottom;
  if (!bIsTooFarRight && !bIsTooLow) return;
  MoveWindow(
    Math.max(0, bIsTooFarRight ? nRight - 5 : nXPos),
    Math.max(0, bIsTooLow ? nBottom - 165 : nYPos),
  );
}

function HasPublishSize(): boolean {
  return GetContentWidth() === Number(g_nWidth) && GetContentHeight() === Number(g_nHeight);
}

/** What the window has around the page is known only once it has been sized. */
function AddWindowFrame(): void {
  g_nWindowWidth = Number(g_nWidth) + g_nWindowWidth - GetContentWidth();
  g_nWindowHeight = Number(g_nHeight) + g_nWindowHeight - GetContentHeight();
  SizeWindow(g_nWindowWidth, g_nWindowHeight);
}

function CheckSize(): void {
  g_nIntervalCount++;
  const bIsRight = HasPublishSize();
  if (!bIsRight) AddWindowFrame();
  if (!bIsRight || g_nIntervalCount > 4) clearInterval(g_nSizeInterval);
}

// The window around the course may belong to an LMS on another site, which lets no one touch it.

function MoveWindow(nXPos: number, nYPos: number): void {
  Attempt('Moving the window', () => window.top?.moveTo(nXPos, nYPos));
}

function SizeWindow(nWidth: number, nHeight: number): void {
  Attempt('Sizing the window', () => window.top?.resizeTo(nWidth, nHeight));
}

function ResizeSwf(nWidth: number, nHeight: number): void {
  const player = GetPlayer();
  const divSwf = document.getElementById('divSwf');
  if (!player || !divSwf) return;
  player.width = String(nWidth);
  player.height = String(nHeight);
  Object.assign(divSwf.style, { width: `${nWidth}px`, height: `${nHeight}px` });
}
