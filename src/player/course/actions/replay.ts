import type { ActionKind, ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Variable } from '../variables/Variable.ts';
import type { ActionContext } from './actionManager.ts';
import { isDeparture, opensWindow } from './departures.ts';

/** Cues run again to show the slide as it is at another time. What lasts must not happen once more. */
interface Replay {
  /** For what its cues set off later, when the learner is back. */
  aftermath?(): Replay;
  leavesOut(action: ActionRecord, data: ActionContext, isAtEnd: boolean): boolean;
  valueFor(variable: Variable, value: VariableValue, isSum: boolean): VariableValue;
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

  /** What is set off now, and runs with a later frame, belongs to the same replay. */
  later(run: () => void): () => void {
    const replay = current?.aftermath?.();
    return replay ? () => replays.run(replay, run) : run;
  },

  leavesOut: (action: ActionRecord, data: ActionContext): boolean =>
    current?.leavesOut(action, data, isAtEnd) ?? false,

  /** What an action makes of a variable. A sum builds on the present value. */
  valueFor: (variable: Variable, value: VariableValue, isSum: boolean): VariableValue =>
    current ? current.valueFor(variable, value, isSum) : value,
};

const OTHER_PAGES: ActionKind[] = ['emailto', 'open_url', 'open_video', 'printresults'];
const VERDICTS: ActionKind[] = ['eval_interaction', 'resetquiz'];
/** They count once in each attempt, however often they run. */
const HAND_INS: ActionKind[] = ['eval_all_unanswered', 'setquizcomplete'];

/** A slide that comes back has these behind it. From where a leap led, the learner has gone on. */
const DONE: ActionKind[] = [...OTHER_PAGES, ...VERDICTS, 'seek_timeline'];

/** What a slide that comes back still wants, once it is there. */
export interface Wish {
  action: ActionRecord;
  data: ActionContext;
  isDeparture: boolean;
}

/**
 * The slide comes back to where the learner has left it. What its cues have opened, judged and added
 * up by then is done. A departure is not: its condition may be new. Nor is a window that opens at the
 * very end, where the slide stands: it may hold the only way on.
 */
export class ReturnReplay implements Replay {
  readonly wishes: Wish[] = [];
  private readonly slide: Slide;
  private readonly isBack: boolean;
  private readonly formerValues = new Map<Variable, VariableValue>();
  private readonly sums = new Set<Variable>();

  /** `isBack`: its own variables have come back, too, and are not to be added up anew. */
  constructor(slide: Slide, isBack = false) {
    this.slide = slide;
    this.isBack = isBack;
  }

  aftermath(): Replay {
    return new ReturnReplay(this.slide, true);
  }

  leavesOut(action: ActionRecord, data: ActionContext, isAtEnd: boolean): boolean {
    const { kind } = action;
    if (DONE.includes(kind)) return true;
    const isWindow = opensWindow(action, this.slide);
    const leadsAway = isDeparture(action, this.slide);
    if (!isWindow && !leadsAway && !HAND_INS.includes(kind)) return false;
    if (!isWindow || isAtEnd) this.wishes.push({ action, data, isDeparture: leadsAway });
    return true;
  }

  /** What they add to stays as it is, unless it has to be added up anew. */
  valueFor(variable: Variable, value: VariableValue, isSum: boolean): VariableValue {
    const isOfSlide = variable.getClosestAncestor((ancestor) => ancestor === this.slide);
    if (isOfSlide && !(this.isBack && variable.shouldResume())) return value;
    const former = this.formerValues.get(variable) ?? variable.value();
    this.formerValues.set(variable, former);
    if (isSum) this.sums.add(variable);
    return this.sums.has(variable) ? former : value;
  }
}

/** These do more than show the slide as it is at one time. */
const LASTING: ActionKind[] = [
  ...OTHER_PAGES,
  ...VERDICTS,
  ...HAND_INS,
  'enable_frame_control',
  'exe_javascript',
  'hide_slidelayer',
  'pausetimer',
  'resettimer',
  'set_course_status',
  'show_slidelayer',
  'starttimer',
  'trigger_host_event',
];

/** One move of a drag along the seek bar. Only where the learner lets go do its cues count. */
export class DragReplay implements Replay {
  /** The cues here do more than show the slide. */
  hasLeftOut = false;
  private readonly slide: Slide;
  private readonly formerValues = new Map<Variable, VariableValue>();

  constructor(slide: Slide) {
    this.slide = slide;
  }

  leavesOut(action: ActionRecord): boolean {
    const { slide } = this;
    const isLeftOut =
      LASTING.includes(action.kind) || isDeparture(action, slide) || opensWindow(action, slide);
    this.hasLeftOut ||= isLeftOut;
    return isLeftOut;
  }

  valueFor(variable: Variable, value: VariableValue): VariableValue {
    if (!this.formerValues.has(variable)) this.formerValues.set(variable, variable.value());
    return value;
  }

  /** The learner has moved on: the variables are as they were before. */
  undo(): void {
    replays.run(this, () => {
      for (const [variable, value] of this.formerValues) variable.changeValue(value);
    });
    // Triggers that have heard of one may have changed another.
    for (const [variable, value] of this.formerValues) {
      if (variable.value() !== value) variable.restoreValue(value);
    }
  }
}
