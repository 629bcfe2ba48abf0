/*
 * Checks in which order loaders ask for their media, and how they retry and give up. Pictures are
 * fakes whose events the tests raise by hand. The chain of loaders outlives a test, so each test
 * settles all its loads; a pending one would hold up the queue of the next.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { soundDevice } from '../testing/soundDevice.ts';
import { AudioLoader } from './AudioLoader.ts';
import type { LoaderOptions } from './Loader.ts';
import { MediaLoader } from './MediaLoader.ts';

/** Every picture that the browser was asked for. */
let pictures: { src: string; onload(): void; onerror(): void }[];

beforeEach(() => {
  vi.useFakeTimers();
  pictures = [];
  class Picture {
    constructor() {
      // Noted when created, before it has its `src`; `asked` therefore reads the addresses later.
      pictures.push(this as never);
    }
  }
  vi.stubGlobal('Image', Picture);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const load = (url: string, options?: Partial<LoaderOptions>) =>
  new MediaLoader({ url, type: 'img', ...options });
const asked = () => pictures.map(({ src }) => src);

it('loads one after the other, and at once what the slide on screen needs', () => {
  const device = soundDevice();
  device.isSlow = true;
  const loaders = [load('a.png'), new AudioLoader({ url: 'b.mp3', type: 'audio' }), load('c.png')];
  load('now.png', { loadForView: true });
  // The first picture finds the chain free and `now.png` skips the queue, while the sound waits
  // for `a.png`.
  expect([asked(), device.requests]).toEqual([['a.png', 'now.png'], []]);
  pictures[0]?.onload();
  expect(device.requests).toEqual(['b.mp3']);
  // The learner goes where the last one is needed.
  loaders[2]?.hurry();
  expect(asked()).toEqual(['a.png', 'now.png', 'c.png']);
  device.answer('b.mp3');
  // When its turn comes, `c.png` has started already and isn't asked for again.
  for (const picture of pictures) picture.onload();
  expect(loaders.map(({ promise }) => promise.state())).toEqual(Array(3).fill('resolved'));
});

it('has a picture at once that the browser still holds', () => {
  vi.stubGlobal(
    'Image',
    class {
      /**
       * Both values together let `start` resolve at once, with no event raised.
       */
      complete = true;
      naturalWidth = 640;
    },
  );
  expect(load('known.png', { loadForView: true }).promise.state()).toBe('resolved');
});

it('asks twice for a picture that fails, and then goes on with the next', () => {
  const [lost, next] = [load('lost.png'), load('next.png')];
  pictures[0]?.onerror();
  // The pause before the second try. It empties the old element and makes a new one.
  vi.advanceTimersByTime(250);
  expect(pictures[0]?.src).toBe('');
  expect(pictures[1]?.src).toBe('lost.png');
  // A second failure is final, and the rejection lets the next in the chain start.
  pictures[1]?.onerror();
  expect(lost.promise.state()).toBe('rejected');
  expect(asked().at(-1)).toBe('next.png');
  pictures[2]?.onload();
  expect(next.promise.state()).toBe('resolved');
});

it('gives up on a load that brings nothing, and leaves out one that was stopped', () => {
  const [endless, stopped, last] = ['endless.png', 'stopped.png', 'last.png'].map((url) =>
    load(url),
  );
  // Failed before its turn: `load` finds it settled and never starts it, so the chain passes on to
  // `last.png`.
  stopped?.dfd.reject();
  // The longest silence that `DataWatch` allows by default.
  vi.advanceTimersByTime(15_000);
  expect(endless?.promise.state()).toBe('rejected');
  expect(asked()).toEqual(['endless.png', 'last.png']);
  // Frees the chain for loads that come later.
  last?.dfd.reject();
});
