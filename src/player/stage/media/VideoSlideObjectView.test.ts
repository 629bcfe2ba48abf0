// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, TimelineCue } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Assets } from '../../media/Assets.ts';
import { videoManager } from '../../media/videoManager.ts';
import { assets, mediaAction, playAt } from '../../testing/media.ts';
import { outsideClock } from '../../testing/outsideClock.ts';
import {
  hideLayer,
  type SlideSketch,
  setVariable,
  show,
  showLayer,
} from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { type SoundDevice, soundDevice } from '../../testing/soundDevice.ts';
import { playTo, videoElements } from '../../testing/videoElements.ts';
import { waysBack } from '../../testing/waysBack.ts';
import type { BaseView } from '../../view/BaseView.ts';

/**
 * Each test opens its own screen, and afterEach closes whichever was assigned last. The helpers
 * below read this variable when they are called, so they follow a screen that is replaced in the
 * middle of a test.
 */
let screen: Screen;
let server: SoundDevice;

/**
 * The end of a film is read from the variable "story": when "crossing" completes, it holds
 * "crossing is over". An empty story therefore shows that no end has been told yet.
 */
const film = (id: string, assetId: number) => ({
  id,
  on: { onmediacomplete: [setVariable('_player.story', `${id} is over`)] },
  record: { kind: 'video', showcontrols: true, data: { videodata: { assetId } } } as const,
});

/** It starts by itself when it is shown: at six seconds, or when a button does so before. */
const beacon = { id: 'beacon', record: { ...film('beacon', 1).record, autoplay: true } as const };

/**
 * The target is looked up beside the button itself, through its parent, so the same helper serves
 * a slide and a layer.
 */
const button = (id: string, kind: Parameters<typeof mediaAction>[0], target: string) => ({
  id,
  on: { onpress: [mediaAction(kind, `_parent.${target}`)] },
});

/**
 * The position is in milliseconds: 8000 takes the film to 8 seconds.
 */
const skip: ActionRecord = {
  kind: 'media_seek',
  position: 8000,
  objRef: { type: 'string', value: '_parent.crossing' },
};

/** The first film begins by a cue at three seconds, the second one by a button. */
async function open(poolSize: number) {
  // The course knows both films, but the pool is set up with only the first poolSize of them. With
  // 1, the two films have to share a single element, which the tests about borrowing rely on.
  const library = assets('crossing.mp4', 'lamp.mp4');
  videoManager.initialize({
    assets: new Assets(library.slice(0, poolSize)),
    firstSlideAssets: () => [0],
  });
  await settled();
  screen = openScreen({
    record: { assetLib: library },
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
    windows: ['LightboxWnd'],
    slides: [
      {
        id: 'harbour',
        duration: 30_000,
        cues: [playAt(3000, 'crossing')],
        objects: [
          film('crossing', 0),
          film('lamp', 1),
          button('pause', 'media_pause', 'crossing'),
          button('play', 'media_play', 'crossing'),
          button('light', 'media_play', 'lamp'),
          { id: 'skip', on: { onpress: [skip] } },
        ],
      },
      { id: 'sea' },
      {
        id: 'cape',
        duration: 30_000,
        cues: [{ time: 6000, actions: [show('beacon')] }],
        objects: [
          { ...beacon, isShown: false },
          { id: 'reveal', on: { onpress: [show('_parent.beacon')] } },
        ],
      },
    ],
  });
  await settled();
}

// The media elements have to be replaced before a screen opens, since refuseToPlay and the spies
// of single tests build on what is installed here. The server is slow so that breakDown can decide
// when its answer comes and what it is.
beforeEach(() => {
  videoElements();
  server = Object.assign(soundDevice(), { isSlow: true });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
// The screen closes while its elements are still in the page; only then is the body emptied. Some
// tests put spies on the prototype of all media elements or hold the date still, and either would
// reach into the next test if it weren't restored.
afterEach(() => {
  outsideClock.end();
  screen.close();
  document.body.innerHTML = '';
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * A timeout runs after the promise callbacks already queued, so a borrowed element has been handed
 * over and a refused play has been reported by then. Tests that fake the time fake only Date, or
 * this would never resolve.
 */
const settled = () => new Promise((done) => setTimeout(done));
/**
 * Asked anew each time, because goTo and a fresh screen bring another slide with another timeline.
 */
const timeline = () => screen.slide().currentTimeline();
const objectOf = (id: string) => screen.page.querySelector(`[data-model-id="${id}"]`) as Element;
/**
 * It finds an element only while the object holds one. A player that had to give its element up
 * has a canvas at most, and state() would then throw.
 */
const videoOf = (id: string) => objectOf(id).querySelector('video') as HTMLVideoElement;

/** "plays at 2", "rests at 0" */
const state = (id: string) => {
  // This reads the element and not the player's own state, so a film that has ended also "rests".
  // The element's time moves only when a test or the player sets it, which is why a playing film
  // can stay at 0.
  const { paused, currentTime } = videoOf(id);
  return `${paused ? 'rests' : 'plays'} at ${currentTime}`;
};

// The film's place is the slide's time less the cue's: at 5000 ms, with the cue at 3000, it is at
// 2 seconds. Before the cue it is back at 0 and rests.
it('goes with the timeline that has started it', async () => {
  await open(2);
  expect(state('crossing')).toBe('rests at 0');
  screen.frames.play(3100);
  expect(state('crossing')).toBe('plays at 0');
  timeline().seek(5000);
  expect(state('crossing')).toBe('plays at 2');
  timeline().pause();
  expect(state('crossing')).toBe('rests at 2');
  timeline().seek(6000);
  expect(state('crossing')).toBe('rests at 3');
  timeline().play();
  expect(state('crossing')).toBe('plays at 3');
  timeline().seek(2000);
  expect(state('crossing')).toBe('rests at 0');
  // From 2000 this leads to 3100, past the cue once more, so the film starts again.
  screen.frames.play(1100);
  expect(state('crossing')).toBe('plays at 0');
  // A pause by the button outlasts the slide's own: when the timeline goes on, it must not wake a
  // film that was stopped separately.
  screen.press('pause');
  timeline().pause();
  timeline().play();
  expect(state('crossing')).toBe('rests at 0');
});

it('takes the slide along when the browser has frozen, not when it is sought', async () => {
  await open(2);
  screen.frames.play(3100);
  playTo(videoOf('crossing'), 0.1);
  screen.frames.next(1000);
  playTo(videoOf('crossing'), 1.1);
  screen.frames.next();
  // The film is 1.1 seconds past its cue at 3000, which puts the slide at 4100, and the frame adds
  // its 20 ms.
  expect(timeline().elapsedTime()).toBe(4120);
  screen.press('skip');
  playTo(videoOf('crossing'), 8);
  screen.frames.next();
  // Just one more frame. Had the slide followed the film to 8 seconds, it would be at about 11
  // 000.
  expect(timeline().elapsedTime()).toBe(4140);
});

it.each([
  ['goes on where it was, as its slide does, when the device has slept', 0, 'plays at 2', 5000],
  ['takes its slide along when the browser was only busy', 200, 'plays at 10', 13_000],
])('%s', async (_, framesShown, place, slideTime) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await open(2);
  screen.frames.play(5000);
  await settled();
  const film = videoOf('crossing');
  playTo(film, 2);
  // The clock and the film both leap by 8 seconds, from 2 to 10, so these two alone can't tell
  // sleep from a busy browser. The number of frames shown decides: with none the film returns to 2
  // and the slide stays at 5000; with 200 the slide moves to 3000 + 10 000.
  vi.setSystemTime(Date.now() + 8000);
  film.getVideoPlaybackQuality = () => ({ totalVideoFrames: framesShown }) as never;
  film.currentTime = 10;
  film.dispatchEvent(new Event('timeupdate'));
  screen.frames.next();
  expect([state('crossing'), timeline().elapsedTime()]).toEqual([place, slideTime + 20]);
});

it('goes on where it was sought, however long that place takes to come', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await open(2);
  screen.frames.play(5000);
  await settled();
  const film = videoOf('crossing');
  playTo(film, 2);
  film.currentTime = 8;
  // This event comes before the clock moves on, so the 8 seconds count as waiting for the new
  // place. Without that distinction the film would be sent back to 2, as after a sleep.
  film.dispatchEvent(new Event('seeking'));
  vi.setSystemTime(Date.now() + 8000);
  for (const name of ['timeupdate', 'seeked']) film.dispatchEvent(new Event(name));
  expect(state('crossing')).toBe('plays at 8');
});

it('waits while the learner is in another tab, whatever its slide does', async () => {
  await open(2);
  screen.frames.play(4000);
  timeline().pause();
  playButton().click();
  screen.goTo('sea', 'LightboxWnd');
  pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
  // A closing window normally lets the film beneath go on. Here it closes while the tab is hidden,
  // so the film has to wait for the tab as well.
  pubSub.trigger(events.window.CLOSING);
  expect(state('crossing')).toBe('rests at 0');
  pubSub.trigger(events.detection.VISIBILITY_SHOWN);
  expect(state('crossing')).toBe('plays at 0');
});

/** Only a click lets the film play. */
function refuseToPlay(): () => void {
  // The play method is already a mock, and its behaviour is kept so that the returned function can
  // put it back. The name NotAllowedError matters: by it the player tells a refusal from other
  // failures and calls onRefused.
  const play = vi.mocked(HTMLMediaElement.prototype.play);
  const allowed = play.getMockImplementation() as typeof play;
  play.mockRejectedValue(new DOMException('click first', 'NotAllowedError'));
  return () => play.mockImplementation(allowed);
}

const playButton = () => objectOf('crossing').querySelector('button') as HTMLButtonElement;
/**
 * The markup inside the button is its icon, which changes with isPlaying. Comparing it with an
 * earlier copy spares the test from knowing how either icon is drawn.
 */
const pictogram = () => playButton().innerHTML;

it.each([
  ['on its own button', () => playButton().click()],
  // As the pool does with every film, whatever the learner has clicked.
  ['anywhere', () => videoOf('crossing').play()],
])('begins where its slide is with the first click %s', async (_, click) => {
  await open(2);
  const allow = refuseToPlay();
  // Taken before the cue, while the play icon is shown. After the refusal the button has to show
  // it again, although the slide has gone on.
  const play = pictogram();
  screen.frames.play(7000);
  await settled();
  expect([state('crossing'), pictogram()]).toEqual(['rests at 0', play]);
  allow();
  click();
  await settled();
  // The slide is at 7000 and the cue was at 3000, so the first click begins the film at 4 and not
  // at 0.
  expect(state('crossing')).toBe('plays at 4');
  expect(pictogram()).not.toBe(play);
});

it('counts as complete when it would be over by the first click', async () => {
  await open(2);
  const allow = refuseToPlay();
  // This is 11 seconds after the cue, and the film lasts 10. While it is refused it tells no end;
  // the click then finds a place beyond the duration, so start() shows the last moment and reports
  // the end without playing.
  screen.frames.play(14_000);
  await settled();
  expect(screen.variable('story')).toBe('');
  allow();
  playButton().click();
  expect([state('crossing'), screen.variable('story')]).toEqual([
    'rests at 10',
    'crossing is over',
  ]);
});

it('has its beginning at the right where the page reads from there', async () => {
  const page = document.documentElement.classList;
  page.add('text-direction-rtl');
  await open(2);
  const slider = objectOf('crossing').querySelector('input') as HTMLInputElement;
  // The film is at 0, and the mirrored slider shows the duration less that: 10 - 0.
  expect(slider.value).toBe('10');
  slider.value = '8';
  slider.dispatchEvent(new Event('input'));
  // The film stays where it is; the call makes the element tell its time, so that the slider is
  // drawn from the film again. A value of 8 became 10 - 8 = 2 seconds, and 2 is mirrored back to
  // 8.
  playTo(videoOf('crossing'), videoOf('crossing').currentTime);
  expect([state('crossing'), slider.value]).toEqual(['rests at 2', '8']);
  // The class is on the root element, which emptying the body in afterEach doesn't reach.
  page.remove('text-direction-rtl');
});

it('goes on and back by the arrow keys, and to its beginning and end by Home and End', async () => {
  await open(2);
  const view = screen.object('crossing').currView as BaseView;
  // Each key starts from where the last one led. A step is 5 seconds, and the third press stays at
  // 10 because the film ends there.
  const places = [false, false, false, true].map((isBack) => {
    view.onTreeKey(view, isBack, {});
    return state('crossing');
  });
  expect(places).toEqual(['rests at 5', 'rests at 10', 'rests at 10', 'rests at 5']);
  view.onEdgeKey(view, true);
  expect(state('crossing')).toBe('rests at 10');
  view.onEdgeKey(view, false);
  expect(state('crossing')).toBe('rests at 0');
});

it('leaves the slide where it is when the learner plays it alone', async () => {
  await open(2);
  screen.frames.play(4000);
  timeline().pause();
  playButton().click();
  playTo(videoOf('crossing'), 6);
  timeline().play();
  screen.frames.next();
  playTo(videoOf('crossing'), 6.02);
  screen.frames.next();
  // Two frames of 20 ms have taken the slide from 4000 to 4040. If the film still led the slide,
  // its 6.02 seconds would have pulled it to about 9020.
  expect([state('crossing'), timeline().elapsedTime()]).toEqual(['plays at 6.02', 4040]);
});

it('is over in its time also when it can’t be loaded', async () => {
  // With nothing loading, canplay doesn't come and the film can't start. Its end has to be counted
  // by the slide's time.
  vi.spyOn(HTMLMediaElement.prototype, 'load').mockImplementation(() => {});
  await open(2);
  screen.frames.play(3500);
  breakDown(videoOf('crossing'));
  // The slide is now at 12 500, still short of 13 000, where 10 seconds of film after the cue at
  // 3000 would be over. The next second passes that point.
  screen.frames.play(9000);
  expect(screen.variable('story')).toBe('');
  screen.frames.play(1000);
  expect(screen.variable('story')).toBe('crossing is over');
});

it('is over at once when the learner starts it and it can’t be loaded', async () => {
  vi.spyOn(HTMLMediaElement.prototype, 'load').mockImplementation(() => {});
  await open(2);
  // This first failure marks the film as lost, so the next play() loads it again and needs a
  // second answer. The timeline is paused below, so the end can only come from the failure, not
  // from time running out.
  breakDown(videoOf('crossing'));
  timeline().pause();
  const view = screen.object('crossing').currView as BaseView;
  view.onActionKey(view, true);
  // It has asked for the film once more.
  breakDown(videoOf('crossing'));
  expect(screen.variable('story')).toBe('crossing is over');
});

it('plays on where its slide is when the network has failed for a moment', async () => {
  await open(2);
  screen.frames.play(4000);
  playTo(videoOf('crossing'), 1);
  breakDown(videoOf('crossing'), 200);
  screen.frames.play(1000);
  await settled();
  // The slide went on to 5000 while the film was broken off at 1, so the film catches up to 2
  // instead of resuming where it stopped.
  expect([state('crossing'), screen.variable('story')]).toEqual(['plays at 2', '']);
});

/** What the server answers when the player then asks whether it has the film. */
function breakDown(video: HTMLVideoElement, status = 404): void {
  // An element's error can't simply be assigned, so it is defined on this one element. It has to
  // be configurable, because a test may break the same film twice.
  Object.defineProperty(video, 'error', { value: new Error('failed'), configurable: true });
  video.dispatchEvent(new Event('error'));
  server.answer(video.src, status);
}

async function openCape() {
  await open(2);
  screen.goTo('cape');
  await settled();
}

it('goes back to its beginning when the slide starts again, and waits for the learner', async () => {
  await open(2);
  screen.press('light');
  await settled();
  playTo(videoOf('lamp'), 4);
  // No cue starts the lamp, so beginning the slide anew leaves it at rest.
  timeline().reset();
  expect(state('lamp')).toBe('rests at 0');
});

it('starts by itself when its slide shows it, and goes with that', async () => {
  await openCape();
  screen.frames.play(6100);
  expect(state('beacon')).toBe('plays at 0');
  timeline().seek(8000);
  // The beacon was shown at 6000 and belongs to that moment: at 8000 it is at 2, and at 5000 it
  // hasn't started.
  expect(state('beacon')).toBe('plays at 2');
  timeline().seek(5000);
  expect(state('beacon')).toBe('rests at 0');
});

it('starts by itself when a button shows it, and plays on whatever the slide does', async () => {
  await openCape();
  screen.frames.play(2000);
  screen.press('reveal');
  expect(state('beacon')).toBe('plays at 0');
  playTo(videoOf('beacon'), 1);
  // The seek stays short of the cue at 6000, which shows the beacon too. What the button has
  // started keeps its own time, so it remains at 1.
  timeline().seek(5000);
  expect(state('beacon')).toBe('plays at 1');
});

it('tells its end once, and does not begin again in the middle of the slide', async () => {
  await open(2);
  screen.frames.play(3100);
  playTo(videoOf('crossing'), 10);
  expect(screen.variable('story')).toBe('crossing is over');
  timeline().pause();
  timeline().play();
  expect(state('crossing')).toBe('rests at 10');
  // The spy comes after the first end, so it hears only what the seek causes. At 20 000 the film
  // is long over, and passing that place must not tell a second end.
  const tell = vi.spyOn(pubSub, 'trigger');
  timeline().seek(20_000);
  expect(state('crossing')).toBe('rests at 10');
  expect(tell).not.toHaveBeenCalledWith(events.video.STATE_CHANGED, expect.anything(), 'complete');
  // Going back to a place within the film, 1 second after its cue, makes it play again although it
  // had ended.
  timeline().seek(4000);
  expect(state('crossing')).toBe('plays at 1');
  playTo(videoOf('crossing'), 10);
  playButton().click();
  // An ended element would give 10 as its place; start() hands on 0 instead, so the button replays
  // the film.
  expect(state('crossing')).toBe('plays at 0');
});

it('stands still while an outside clock moves the slide, and ends by that clock', async () => {
  // The clock has to be taken over before the screen opens, because the player asks about it in
  // play() and then chooses to be moved by ticks.
  outsideClock.start();
  const told: string[][] = [];
  await open(2);
  pubSub.on(events.video.STATE_CHANGED, (...change) => told.push(change));
  // Four seconds by the clock are 1 second after the cue. The element is only sought there and
  // never played, hence "rests at 1" along with a "play" for whoever listens.
  outsideClock.pass(4);
  const film = 'scene.harbour.crossing';
  expect([state('crossing'), told]).toEqual(['rests at 1', [[film, 'play']]]);
  // At 14 seconds the tick asks for 11, which seek() cuts to the duration of 10. Reaching it is
  // what ends the film here, as an element that doesn't play sends no end of its own.
  outsideClock.pass(10);
  expect(told).toEqual(['play', 'pause', 'complete'].map((change) => [film, change]));
  expect(screen.variable('story')).toBe('crossing is over');
});

it('keeps its last frame while another video needs the only player', async () => {
  await open(1);
  screen.frames.play(3100);
  await settled();
  playTo(videoOf('crossing'), 4);
  screen.press('pause');
  screen.press('light');
  await settled();
  expect(state('lamp')).toBe('plays at 0');
  // The one match is the canvas with the last frame: the video element has moved to the lamp. When
  // it returns, the canvas goes, and the time the player had kept takes the film back to 4.
  expect(objectOf('crossing').querySelectorAll('video, canvas')).toHaveLength(1);

  screen.press('play');
  await settled();
  expect(state('crossing')).toBe('plays at 4');
  expect(objectOf('crossing').querySelector('canvas')).toBeNull();
  screen.goTo('sea');
  expect(document.querySelectorAll('#video-pen video')).toHaveLength(1);
});

it('plays on from where it was also when its server sends it only as a whole', async () => {
  const isWhole = { length: 1, end: () => 0 } as never;
  vi.spyOn(HTMLMediaElement.prototype, 'seekable', 'get').mockReturnValue(isWhole);
  await open(2);
  screen.frames.play(3100);
  playTo(videoOf('crossing'), 0.1234);
  // The spy is set after playTo, whose own change of time must not count.
  const seek = vi.spyOn(videoOf('crossing'), 'currentTime', 'set');
  // The slide's 3100 would put the film at 0.1, not 0.1234, and in the second round the slide is
  // another 500 ms ahead. Neither may lead to a write to currentTime, since such a film would
  // begin again when sent forward.
  for (const ahead of [0, 500]) {
    screen.frames.play(ahead);
    timeline().pause();
    timeline().play();
  }
  expect([state('crossing'), seek.mock.calls]).toEqual(['plays at 0.1234', []]);
});

it('goes on after a window whose video needed the only player', async () => {
  await open(1);
  // At the end of the slide the crossing is over, so it doesn't compete with the lamp for the only
  // element.
  timeline().seek(30_000);
  screen.press('light');
  await settled();
  playTo(videoOf('lamp'), 4);
  screen.goTo('cape', 'LightboxWnd');
  await settled();
  screen.frames.play(6100);
  await settled();
  expect(state('beacon')).toBe('plays at 0');
  // The beacon had taken the element away while the lamp was only waiting beneath the window. On
  // closing, the lamp borrows again and goes on from the 4 seconds it had kept.
  pubSub.trigger(events.window.CLOSING);
  await settled();
  expect(state('lamp')).toBe('plays at 4');
});

describe.each(waysBack)('on a layer that has opened', (words, comeBack) => {
  const cue = playAt(0, '_player.scene.pier.tip.lamp');

  it.each([
    ['by itself', { autoplay: true, cues: [] }],
    ['by the first cue', { autoplay: false, cues: [cue] }],
  ])(`begins with it %s, and is there again ${words}`, async (_, { autoplay, cues }) => {
    const kept = { resume: true };
    const library = assets('crossing.mp4', 'lamp.mp4');
    const lamp = { id: 'lamp', record: { ...film('lamp', 1).record, ...kept, autoplay } };
    const tip = { id: 'tip', duration: 9000, cues, objects: [lamp], record: kept };
    const open = { id: 'open', on: { onpress: [showLayer('_player.scene.pier.tip')] } };
    // A function, so that a way back can open the same course a second time with a newly set up
    // pool, as well as return to the slide in the same screen.
    const start = () => {
      videoManager.initialize({ assets: new Assets(library), firstSlideAssets: () => [1] });
      const pier = { id: 'pier', slide: kept, record: kept, objects: [open], layers: [tip] };
      const record = { assetLib: library, resume: { id: 'course', flashresume: true } as never };
      return openScreen({ record, slides: [pier, { id: 'sea' }] });
    };
    // What an earlier case has stored would otherwise be resumed here.
    localStorage.clear();
    screen = start();
    screen.press('open');
    await settled();
    expect(state('lamp')).toBe('plays at 0');
    screen.frames.play(3000);
    screen = comeBack(screen, start);
    await settled();
    // Nothing has moved the element by playTo, so the 3 comes from the layer's own 3000 ms. The
    // pattern leaves room for a fraction after it.
    expect(state('lamp')).toMatch(/^plays at 3/);
  });
});

const light = mediaAction('media_play', 'lamp');
const waits: ActionRecord = {
  kind: 'pause_animations',
  objRef: { type: 'string', value: '_player.scene.pier' },
};

it.each<[string, Partial<SlideSketch>]>([
  ['a press had started it', {}],
  ['its slide had, as it started', { on: { onslidestart: [light] } }],
  ['its slide waits', { cues: [{ kind: 'ontimelinetick', time: 1000, actions: [waits] }] }],
])('plays on when the learner opens the slide where they are: %s', async (_, more) => {
  const record = { assetLib: assets('crossing.mp4', 'lamp.mp4') };
  videoManager.initialize({ assets: new Assets(record.assetLib), firstSlideAssets: () => [1] });
  const objects = [film('lamp', 1), button('light', 'media_play', 'lamp')];
  screen = openScreen({
    record,
    slides: [{ id: 'pier', slide: { resume: true }, objects, ...more }],
  });
  screen.frames.play(1500);
  screen.press('light');
  await settled();
  playTo(videoOf('lamp'), 4);
  // The learner goes to the slide that is already open. Since it resumes, the film must neither
  // stop nor return to 0.
  screen.goTo('pier');
  await settled();
  expect(state('lamp')).toBe('plays at 4');
});

const pause = mediaAction('media_pause', 'lamp');
/**
 * The film and its slide stop at the same tick, so the film's rest is the cue's doing and has to
 * be forgotten when the slide begins anew.
 */
const pausesAt = (time: number): TimelineCue => ({
  kind: 'ontimelinetick',
  time,
  actions: [pause, waits],
});

it.each<[string, string, boolean, Partial<SlideSketch>]>([
  ['when it starts by itself', 'plays', true, { cues: [pausesAt(2000)] }],
  ['when a cue starts it', 'plays', false, { cues: [playAt(0, 'lamp'), pausesAt(2000)] }],
  ['unless the first cue pauses it', 'rests', true, { cues: [pausesAt(0)] }],
  ['unless the slide’s start pauses it', 'rests', true, { on: { ontransitionin: [pause] } }],
])('plays anew with a slide that had paused it, %s', async (_, expected, autoplay, more) => {
  const lamp = { id: 'lamp', record: { ...film('lamp', 1).record, autoplay } };
  const record = { assetLib: assets('crossing.mp4', 'lamp.mp4') };
  for (const resume of [false, true]) {
    videoManager.initialize({ assets: new Assets(record.assetLib), firstSlideAssets: () => [1] });
    const pier = { id: 'pier', duration: 9000, slide: { resume }, objects: [lamp], ...more };
    screen = openScreen({ record, slides: [pier] });
    // The second way starts from what the first has left, and the whole runs for slides with and
    // without resume. Each round passes the pause at 2000 again before it begins anew.
    for (const beginAnew of [() => screen.slide().reset(), () => timeline().reset()]) {
      await settled();
      screen.frames.play(2500);
      playTo(videoOf('lamp'), 2);
      expect(state('lamp')).toBe('rests at 2');
      beginAnew();
      await settled();
      // Only playing or resting is compared here. The place is checked after the loop, where the
      // timeline's reset was the last step.
      expect(state('lamp')).toContain(expected);
    }
    expect(state('lamp')).toBe(`${expected} at 0`);
    // The next round opens another screen, so this one closes here. afterEach closes the last one
    // again.
    screen.close();
  }
});

it('plays on after the end of its slide, whatever opens over that', async () => {
  await open(2);
  timeline().seek(30_000);
  screen.press('light');
  await settled();
  // The lamp was started after the slide had ended, so it isn't tied to the timeline, and this
  // pause doesn't reach it.
  timeline().pause();
  expect(state('lamp')).toBe('plays at 0');
});

it('comes to its end, though unheard, when that of its layer has closed it', async () => {
  const record = { assetLib: assets('crossing.mp4', 'lamp.mp4') };
  videoManager.initialize({ assets: new Assets(record.assetLib), firstSlideAssets: () => [1] });
  const layer = '_player.scene.pier.tip';
  const tip = {
    id: 'tip',
    duration: 9800,
    cues: [playAt(0, `${layer}.lamp`)],
    objects: [film('lamp', 1)],
    on: { ontimelinecomplete: [hideLayer(layer)] },
  };
  const variables = [{ kind: 'variable', name: 'story', type: 'string', value: '' } as const];
  screen = openScreen({ record, variables, slides: [{ id: 'pier', layers: [tip] }] });
  screen.run(showLayer(layer));
  await settled();
  const video = videoOf('lamp');
  expect(video.muted).toBe(false);
  // The layer ends at 9800 and hides itself, 200 ms before the film is over. The film is muted but
  // not stopped, so it can still complete; showing the layer again brings the sound back.
  screen.frames.play(10_000);
  expect(screen.slide().slideLayers().get('tip')?.isOpen).toBe(false);
  expect(video.muted).toBe(true);
  playTo(video, 10);
  expect(screen.variable('story')).toBe('lamp is over');
  screen.run(showLayer(layer));
  await settled();
  expect(videoOf('lamp').muted).toBe(false);
});

it.each([
  ['its button had started it', true, 'plays at 4'],
  ['its button had started it', false, 'plays at 4'],
  ['it began with it', true, 'plays at 4'],
  ['it began with it', false, 'plays at 0'],
])('rests with a closed layer that was over, where %s; kept: %s', async (way, resume, again) => {
  const record = { assetLib: assets('crossing.mp4', 'lamp.mp4') };
  videoManager.initialize({ assets: new Assets(record.assetLib), firstSlideAssets: () => [1] });
  const tip = {
    id: 'tip',
    duration: 2000,
    cues: way === 'it began with it' ? [playAt(0, '_player.scene.pier.tip.lamp')] : [],
    objects: [film('lamp', 1), button('light', 'media_play', 'lamp')],
    record: { resume },
  };
  screen = openScreen({ record, slides: [{ id: 'pier', slide: { resume }, layers: [tip] }] });
  const layer = '_player.scene.pier.tip';
  screen.run(showLayer(layer));
  // The layer lasts 2000 ms, so it is over before the button is pressed. Closing it then stops the
  // film, unlike a layer that its own end closes.
  screen.frames.play(3000);
  if (way !== 'it began with it') screen.press('tip.light');
  await settled();
  playTo(videoOf('lamp'), 4);
  expect(state('lamp')).toBe('plays at 4');
  screen.run(hideLayer(layer));
  expect(state('lamp')).toBe('rests at 4');
  screen.run(showLayer(layer));
  await settled();
  // A layer that isn't kept begins anew, and its cue at 0 starts the film from 0. No cue touches a
  // film started by the button, so that one goes on from 4 either way.
  expect(state('lamp')).toBe(again);
});
