// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import type { VariableRecord } from '../../../course-data/index.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { hide, type SlideSketch, setVariable, showLayer } from '../../testing/records.ts';

beforeEach(() => localStorage.clear());

const variable = (name: string, type: VariableRecord['type'], value: VariableRecord['value']) =>
  ({ kind: 'variable', name, type, value }) as VariableRecord;

/**
 * Releasing the sign makes three kinds of change at once: an object hidden, a layer opened and a
 * text set. The text holds a comma and curly quotes, so characters beyond plain ASCII have to
 * survive storage too. The help layer is never opened and must come back closed.
 */
const kept: SlideSketch = {
  id: 'kept',
  slide: { resume: true },
  record: { resume: true },
  variables: [variable('note', 'string', ''), variable('shells', 'number', 0)],
  objects: [
    { id: 'boat', record: { resume: true, states: [{ name: 'red' }, { name: 'blue' }] as never } },
    { id: 'bird', record: { resume: true } },
    {
      id: 'sign',
      on: {
        onrelease: [
          hide('_parent.bird'),
          showLayer('_parent.map'),
          setVariable('_parent.#note', 'fair, “mild”'),
        ],
      },
    },
  ],
  layers: [
    { id: 'map', record: { resume: true }, objects: [{ id: 'cross', record: { resume: true } }] },
    { id: 'help' },
  ],
};
/**
 * The resume id is the key under which the text is stored. No prompt is set, so a stored text is
 * applied without asking the learner.
 */
const sketch = {
  slides: [kept, { id: 'b' }, { id: 'c' }],
  variables: [variable('score', 'number', 0), variable('hasKey', 'boolean', false)],
  record: { resume: { id: 'course', flashresume: true } as never },
};

/** All that the learner can see of a slide. */
function look(slide: Slide) {
  return {
    variables: Object.fromEntries(slide.variables().map((each) => [each.name(), each.value()])),
    open: slide.slideLayers().activeLayers.map(({ id }) => id),
    layers: slide.slideLayers().map((layer) => ({
      time: layer.timeline().elapsedTime(),
      objects: layer.objectIndex.map((object) => {
        // The link to the parent is taken out, so that the comparison covers an object's own
        // values and does not climb the tree of one opened course.
        const { parent, ...props } = object.getPlayerPropsRaw();
        return props;
      }),
    })),
  };
}

it('is as it was left after a reload', () => {
  const course = openCourse(sketch);
  // Time passes before the release and again after it, so the map's timeline begins later than the
  // slide's own.
  course.frames.play(1200);
  course.object('boat').prop({ RawXPos: 320, RawYPos: -7, Alpha: 40, ObjectState: 'blue' });
  course.press('sign').release();
  course.object('map.cross').prop('Rotation', 3645);
  course.frames.play(300);
  // Taken before moving on, because afterwards the current slide is another one.
  const left = look(course.slide());
  course.goTo('b');
  console.log(localStorage.getItem('course'));

  // Opening the same sketch again finds the text under the same id. The learner had gone on to the
  // second slide, so the course must open there, and the first is compared only after going back.
  const again = openCourse(sketch);
  expect(again.slideNumber()).toBe(2);
  again.goTo('kept');
  expect(look(again.slide())).toEqual(left);
});
