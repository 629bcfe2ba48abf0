/** Other windows, and our own as it goes. LMSs keep their API object in a window near the course. */

/**
 * Browsers forbid much to a page that goes. The player opens its session after this script has run, so
 * the mark is set before it ends that session.
 */
var blnPageIsLeaving = false;
window.addEventListener('pagehide', () => {
  blnPageIsLeaving = true;
});

/**
 * True within the events after which a page may never hear another: it is asked whether it may go, or
 * it is hidden, and the system may end it then. Browsers already forbid the same things as above.
 */
var blnPageMayBeLeaving = false;
window.addEventListener('beforeunload', NoteThatPageMayLeave);
document.addEventListener('visibilitychange', () => {
  if (document.hidden) NoteThatPageMayLeave();
});

function NoteThatPageMayLeave(): void {
  blnPageMayBeLeaving = true;
  setTimeout(() => {
    blnPageMayBeLeaving = false;
  });
}

/**
 * The first such property of the windows that has this member: a frame or an element of that name is a
 * property of its window too.
 */
function FindInWindows(strName: string, strMember: string, windows: Iterable<Window>): unknown {
  for (const win of windows) {
    const value = ReadFromWindow(win, strName);
    if (value && ReadFromWindow(value, strMember)) return value;
  }
  return null;
}

/** A window of another origin holds nothing for us. */
function ReadFromWindow(win: object, strName: string): unknown {
  try {
    return (win as Record<string, unknown>)[strName];
  } catch {
    return null;
  }
}

/** A window around this one still loads, or a frame beside it does. */
function AreWindowsLoading(): boolean {
  return [...WindowsUpwards(window)].slice(1).some((win) => {
    const doc = ReadFromWindow(win, 'document') as Document | null | undefined;
    return doc != null && doc.readyState !== 'complete';
  });
}

/**
 * A window around this one can be read, or some other frame or window may be one day. It cannot where
 * the course lies alone in pages of another site, which never let it look.
 */
function MayFindMoreWindows(): boolean {
  const aryAbove = [...WindowsUpwards(window)];
  return [...WindowsAround(window)].some(
    (win) => !aryAbove.includes(win) || (win !== window && ReadFromWindow(win, 'document') != null),
  );
}

function WindowHasParent(win: Window): boolean {
  return win.parent != null && win.parent !== win;
}

function WindowHasOpener(win: Window): boolean {
  return win.opener != null && win.opener !== win;
}

/** Another course runs there. An LMS that lies beyond it has its session with that one. */
function RunsOtherCourse(win: Window | null): boolean {
  if (!win || win === window) return false;
  // A web object may not be allowed to look into the course around it.
  if (win === window.parent && IsAskedFor('wo')) return true;
  const globals = ReadFromWindow(win, 'globals');
  return Boolean(globals && ReadFromWindow(globals, 'parseParams'));
}

/** Nothing but another course is left where the LMS would be. */
function IsLMSOfOtherCourse(): boolean {
  const winLast = [window, ...WindowsOfLMS()].pop() as Window;
  return RunsOtherCourse(winLast.parent) || RunsOtherCourse(winLast.opener);
}

/** The window itself, and what it lies in, up to the topmost or to another course. */
function* WindowsUpwards(win: Window): Generator<Window> {
  if (RunsOtherCourse(win)) return;
  yield win;
  if (WindowHasParent(win)) yield* WindowsUpwards(win.parent);
}

/** Where LMSs keep their object as a rule: around the course, or around the window that opened it. */
function* WindowsOfLMS(): Generator<Window> {
  const aryAround = [...WindowsUpwards(window)];
  yield* aryAround.slice(1);
  const winOpener: Window | null = aryAround.pop()?.opener;
  if (winOpener) yield* WindowsUpwards(winOpener);
}

/** Each frame in the window, followed by those in the frame. */
function* WindowsWithin(win: Window): Generator<Window> {
  for (let i = 0; i < win.length; i++) {
    const winFrame = win[i];
    if (!winFrame) continue;
    yield winFrame;
    yield* WindowsWithin(winFrame);
  }
}

/** All that can be reached. From each once: two windows can be each other's opener. */
function* WindowsAround(win: Window, seen = new Set()): Generator<Window> {
  if (seen.has(win) || RunsOtherCourse(win)) return;
  seen.add(win);
  yield win;
  if (WindowHasParent(win)) yield* WindowsAround(win.parent, seen);
  if (WindowHasOpener(win)) yield* WindowsAround(win.opener, seen);
  yield* WindowsWithin(win);
}
