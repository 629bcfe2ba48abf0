/*
 * Opens a small course on a simulated sound device and checks which music is heard, and from which
 * second, as slides, layers and a lightbox come and go. Two kinds of music meet here: playlists
 * that run over several slides, and a single sound behind a slide. Sound moves on only with
 * `device.pass`, slides with their timeline or `course.frames`, so a test can let one run while
 * the other stands still.
 */
import { beforeEach, expect, it } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { assets } from '../testing/media.ts';
import { type OpenCourse, openCourse } from '../testing/openCourse.ts';
import { type SoundDevice, soundDevice } from '../testing/soundDevice.ts';

let device: SoundDevice;
let course: OpenCourse;

/**
 * Gives texts such as "one at 3": the tune without its folder, and the second it has reached.
 */
const tunes = () =>
  device.playing().map((text) => text.replace(/^(\/|presentation_content\/)/, ''));
const close = (window: string) => pubSub.trigger(events.window.CLOSING, window);
const behind = (id: string, globalAudioId?: string) => ({
  id,
  duration: 60_000,
  slide: { globalAudioId },
  layers: [{ id: 'tip', record: { pauseParent: true } }],
});

/**
 * Two slides share two tunes, the third has one that goes round and round, the fourth none. Two more
 * have the sea behind them, and one a storm.
 */
beforeEach(() => {
  device = soundDevice();
  course = openCourse({
    slides: [
      behind('silence'),
      behind('a'),
      behind('b'),
      behind('c'),
      behind('beach', 'sea'),
      behind('cliff', 'sea'),
      behind('wreck', 'storm'),
    ],
    windows: ['LightboxWnd'],
    record: {
      assetLib: assets('sea', 'storm'),
      globalaudiolib: [
        { kind: 'audio', id: 'sea', assetId: 0 },
        { kind: 'audio', id: 'storm', assetId: 1 },
      ],
      audioplaylists: [
        { slideids: ['scene.a', 'scene.b'], filenames: ['one', 'two'], volume: 50, loop: false },
        { slideids: ['scene.c'], filenames: ['round'], volume: 100, loop: true },
      ],
    },
  });
});

it('plays its tunes in turn over its slides, each once', () => {
  course.goTo('a');
  expect([tunes(), device.volumes()]).toEqual([['one at 0'], [0.4]]);
  device.pass(4);
  course.goTo('b');
  expect(tunes()).toEqual(['one at 4']);
  // 4 and 6 seconds make up the 10 that a tune lasts, so the second one starts.
  device.pass(6);
  expect(tunes()).toEqual(['two at 0']);
  device.pass(10);
  expect(tunes()).toEqual([]);
  course.goTo('c');
  device.pass(10);
  expect(tunes()).toEqual(['round at 0']);
  course.goTo('silence');
  expect(tunes()).toEqual([]);
});

it('pauses with the slide, and does not mind its seeks', () => {
  course.goTo('a');
  device.pass(3);
  const timeline = course.slide().currentTimeline();
  timeline.onSeekStart();
  timeline.seek(40_000);
  timeline.onSeekEnd();
  expect(tunes()).toEqual(['one at 3']);
  timeline.pause();
  expect(tunes()).toEqual([]);
  timeline.play();
  expect(tunes()).toEqual(['one at 3']);
  timeline.pause();
  course.goTo('b');
  expect(tunes()).toEqual(['one at 3']);
  // The next slide comes while the learner still holds the seek bar.
  course.slide().currentTimeline().onSeekStart();
  course.goTo('a');
  course.slide().currentTimeline().pause();
  expect(tunes()).toEqual([]);
});

it.each([true, false])('waits for a layer on a slide that is over: %s', (isOver) => {
  course.goTo('a');
  device.pass(3);
  const timeline = course.slide().currentTimeline();
  // 61 seconds carry the slide past its end at 60, yet the tune stays at 3 because the device's
  // own time has not passed.
  course.frames.play(isOver ? 61_000 : 1000);
  if (!isOver) timeline.pause();
  const before = tunes();
  const tip = course.slide().slideLayers().get('tip');
  tip?.show();
  expect(tunes()).toEqual([]);
  tip?.hide();
  // The first pair says that hiding the layer brings back what was heard before it, the second
  // what that was: a slide paused by hand stays silent.
  expect([tunes(), before]).toEqual([before, isOver ? ['one at 3'] : []]);
});

it('plays on while its slide makes room for the next one', () => {
  course.goTo('a');
  device.pass(3);
  const during: string[][] = [];
  const timeline = course.slide().currentTimeline();
  // Leaving `a` pauses its timeline. The tune is noted at that very moment, since a short gap
  // would no longer show afterwards.
  timeline.on(events.timeline.PAUSED, () => during.push(tunes()));
  course.goTo('b');
  expect(during).toEqual([['one at 3']]);
});

// Each row names the slide below, the one in the lightbox, what is heard on opening, and what is
// heard after closing 2 seconds later. Music that both share, or a sound above which there is
// silence, runs on from 3 to 5; music that had to wait is still at 3.
it.each([
  // A list pauses with its slide, the sound behind a slide does not.
  ['a', 'silence', [], ['one at 3']],
  ['a', 'c', ['round at 0'], ['one at 3']],
  ['a', 'b', ['one at 3'], ['one at 5']],
  ['beach', 'silence', ['sea at 3'], ['sea at 5']],
  ['beach', 'cliff', ['sea at 3'], ['sea at 5']],
  ['beach', 'wreck', ['storm at 0'], ['sea at 3']],
  ['beach', 'c', ['round at 0'], ['sea at 3']],
  ['a', 'wreck', ['storm at 0'], ['one at 3']],
])('after a lightbox, "%s" has its music back from "%s"', (slide, above, during, after) => {
  course.goTo(slide);
  device.pass(3);
  course.goTo(above, 'LightboxWnd');
  expect(tunes()).toEqual(during);
  device.pass(2);
  close('LightboxWnd');
  expect(tunes()).toEqual(after);
  course.goTo('silence');
  expect(tunes()).toEqual([]);
});

it('does not begin again what was over before a lightbox', () => {
  course.goTo('beach');
  // The sea ends after its 10 seconds but is still remembered while a shown slide has it, so
  // neither closing the lightbox nor going to `cliff` starts it anew.
  device.pass(10);
  course.goTo('wreck', 'LightboxWnd');
  close('LightboxWnd');
  course.goTo('cliff');
  expect(tunes()).toEqual([]);
});

it('plays on below a lightbox, and after it, when its slide is over', () => {
  course.goTo('a');
  device.pass(3);
  // At 60 seconds the slide is at its end. A lightbox over a running slide would hold the list at
  // 3.
  course.slide().currentTimeline().seek(60_000);
  course.goTo('silence', 'LightboxWnd');
  device.pass(2);
  expect(tunes()).toEqual(['one at 5']);
  close('LightboxWnd');
  expect(tunes()).toEqual(['one at 5']);
});
