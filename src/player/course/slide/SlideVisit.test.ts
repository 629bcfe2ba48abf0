/*
 * Follows a slide from the request for it until it has left, with the loading of its media in the
 * test's hands. The mock hands out whatever media holds when a slide asks for its assets, so a
 * test must replace media before it calls goTo. The variable step shows which slide's triggers
 * have run.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred } from '../../base/vow.ts';
import { assetManager } from '../../media/assetManager.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { setVariable } from '../../testing/records.ts';

let course: OpenCourse;
/** What a slide shows and plays, for the next slide that comes in. */
let media: Deferred;

beforeEach(() => {
  media = new Deferred().resolve();
  vi.spyOn(assetManager, 'loadAssets').mockImplementation(() =>
    Object.assign(media.promise(), { dfds: [] }),
  );
  course = openCourse({
    variables: [{ kind: 'variable', name: 'step', type: 'string', value: '' }],
    windows: ['LightboxWnd'],
    slides: [
      {
        id: 'pier',
        objects: [{ id: 'bell', on: { onrelease: [setVariable('_player.step', 'ring')] } }],
      },
      {
        id: 'ferry',
        on: { onslidestart: [setVariable('_player.step', 'cast off')] },
        slide: { resume: true },
        record: { resume: true },
        objects: [{ id: 'mast', record: { resume: true } }],
      },
      { id: 'sea' },
    ],
  });
});
afterEach(() => void vi.restoreAllMocks());

it('begins when its media are there or lost, and the slide before stands still until then', () => {
  const pier = course.slide().currentTimeline();
  media = new Deferred();
  course.goTo('ferry');
  expect([course.variable('step'), pier.isPlaying()]).toEqual(['', false]);
  // A failed load counts as settled too, so the slide starts without its picture.
  media.reject('no picture');
  expect(course.variable('step')).toBe('cast off');
});

it('remembers the slide before also when its successor never comes in', () => {
  course.goTo('ferry', 'LightboxWnd');
  const ferry = course.slide();
  media = new Deferred();
  course.goTo('sea');
  expect(ferry.getResumeData()).toBe('');
  // sea goes before it has come in and takes ferry along, and only that exit records ferry.
  pubSub.trigger(events.window.CLOSING);
  expect(ferry.getResumeData()).not.toBe('');
});

it('hears nothing more of a slide that has gone', () => {
  const bell = course.object('bell');
  course.goTo('ferry');
  // Were the old slide still heard, step would now be ring.
  bell.executePlayerEvent('onrelease');
  expect(course.variable('step')).toBe('cast off');
});

it.each([['sea', 'ferry'], ['ferry']])(
  'shows a slide whole that the learner left before its pictures had come, for %s',
  (...way) => {
    media = new Deferred();
    course.goTo('ferry');
    // Keeps the first load pending while later visits get media that are there at once.
    const pictures = media;
    media = new Deferred().resolve();
    for (const id of way) course.goTo(id);
    // The late pictures belong to a visit that is over. It never began, so it must not leave a
    // blank record that keeps the mast off the stage.
    pictures.resolve();
    expect(course.object('mast').prop('OnStage')).toBe(true);
  },
);
