import type { ActionKind, ActionRecord, VariableValue } from '../../../course-data/index.ts';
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

/** Each replay leaves these out, and some more. */
export const OTHER_PAGES: ActionKind[] = ['emailto', 'open_url', 'open_video', 'printresults'];
export const VERDICTS: ActionKind[] = ['eval_interaction', 'resetquiz'];
/** They count once in each attempt, however often they run. */
export const HAND_INS: ActionKind[] = ['eval_all_unanswered', 'setquizcomplete'];

/** With a new layout, every control that was locked is free. */
export const LAYOUTS: ActionKind[] = [
  'set_frame_layout',
  'set_frame_layout_type',
  'set_window_control_layout',
];
/** What they do to the frame's controls holds until the next of them. */
export const CONTROLS: ActionKind[] = [
  ...LAYOUTS,
  'enable_frame_control',
  'enable_window_control',
  'set_window_control_visible',
];
/** Each holds or names further actions, and does nothing else. */
export const LISTS: ActionKind[] = ['exe_actiongroup', 'foreach', 'if_action'];
/** These do more than show the slide as it is at one time. So does what opens and closes layers. */
export const LASTING: ActionKind[] = [
  ...OTHER_PAGES,
  ...VERDICTS,
  ...HAND_INS,
  ...CONTROLS,
  'exe_javascript',
  'pausetimer',
  'resettimer',
  'set_course_status',
  'starttimer',
  'trigger_host_event',
];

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
