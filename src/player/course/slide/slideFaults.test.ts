/*
 * Opens small courses that each hold one mistake of an author, and checks that it is reported
 * exactly once while the course still opens. Console warnings are caught by one spy shared by all
 * the tests, so its calls have to be cleared between them. The sketches start from a course of two
 * slides, and the faults that lie in an action show only once the boat is pressed and released.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { type CourseSketch, openCourse } from '../../testing/openCourse.ts';
import { goTo, type SlideSketch } from '../../testing/records.ts';

/**
 * The spy stays in place for the whole file and keeps the warnings off the console. Without the
 * clearing, a test would also find those of the tests before it.
 */
const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
afterEach(() => warning.mockClear());

/** The first of two slides. */
const bay = (slide: Partial<SlideSketch>): CourseSketch => ({
  slides: [{ id: 'bay', ...slide }, { id: 'sea' }],
});
const withBoat = (...onrelease: ActionRecord[]) =>
  bay({ objects: [{ id: 'boat', on: { onrelease } }] });

/**
 * The course declares no variables, so the left side of the comparison can't be found when the
 * boat is released.
 */
const ifScored: ActionRecord = {
  kind: 'if_action',
  condition: {
    statement: {
      ...{ kind: 'compare', operator: 'eq' },
      ...{ typea: 'var', valuea: '_player.scoer', typeb: 'number', valueb: 3 },
    },
  },
  thenActions: [],
} as never;

// Each row holds the fault, the course and the whole report. The triggers given as 5 can't be
// iterated, so the check throws and the slide as a whole is reported.
it.each<[fault: string, CourseSketch, report: string]>([
  [
    'the target of a jump',
    withBoat(goTo('see')),
    'the object "_player.scene.see" does not exist in this scope: "scene.bay.boat" to execute the action `gotoplay`, the next slide comes instead',
  ],
  [
    'an action group',
    withBoat({ kind: 'exe_actiongroup', id: '_player.leave' }),
    'no action group `_player.leave` for `scene.bay.boat`, skipped',
  ],
  [
    'the variable of a condition',
    withBoat(ifScored),
    'no variable `_player.scoer`, a condition of `scene.bay.boat` goes without',
  ],
  [
    'the kind of a trigger',
    bay({ objects: [{ id: 'boat', on: { onrelaese: [] } as never }] }),
    'nothing fires the trigger `onrelaese` of `scene.bay.boat`, its actions never run',
  ],
  [
    'the entry point',
    { ...bay({}), record: { entryPoint: '_player.scene.bya' } },
    'no slide at the entry point `_player.scene.bya`, the course starts with its first',
  ],
  [
    'a timeline that is not there',
    bay({ layers: [{ id: 'note', record: { timeline: undefined } }] }),
    'no timeline on `scene.bay.note`, nothing that cues would show appears',
  ],
  [
    'a question that the course does not know of before',
    {
      ...bay({ slide: { interactions: [{ id: 'depth', type: 'numeric' }] } }),
      scene: { slides: [{ id: 'bay', html5url: 'bay' }] },
    },
    'the question `scene.bay.depth` stands only in the file of its slide and not in data.js, no quiz counts it',
  ],
  [
    'triggers that are no list',
    bay({ slide: { events: 5 as never } }),
    expect.stringContaining("`scene.bay` holds what can't be checked, and plays as it can"),
  ],
  [
    'a size that is not there',
    bay({ slide: { width: undefined } }),
    'no size on `scene.bay`, it gets that of the course',
  ],
])('tells an author of %s, once, and goes on', (_fault, sketch, report) => {
  // Faults of the loading are told by now; those of an action need the release.
  const course = openCourse(sketch);
  if (sketch.slides[0]?.objects) course.press('boat').release();
  // Strips everything up to the last " - " and takes only the first argument, so an error passed
  // along with the report isn't compared.
  const told = warning.mock.calls.map(([text]) => String(text).replace(/^.* - /, ''));
  // Comparing the whole list also fails on a second report, whether a repeat or a fault that
  // follows from the first.
  expect(told).toEqual([report]);
  expect(course.slide().get('width')).toBe(1280);
});

// Its kind is unknown, just as a mistyped one would be, but the eventName marks it as the author's
// own.
it('leaves the names of their own events to the authors', () => {
  const events = [{ kind: 'tide', eventName: 'tide', actions: [] }] as never;
  openCourse(bay({ slide: { events } }));
  expect(warning).not.toHaveBeenCalled();
});
