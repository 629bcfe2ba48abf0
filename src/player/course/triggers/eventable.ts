import type { ActionRecord, TriggerRecord } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { throwError } from '../../base/errorManager.ts';
import { mixin } from '../../base/mixer.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { actionManager } from './actionManager.ts';
import { presses } from './presses.ts';

type Filter = (trigger: TriggerRecord) => unknown;
/** What the one who fires an event tells its actions, and what they leave there: `cancel`. */
export type EventData = Partial<ActionContext>;

/** Has triggers: lists of actions that run when something happens to the model. */
export interface Eventable {
  isEventable: true;
  hasEvent(name: string): boolean;
  /** Found by kind, then by either event name; each once. */
  getEvents(name: string): readonly TriggerRecord[];
  executePlayerEvent(name: string, data?: EventData): this;
  executeFilteredPlayerEvent(filter: Filter, name: string, data?: EventData): this;
  /** The actions that would run, with groups and conditions followed; none of them does. */
  tracePlayerEvent(name: string, data?: EventData): ActionRecord[];
  traceFilteredPlayerEvent(filter: Filter, name: string, data?: EventData): ActionRecord[];
}

type Self = BaseModel<{ events?: TriggerRecord[] }> & Eventable;

const everyTrigger: Filter = () => true;
const NONE: readonly TriggerRecord[] = [];

export const eventable = mixin<Self>({
  isEventable: true,

  hasEvent(name: string) {
    return this.getEvents(name).length > 0;
  },

  getEvents(name: string) {
    const triggers = this.get('events');
    return (triggers?.length && indexOf(triggers).get(name)) || NONE;
  },

  executePlayerEvent(name: string, data?: EventData) {
    return this.executeFilteredPlayerEvent(everyTrigger, name, data);
  },

  executeFilteredPlayerEvent(filter: Filter, name: string, data: EventData = {}) {
    const run = () => {
      for (const actions of startEvent(this, filter, name, data)) {
        actionManager.executeActions(actions, data as ActionContext);
      }
    };
    if (presses.isPress(name)) presses.answer(this, name, run);
    else run();
    return this;
  },

  tracePlayerEvent(name: string, data?: EventData) {
    return this.traceFilteredPlayerEvent(everyTrigger, name, data);
  },

  traceFilteredPlayerEvent(filter: Filter, name: string, data: EventData = {}) {
    return startEvent(this, filter, name, data).flatMap((actions) =>
      actionManager.traceActions(actions, data as ActionContext),
    );
  },
});

const NAMES = ['kind', 'eventName', 'eventname'] as const;
type Index = Map<unknown, TriggerRecord[]>;
const indexes = new WeakMap<TriggerRecord[], Index>();

/** A large slide asks its objects for their triggers ten thousand times before it shows. */
function indexOf(triggers: TriggerRecord[]): Index {
  const known = indexes.get(triggers);
  if (known) return known;
  const index: Index = new Map();
  for (const field of NAMES) {
    for (const trigger of triggers) {
      const found = index.get(trigger[field]) ?? [];
      if (!found.includes(trigger)) found.push(trigger);
      index.set(trigger[field], found);
    }
  }
  indexes.set(triggers, index);
  return index;
}

/** Makes the data the context of the event's actions, and gives their lists. */
function startEvent(
  model: Self,
  filter: Filter,
  name: string,
  data: EventData,
): readonly ActionRecord[][] {
  const triggers = model.getEvents(name);
  if (triggers.length === 0) return [];
  if (data === null || typeof data !== 'object' || Array.isArray(data)) {
    report('executeFilteredPlayerEvent', 'data supplied must be an object');
    return [];
  }
  // The caller's own record, so that the caller finds in it what the actions leave there.
  data.context = model.getClosestEventTarget() as BaseModel;
  data.eventType = name;
  return triggers.filter(filter).flatMap(({ actions }) => (actions ? [actions] : []));
}

const report = throwError('eventable');
