const perhapsLast = new Set<() => void>();
const beforehand = new Set<() => void>();
let isGoing = false;

// Here and now, to be heard before all others, those of the remote channels' own script included.
for (const event of ['beforeunload', 'pagehide']) listen(event, prepare, true);
listen('visibilitychange', () => document.hidden && prepare(), true);
for (const event of ['beforeunload', 'pagehide', 'pageshow']) listen(event, noteWhetherGoing, true);

/** The page goes, or is hidden and may be ended without a word. */
export const isPerhapsLastMoment = (): boolean => isGoing || globalThis.document?.hidden === true;

/** The learner looks at something else, and will most likely come back. */
export const isMerelyHidden = (): boolean => !isGoing && isPerhapsLastMoment();

/**
 * Calls back when the page is hidden or is asked whether it may go. Often it hears nothing after that:
 * the system ends hidden pages, and servers answer the next page before this one is told that it
 * goes. The learner may as well stay.
 */
export function onPerhapsLastMoment(callback: () => void): void {
  perhapsLast.add(callback);
  listen('beforeunload', callBack);
  // Before anyone on the page pauses because of it.
  listen('visibilitychange', callBackIfHidden, true);
}

/**
 * Calls back as the page goes. When its tab closes, Firefox breaks off the script that runs, and not
 * even `finally` does; but it calls the listeners that come after it. So what was broken off begins
 * again, and must count as done only once it is. `takeUp` comes before that.
 */
export function onLastMoment(callback: () => void, takeUp?: () => void): void {
  let finished: Event | undefined;
  const finish = (event: Event) => {
    try {
      callback();
    } finally {
      finished = event;
    }
  };
  listen('pagehide', finish);
  listen('pagehide', (event) => {
    if (finished === event) return;
    takeUp?.();
    finish(event);
  });
}

/**
 * Calls back when the pointer or the focus leaves the page for what lies around it, or for a page in it,
 * and when a key is about to reload it.
 */
export function onTurningAway(callback: (event: Event) => void): void {
  listen('blur', callback);
  listen('keydown', (event) => isReloadKey(event as KeyboardEvent) && callback(event), true);
  globalThis.document?.documentElement.addEventListener('mouseleave', callback);
}

/** Calls back before those who store what the learner has done, at each moment that may be the last. */
export function beforeLastMoment(callback: () => void): void {
  beforehand.add(callback);
}

/** The Back button brings a page back as it was left, but its session has ended: it starts anew. */
export function reloadOnReturn(reload = () => location.reload()): void {
  listen('pageshow', (event) => {
    if (!(event as PageTransitionEvent).persisted) return;
    // Firefox doesn't let a frame reload the page around it here and now, and where that page has sent a
    // blocking request as it went, no timer runs any more.
    requestAnimationFrame(reload);
  });
}

/** F5, or R with Ctrl or Cmd, on whichever key the learner's layout has it. */
export const isReloadKey = ({ keyCode, ctrlKey, metaKey }: KeyboardEvent): boolean =>
  keyCode === 116 || (keyCode === 82 && (ctrlKey || metaKey));

/** A course can be played without a page. */
function listen(event: string, callback: (event: Event) => void, isCapturing?: boolean): void {
  globalThis.addEventListener?.(event, callback, isCapturing);
}

function noteWhetherGoing({ type }: Event): void {
  isGoing = type !== 'pageshow';
  // The learner may stay.
  if (type === 'beforeunload') setTimeout(stay);
}

function stay(): void {
  isGoing = false;
}

function prepare(): void {
  for (const callback of beforehand) callback();
}

function callBack(): void {
  for (const callback of perhapsLast) callback();
}

function callBackIfHidden(): void {
  if (document.hidden) callBack();
}
