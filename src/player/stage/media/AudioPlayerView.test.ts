// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord, AudioRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { MEDIA_PATIENCE } from '../../course/slide/patience.ts';
import { audioManager } from '../../media/audioManager.ts';
import { assets, mediaAction, playAt } from '../../testing/media.ts';
import { outsideClock } from '../../testing/outsideClock.ts';
import { setVariable, showLayer } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { type SoundDevice, soundDevice } from '../../testing/soundDevice.ts';

/**
 * Each call of open replaces both, so the helpers below read them anew at every call and work
 * after a test has reopened the screen.
 */
let device: SoundDevice;
let screen: Screen;

const target = (value: string) => ({ type: 'string', value }) as const;
/**
 * Milliseconds: the guide is sent to his own sixth second, wherever the slide stands.
 */
const skip: ActionRecord = {
  kind: 'media_seek',
  position: 6000,
  objRef: target('_parent.guide'),
};
const soften: ActionRecord = { kind: 'set_volume', volume: 50, objRef: target('guide') };

/** A sound of the one file that there is. It tells when it is over. */
const narration = (id: string): AudioRecord => ({
  kind: 'audio',
  id,
  assetId: 0,
  events: [{ kind: 'onmediacomplete', actions: [setVariable('_player.story', `${id} is over`)] }],
});

/** Begins anew whenever it is over. */
const echo: AudioRecord = {
  ...narration('echo'),
  events: [{ kind: 'onmediacomplete', actions: [mediaAction('media_play', 'echo')] }],
};

/** The guide speaks from a cue at two seconds on, and buttons play, pause and seek him. */
function open(sounds: Partial<SoundDevice> = {}) {
  // What a test overrides is laid on the device before the screen opens, so a slow device is slow
  // from the first load.
  device = Object.assign(soundDevice(), sounds);
  // The expected numbers rest on a sound of ten seconds. The guide starts at 2 s and is over at 12
  // s; the echo starts at 15 s, is over at 25 s and so outlasts the slide, which ends at 20 s.
  // Both use the one file.
  screen = openScreen({
    record: {
      assetLib: assets('guide.mp3'),
      slideMap: { queueSize: 0, slideRefs: [{ id: 'scene.quay', assetIds: [0] }] },
    },
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
    slides: [
      {
        id: 'quay',
        duration: 20_000,
        cues: [
          playAt(2000, 'guide'),
          { kind: 'ontimelinetick', time: 4000, actions: [soften] },
          playAt(15_000, 'echo'),
        ],
        objects: [
          { id: 'play', on: { onpress: [mediaAction('media_play', '_parent.guide')] } },
          { id: 'pause', on: { onpress: [mediaAction('media_pause', '_parent.guide')] } },
          { id: 'skip', on: { onpress: [skip] } },
          { id: 'ask', on: { onpress: [showLayer('_parent.answer')] } },
        ],
        layers: [{ id: 'answer', cues: [playAt(500, '_parent.guide')] }],
        record: { audiolib: [narration('guide'), echo] },
      },
      { id: 'ship' },
    ],
  });
}

beforeEach(() => {
  // The timers are faked first, so that one set while the screen opens also moves with play.
  vi.useFakeTimers();
  open();
});
afterEach(() => {
  vi.useRealTimers();
  // Ended here for every test, so that a failed expectation cannot leave the outside clock running
  // for the next one.
  outsideClock.end();
  screen.close();
});

const NO_NETWORK = 0;

/** The slide has begun without its sound. */
function openSlowly() {
  screen.close();
  // Without this the new screen could get the sound that the first one has loaded, and nothing
  // would be slow.
  audioManager.forget('/guide.mp3');
  open({ isSlow: true });
  // The slide waits this long for its sound and then begins without it. Afterwards its timeline
  // stands at 0, so a further play(4) brings it to 4 s.
  play(MEDIA_PATIENCE);
}

const timeline = () => screen.slide().currentTimeline();

/** The slide and the sound device go on together. */
function play(seconds: number) {
  // Fifty rounds of 20 ms make a second, for the frames, the device and the timers alike:
  // play(1.5) is 75 rounds.
  for (let frame = 0; frame < seconds * 50; frame += 1) {
    screen.frames.next();
    device.pass(0.02);
    vi.advanceTimersByTime(20);
  }
}

/** The browser does nothing for a while, and the sound plays on. */
function freeze(seconds: number) {
  // One long frame covers the whole gap, where play would divide it into short ones.
  device.pass(seconds);
  screen.frames.next(seconds * 1000);
}

/**
 * Takes the seconds after " at " from each sound that plays, rounded to tenths. An empty list
 * means silence.
 */
const sound = () =>
  device.playing().map((text) => Math.round(Number(text.split(' at ')[1]) * 10) / 10);

it('goes with the timeline wherever the learner takes it', () => {
  play(1.5);
  expect(sound()).toEqual([]);
  play(2);
  expect(sound()).toEqual([1.5]);
  timeline().seek(5000);
  expect(sound()).toEqual([3]);
  // This is before the cue at 2 s, so the guide falls silent and the cue starts him again: two
  // seconds later the slide is at 3 s and he is at 1.
  timeline().seek(1000);
  expect(sound()).toEqual([]);
  play(2);
  expect(sound()).toEqual([1]);
  timeline().pause();
  expect(sound()).toEqual([]);
  // A seek on a paused slide only sets the place. He is heard when the timeline plays, at 6 − 2 =
  // 4 s.
  timeline().seek(6000);
  expect(sound()).toEqual([]);
  timeline().play();
  expect(sound()).toEqual([4]);
});

it('stays silent after a pause of the course, until something plays it', () => {
  play(3);
  // A pause by the course clears resumeOnTimelinePlay, so the timeline's own play no longer starts
  // him. The button does, and he goes on from 1 s, where he stopped.
  screen.press('pause');
  timeline().pause();
  timeline().play();
  expect(sound()).toEqual([]);
  screen.press('play');
  expect(sound()).toEqual([1]);
});

it.each([
  ['is sought back after his end', () => timeline().seek(1000), 13],
  ['starts again in the middle', () => timeline().reset(), 5],
])('begins with its beginning when the slide %s', (_, goBack, after) => {
  play(after);
  goBack();
  // Plays just as long as the timeline needs to reach 3 s from where goBack has put it, for
  // instance two seconds after the seek to 1000. He is then one second past his cue.
  play(3 - timeline().elapsedTime() / 1000);
  expect(sound()).toEqual([1]);
});

it('waits in a hidden tab even when the slide is over', () => {
  play(21);
  // The echo has been speaking since 15 s on the clip that both share. Starting the guide takes
  // that clip back to 0, so a single sound is expected, at 1 s.
  screen.press('play');
  play(1);
  pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
  expect(sound()).toEqual([]);
  pubSub.trigger(events.detection.VISIBILITY_SHOWN);
  expect(sound()).toEqual([1]);
});

it('takes the slide along when the browser has frozen', () => {
  play(3);
  // Each round lasts 0.6 s, half of it frozen. The slide must reach 3 + 6 × 0.6 = 6.6 s and the
  // sound 6.6 − 2 = 4.6 s, so the timeline has to make up for the frozen time.
  for (let count = 0; count < 6; count += 1) {
    freeze(0.3);
    play(0.3);
  }
  expect([sound(), Math.round(timeline().elapsedTime() / 100)]).toEqual([[4.6], 66]);
});

/**
 * Functions, because the table below is built before beforeEach has made a device.
 */
const asksForClick = [() => device.hold(true), () => device.hold(false)] as const;

it.each([
  ['his words arrive late', openSlowly, () => device.answer('/guide.mp3')],
  ['the browser waits for a click', ...asksForClick],
])('begins where his slide is when %s', (_, holdBack, letGo) => {
  holdBack();
  play(4);
  expect(sound()).toEqual([]);
  // The slide is at 4 s and his cue was at 2 s, so he joins at 2 s and his first words are
  // skipped.
  letGo();
  expect(sound()).toEqual([2]);
  timeline().pause();
  timeline().play();
  expect(sound()).toEqual([2]);
});

it('lets his slide begin two seconds after his words have failed, and joins it with them', () => {
  screen.close();
  audioManager.forget('/guide.mp3');
  open({ isSlow: true });
  // A 503 is not final: the file may still come, whereas the tests with a 404 treat it as missing
  // for good.
  device.answer('/guide.mp3', 503);
  play(1.9);
  expect(timeline().elapsedTime()).toBe(0);
  // A second failure does not prolong the wait. Of the 1.9 + 4.1 = 6 s since the first one, two
  // were spent waiting, which leaves the slide at 4 s and the guide at 2 s.
  device.answer('/guide.mp3', NO_NETWORK);
  play(4.1);
  device.answer('/guide.mp3');
  expect([sound(), Math.round(timeline().elapsedTime() / 100)]).toEqual([[2], 40]);
});

it('counts as complete when he would be over by the learner’s first click', () => {
  const [holdBack, letGo] = asksForClick;
  holdBack();
  play(13);
  expect(screen.variable('story')).toBe('');
  // At 13 s his ten seconds have passed unheard. The click completes him at once instead of
  // starting him late.
  letGo();
  expect([sound(), screen.variable('story')]).toEqual([[], 'guide is over']);
});

it('is over in his time also when his words never come', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  openSlowly();
  device.answer('/guide.mp3', 404);
  // His length still counts without a sound: at 11.5 s he is not over, and at 12.5 s he is.
  play(11.5);
  expect(screen.variable('story')).toBe('');
  play(1);
  expect([sound(), screen.variable('story')]).toEqual([[], 'guide is over']);
  vi.restoreAllMocks();
});

it('is over also when his words turn out to be missing after the slide’s end', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  openSlowly();
  play(3);
  // The slide runs out at 20 s, well past his end, but he does not count as complete while his
  // words may still arrive. The answer alone then completes him, with no further frame.
  timeline().seek(19_500);
  play(1);
  expect(screen.variable('story')).toBe('');
  device.answer('/guide.mp3', 404);
  expect(screen.variable('story')).toBe('guide is over');
  vi.restoreAllMocks();
});

it('is over at once when a button has started him and his words never come', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  openSlowly();
  device.answer('/guide.mp3', 404);
  // On a paused timeline no time passes that he could be measured by, so he completes immediately.
  timeline().pause();
  screen.press('play');
  expect(screen.variable('story')).toBe('guide is over');
  vi.restoreAllMocks();
});

it('is over in his time also where the learner has no loudspeaker', () => {
  // The learner has already clicked here, so a device that still refuses is not waiting for a
  // click, and the end comes by time instead of with the next click.
  vi.stubGlobal('navigator', { ...navigator, userActivation: { hasBeenActive: true } });
  device.hold(true);
  play(11.5);
  expect([sound(), screen.variable('story')]).toEqual([[], '']);
  play(1.5);
  expect([sound(), screen.variable('story')]).toEqual([[], 'guide is over']);
  vi.unstubAllGlobals();
});

it('speaks from his beginning when a button has started him, however late', () => {
  const [holdBack, letGo] = asksForClick;
  holdBack();
  play(1);
  // Pressed at 1 s, before his cue. A start by a button is not tied to a time of the slide, so the
  // half second of waiting is not skipped.
  screen.press('play');
  play(0.5);
  letGo();
  expect(sound()).toEqual([0]);
});

it('speaks from his beginning when the time of another layer has started him', () => {
  play(13);
  // The layer has a time of its own and starts the guide at 0.5 s of it, so after one second he is
  // at 0.5 s.
  screen.press('ask');
  play(1);
  expect(sound()).toEqual([0.5]);
  timeline().pause();
  timeline().play();
  expect(sound()).toEqual([0.5]);
});

it('leaves the slide where it is when the course moves the sound on', () => {
  play(3);
  // The jump from 1 s to 6 s must not be taken for a freeze, or the slide would leap after the
  // sound.
  screen.press('skip');
  play(1);
  expect([sound(), timeline().elapsedTime()]).toEqual([[7], 4000]);
});

it('tells its end once, and begins again only when it is asked to', () => {
  play(13);
  expect(screen.variable('story')).toBe('guide is over');
  // His end has cleared resumeOnTimelinePlay, so the timeline cannot start him again; the button
  // can, from 0.
  timeline().pause();
  timeline().play();
  expect(sound()).toEqual([]);
  screen.press('play');
  expect(sound()).toEqual([0]);
});

it('begins anew where its own end asks it to', () => {
  // The echo ends at 25 s and its own event plays it again, so at 26 s it is at 1 s, although the
  // slide is over.
  play(26);
  expect(sound()).toEqual([1]);
});

it('is silent while an outside clock moves the slide, and ends by that clock', () => {
  screen.close();
  // Started before the screen opens, because the player looks once, when it mounts, whether an
  // outside clock is in charge.
  outsideClock.start();
  open();
  outsideClock.pass(11.5);
  expect([sound(), screen.variable('story')]).toEqual([[], '']);
  outsideClock.pass(1.5);
  expect(screen.variable('story')).toBe('guide is over');
});

it('ends with its slide, and is as loud after a mute as before', () => {
  // Stops short of the cue at 4 s, which would halve his own volume and change the numbers below.
  play(3);
  // Coming back from 0 to 0.8 is no new choice, so the volume stays whole. Going to 0.5 is one,
  // and from then on the medium's own 0.8 counts too: 0.5 × 0.8 = 0.4.
  const volumes = [0, 0.8, 0.5].map((volume) => {
    pubSub.trigger(events.volume.CHANGED, volume);
    return device.volumes();
  });
  pubSub.trigger(events.volume.CHANGED, 0.8);
  expect(volumes).toEqual([[0], [0.8], [0.4]]);
  screen.goTo('ship');
  expect(sound()).toEqual([]);
});
