import type { BaseModel } from '../../base/BaseModel.ts';
import type { RefContext } from '../../base/resolver.ts';

/** What travels along a list of actions. Each action gets a copy; only `cancel` comes back. */
export interface ActionContext extends RefContext {
  /** The model that the actions run for: their paths begin there. */
  context: BaseModel;
  /** The trigger that has fired. */
  eventType?: string;
  /** What the running action names: a model, or a list of them. */
  actionTarget?: unknown;
  /** A `cancel_event` has run. */
  cancel?: boolean;
  /** A question reads off its slide what the learner has answered. */
  isReading?: boolean;

  // From a cue of a timeline. Times are in milliseconds.
  timelineLabel?: string;
  /** The learner is dragging the seek bar. */
  isSeekAction?: boolean;
  beforeSeekTime?: number;
  /** The cue's time. */
  time?: number;
  /** The timeline's time. */
  currentTime?: number;

  // From a slide that is about to be left: where the learner wants to go.
  _ActTargetSlideId?: string | null;
  _ActTargetSlideNavIndex?: unknown;
}
