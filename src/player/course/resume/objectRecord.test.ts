/*
 * Checks how a slide object is written to resume text and brought back. The table pins the exact
 * text for given properties, the second test carries a record into a newly opened course, and the
 * third goes through the store and restore actions with a course variable in between. Numbers in
 * the texts are in base 64, lowest digit first.
 */
import { expect, it } from 'vitest';
import type { ActionRecord, VariableRecord } from '../../../course-data/index.ts';
import { openCourse } from '../../testing/openCourse.ts';

const variable = (name: string): VariableRecord => ({
  kind: 'variable',
  name,
  type: 'string',
  value: '',
});
const objRef = { type: 'string', value: '_this' } as const;
const store: ActionRecord = { kind: 'store_resume_data', objRef, varref: '_player.#memory' };
const restore = (limited: boolean): ActionRecord => ({
  kind: 'restore_resume_state',
  objRef,
  varref: '_player.#memory',
  limited,
});

// The texts start with three flag digits, where 4 is the bit for being on stage. In the fourth row
// 4 + 128 + 256 + 512 + 1024 makes 1924, which is 4 + 30 * 64, hence 4u0.
it.each([
  [{}, '400'],
  [{ ObjectState: 'elsewhere' }, '400'],
  [{ HiddenByLayer: true }, '401'],
  [{ Moved: true, TimelineControlled: false, Enabled: false, ReviewMode: true }, '4u0'],
  [{ depth: 2000 }, 'A00gv'],
  [{ ShuffleXPos: 10, RawXPos: 10, ShuffleYPos: -9, RawYPos: -9, tabIndex: -1 }, '410a0T$$$'],
  [{ RawXPos: 1.5, RawYPos: -2.4, ScaleX: 50, Rotation: -45 }, 'k00d720_$_$O0A1j$'],
  // What does not fit is cut down to its field, and whole turns fall away first.
  [{ RawXPos: 99_999, Rotation: 7210 }, 'k0095$v00_$a0'],
  [{ Alpha: 39.9 }, 'k0038D0'],
  [{ Alpha: 39.999_999_999 }, 'k0038E0'],
])('tells of %j as %j', (props, text) => {
  const object = openCourse({ slides: [{ id: 'a', objects: [{ id: 'dial' }] }] }).object('dial');
  expect(object.prop(props).getFullResumeData(true)).toBe(text);
});

it('stays outside the scroll area that the learner has dragged it out of', () => {
  const shells = [{ kind: 'vectorshape', id: 'shell', xPos: 0, yPos: 0 }];
  const area = { id: 'area', record: { kind: 'scrollarea', objects: shells } as never };
  const open = () => openCourse({ slides: [{ id: 'a', objects: [area] }] });
  const shell = open().object('area.shell');
  // The layer is no slide object, so the record gives the holder as ON_LAYER. Without that,
  // reading would put the shell back into its area.
  shell.reparentChild(shell.getLayer());
  const text = shell.getFullResumeData(true);
  const again = open().object('area.shell');
  again.setResumeData(text);
  expect(again.getParentContainer()).toBe(again.getLayer());
});

it('is stored in a variable, and comes back from it whole or in part', () => {
  const dial = {
    id: 'dial',
    record: {
      states: [{ name: 'left' }, { name: 'right' }],
      variables: [variable('word')],
    } as never,
  };
  const course = openCourse({
    slides: [{ id: 'a', objects: [dial] }],
    variables: [variable('memory')],
  });
  const object = course.object('dial');
  const word = object.variables().get('word');
  const run = (action: ActionRecord) => object.triggerAction(action, { context: object });
  const turned = { ObjectState: 'right', Rotation: 30, depth: 7, tabIndex: -1 };
  const present = () => [object.prop('ObjectState'), object.prop('Rotation'), word?.value()];

  object.prop('Rotation', 90);
  for (const limited of [true, false]) run(restore(limited));
  expect(present(), 'nothing was stored').toEqual(['_default', 90, '']);

  // tabIndex is written only along with a shuffled place, so ShuffleXPos has to leave its start
  // for the -1 to come back.
  object.prop({ ...turned, ShuffleXPos: 2, RawXPos: 2 });
  word?.changeValue('here');
  run(store);
  object.resetObjectBeforeResume();
  run(restore(false));
  expect(object.getPlayerPropsRaw()).toMatchObject(turned);

  // The record also holds a depth and a shuffled place, which the limited restore must step over
  // to reach the variables. Rotation stays at 90.
  for (const state of ['right', '_default']) {
    object.prop('ObjectState', state);
    run(store);
    object.prop({ ObjectState: 'left', Rotation: 90 });
    word?.changeValue('there');
    run(restore(true));
    expect(present()).toEqual([state, 90, 'here']);
  }
});
