/*
 * Stores an object's record in a course variable, resets the object, and restores it twice from
 * that same variable, first limited and then whole. The limited restore comes first, while
 * Rotation still differs from the record; after a whole one the difference would be gone.
 */
import { expect, it } from 'vitest';
import type { ActionRecord, VariableRecord } from '../../../../../course-data/index.ts';
import { openCourse } from '../../../../testing/openCourse.ts';

const variable = (name: string): VariableRecord => ({
  kind: 'variable',
  name,
  type: 'string',
  value: '',
});
const objRef = { type: 'string', value: '_this' } as const;
const restore = (limited: boolean): ActionRecord => ({
  kind: 'restore_resume_state',
  objRef,
  varref: '_player.#memory',
  limited,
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

  // ShuffleXPos and RawXPos are set too, but the final check compares only what is in turned.
  object.prop({ ...turned, ShuffleXPos: 2, RawXPos: 2 });
  word?.changeValue('here');
  run({ kind: 'store_resume_data', objRef, varref: '_player.#memory' });

  object.resetObjectBeforeResume();
  // The record holds 30. Staying at 90 after the limited restore shows that only state and
  // variables were taken.
  object.prop('Rotation', 90);
  run(restore(true));
  expect([object.prop('ObjectState'), object.prop('Rotation'), word?.value()]).toEqual([
    'right',
    90,
    'here',
  ]);
  run(restore(false));
  expect(object.getPlayerPropsRaw()).toMatchObject(turned);
});
