import type { ActionKind, ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { ActionContext } from '../actions/actionManager.ts';
import { isDeparture, opensWindow } from '../actions/departures.ts';
import { HAND_INS, OTHER_PAGES, type Replay, VERDICTS } from '../actions/replay.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Variable } from '../variables/Variable.ts';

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
  private readonly formerValues = new Map<Variable, VariableValue>();
  private readonly sums = new Set<Variable>();

  constructor(slide: Slide) {
    this.slide = slide;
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
    if (isOfSlide) return value;
    const former = this.formerValues.get(variable) ?? variable.value();
    this.formerValues.set(variable, former);
    if (isSum) this.sums.add(variable);
    return this.sums.has(variable) ? former : value;
  }
}
