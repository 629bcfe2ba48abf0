/*
 * Plays the music of a small course on a fake sound device. Slides are started by hand, time
 * passes only through `device.pass`, and `tunes` reads what sounds as a name and a position in
 * seconds. Device, course and playlists are set up anew for each test.
 */
import { beforeEach, expect, it } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../testing/openCourse.ts';
import { type SoundDevice, soundDevice } from '../testing/soundDevice.ts';
import { audioPlaylistManager } from './audioPlaylistManager.ts';

let device: SoundDevice;
let course: OpenCourse;

const start = (slide: string) => {
  course.goTo(slide);
  pubSub.trigger(events.slide.STARTED, `scene.${slide}`);
};
/**
 * Takes off the folder that the playlist puts before its filenames.
 */
const tunes = () => device.playing().map((text) => text.replace('presentation_content/', ''));

/** Two slides share two tunes, the third has one that goes round and round, the fourth none. */
beforeEach(() => {
  device = soundDevice();
  course = openCourse({
    slides: ['a', 'b', 'c', 'd'].map((id) => ({ id, duration: 60_000 })),
    record: {
      audioplaylists: [
        { slideids: ['scene.a', 'scene.b'], filenames: ['one', 'two'], volume: 50, loop: false },
        { slideids: ['scene.c'], filenames: ['round'], volume: 100, loop: true },
      ],
    },
  });
  const volume = { currentVolume: () => 0.8, on() {}, off() {} };
  audioPlaylistManager.initialize(course.presentation.audioplaylists(), volume);
});

it('plays its tunes in turn over its slides, each once', () => {
  start('a');
  // 50 percent of the learner's 0.8 gives 0.4.
  expect([tunes(), device.volumes()]).toEqual([['one at 0'], [0.4]]);
  device.pass(4);
  // Slide b belongs to the same list, so the tune goes on at 4. Six more seconds bring it to its
  // end at 10.
  start('b');
  expect(tunes()).toEqual(['one at 4']);
  device.pass(6);
  expect(tunes()).toEqual(['two at 0']);
  device.pass(10);
  expect(tunes()).toEqual([]);
  start('c');
  device.pass(10);
  // The next file is the current one, so the clip goes back to 0 and plays again.
  expect(tunes()).toEqual(['round at 0']);
  start('d');
  expect(tunes()).toEqual([]);
});

it('pauses with the slide, and does not mind its seeks', () => {
  start('a');
  device.pass(3);
  const timeline = course.slide().currentTimeline();
  // What the timeline reports between these two calls doesn't pause the music, which stays at 3
  // instead of following to 40.
  timeline.onSeekStart();
  timeline.seek(40_000);
  timeline.onSeekEnd();
  expect(tunes()).toEqual(['one at 3']);
  timeline.pause();
  expect(tunes()).toEqual([]);
  timeline.play();
  expect(tunes()).toEqual(['one at 3']);
});
