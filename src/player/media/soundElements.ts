import { sleepWithDevice } from './deviceSleep.ts';
import { unlockWithNextGesture } from './lockedMedia.ts';

/** More than the sounds of a slide and of the one after it. */
const AT_FIRST = 12;

const spare: HTMLAudioElement[] = [];
/** What should sound, and what starts it again. */
const started = new WeakMap<HTMLAudioElement, () => void>();

/**
 * Audio elements for sounds that play one at a time in each. They are there before the learner's
 * first gesture, which unlocks them for all that comes by itself later on, and they serve again and
 * again.
 */
export const soundElements = {
  initialize(): void {
    while (spare.length < AT_FIRST) spare.push(make());
  },

  take: (): HTMLAudioElement => spare.pop() ?? make(),

  /** A refused start is only silent: the slide goes on, and the next gesture starts it again. */
  start(el: HTMLAudioElement, again: () => void): void {
    started.set(el, again);
    el.play().catch(() => undefined);
  },

  stop(el: HTMLAudioElement): void {
    started.delete(el);
    el.pause();
  },

  giveBack(el: HTMLAudioElement): void {
    soundElements.stop(el);
    el.remove();
    el.removeAttribute('src');
    el.load();
    spare.push(el);
  },
};

function make(): HTMLAudioElement {
  const el = new Audio();
  sleepWithDevice(el);
  unlockWithNextGesture(el, () => el.ended || started.get(el)?.());
  return el;
}
