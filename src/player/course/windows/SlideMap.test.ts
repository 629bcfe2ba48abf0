/*
 * Checks what the slide map loads ahead, drops and announces as the learner moves through a course
 * of four linked slides. `open` starts the course on slide a and runs the frames after which
 * loading ahead may begin. Fetches and media loads then hang until a test settles them, so that
 * the order of the steps can be seen between one answer and the next.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { writeContainer } from '../../../course-data/index.ts';
import { scripts } from '../../base/dataSync.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred } from '../../base/vow.ts';
import { assetManager } from '../../media/assetManager.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { slideRecord } from '../../testing/records.ts';

/** By slide: where it leads. The number of its one medium is its place in the list. */
const links: Record<string, string[]> = { a: ['a', 'b', 'scene'], b: ['d'], c: ['a'], d: [] };
const ids = Object.keys(links);

/** Every file that was asked for ahead, in order. */
let requested: string[];
/**
 * Answers the latest request only, since each fetch puts its own function here.
 */
let answer: () => void;
/**
 * Media being loaded ahead, by number, for a test to settle.
 */
let loads: Map<number, Deferred>;

beforeEach(() => {
  requested = [];
  loads = new Map();
  vi.stubGlobal('fetch', (url: string) => {
    requested.push(url);
    return new Promise((resolve) => {
      answer = () => resolve(new Response(fileOf(url)));
    });
  });
  vi.spyOn(assetManager, 'loadAssets').mockImplementation(([id], isForView) => {
    const dfd = new Deferred();
    // Only what is loaded ahead takes its time.
    if (isForView) dfd.resolve();
    else loads.set(Number(id), dfd);
    // The slide map rejects the members of `dfds` one by one when a slide falls out of reach, so
    // the mock has to hand them out.
    return Object.assign(dfd.promise(), { dfds: [dfd] });
  });
  vi.spyOn(assetManager, 'offloadAssets').mockImplementation(() => {});
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const fileOf = (id: string) =>
  writeContainer('slide', { ...slideRecord({ id }), title: `${id} fetched ahead` } as never);

function open(queueSize?: number): OpenCourse {
  const pathTo = (id: string) => (id === 'scene' ? '_player.scene' : `_player.scene.${id}`);
  const slideRefs = ids.map((id, index) => ({
    id: `scene.${id}`,
    type: 'slide',
    assetIds: [index],
    linksTo: links[id]?.map((to) => ({ type: 'slide', id: pathTo(to) })),
  }));
  const slideLayers = [{ isBaseLayer: true, timeline: { duration: 0 } }];
  const slides = ids.map((id) => ({ id, html5url: id, slideLayers }));
  const scenes = [{ id: 'scene', startingSlide: pathTo('c'), slides }];
  const course = openCourse({
    windows: ['LightboxWnd'],
    slides: ids.map((id) => ({ id })),
    record: { slideMap: { queueSize, slideRefs }, scenes } as never,
  });
  // The slide is painted before anything is loaded ahead.
  expect(requested).toEqual([]);
  // `onSlideReady` hands its queue to `displayFrames.afterNext`, so no file is asked for until
  // these frames have run.
  course.frames.next();
  course.frames.next();
  return course;
}

/**
 * The timer lets the promise callbacks run first, and with them the queue's next step.
 */
const answered = async () => {
  answer();
  await new Promise((resolve) => setTimeout(resolve));
};

it('loads ahead the files of the nearest slides one by one, and then their media', async () => {
  open(2);
  expect(requested).toEqual(['b']);
  await answered();
  expect(requested).toEqual(['b', 'c']);
  expect(loads.has(1)).toBe(false);
  await answered();
  expect([loads.has(1), loads.has(2)]).toEqual([true, false]);
  // A failed load does not hold up the queue: b's media is rejected and c's, number 2, follows.
  // With a reach of 2 the list ends at a, b, c, so d's is not asked for.
  loads.get(1)?.reject();
  expect([loads.has(2), loads.has(3)]).toEqual([true, false]);
});

it('stops when the learner goes on, and lets go of what is out of reach', async () => {
  const course = open(2);
  await answered();
  await answered();
  // Nothing follows d, so a, b and c are all let go. The queue is made stale before b's load is
  // rejected, which keeps the rejection from starting c's.
  course.goTo('d');
  expect(loads.get(1)?.state()).toBe('rejected');
  expect(vi.mocked(assetManager.offloadAssets).mock.calls).toEqual([[[0]], [[1]], [[2]]]);
});

it('goes to a neighbour without asking for its file again, and keeps no others', async () => {
  const course = open(1);
  await answered();
  const asked = vi.spyOn(scripts, 'run');
  course.goTo('b');
  expect(course.slide().id).toBe('a');
  // The file fetched ahead arrives through a promise, so the course is still on a until the
  // callbacks have run.
  await new Promise((resolve) => setTimeout(resolve));
  expect(course.slide().get('title')).toBe('b fetched ahead');
  expect(asked).not.toHaveBeenCalled();
  // The file of a was not fetched ahead, as a was the slide the course opened on, so it has to be
  // asked for.
  course.goTo('a');
  expect(asked).toHaveBeenCalledOnce();
});

it('loads ahead what follows a slide again once its lightbox has closed', async () => {
  const course = open(1);
  course.goTo('d', 'LightboxWnd');
  // Going to d let b go and forgot its file, which is why b is requested anew after the return to
  // a.
  requested = [];
  pubSub.trigger(events.window.CLOSING);
  course.frames.next();
  course.frames.next();
  expect(requested).toEqual(['b']);
});

it('loads nothing ahead when the course does not ask for it', () => {
  open();
  expect(requested).toEqual([]);
});

it('shows the loader after a while, but not for a slide inside a slide', () => {
  const course = open();
  const show = vi.fn();
  pubSub.on(events.loader.SHOW, show);
  pubSub.trigger(events.loader.SILENCE);
  course.goTo('b');
  expect(show).not.toHaveBeenCalled();
  // The silence covered one change of slide, the one to b.
  course.goTo('c');
  expect(show).toHaveBeenCalledExactlyOnceWith(200);
});
