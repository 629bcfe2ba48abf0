/*
 * Builds the variables, action groups and triggers that let an object change its look by state.
 * `builtInStates` reads the state names to see whether hover and disabled looks exist, and adds
 * the hover triggers and the setter groups only for those that do. Each setter changes a flag on
 * the object and then runs the shared `SET_STATES`, which picks the look again.
 */
import type { ActionGroups, TriggerRecord, VariableRecord } from '../../src/course-data/index.ts';
import { runGroup, setEnabled, setVariable } from './actions.ts';

export interface StateParts {
  variables: VariableRecord[];
  actionGroups: ActionGroups;
  events: TriggerRecord[];
}

/** Chooses an object's look from what its variables say; the course carries it for all objects. */
const SET_STATES = runGroup('_player._setstates', '_this');

/**
 * What an object needs so that its looks follow the pointer, its enabled flag and its chosen
 * state. The course's group `_setstates` puts these three together.
 */
export function builtInStates(states: string[], startsDisabled = false): StateParts {
  // Without states there is nothing to choose, so the object gets no variables or triggers at all.
  if (states.length === 0) return { variables: [], actionGroups: {}, events: [] };
  // `_Hover` counts anywhere in a name, `_Disabled` only at its end.
  const hovers = states.some((name) => name.includes('_Hover'));
  const disables = states.some((name) => name.endsWith('_Disabled'));

  const actionGroups: ActionGroups = {
    ActGrpClearStateVars: {
      kind: 'actiongroup',
      actions: [
        ...(hovers ? [setVariable('_this._hover', false)] : []),
        ...(disables ? [setVariable('_this._disabled', false)] : []),
      ],
    },
  };
  // A disabled start shows in two places: this action switches the object off before its look is
  // chosen, and `_disabled` starts as true below.
  const events: TriggerRecord[] = [
    {
      kind: 'ontransitionin',
      actions: startsDisabled ? [setEnabled('_this', false), SET_STATES] : [SET_STATES],
    },
  ];
  if (hovers) {
    actionGroups.ActGrpSetHoverState = setting('_hover', true);
    actionGroups.ActGrpClearHoverState = setting('_hover', false);
    events.push(
      { kind: 'onrollover', actions: [runGroup('ActGrpSetHoverState')] },
      { kind: 'onrollout', actions: [runGroup('ActGrpClearHoverState')] },
    );
  }
  if (disables) actionGroups.ActGrpSetDisabledState = setting('_disabled', true);

  return {
    variables: [
      ...(hovers ? [flag('_hover')] : []),
      { kind: 'variable', name: '_state', type: 'string', value: '_default', resume: true },
      flag('_disabled', startsDisabled),
      { kind: 'variable', name: '_stateName', type: 'string', value: '', resume: true },
      { kind: 'variable', name: '_tempStateName', type: 'string', value: '', resume: false },
    ],
    actionGroups,
    events,
  };
}

const flag = (name: string, value = false): VariableRecord => ({
  kind: 'variable',
  name,
  type: 'boolean',
  value,
  resume: true,
});

/**
 * The flag has to be set first, because `SET_STATES` reads it to choose the look.
 */
const setting = (variable: string, value: boolean): ActionGroups[string] => ({
  kind: 'actiongroup',
  actions: [setVariable(`_this.${variable}`, value), SET_STATES],
});
