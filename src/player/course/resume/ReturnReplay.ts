import type { ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { hasEffect } from '../actions/actions.ts';
import type { Changeable, Replay } from '../actions/replay.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';
import { isDeparture, opensWindow } from '../triggers/departures.ts';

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
  /** The record tells which are open. */
  readonly keepsLayers = true;
  private readonly slide: Slide;
  private readonly closedLayer?: SlideLayer;
  private readonly formerValues = new Map<Changeable, VariableValue>();
  private readonly sums = new Set<Changeable>();

  /** One that is closed is only made ready: what its cues change in the course stays as it is. */
  constructor(slide: Slide, closedLayer?: SlideLayer) {
    this.slide = slide;
    this.closedLayer = closedLayer;
  }

  leavesOut(action: ActionRecord, data: ActionContext, isAtEnd: boolean): boolean {
    const { kind } = action;
    // The slide has these behind it. From where a leap led, the learner has gone on.
    if (hasEffect(kind, 'page', 'verdict', 'control', 'layout', 'playback')) return true;
    const isWindow = opensWindow(action, this.slide);
    const leadsAway = isDeparture(action, this.slide);
    if (!isWindow && !leadsAway && !hasEffect(kind, 'handIn')) {
      return this.closedLayer !== undefined && hasEffect(kind, 'outside');
    }
    if (!isWindow || isAtEnd) this.wishes.push({ action, data, isDeparture: leadsAway });
    return true;
  }

  /** What they add to stays as it is, unless it has to be added up anew. */
  valueFor(variable: Changeable, value: VariableValue, isSum: boolean): VariableValue {
    const isOfSlide = variable.getClosestAncestor((ancestor) => ancestor === this.slide);
    if (isOfSlide) return value;
    if (this.closedLayer) return variable.value();
    const former = this.formerValues.get(variable) ?? variable.value();
    this.formerValues.set(variable, former);
    if (isSum) this.sums.add(variable);
    return this.sums.has(variable) ? former : value;
  }
}
