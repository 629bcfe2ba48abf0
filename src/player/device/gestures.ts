/** What browsers take for a sign that somebody wants to hear something. */
const GESTURES = ['touchend', 'click', 'keydown'];

const callbacks = new Set<() => void>();

/** Calls back at each gesture that lets the page sound, before the course acts on it. */
export function onGesture(callback: () => void): void {
  if (callbacks.size === 0) {
    for (const gesture of GESTURES) globalThis.addEventListener?.(gesture, callBack, true);
  }
  callbacks.add(callback);
}

function callBack(): void {
  // Escape or a swipe are none.
  if (navigator.userActivation?.isActive === false) return;
  for (const callback of callbacks) callback();
}
