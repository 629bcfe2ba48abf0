/** Lays web pages over the plug-in. The plug-in says where, in the course's own pixels. */

interface WebObjectPosition {
  XPos: number;
  YPos: number;
  Width: number;
  Height: number;
  SlideXOffset: number;
  SlideYOffset: number;
}

interface WebObject {
  strId: string;
  /**
   * The address of the first opening. RestoreWebObjects loads this one, whatever page was shown
   * last.
   */
  strInitUrl: string;
  Div: HTMLElement;
  IFrame: HTMLIFrameElement;
  /**
   * Set by ShowWebObject and cleared by CloseWebObject. CloseAllWebObjects goes by it when it
   * notes what to open again.
   */
  Open: boolean;
  strUrl: string;
  Position: WebObjectPosition;
}

interface PageRectangle {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** By their ids, which are the author's: no object's own properties among them. */
var g_oWebObjects: Record<string, WebObject> = Object.create(null);
/** Those to open again. */
var g_arrStoredWebObjects: string[] = [];

function OpenWebObject(
  strId: string,
  strUrl: string,
  nXPos: number,
  nYPos: number,
  nWidth: number,
  nHeight: number,
  nSlideXOffset: number,
  nSlideYOffset: number,
): void {
  const webObject = g_oWebObjects[strId];
  const position = {
    XPos: nXPos,
    YPos: nYPos,
    Width: nWidth,
    Height: nHeight,
    SlideXOffset: nSlideXOffset,
    SlideYOffset: nSlideYOffset,
  };
  // A new object is appended last anyway; only one that exists has to be moved there. Where the
  // browser has no moveBefore, it keeps its place.
  if (webObject) MoveToTop(webObject.Div);
  ShowWebObject(webObject ?? CreateWebObject(strId, strUrl, position), strUrl, position);
}

/**
 * Builds the frame hidden and without an address. ShowWebObject, which OpenWebObject calls next,
 * places it, loads the page and makes it visible.
 */
function CreateWebObject(
  strId: string,
  strInitUrl: string,
  Position: WebObjectPosition,
): WebObject {
  const Div = document.createElement('div');
  Object.assign(Div.style, { position: 'absolute', visibility: 'hidden' });
  const IFrame = document.createElement('iframe');
  IFrame.id = `div${strId}`;
  Object.assign(IFrame.style, { width: '100%', height: '100%', border: '0' });
  for (const strName of ['allowTransparency', ...FULL_SCREEN_ATTRIBUTES]) {
    IFrame.setAttribute(strName, 'true');
  }
  Div.append(IFrame);
  document.getElementById('divWebObjects')?.append(Div);
  setTimeout(RepositionDivs, 100);

  const webObject = { strId, strInitUrl, Div, IFrame, Open: false, strUrl: '', Position };
  // The entry outlives closing, so a later opening under this id takes the same frame and keeps
  // strInitUrl.
  g_oWebObjects[strId] = webObject;
  return webObject;
}

var FULL_SCREEN_ATTRIBUTES = ['allowFullScreen', 'webkitallowFullScreen', 'mozallowFullScreen'];

/** Taken out and put back, the page in the frame would load anew. */
function MoveToTop(Div: HTMLElement): void {
  const parent = Div.parentElement as
    | (HTMLElement & { moveBefore?(node: Node, child: Node | null): void })
    | null;
  parent?.moveBefore?.(Div, null);
}

function ShowWebObject(webObject: WebObject, strUrl: string, position: WebObjectPosition): void {
  const { Div, IFrame } = webObject;
  // A page that is visible at the same address is only moved, so what the learner did in it
  // survives. A hidden one loads again, as CloseWebObject has put the blank page in its frame.
  const bLoads = webObject.strUrl !== strUrl || Div.style.visibility !== 'visible';
  webObject.Open = true;
  webObject.Position = position;
  PlaceWebObject(webObject);
  if (!bLoads) return;
  IFrame.src = strUrl;
  webObject.strUrl = strUrl;
  // A load puts the object back to -1, so a z-index from SetWebObjectZIndex has to be set again
  // after it.
  Object.assign(Div.style, { visibility: 'visible', zIndex: '-1' });
}

function UpdateWebObjectPosition(
  strId: string,
  XPos: number,
  YPos: number,
  Width: number,
  Height: number,
): void {
  const webObject = g_oWebObjects[strId];
  if (!webObject) return;
  Object.assign(webObject.Position, { XPos, YPos, Width, Height });
  PlaceWebObject(webObject);
}

function UpdateWebObjects(SlideXOffset: number, SlideYOffset: number): void {
  for (const { Position } of Object.values(g_oWebObjects)) {
    Object.assign(Position, { SlideXOffset, SlideYOffset });
  }
  RepositionDivs();
}

function SetWebObjectZIndex(strId: string, nZIndex: number | string): void {
  const webObject = g_oWebObjects[strId];
  if (webObject) webObject.Div.style.zIndex = String(nZIndex);
}

function CloseWebObject(strId: string): void {
  const webObject = g_oWebObjects[strId];
  if (!webObject) return;
  webObject.Div.style.visibility = 'hidden';
  // Hiding alone would leave the page running, with its sound; the blank page takes its place.
  webObject.IFrame.src = `${g_strContentFolder}/blank.html`;
  webObject.strUrl = '';
  webObject.Open = false;
}

function CloseAllWebObjects(strRemember: string): void {
  for (const { strId, Open } of Object.values(g_oWebObjects)) {
    // Open is read before CloseWebObject clears it. A second call right after this one finds
    // nothing open and adds no id twice.
    if (strRemember === 'true' && Open) g_arrStoredWebObjects.push(strId);
    CloseWebObject(strId);
  }
}

function RestoreWebObjects(): void {
  // Hands over the ids and empties the list in one go, so another restore does not open them
  // again.
  for (const strId of g_arrStoredWebObjects.splice(0)) {
    const { strInitUrl, Position } = g_oWebObjects[strId] as WebObject;
    const { XPos, YPos, Width, Height, SlideXOffset, SlideYOffset } = Position;
    OpenWebObject(strId, strInitUrl, XPos, YPos, Width, Height, SlideXOffset, SlideYOffset);
  }
}

function RepositionDivs(): void {
  Object.values(g_oWebObjects).forEach(PlaceWebObject);
}

/**
 * The keys of PageRectangle serve as CSS property names here, so renaming one would leave that
 * side unset.
 */
function PlaceWebObject({ Div, Position }: WebObject): void {
  for (const [strSide, nPixels] of Object.entries(GetDivRect(Position))) {
    Div.style.setProperty(strSide, `${nPixels}px`);
  }
}

/** Where a web object lies on the page. The course stands in the middle of the window. */
function GetDivRect({ XPos, YPos, Width, Height }: WebObjectPosition): PageRectangle {
  const nPublishWidth = Number.parseInt(String(g_nWidth), 10);
  const nPublishHeight = Number.parseInt(String(g_nHeight), 10);
  const nClientWidth = GetContentWidth();
  const nClientHeight = GetContentHeight();

  if (g_strScale === 'noscale') {
    // In a window 1000 wide, a course of 800 gets a margin of 100, and XPos 10 lies at 110. A
    // window smaller than the course would give a negative margin, which counts as 0.
    const Margin = (nRoom: number) => (g_strResizeType === 'fit' ? 0 : Math.max(0, nRoom / 2));
    const left = Margin(nClientWidth - nPublishWidth) + XPos;
    const top = Margin(nClientHeight - nPublishHeight) + YPos;
    return { left, top, width: Width, height: Height };
  }
  // The smaller ratio lets the whole course fit. For 800 by 600 in a window of 1600 by 1500 it is
  // 2, not 2.5: 150 pixels stay free above, and YPos 20 lies at 150 + 40 = 190.
  const nScale = Math.min(nClientWidth / nPublishWidth, nClientHeight / nPublishHeight);
  return {
    left: (nClientWidth - nPublishWidth * nScale) / 2 + XPos * nScale,
    top: (nClientHeight - nPublishHeight * nScale) / 2 + YPos * nScale,
    width: Math.trunc(Width * nScale),
    height: Math.trunc(Height * nScale),
  };
}
