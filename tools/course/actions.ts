/**
 * Actions in the words of a course author. Things are called by their names; "@" in front of a name
 * asks the builder for the path that leads there from wherever the action stands.
 */
import type {
  ActionRecord,
  CompareOperator,
  CompareStatement,
  ConditionStatement,
  ControlLayout,
  ObjectPath,
  TimerAction,
  TypedRef,
  VariableValue,
} from '../../src/course-data/index.ts';

const at = (name: string): TypedRef => ({ type: 'string', value: `@${name}` });

export const show = (object: string): ActionRecord => ({
  kind: 'show',
  transition: 'appear',
  objRef: at(object),
});

export const hide = (object: string): ActionRecord => ({
  kind: 'hide',
  transition: 'appear',
  objRef: at(object),
});

export const showLayer = (
  layer: string,
  hideOthers: 'never' | 'onstart' | 'oncomplete' = 'never',
): ActionRecord => ({
  kind: 'show_slidelayer',
  hideOthers,
  transition: 'appear',
  objRef: at(layer),
});

export const hideLayer = (layer: string): ActionRecord => ({
  kind: 'hide_slidelayer',
  transition: 'appear',
  objRef: at(layer),
});

/** `window` is the id of a lightbox or message window; the slide's own window when absent. */
export const goTo = (slide: string, window = '_current'): ActionRecord => ({
  kind: 'gotoplay',
  window,
  wndtype: 'normal',
  objRef: at(`_player.${slide}`),
});

export const closeWindow = (): ActionRecord => ({ kind: 'close_window', id: '_current' });

/** Takes a path, or a name behind "@". */
export const setVariable = (
  variable: ObjectPath,
  value: VariableValue | TypedRef,
): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'set',
  value: typeof value === 'object' ? value : literal(value),
});

/** A random whole number for a number variable. */
export const random = (low: number, high: number): TypedRef => ({
  type: 'number',
  value: `RAND|${low}|${high}`,
});

export const add = (variable: ObjectPath, value: VariableValue): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'add',
  value: literal(value),
});

export const toggle = (variable: ObjectPath): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'toggle',
});

/** Several orders, one after the other. */
export const tellTimer = (timer: string, ...kinds: TimerAction['kind'][]): ActionRecord[] =>
  kinds.map((kind) => ({ kind, objRef: at(timer) }));

/** A button of the frame, by its name in the layouts. */
export const enableControl = (name: keyof ControlLayout, enable: boolean): ActionRecord => ({
  kind: 'enable_frame_control',
  name,
  enable,
});

/** `scope` is the object that the group's actions run for; the group's owner when absent. */
export const runGroup = (group: ObjectPath, scope?: ObjectPath): ActionRecord => ({
  kind: 'exe_actiongroup',
  id: group,
  ...(scope && { scopeRef: { type: 'string', value: scope } }),
});

/** Gives an object one of its own states; hover and disabled looks go with it. */
export const setState = (object: string, state: string): ActionRecord[] => [
  setVariable(`@${object}._state`, state),
  runGroup('_player._setstates', `@${object}`),
];

export const disable = (object: string): ActionRecord[] => [
  setEnabled(`@${object}`, false),
  setVariable(`@${object}._disabled`, true),
  runGroup('_player._setstates', `@${object}`),
];

export const enable = (object: string): ActionRecord[] => [
  setEnabled(`@${object}`, true),
  setVariable(`@${object}._disabled`, false),
  runGroup('_player._setstates', `@${object}`),
];

/** Takes a path, or a name behind "@". */
export const setEnabled = (object: ObjectPath, value: boolean): ActionRecord => ({
  kind: 'set_enabled',
  objRef: { type: 'string', value: object },
  enabled: { type: 'boolean', value },
});

export const when = (
  statement: ConditionStatement,
  thenActions: ActionRecord[],
  elseActions?: ActionRecord[],
): ActionRecord => ({
  kind: 'if_action',
  condition: { statement },
  thenActions,
  ...(elseActions && { elseActions }),
});

/** Compares a variable with a value. */
export function variableIs(
  variable: ObjectPath,
  operator: CompareOperator,
  value: VariableValue,
): CompareStatement {
  return compare({ type: 'var', value: variable }, operator, literal(value));
}

export function compare(a: TypedRef, operator: CompareOperator, b: TypedRef): CompareStatement {
  return {
    kind: 'compare',
    operator,
    typea: a.type,
    valuea: a.value,
    typeb: b.type,
    valueb: b.value,
  };
}

export function literal(value: VariableValue): TypedRef {
  if (typeof value === 'string') return { type: 'string', value };
  if (typeof value === 'number') return { type: 'number', value };
  return { type: 'boolean', value };
}
