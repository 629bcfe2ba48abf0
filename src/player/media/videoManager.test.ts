// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Assets } from './Assets.ts';
import { type VideoHolder, videoManager } from './videoManager.ts';

let isRefused: boolean;
let starts: HTMLVideoElement[];

beforeEach(() => {
  isRefused = false;
  starts = [];
  const { prototype } = HTMLMediaElement;
  // An ordinary function, so that `this` is the element played. Being async, it turns the throw
  // into a rejected promise, as a browser does when it refuses.
  vi.spyOn(prototype, 'play').mockImplementation(async function (this: HTMLVideoElement) {
    starts.push(this);
    if (isRefused) throw new Error('not allowed');
  } as never);
  vi.spyOn(prototype, 'load').mockImplementation(() => {});
});
afterEach(() => {
  // Ends the waiting for it.
  document.body.click();
  document.body.innerHTML = '';
  vi.restoreAllMocks();
});

const course = (...urls: string[]) => ({
  assets: new Assets(urls.map((url, id) => ({ id, url }))),
  firstSlideAssets: () => [0],
});
const pen = () => [...document.querySelectorAll('#video-pen video')];
/**
 * A timer fires after the promise callbacks already queued, so refusals have been dealt with by
 * then.
 */
const settled = () => new Promise((done) => setTimeout(done));

function player(isPaused = false) {
  const held: HTMLVideoElement[] = [];
  const holder: VideoHolder = {
    isPaused,
    ended: () => false,
    // Gives up the element, so an empty `held` shows that it was taken away.
    retrieveVideo: () => held.pop() as HTMLVideoElement,
  };
  const request = (isForced?: boolean) =>
    void videoManager.requestVideoEl(holder, isForced).done((video) => held.push(video));
  return { holder, held, request };
}

it('asks for a tap only when the first slide has a video and the browser refuses', async () => {
  isRefused = true;
  const answers: boolean[] = [];
  // No video gives a count of 0 and so no tap. In the second course the video isn't on the first
  // slide, whose only asset is id 0. Only the third asks whether the browser refuses.
  for (const media of [course('a.png'), course('a.png', 'b.mp4'), course('a.mp4')]) {
    videoManager.initialize(media).done((needsTap) => answers.push(needsTap));
    await settled();
  }
  expect(answers).toEqual([false, false, true]);
});

it('starts refused elements with the first click, and leaves alone what plays by then', async () => {
  isRefused = true;
  videoManager.initialize(course('a.mp4', 'b.mp4', 'c.mp4'));
  const [playing, resting] = [player(), player(true)];
  playing.request();
  resting.request();
  await settled();
  // Pausing takes an element out of `starts`, so what is left there is what still plays, not all
  // that was ever started.
  vi.spyOn(HTMLMediaElement.prototype, 'pause').mockImplementation(function (this: unknown) {
    starts = starts.filter((el) => el !== this);
  });
  const loads = vi.mocked(HTMLMediaElement.prototype.load).mockClear();
  isRefused = false;
  starts = [];
  vi.useFakeTimers();
  document.body.click();
  document.body.click();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(starts).toEqual(playing.held);
  // The learner is on the way to the next slide, and an element takes its time to load.
  expect(loads).not.toHaveBeenCalled();
});

it('lends each element once, and takes the next from whoever rests longest', () => {
  videoManager.initialize(course('a.mp4', 'b.mp4'));
  const [first, second, third, late] = [player(true), player(true), player(), player()];
  first.request();
  second.request();
  expect(pen()).toHaveLength(0);
  // The pen is empty and both holders rest, so force takes the element of `first`, the older one.
  third.request(true);
  expect([first, second, third].map(({ held }) => held.length)).toEqual([0, 1, 1]);

  late.request();
  first.request();
  videoManager.withdraw(late.holder);
  // `late` was ahead in the line but has withdrawn, so the element put back goes to `first`.
  videoManager.putVideoInPen(second.held.pop() as HTMLVideoElement, second.holder);
  expect([first, late].map(({ held }) => held.length)).toEqual([1, 0]);
});

it('leaves a film alone that plays, as long as an element of another one will do', () => {
  videoManager.initialize(course('a.mp4', 'b.mp4'));
  const [playing, resting, next] = [player(), player(true), player()];
  playing.request();
  resting.request();
  // `playing` has held its element longer but isn't at rest, so the search passes over it to
  // `resting`.
  next.request(true);
  expect([playing, resting, next].map(({ held }) => held.length)).toEqual([1, 0, 1]);
});
