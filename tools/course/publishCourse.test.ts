/*
 * Publishes small courses and checks the finished records. The helpers build slides, texts and
 * buttons with few fields, and `publish` puts the slides into a single scene of a course cut down
 * from the real one. The cases cover paths between objects, the wording and order of reported
 * faults, the layout of text, numbering and start times around draws, and the time that a long
 * course takes.
 */
import { describe, expect, it } from 'vitest';
import { course } from '../../course/index.ts';
import { button, text } from '../../course/parts.ts';
import { goTo, setVariable, show, showLayer } from './actions.ts';
import type { Course } from './course.ts';
import { group } from './groups.ts';
import { idOf } from './ids.ts';
import { publishCourse } from './publishCourse.ts';
import type { Slide } from './slide.ts';
import type { StageObject } from './stageObject.ts';

/**
 * `more` is spread last, so it can replace the title or objects as well as add layers and events.
 */
const slide = (name: string, objects: StageObject[], more: Partial<Slide> = {}): Slide => ({
  name,
  title: name,
  objects,
  ...more,
});

const words = (name: string, content = 'Some words') =>
  text({ name, x: 0, y: 0, width: 400, text: content });

/**
 * Makes one show action for each name given, in that order, so the expected paths can be listed in
 * the same order.
 */
const press = (name: string, ...onRelease: Parameters<typeof show>[0][]) =>
  button({ name, x: 0, y: 0, text: 'Press', onRelease: onRelease.map(show) });

/**
 * Keeps the real stage, frame, fonts and media. Playlists are emptied because they name slides,
 * and `presentationOf` throws when such a slide is not among those published.
 */
const bare: Course = {
  ...course,
  events: [],
  quizzes: [],
  scoring: { type: 'view' },
  audioplaylists: [],
};

/**
 * The first slide is where the course starts. With no slides the start is an empty name, which the
 * case of the empty scene relies on.
 */
function publish(...slides: Slide[]) {
  const scenes = [{ name: 'scene', title: 'Scene', slides }];
  return publishCourse({ ...bare, start: slides[0]?.name ?? '', scenes });
}

/** The paths that the actions of a published record name, in order. */
const targets = (record: unknown) =>
  [...JSON.stringify(record).matchAll(/"objRef":\{"type":"string","value":"([^"]*)"/g)].map(
    ([, path]) => path,
  );

describe('a published course', () => {
  it('writes the path from where an action stands to what it names', () => {
    // Ids of things on a slide are made with the slide's name as a second argument, so the
    // expected ids need `first` as well.
    const id = (name: string) => idOf(name, 'first');
    const inGroup = { name: 'box', x: 0, y: 0, width: 400, height: 400 };
    const { slides } = publish(
      slide(
        'first',
        [
          words('hint'),
          group({ ...inGroup, children: [press('inner', 'hint', 'inner', 'box', 'note')] }),
        ],
        {
          events: [{ kind: 'onslidestart', actions: [show('inner'), showLayer('extra')] }],
          layers: [{ name: 'extra', objects: [words('note'), press('close', 'note', 'hint')] }],
        },
      ),
    );
    const { events, slideLayers } = slides[0]?.record ?? {};
    const [base, extra] = slideLayers ?? [];

    // Picks out the release trigger, so that other triggers of a button do not add to the expected
    // paths.
    const released = (object: unknown) =>
      targets((object as StageObject).events?.filter((trigger) => trigger.kind === 'onrelease'));
    const box = base?.objects[1] as StageObject & { objects: StageObject[] };

    // The slide's own trigger comes last in its events, and its paths start from the slide: down
    // through `box` to `inner`, but straight to the layer `extra`.
    expect(targets(events?.at(-1))).toEqual([`${id('box')}.${id('inner')}`, id('extra')]);
    // Seen from `inner`, one `_parent` is the group `box` and two reach the slide. An object on
    // another layer is found by going up to the slide and down through that layer.
    expect(released(box.objects[0])).toEqual([
      `_parent._parent.${id('hint')}`,
      '_this',
      '_parent',
      `_parent._parent.${id('extra')}.${id('note')}`,
    ]);
    // Here the first `_parent` is the layer `extra`, so `hint` on the base layer lies two steps
    // up.
    expect(released(extra?.objects[1])).toEqual([
      `_parent.${id('note')}`,
      `_parent._parent.${id('hint')}`,
    ]);
  });

  it('tells the author which slide and which record names something that is not there', () => {
    const broken = slide('pier', [press('bell', 'gong'), words('sign')], {
      events: [
        {
          kind: 'onslidestart',
          actions: [setVariable('@sign.colour', 'red'), goTo('shore', 'Porthole')],
        },
      ],
      next: 'nowhere',
    });

    // The order of the lines matters, since they are compared as one text: slides in course order,
    // and within `pier` its triggers before its objects. A slide whose names cannot be set up,
    // like `shore`, yields a single line, and the slides after it are still looked at.
    expect(() =>
      publish(
        broken,
        slide('shore', [words('twin'), words('twin')]),
        slide('quay', [words('fog-horn')]),
      ),
    ).toThrow(
      [
        'slide `pier`, onnextslide, gotoplay: nothing is called `nowhere`',
        'slide `pier`, onslidestart, adjustvar: `sign` has no `colour`',
        'slide `pier`, onslidestart, gotoplay: there is no window `Porthole`',
        'slide `pier`, `bell`, vectorshape, onrelease, show: nothing is called `gong`',
        'slide `shore`: two things are called `twin`',
        'slide `quay`: `fog-horn` is no name: take letters from A to Z, digits and "_"',
      ].join('\n'),
    );
    // This fault stands alone, because it is thrown while the presentation is assembled and not
    // collected with the others.
    expect(() => publish()).toThrow('the scene `scene` has no slides');
    const scoreRefs = [{ ref: 'lisence' }];
    expect(() => publishCourse({ ...course, scoring: { type: 'quiz', scoreRefs } })).toThrow(
      'names the quiz `lisence`',
    );
  });

  it('has a place for every character of a text, and breaks lines within its box', () => {
    // The curly quotes matter: straight ones would be escaped in the JSON and cut the match below
    // short.
    const { documents } = publish(slide('one', [words('long', 'Ahoy, “world”! '.repeat(12))]));
    const drawings = JSON.stringify(documents.paths);
    const lines = [...drawings.matchAll(/"x":"([^"]*)","y":[^,]*,"children":\["([^"]*)"/g)].filter(
      ([line]) => line.includes('Ahoy'),
    );

    // Makes sure that the text really was broken, and that the loop below has something to check.
    expect(lines.length).toBeGreaterThan(2);
    for (const [, x = '', characters = ''] of lines) {
      // `x` holds one number for each character, parted by spaces. The largest must stay under
      // 400, the width that `words` gives its box.
      const places = x.split(' ').map(Number);
      expect(places).toHaveLength(characters.length);
      expect(Math.max(...places)).toBeLessThan(400);
    }
  });

  it('numbers its slides around the places of those that will be drawn', () => {
    const drawn = ['x', 'y', 'z'].map((name) => ({ slide: slide(name, []) }));
    const draw = {
      name: 'draw',
      after: 'a',
      bank: drawn,
      shuffle: true,
      shufflecount: 2,
      next: 'b',
    };
    const scene = { name: 'scene', title: 'Scene', slides: [slide('a', []), slide('b', [])] };
    const quiz = { id: 'quiz', slides: ['b', 'draw'] };
    const { documents } = publishCourse({
      ...{ ...bare, start: 'a' },
      scenes: [{ ...scene, draws: [draw] }],
      quizzes: [quiz],
    });
    const [published] = documents.data.scenes;
    // Slide `a` is 1, the two slides to be drawn take 2 and 3, and so `b` is 4, although the bank
    // holds three.
    expect(published?.slides?.map(({ slideNumberInScene }) => slideNumberInScene)).toEqual([1, 4]);
    expect(published?.slidedraws?.[0]?.slideNumberInScene).toBe(2);
    expect(documents.data.quizzes?.[0]?.sliderefs?.map(({ type }) => type)).toEqual([
      'slide',
      'slidedraw',
    ]);
  });

  it('lets the clock of the frame run on through drawn slides and open layers', () => {
    const note = { layers: [{ name: 'note', objects: [] }] };
    const draw = { name: 'draw', after: 'a', bank: [{ slide: slide('drawn', []) }], next: 'b' };
    const { slides, documents } = publishCourse({
      ...{ ...bare, start: 'a' },
      scenes: [
        {
          ...{ name: 'scene', title: 'Scene', draws: [draw] },
          slides: [slide('a', [], { duration: 8000 }), slide('b', [], note)],
        },
      ],
    });
    const starts = slides.map(({ record }) => record.slideLayers.map((layer) => layer.startTime));
    // `a` lasts 8000, so the drawn slide starts there. It has no duration and gets the default
    // 5000, which puts `b` and its layer at 13000. Another 5000 for `b` makes 18000 in total.
    expect(starts).toEqual([[0], [8000], [13_000, 13_000]]);
    expect(documents.data.lessonDuration).toBe(18_000);
  });

  it('grows to hundreds of slides in a moment', () => {
    const many = Array.from({ length: 300 }, (_, index) =>
      slide(
        `slide${index}`,
        Array.from({ length: 10 }, (_, place) => [
          words(
            `words${place}`,
            `Slide ${index}, line ${place}: what a fine day for a long course`,
          ),
          press(`press${place}`, `words${place}`),
        ]).flat(),
      ),
    );
    // Counts processor time, not time on the clock, so other work on the machine weighs less. The
    // figures are microseconds; divided by 1000 they are held against ten seconds.
    const start = process.cpuUsage();
    const { slides } = publish(...many);

    expect(slides).toHaveLength(300);
    expect(process.cpuUsage(start).user / 1000).toBeLessThan(10_000);
  }, 60_000);
});
