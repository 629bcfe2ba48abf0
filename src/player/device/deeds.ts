import { isReloadKey } from './lastMoments.ts';

/**
 * How each press, drop and letter ends, whether it comes from a finger, a key, a voice or a screen reader.
 * But a key counts as it goes down: one that has closed a tab goes up in the next.
 */
const ENDS = ['pointerup', 'keydown', 'input', 'click'];

/** Calls back whenever the learner has done something on the page. Looking on is no deed. */
export function onDeed(callback: () => void): void {
  const heed = (event: KeyboardEvent) => {
    const { ctrlKey, altKey, metaKey } = event;
    // Other shortcuts are the browser's as a rule, and may lead to another tab.
    if (ctrlKey === altKey && !metaKey && !isReloadKey(event)) callback();
  };
  for (const end of ENDS) globalThis.addEventListener(end, heed as () => void, true);
}
