import type { ActionRecord, VariableValue } from '../../../course-data/index.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { hasEffect } from '../actions/actions.ts';
import { findTarget } from '../actions/actionTarget.ts';
import type { Changeable, Replay } from '../actions/replay.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';

/**
 * The player opens a layer again that the learner had left open. What had run on it by then adds to
 * nothing outside the layer, judges nothing and opens no page. What it sets, it sets anew.
 */
export class ReopenedReplay implements Replay {
  private readonly layer: SlideLayer;
  /** While it opens. Later cues, of a layer that starts afresh, open others as they did before. */
  readonly keepsLayers: boolean;
  /** What is added to these builds on what they have been set to. */
  private readonly setAnew: Set<Changeable>;

  constructor(layer: SlideLayer, keepsLayers = true, setAnew = new Set<Changeable>()) {
    this.layer = layer;
    this.keepsLayers = keepsLayers;
    this.setAnew = setAnew;
  }

  ofCues(): Replay {
    return new ReopenedReplay(this.layer, false, this.setAnew);
  }

  leavesOut(action: ActionRecord, data: ActionContext): boolean {
    const { kind } = action;
    if (hasEffect(kind, 'page', 'verdict')) return true;
    if (data.timelineLabel && this.isRecordedElsewhere(findTarget(action, data))) return true;
    if (!hasEffect(kind, 'control', 'layout')) return false;
    const { frameControls } = this.layer.getSlide();
    if (!this.keepsLayers) return frameControls.isOutdated(action);
    frameControls.defer(action, data);
    return true;
  }

  valueFor(variable: Changeable, value: VariableValue, isSum: boolean): VariableValue {
    if (!isSum) this.setAnew.add(variable);
    return this.setAnew.has(variable) || this.startsAfresh(variable) ? value : variable.value();
  }

  /** An object outside the layer is as the learner left it, whatever the layer's cues had done to it. */
  private isRecordedElsewhere(target: unknown): boolean {
    const object = target as SlideObject | undefined;
    if (!object?.isSlideObject) return false;
    return object.getLayer() !== this.layer && object.shouldResume();
  }

  private startsAfresh(variable: Changeable): boolean {
    const isInside = variable.getClosestAncestor((ancestor) => ancestor === this.layer);
    return Boolean(isInside) && !(this.layer.shouldResume() && variable.shouldResume());
  }
}
