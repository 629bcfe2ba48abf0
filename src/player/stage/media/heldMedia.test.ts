// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { Model } from '../../base/Model.ts';
import { pubSub } from '../../base/pubSub.ts';
import { SLIDE_PATIENCE } from '../../course/slide/patience.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { Assets } from '../../media/Assets.ts';
import { captionsManager } from '../../media/captionsManager.ts';
import { videoManager } from '../../media/videoManager.ts';
import { assets, mediaAction, playAt } from '../../testing/media.ts';
import { addTo } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { type SoundDevice, soundDevice } from '../../testing/soundDevice.ts';
import { videoElements } from '../../testing/videoElements.ts';

let device: SoundDevice;
let screen: Screen;

/**
 * The order counts: the `assetId` values 0, 1 and 2 below mean the guide, the crossing and the
 * horn.
 */
const library = assets('guide.mp3', 'crossing.mp4', 'horn.mp3');
/**
 * Adds 1 each time the guide completes, so `told` also shows a guide that is over twice. The horn
 * and the film don't count.
 */
const isOver = [{ kind: 'onmediacomplete' as const, actions: [addTo('_player.told', 1)] }];
const guide = { kind: 'audio', id: 'guide', assetId: 0, events: isOver } as const;
const horn = { kind: 'audio', id: 'horn', assetId: 2 } as const;
const film = { kind: 'video', data: { videodata: { assetId: 1 } } } as const;

/** The guide and the film begin after two seconds. They may go on when the slide is over. */
async function open(duration: number) {
  videoManager.initialize({ assets: new Assets(library), firstSlideAssets: () => [1] });
  const quay = {
    id: 'quay',
    duration,
    cues: [playAt(2000, 'guide'), playAt(2000, 'crossing')],
    objects: [
      { id: 'crossing', record: film },
      { id: 'blow', on: { onpress: [mediaAction('media_play', '_parent.horn')] } },
      { id: 'watch', on: { onpress: [mediaAction('media_play', '_parent.crossing')] } },
    ],
    layers: [{ id: 'tip', record: { pauseParent: true } }],
    slide: { resume: true },
    record: { resume: true, audiolib: [guide, horn] },
  };
  screen = openScreen({
    record: { assetLib: library },
    variables: [{ kind: 'variable', name: 'told', type: 'number', value: 0 }],
    slides: [quay, { id: 'map' }, { id: 'lost' }, { id: 'far' }],
    windows: ['LightboxWnd_1', 'MessageWnd_2'],
    missing: ['lost'],
    slow: ['far'],
  });
  const source = { assets: screen.presentation.assetLib(), firstSlideAssets: () => [] };
  captionsManager.initialize(source, new Model(), windowManager);
  // No frame is played here. This only lets promises that are already settled do their work.
  await play(0);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  videoElements();
  device = soundDevice();
});
afterEach(() => {
  screen.close();
  document.body.innerHTML = '';
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Fifty rounds make a second, and each takes the sound device and the timers on by the same 20
 * milliseconds. Small steps keep slide, sound and film together; one big leap would let one run
 * ahead of the others. The wait at the end is for promises.
 */
async function play(seconds: number) {
  for (let frame = 0; frame < seconds * 50; frame += 1) {
    screen.frames.next();
    device.pass(0.02);
    vi.advanceTimersByTime(20);
  }
  await vi.advanceTimersByTimeAsync(0);
}

/** The second up to which the guide has spoken, and whether the film runs. */
const state = () => [
  ...device.playing().map((text) => Math.round(Number(text.split(' at ')[1]))),
  ...(screen.page.querySelector('video')?.paused ? [] : ['film']),
];
const close = () => pubSub.trigger(events.window.CLOSING);

/**
 * Gives back the way to end the interruption without taking it yet, so that the test can look at
 * the media in between. Twenty seconds are more than the guide has left: had it gone on, `told`
 * would have risen.
 */
const openWindow = (id: string) => async () => {
  screen.goTo('map', id);
  await play(20);
  return close;
};
/**
 * The slide asked for is slow, so the present one waits. The wait ends with a request for another
 * slide, or when the patience has run out.
 */
const askFor = (id: string, thenFor?: string) => async () => {
  screen.goTo(id);
  await play(1);
  return () => (thenFor ? screen.goTo(thenFor) : vi.advanceTimersByTime(SLIDE_PATIENCE * 1000));
};

it.each([
  ['for a lightbox', openWindow('LightboxWnd_1')],
  ['for a message', openWindow('MessageWnd_2')],
  ['until the next slide turns out to be missing', askFor('far', 'lost')],
  ['until the next slide is overdue', askFor('far')],
])('wait %s, also when the slide is over', async (_, interrupt) => {
  // After eight seconds the short slide is over and the long one still runs. In both the guide
  // began at 2 and has spoken for 6.
  for (const duration of [5000, 30_000]) {
    await open(duration);
    await play(8);
    expect(state()).toEqual([6, 'film']);
    const goOn = await interrupt();
    expect([state(), screen.variable('told')]).toEqual([[], 0]);
    goOn();
    await play(1);
    expect(state().at(-1)).toBe('film');
    expect(screen.variable('told')).toBe(0);
    await play(4);
    // The guide goes on from second 6, so its end falls between its 7th and its 11th second. Had
    // it begun anew, it would be at 5 by now and `told` still 0.
    expect(screen.variable('told')).toBe(1);
    screen.close();
  }
});

it('go on after a layer as they were before it, where the learner has paused the slide', async () => {
  await open(30_000);
  await play(4);
  screen.slide().currentTimeline().togglePlayback();
  const tip = screen.slide().slideLayers().get('tip');
  const openAndClose = async () => {
    tip?.show();
    await play(1);
    expect(state()).toEqual([]);
    tip?.hide();
    await play(0.1);
  };
  // The learner paused both before the layer came, so closing it must not start them.
  await openAndClose();
  expect(state()).toEqual([]);
  // Started by hand on a slide that stands still, these two do go on after the layer. The 3 is the
  // horn's; the guide stays silent.
  for (const id of ['blow', 'watch']) screen.press(id);
  await play(3);
  await openAndClose();
  expect(state()).toEqual([3, 'film']);
});

it('go on after a layer that opens when the slide is over', async () => {
  await open(5000);
  await play(6);
  const tip = screen.slide().slideLayers().get('tip');
  tip?.show();
  await play(1);
  // The film outlasts the finished timeline and runs on under the layer, while the guide stops at
  // 4. One second after the layer has closed it is at 5.
  expect(state()).toEqual(['film']);
  tip?.hide();
  await play(1);
  expect(state()).toEqual([5, 'film']);
});

it('are there again when the learner goes back to the present slide', async () => {
  await open(30_000);
  await play(6);
  screen.goTo('far');
  await play(1);
  expect(state()).toEqual([]);
  screen.goTo('quay');
  await play(1);
  expect(state()).toEqual([6, 'film']);
});

// The guide's cue is at 2. Sought to 14, the slide is past the guide's end; back at 5, the guide
// is 3 seconds in. At 1 the cue is still ahead, and the half second played after it doesn't reach
// it.
it.each([
  ['is over', 'speaks again, and is over once', 14, 5, [3]],
  ['has yet to begin', 'waits for its cue', 1, 1, []],
])('narration that %s on the way back %s', async (_, __, seconds, soughtTo, heard) => {
  await open(30_000);
  await play(6);
  const press = (time: number) => {
    const timeline = screen.slide().currentTimeline();
    timeline.onSeekStart();
    // `progress` takes a fraction of the slide's 30 seconds, so 14 becomes 14/30. The calls around
    // it make this a seek like the learner's, which pauses the media first and lets them go on
    // afterwards.
    timeline.progress(time / 30);
    timeline.onSeekEnd();
  };
  press(seconds);
  await play(0.5);
  // Read before leaving, so that the comparison at the end shows whether coming back has counted
  // the guide's end a second time.
  const told = screen.variable('told');
  screen.goTo('map');
  await play(1);
  screen.goTo('quay');
  await play(0.2);
  press(soughtTo);
  await play(0.3);
  expect([state().filter((place) => place !== 'film'), screen.variable('told')]).toEqual([
    heard,
    told,
  ]);
});
