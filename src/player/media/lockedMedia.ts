import { onGesture } from '../device/gestures.ts';
import { TINY_AUDIO } from './tinyMedia.ts';

/**
 * Whether sounds, and films with sound, need the learner's gesture first. Safari starts a film before
 * it has heard that there is sound, and stops it then. So only a sound answers this.
 */
export const isSoundRefused = (): Promise<boolean> =>
  new Audio(TINY_AUDIO).play().then(
    () => false,
    () => true,
  );

/** Milliseconds from a touch to the click that comes of it, and a little more. */
const AFTER_THE_CLICK = 350;

/** Elements that no gesture has started, and what makes those play that should by now. */
const locked = new Map<HTMLMediaElement, () => void>();

/**
 * Safari lets the page start an element with sound only when a gesture has started that very element
 * before. So the next gesture does, for a moment in which nothing is heard. Then `goOn` is called, once
 * whatever was clicked has heard of it: it may start the element, too, or stop it.
 */
export function unlockWithNextGesture(el: HTMLMediaElement, goOn: () => void): void {
  locked.set(el, goOn);
  onGesture(unlock);
}

function unlock(): void {
  for (const [el, goOn] of locked) {
    const isPlaying = !el.paused;
    el.play().catch(() => undefined);
    if (isPlaying) continue;
    el.pause();
    setTimeout(() => el.paused && goOn(), AFTER_THE_CLICK);
  }
  locked.clear();
}
