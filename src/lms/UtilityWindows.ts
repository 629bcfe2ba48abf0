/** Other windows, and our own as it goes. LMSs keep their API object in a window near the course. */

/**
 * Browsers forbid much to a page that goes. This script stands in the page's head, so the mark is set
 * before the player ends the session.
 */
var blnPageIsLeaving = false;
window.addEventListener('pagehide', () => {
  blnPageIsLeaving = true;
});

/** Likeliest first; a window of another origin holds nothing for us. */
function FindInWindows(strName: string): unknown {
  for (const win of WindowsNearby()) {
    const value = ReadFromWindow(win, strName);
    if (value) return value;
  }
  return null;
}

function ReadFromWindow(win: Window, strName: string): unknown {
  try {
    return (win as unknown as Record<string, unknown>)[strName];
  } catch {
    return null;
  }
}

function* WindowsNearby(): Generator<Window> {
  yield* WindowsAbove(window);
  const winOpener: Window | null = window.top?.opener;
  if (winOpener) {
    yield winOpener;
    yield* WindowsAbove(winOpener);
  }
  yield* WindowsAround(window);
}

function* WindowsAbove(winStart: Window): Generator<Window> {
  for (let win = winStart; win.parent && win.parent !== win; win = win.parent) yield win.parent;
}

/** All that can be reached, each once: two windows can be each other's opener. */
function* WindowsAround(win: Window | null | undefined, seen = new Set()): Generator<Window> {
  if (!win || seen.has(win)) return;
  seen.add(win);
  yield win;
  yield* WindowsAround(win.parent, seen);
  yield* WindowsAround(win.opener, seen);
  for (let i = 0; i < win.length; i++) yield* WindowsAround(win[i], seen);
}
