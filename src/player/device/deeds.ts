/** How each press, drop and letter ends, whether it comes from a finger, a key, a voice or a screen reader. */
const ENDS = ['pointerup', 'keyup', 'input', 'click'];

/** Calls back whenever the learner has done something on the page. Looking on is no deed. */
export function onDeed(callback: () => void): void {
  for (const end of ENDS) globalThis.addEventListener(end, callback, true);
}
