/*
 * Opens a small course and checks the numbering variables as a learner moves through it. Each test
 * asks for a slide by event, lets the frames run, and then reads the variables by their path, as
 * the course's texts would. The course mixes ordinary slides, a draw of two and a slide that does
 * not count, and its menu holds only some of them.
 */
import { expect, it } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { openCourse } from '../../testing/openCourse.ts';

const stub = (id: string, slideNumberInScene: number) => ({
  ...{ id, title: id, html5url: id, slideNumberInScene, trackViews: true },
  includeInSlideCounts: id !== 'help',
});
/**
 * An empty id stays empty, so the entry leads to no slide but still takes a place: those below it
 * become 2.1 and 2.2.
 */
const link = (id: string, links: object[] = []) => ({
  ...{ kind: 'slidelink', slideid: id && `part.${id}`, displaytext: `Menu ${id}`, links },
});

function open() {
  // The drawn slides sort at 4 plus their index, so at 4 and 5. With 9, "end" comes behind them:
  // q2 is the fifth of six counted slides and "end" the sixth.
  const ids = ['welcome', 'one', 'two', 'help', 'end'];
  return openCourse({
    slides: [...ids, 'q1', 'q2'].map((id) => ({ id, slide: { ...stub(id, 1) } })),
    record: {
      playervars: [],
      entryPoint: '_player.part.welcome',
      slideBank: { slides: [stub('q1', 0), stub('q2', 0)] },
      scenes: [
        { id: 'cover', sceneNumber: 0, slides: [] },
        {
          id: 'part',
          sceneNumber: 1,
          slides: ids.map((id, place) => stub(id, id === 'end' ? 9 : place + 1)),
          slidedraws: [
            { id: 'draw', slideNumberInScene: 4, sliderefs: [{ id: 'q1' }, { id: 'q2' }] },
          ],
        },
      ],
    },
    frame: {
      navData: { outline: { links: [link('welcome'), link('', [link('one'), link('help')])] } },
    } as never,
  });
}

const variable = (name: string) =>
  resolver.resolvePath<{ value(): unknown }>(`_playerVars.#${name}`)?.value();

// The course opens on "welcome", which is therefore viewed in each row. On "two" that makes 2 of
// 6, or 33%, but only 1 of the 2 counted menu slides.
it.each([
  ['welcome', '1 of 6, 17%', '1 of 2, 50%', '1 Menu welcome', 1],
  ['one', '2 of 6, 33%', '2 of 2, 100%', '2.1 Menu one', 1],
  // It does not count, and has its place in the menu all the same.
  ['help', ' of 6, 17%', ' of 2, 50%', '2.2 Menu help', ''],
  ['two', '3 of 6, 33%', ' of 2, 50%', 'undefined undefined', ''],
  ['draw.q2', '5 of 6, 33%', ' of 2, 50%', 'undefined undefined', ''],
  ['end', '6 of 6, 33%', ' of 2, 50%', 'undefined undefined', ''],
])(
  'tells the learner on "%s" that they are at %s, and in the menu at %s',
  (id, course, menu, place, inSection) => {
    const { frames } = open();
    pubSub.trigger(events.request.NEXT_SLIDE, `_player.part.${id}`);
    frames.next();
    const read = (part: string) =>
      `${variable(`${part}SlideNumber`)} of ${variable(`${part}TotalSlides`)}, ${variable(`${part}Progress`)}`;
    expect(read('project')).toBe(course);
    expect(read('menu')).toBe(menu);
    expect(`${variable('menuSlideReference')} ${variable('menuSlideTitle')}`).toBe(place);
    expect(variable('menuSectionSlideNumber')).toBe(inSection);
  },
);

it.each([
  ['the slide where they are', 'two', 'two'],
  ['one that is drawn anew', 'draw.q2', 'q2'],
])('counts from the beginning when the learner starts over, also on %s', (_, id, title) => {
  const { frames, run } = open();
  // With "welcome" three slides are viewed before the reset, so the 1 expected below is the start
  // slide alone.
  for (const former of ['one', 'two']) {
    pubSub.trigger(events.request.NEXT_SLIDE, `_player.part.${former}`);
    frames.next();
  }
  run({ kind: 'reset_player', startslideid: `_player.part.${id}` });
  expect([variable('projectSlideTitle'), variable('projectSlidesViewed')]).toEqual([title, 1]);
});
