// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Assets } from '../../media/Assets.ts';
import { videoManager } from '../../media/videoManager.ts';
import { assets } from '../../testing/media.ts';
import { outsideClock } from '../../testing/outsideClock.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { videoElements } from '../../testing/videoElements.ts';
import { render } from '../../view/view.ts';
import { PresenterVideoView } from './PresenterVideoView.tsx';

let screen: Screen;
let panel: HTMLElement;
/**
 * The position is the asset id: leila is 0 and anna is 1.
 */
const library = assets('leila.mp4', 'anna.mp4');

beforeEach(async () => {
  videoElements();
  // The first film is named as the one to load ahead, so a presenter may be given a player that
  // already holds it.
  videoManager.initialize({ assets: new Assets(library), firstSlideAssets: () => [0] });
  screen = openScreen({ record: { assetLib: library }, slides: [{ id: 'a', duration: 20_000 }] });
  panel = document.body.appendChild(document.createElement('div'));
});
afterEach(() => {
  // The view goes first, while the pen still exists to take its player back.
  render(null, panel);
  screen.close();
  document.body.innerHTML = '';
  vi.restoreAllMocks();
});

/**
 * Lets pending promises run before the test goes on, since a player may be handed over later than
 * the render.
 */
const settled = () => new Promise((done) => setTimeout(done));
const video = () => panel.querySelector('video') as HTMLVideoElement;
/**
 * Counts the players at rest. There are two, so 1 means that the presenter has one.
 */
const pen = () => document.querySelectorAll('#video-pen video').length;

async function present(assetId: number) {
  // Rendering into the same panel again updates the mounted view, so a second call tests the
  // change from one presenter to the next.
  render(<PresenterVideoView video={{ assetId }} />, panel);
  await settled();
}

it('speaks in step with the slide, and is as loud as the learner wants it', async () => {
  await present(0);
  const timeline = screen.slide().currentTimeline();
  expect([video().paused, video().volume, pen()]).toEqual([false, 0.8, 1]);
  timeline.seek(7500);
  timeline.pause();
  pubSub.trigger(events.volume.TOGGLE);
  expect([video().paused, video().volume, video().currentTime]).toEqual([true, 0, 7.5]);
  timeline.play();
  expect(video().paused).toBe(false);
  pubSub.trigger(events.volume.TOGGLE);

  // A short one does not begin again in the middle of the slide.
  video().pause();
  // At ten seconds the film counts as ended, and the view does not restart an ended film when the
  // timeline plays.
  video().currentTime = 10;
  timeline.play();
  expect(video().paused).toBe(true);
});

it('speaks on beside the slide when it had to load again', async () => {
  await present(0);
  const timeline = screen.slide().currentTimeline();
  // Imitates a load that starts over: the film is stopped and back at its beginning until
  // loadeddata lets the view put it at the slide's time. It plays on only if the timeline does.
  const loadAgain = () => {
    video().pause();
    video().load();
    video().dispatchEvent(new Event('loadeddata'));
  };
  timeline.seek(7500);
  loadAgain();
  expect([video().paused, Math.floor(video().currentTime)]).toEqual([false, 7]);
  timeline.pause();
  loadAgain();
  expect([video().paused, Math.floor(video().currentTime)]).toEqual([true, 7]);
});

it('begins with its first word, however late, and where the slide has come back', async () => {
  const kept = { resume: true };
  const talk = { id: 'talk', duration: 20_000, slide: kept, record: kept };
  screen.close();
  screen = openScreen({ record: { assetLib: library }, slides: [{ id: 'a' }, talk] });
  pubSub.on(events.window.MAIN_CHANGED, () =>
    render(<PresenterVideoView video={{ assetId: 0 }} />, panel),
  );
  const hearSlowly = async () => {
    screen.goTo('talk');
    // The slide runs for three seconds before the video gets its turn to start. On the first visit
    // it still begins at 0; on the second the slide resumes at 3 s, and so does the video.
    screen.frames.play(3000);
    await settled();
    return Math.round(video().currentTime);
  };
  expect(await hearSlowly()).toBe(0);
  screen.goTo('a');
  expect(await hearSlowly()).toBe(3);
});

it('moves only with the frames of a program that films the course', async () => {
  // Registered before the clock starts, so it is ended even when an expectation fails.
  onTestFinished(outsideClock.end);
  outsideClock.start();
  await present(0);
  expect(video().paused).toBe(true);
  // The slide may have moved while the video was being fetched, so its time is measured and the
  // three seconds are added to it.
  const before = screen.slide().currentTimeline().elapsedTime();
  outsideClock.pass(3);
  expect(video().currentTime).toBeCloseTo(before / 1000 + 3);
});

it('can be heard when a film that was muted had its player before', async () => {
  // Mutes every resting player, because it is not known here which one the presenter gets.
  for (const el of document.querySelectorAll<HTMLVideoElement>('#video-pen video')) el.muted = true;
  await present(0);
  expect(video().muted).toBe(false);
});

it('begins anew with the next presenter, and gives its player back at the end', async () => {
  await present(0);
  screen.slide().currentTimeline().seek(5000);
  // The first player goes back and one is taken out, so the pen still holds 1. The earlier seek to
  // 5 s belongs to the former video, and the new one begins at 0.
  await present(1);
  expect([video().src, video().currentTime, pen()]).toEqual([
    expect.stringContaining('anna'),
    0,
    1,
  ]);
  render(null, panel);
  expect(pen()).toBe(2);
});
