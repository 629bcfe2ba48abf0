// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { soundDevice } from '../testing/soundDevice.ts';
import { AudioClipElement } from './AudioClipElement.ts';

/** Safari: an element plays once a gesture has started that very element, and is silent before. */
function playAsSafari() {
  // Fake timers hold back what is set with `setTimeout` until `click` runs it.
  vi.useFakeTimers();
  const { prototype } = HTMLMediaElement;
  const playing = new Set<HTMLMediaElement>();
  const unlocked = new Set<HTMLMediaElement>();
  let isGesture = false;
  // Lies beyond the default start of 0, so `startPlaying` goes on to the element instead of ending
  // the clip at once.
  vi.spyOn(prototype, 'duration', 'get').mockReturnValue(10);
  vi.spyOn(prototype, 'ended', 'get').mockReturnValue(false);
  vi.spyOn(prototype, 'load').mockReturnValue();
  vi.spyOn(prototype, 'pause').mockImplementation(function (this: HTMLMediaElement) {
    playing.delete(this);
  });
  // An async body without `await` runs at once: an element that may play is in `playing` when the
  // call returns, and a refusal comes as a rejected promise.
  vi.spyOn(prototype, 'play').mockImplementation(async function (this: HTMLMediaElement) {
    if (isGesture) unlocked.add(this);
    if (!unlocked.has(this)) throw new Error('not allowed');
    playing.add(this);
  });
  return {
    heard: () => [...playing].map((el) => el.getAttribute('src')),
    // The flag is up only while the click is dispatched, so an element is unlocked only by a
    // `play` called within its handlers. The timers run after that, without a gesture.
    click() {
      isGesture = true;
      document.body.click();
      isGesture = false;
      vi.runAllTimers();
    },
  };
}

it('speaks from the first click on, also where the learner does not click again', () => {
  const safari = playAsSafari();
  AudioClipElement.initialize();
  // `load` of the element does nothing here, so the event is sent by hand. It settles `dfd`, and
  // later requests run at once.
  const load = (url: string) => {
    const clip = new AudioClipElement(url).load();
    document.querySelector(`[src="${url}"]`)?.dispatchEvent(new Event('canplaythrough'));
    return clip;
  };
  const [first, second] = [load('first.mp3'), load('second.mp3')];
  first.play();
  // Paused before the click, so the click must not make it heard.
  load('over.mp3').play().pause();
  expect(safari.heard()).toEqual([]);
  safari.click();
  expect(safari.heard()).toEqual(['first.mp3']);
  second.play();
  // Each clip is asked about before `destroy`, which silences it. No click comes in between.
  const others = Array.from({ length: 30 }, (_, index) => {
    const clip = load(`${index}.mp3`).play();
    const wasHeard = safari.heard().includes(`${index}.mp3`);
    clip.destroy();
    return wasHeard;
  });
  expect(others).not.toContain(false);
  expect(safari.heard()).toEqual(['first.mp3', 'second.mp3']);
});

it('speaks when its file comes at the second try', () => {
  playAsSafari();
  const server = Object.assign(soundDevice(), { isSlow: true });
  const clip = new AudioClipElement('busy.mp3').load().play();
  const el = document.querySelector('[src="busy.mp3"]') as HTMLAudioElement;
  vi.spyOn(el, 'error', 'get').mockReturnValue({ message: 'busy' } as MediaError);
  // Forgets the call that `create` made, so that only the second try counts.
  const load = vi.mocked(el.load).mockClear();
  el.dispatchEvent(new Event('error'));
  expect(load).not.toHaveBeenCalled();
  server.answer(el.src);
  expect(load).toHaveBeenCalledOnce();
  // `dfd` was still pending through the failure, so the `play` from the start has waited and runs
  // now.
  el.dispatchEvent(new Event('canplaythrough'));
  expect(clip.isPlaying).toBe(true);
});
