/*
 * Times the player's models without a browser and prints each figure beside a smaller or plainer
 * piece of work. Everything runs from top to bottom on import. What a measurement needs is built
 * before `time` gets its function, so that only the work in question counts. The later rows set
 * the same work against itself at another size, which shows whether the cost grows with the number
 * of cues, visits or slides.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import { Observable } from '../../src/player/base/Observable.ts';
import { resolver } from '../../src/player/base/resolver.ts';
import { resumer } from '../../src/player/course/resume/resumer.ts';
import { Slide } from '../../src/player/course/slide/Slide.ts';
import { actionManager } from '../../src/player/course/triggers/actionManager.ts';
import type { Variable } from '../../src/player/course/variables/Variable.ts';
import { manualFrames } from '../../src/player/testing/manualFrames.ts';
import { openCourse } from '../../src/player/testing/openCourse.ts';
import { slideRecord } from '../../src/player/testing/records.ts';
import { AnimationTimeline } from '../../src/player/time/AnimationTimeline.ts';
import { row, time } from './figures.ts';

// The models behind the screen, each beside plain code that does the least of the same work.

const repeat = (count: number, run: (index: number) => unknown) => () => {
  // Runs nothing by itself: the caller gets a function to hand to `time`.
  for (let index = 0; index < count; index += 1) run(index);
};

const objects = Array.from({ length: 500 }, (_, index) => ({ id: `o${index}` }));
const record = slideRecord({ id: 'large', objects });
/**
 * Every run gets its own clone, as a model may keep or change what it is given. The clone is part
 * of the time, which is why cloning alone stands beside it.
 */
const slide = new Slide(structuredClone(record) as never);
row(
  'build a slide of 500 objects',
  time(() => new Slide(structuredClone(record) as never)),
  'copy its plain data',
  time(() => structuredClone(record)),
);
row(
  'fill it with new data',
  time(() => slide.set(structuredClone(record) as never)),
  'copy its plain data',
  time(() => structuredClone(record)),
);

const bus = new Observable();
const heard = { count: 0 };
const listen = () => {
  heard.count += 1;
};
// Ten listeners times 100,000 events make the million calls of the plain loop.
for (let index = 0; index < 10; index += 1) bus.on('data:updated', listen);
row(
  '100,000 events to ten listeners',
  time(repeat(100_000, () => bus.trigger('data:updated'))),
  'a million plain calls',
  time(repeat(1_000_000, listen)),
);

const course = openCourse({
  slides: [{ id: 'a', objects }],
  variables: [{ kind: 'variable', name: 'score', type: 'number', value: 1 }],
});
/**
 * The same 500 ids in the same order as the paths, each asked for twenty times in 10,000 rounds.
 */
const found = new Map(objects.map(({ id }) => [id, id]));
row(
  '10,000 object paths',
  time(repeat(10_000, (index) => resolver.resolvePath(`_player.scene.a.o${index % 500}`))),
  '10,000 look-ups in a map',
  time(repeat(10_000, (index) => found.get(`o${index % 500}`))),
);

/**
 * The score starts at 1 and only grows, so the condition holds each time and the action inside is
 * always carried out.
 */
const conditional: ActionRecord = {
  kind: 'if_action',
  condition: {
    statement: {
      kind: 'compare',
      operator: 'gt',
      typea: 'var',
      valuea: '_player.#score',
      typeb: 'number',
      valueb: 0,
    },
  },
  thenActions: [
    {
      kind: 'adjustvar',
      variable: '_player.#score',
      operator: 'add',
      value: { type: 'number', value: 1 },
    },
  ],
};
const score = resolver.resolvePath('_player.#score') as Variable;
row(
  '10,000 actions under a condition',
  time(repeat(10_000, () => actionManager.executeAction(conditional, { context: course.slide() }))),
  'the calls that they end in',
  time(repeat(10_000, () => score.changeValue(Number(score.value()) + 1))),
);

const frames = manualFrames();
const timelineOf = (cues: number) => {
  const timeline = new AnimationTimeline();
  // The cues lie from 1,000,000 on, far beyond the 1,000 that one run of frames adds. What is
  // timed is the waiting and not the calls.
  for (let index = 0; index < cues; index += 1) timeline.add(listen, 1_000_000 + index);
  timeline.play();
  return repeat(1000, () => frames.next(1));
};
row(
  '1,000 frames with 1,000 cues to come',
  time(timelineOf(1000)),
  'with 10 cues to come',
  time(timelineOf(10)),
);

const seekingPastTen = (cues: number) => {
  const timeline = new AnimationTimeline();
  // Cues at 0, 1, 2 and so on, so seeking to 9 has ten of them behind it, however many follow.
  for (let index = 0; index < cues; index += 1) timeline.add(listen, index);
  return repeat(1000, () => timeline.seek(9));
};
row(
  '1,000 seeks past 10 of 1,000 cues',
  time(seekingPastTen(1000)),
  'past 10 of 10',
  time(seekingPastTen(10)),
);

/** The learner has come and gone that often, and does so fifty times more. */
function changingSlides(visits: number): () => void {
  const ids = ['a', 'b'];
  const slides = ids.map((id) => ({ id, objects: objects.slice(0, 20) }));
  const visited = openCourse({ slides });
  // An even index leads to "b" and an odd one to "a". Both the earlier visits and the fifty timed
  // changes are even in number, so each series ends on "a" and the next begins with a real change.
  const comeOrGo = (index: number) => visited.goTo(ids[(index + 1) % 2] ?? '');
  repeat(visits, comeOrGo)();
  return repeat(50, comeOrGo);
}
row(
  '50 changes of slide after 2,000 visits',
  time(changingSlides(2000)),
  'after 20',
  time(changingSlides(20)),
);

/** A course in which the learner has moved ten objects on every slide, and leaves one again. */
function storing(slideCount: number): () => void {
  const kept = { resume: true };
  const moved = Array.from({ length: 10 }, (_, index) => ({ id: `o${index}`, record: kept }));
  const slides = Array.from({ length: slideCount }, (_, index) => ({
    ...{ id: `s${index}`, slide: kept, record: kept, objects: moved },
  }));
  const resume = { id: 'bench', flashresume: true } as never;
  const played = openCourse({ slides, record: { resume } });
  for (const { id } of slides) {
    for (const object of played.slide().getBaseLayer().objectIndex) object.prop('RawXPos', 300);
    played.goTo(id);
  }
  // Only the saving is timed; moving the objects and going through the slides is done by now.
  return () => resumer.savePresentationData(played.slide().getScene());
}
/**
 * Takes the place of the browser's storage, holds nothing and drops what it is given, so the
 * figures leave out the cost of writing. It has to be there before `storing` opens its courses.
 */
const stored = { getItem: () => null, setItem() {} };
Object.defineProperty(globalThis, 'localStorage', { value: stored, configurable: true });
// Ten times the slides: a figure about ten times as high means that the cost grows evenly with
// them.
row('store the progress in 300 slides', time(storing(300)), 'in 30 slides', time(storing(30)));
