import { onGesture } from '../device/gestures.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';

/** Milliseconds without a sound. */
const CLOSES_AFTER = 30_000;

let context: AudioContext | undefined;
let closeTimer: ReturnType<typeof setTimeout> | undefined;
const playing = new Set<object>();

/**
 * The one audio context of the page, in which all decoded sounds play. It holds on to the sound
 * device, so it is closed when nothing has played for a while.
 */
export const sharedContext = {
  get(): AudioContext {
    clearTimeout(closeTimer);
    context ??= create();
    return context;
  },

  markPlaying(sound: object): void {
    playing.add(sound);
  },

  unmarkPlaying(sound: object): void {
    playing.delete(sound);
    if (playing.size > 0) return;
    clearTimeout(closeTimer);
    closeTimer = setTimeout(vendorOverrides.destroyAudioContext ?? close, CLOSES_AFTER);
  },

  /** A browser holds it back until the learner has clicked, and a phone during a call. */
  wake(): void {
    if (context && context.state !== 'running') context.resume().catch(() => undefined);
  },
};

function create(): AudioContext {
  const created = new AudioContext();
  created.onstatechange = sharedContext.wake;
  onGesture(sharedContext.wake);
  return created;
}

function close(): void {
  context?.close().catch(() => undefined);
  context = undefined;
}
