import type { ActionRecord, TypedRef } from '../src/course-data/index.ts';
import { variableIs, when } from '../tools/course/actions.ts';

const variable = (name: string): TypedRef => ({ type: 'var', value: `_this.#${name}` });
const object: TypedRef = { type: 'string', value: '_this' };

const adjust = (name: string, operator: 'set' | 'add', value: TypedRef): ActionRecord => ({
  kind: 'adjustvar',
  variable: `_this.${name}`,
  operator,
  value,
});

/** Takes the look with this ending instead, when the flag is set and the object has such a look. */
const prefer = (flag: string, ending: string): ActionRecord =>
  when(variableIs(`_this.#${flag}`, 'eq', true), [
    adjust('_tempStateName', 'set', variable('_stateName')),
    adjust('_tempStateName', 'add', { type: 'string', value: ending }),
    when({ kind: 'stateexists', objRef: object, stateRef: variable('_tempStateName') }, [
      adjust('_stateName', 'set', variable('_tempStateName')),
    ]),
  ]);

/** Runs for an object: chooses its look by its state, and by whether it is hovered or disabled. */
export const setStates: ActionRecord[] = [
  adjust('_stateName', 'set', variable('_state')),
  prefer('_hover', '_Hover'),
  prefer('_disabled', '_Disabled'),
  { kind: 'setobjstate', stateRef: variable('_stateName'), objRef: object },
];
