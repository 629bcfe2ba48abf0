/*
 * Presses keys on small courses built in memory and checks which key triggers run, in what order,
 * and how the key is described to them. Triggers leave their mark by appending words to one story
 * variable, so its final text shows both which of them ran and their sequence. The story is never
 * cleared within a course, so later presses add to what earlier ones wrote. Layers must be opened
 * before a press, because the open ones are read at that moment.
 */
import { expect, it } from 'vitest';
import type { ActionRecord, TriggerRecord, VariableRecord } from '../../../course-data/index.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { addTo, hideLayer, type SlideSketch, showLayer } from '../../testing/records.ts';
import { forgetLastKey, type KeyTarget, runKeyTriggers } from './keyTriggers.ts';

/** Writes into the course's story. */
const tell = (words: string) => [addTo('_player.story', words)];

function open(slide: Omit<SlideSketch, 'id'>): OpenCourse {
  const story: VariableRecord = { kind: 'variable', name: 'story', type: 'string', value: '' };
  return openCourse({ variables: [story], slides: [{ id: 'a', ...slide }] });
}

/**
 * Fills in unheld modifiers as false, since a trigger's flags are compared strictly and undefined
 * would match none. Returns the whole story so far, not just this press's part.
 */
function press(course: OpenCourse, start: KeyTarget, event: Partial<KeyboardEvent>): unknown {
  const held = { shiftKey: false, ctrlKey: false, altKey: false };
  const openLayers = course.slide().slideLayers().activeLayers;
  runKeyTriggers(start, { keyCode: 65, ...held, ...event } as KeyboardEvent, openLayers);
  return course.variable('story');
}

it('reaches an object, what it lies in, the open layers below and the slide', () => {
  const child = {
    kind: 'vectorshape',
    id: 'child',
    events: [{ kind: 'onanykeypress', actions: tell('child ') }],
  };
  const layer = (id: string, actions: ActionRecord[] = []) => ({
    id,
    on: { onanykeypress: [...tell(`${id} `), ...actions] },
  });
  const course = open({
    on: {
      onanykeypress: tell('slide.'),
      onhostevent: ['low', 'middle', 'high', 'top'].map(showLayer),
    },
    objects: [{ id: 'button', on: { onanykeypress: tell('button ') } }],
    layers: [
      layer('low'),
      layer('middle'),
      {
        // It closes the layer that would be next.
        ...layer('high', [hideLayer('_player.scene.a.middle')]),
        objects: [
          {
            id: 'group',
            on: { onanykeypress: tell('group ') },
            record: { kind: 'objgroup', objects: [child] } as never,
          },
        ],
      },
      layer('top'),
    ],
  });
  const slide = course.slide();
  slide.executePlayerEvent('onhostevent');
  const nested = slide.slideLayers().get('high')?.objects().findNestedObject('child') as KeyTarget;
  // Middle is missing because high's trigger closed it before its turn came, and top because it
  // lies above the starting layer.
  expect(press(course, nested, {})).toBe('child group high low slide.');
  // The leading full stop ends the first press's story, which shows that no layer ran before the
  // button.
  expect(press(course, course.object('button'), {})).toMatch(/\.button slide\.$/);
});

// Codes 48 to 90 give the bare character, others a bracketed name, or # and the code when the
// table has none. Held keys come in the order Ctrl, Shift, Alt, whatever the order in the event.
it.each([
  [{ keyCode: 65, ctrlKey: true, shiftKey: true }, '[CTRL] + [SHIFT] + A'],
  [{ keyCode: 55, altKey: true, shiftKey: true }, '[SHIFT] + [ALT] + 7'],
  [{ keyCode: 113, ctrlKey: true }, '[CTRL] + [F2]'],
  [{ keyCode: 32 }, '[SPACE]'],
  [{ keyCode: 186 }, '[#186]'],
])('tells triggers the key %o as "%s", until the next frame', (event, name) => {
  const course = open({});
  press(course, course.slide(), event);
  expect(course.slide().prop('LastKeyCodeString')).toBe(name);
  forgetLastKey();
  expect(course.slide().prop('LastKeyCode')).toBe(-1);
});

it('runs the triggers of one key for that key alone, with just the keys held that they name', () => {
  const forKey = (keycode: number, actions: ActionRecord[], shift = false): TriggerRecord => ({
    kind: 'onkeypress',
    keycode,
    shift,
    ctrl: false,
    alt: false,
    actions,
  });
  const course = open({
    slide: {
      events: [
        forKey(65, tell('a')),
        forKey(65, tell('A'), true),
        forKey(16, tell('^'), true),
        { kind: 'onanykeypress', actions: tell('.') },
      ],
    },
  });
  const slide = course.slide();
  press(course, slide, { keyCode: 66 });
  press(course, slide, { altKey: true });
  press(course, slide, { metaKey: true });
  press(course, slide, {});
  // In turn the presses add ".", ".", nothing for Cmd, ".a" and ".A"; the last adds only "^".
  press(course, slide, { shiftKey: true });
  // A key that is only held with others is none for "any key".
  expect(press(course, slide, { keyCode: 16, shiftKey: true })).toBe('...a.A^');
});
