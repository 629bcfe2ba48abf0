import type { ActionState, TriggerRecord } from '../../src/course-data/index.ts';
import { builtInStates } from './objectStates.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';

interface GroupOptions extends Place {
  /** Their places count from the group's corner. */
  children: StageObject[];
  onRelease?: TriggerRecord['actions'];
  extras?: Extras;
}

/** Objects that move, turn and appear together. */
export function group(options: GroupOptions & { label?: string }): StageObject {
  const { children, label = '', extras } = options;
  return {
    kind: 'objgroup',
    ...placed(options, extras),
    ...(label ? { accType: extras?.accType ?? 'text' } : { tabEnabled: false }),
    altText: label,
    objects: children,
    events: eventsOf(options),
  };
}

interface StateGroupOptions extends GroupOptions {
  /** As for a shape; each child takes the look of that name, or the nearest one that it has. */
  states: string[];
}

/** Objects that change their looks together. The first child stands for the group's label. */
export function stateGroup(options: StateGroupOptions): StageObject {
  const { children, states, extras } = options;
  const builtIn = builtInStates(states);
  return {
    kind: 'stategroup',
    ...placed(options, extras),
    tabEnabled: false,
    // The group's looks are its children's business, so they must not follow the pointer too.
    objects: children.map((child) => ({ ...child, variables: [], actionGroups: {}, events: [] })),
    actionstates: ['_default', ...states].map(
      (name): ActionState => ({
        kind: 'state',
        name,
        actions: children.map((child) => ({
          kind: 'setobjstate',
          stateRef: { type: 'string', value: nearestState(name, child) },
          objRef: { type: 'string', value: `@${child.id}` },
        })),
        clickdef: children.map((child) => ({
          kind: 'objref',
          type: 'string',
          value: `@${child.id}`,
        })),
      }),
    ),
    variables: builtIn.variables,
    actionGroups: builtIn.actionGroups,
    events: [...eventsOf(options), ...builtIn.events],
  };
}

/** "Picked_Hover" is next to "Picked", and that to the default. */
function nearestState(name: string, object: StageObject): string {
  if (object.states?.some((state) => state.name === name)) return name;
  const plainer = name.replace(/_(Hover|Disabled)$/, '');
  return plainer === name ? '_default' : nearestState(plainer, object);
}

const eventsOf = ({ onRelease, extras }: GroupOptions): TriggerRecord[] => [
  ...(onRelease ? [{ kind: 'onrelease' as const, actions: onRelease }] : []),
  ...(extras?.events ?? []),
];
