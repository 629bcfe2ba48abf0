import type { ActionKind, ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { Variable } from '../variables/Variable.ts';
import type { ActionContext } from './actionManager.ts';

/** Cues run again to show the slide as it is at another time. What lasts must not happen once more. */
export interface Replay {
  leavesOut(action: ActionRecord, data: ActionContext, isAtEnd: boolean): boolean;
  valueFor(variable: Variable, value: VariableValue, isSum: boolean): VariableValue;
}

/** Each replay leaves these out, and some more. */
export const OTHER_PAGES: ActionKind[] = ['emailto', 'open_url', 'open_video', 'printresults'];
export const VERDICTS: ActionKind[] = ['eval_interaction', 'resetquiz'];
/** They count once in each attempt, however often they run. */
export const HAND_INS: ActionKind[] = ['eval_all_unanswered', 'setquizcomplete'];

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

  leavesOut: (action: ActionRecord, data: ActionContext): boolean =>
    current?.leavesOut(action, data, isAtEnd) ?? false,

  /** What an action makes of a variable. A sum builds on the present value. */
  valueFor: (variable: Variable, value: VariableValue, isSum: boolean): VariableValue =>
    current ? current.valueFor(variable, value, isSum) : value,
};
