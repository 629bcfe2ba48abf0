import type { ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import type { ActionContext } from './ActionContext.ts';

/** A value of the course, as actions and replays change it. */
export interface Changeable extends BaseModel {
  value(): VariableValue;
  /** Triggers hear of it. */
  changeValue(value: VariableValue): void;
  /** They don't. */
  restoreValue(value: VariableValue): void;
  shouldResume(): boolean;
}

/** Cues run again to show the slide as it is at another time. What lasts must not happen once more. */
export interface Replay {
  /** No layer opens or closes. */
  readonly keepsLayers?: boolean;
  leavesOut(action: ActionRecord, data: ActionContext, isAtEnd: boolean): boolean;
  valueFor(variable: Changeable, value: VariableValue, isSum: boolean): VariableValue;
}

let current: Replay | undefined;
/** What runs now belongs to the end of the timeline. */
let isAtEnd = false;

/** Actions ask here before they do anything, and before they change a variable. */
export const replays = {
  run(replay: Replay, cue: () => void, belongsToEnd = false): void {
    const outer = { current, isAtEnd };
    current = replay;
    isAtEnd = belongsToEnd;
    try {
      cue();
    } finally {
      ({ current, isAtEnd } = outer);
    }
  },

  keepsLayers: (): boolean => current?.keepsLayers ?? false,

  leavesOut: (action: ActionRecord, data: ActionContext): boolean =>
    current?.leavesOut(action, data, isAtEnd) ?? false,

  /** What an action makes of a variable. A sum builds on the present value. */
  valueFor: (variable: Changeable, value: VariableValue, isSum: boolean): VariableValue =>
    current ? current.valueFor(variable, value, isSum) : value,
};
