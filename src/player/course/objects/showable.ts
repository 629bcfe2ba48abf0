import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import type { Animation } from '../animations/Animation.ts';
import type { SlideObject } from './SlideObject.ts';

type ShowOrHide = ActionOf<'show' | 'hide'>;

/**
 * Comes on stage and leaves it. What a show or hide means depends on who asks for it: a cue of the
 * timeline, a trigger, or a timeline that the learner drags, which replays all its cues.
 */
export interface Showable {
  /** A hide is under way. The object is on stage until it ends. */
  hiding?: boolean;
  /** Shows, hides and motions that came while there was no view. Its view runs them in their order. */
  showFns: (() => void)[];
  /** What was on stage before a seek leaves it, unless a cue shows it again. */
  shouldHideOnSeek?: boolean;
  /** The show or hide that came last. The end of an earlier one means nothing any more. */
  lastToggle?: object;

  show(action: ActionOf<'show'>, data: ActionContext): void;
  hide(action: ActionOf<'hide'>, data: ActionContext): void;
  /** Its view does that, and is yet to come when the first cues of a layer run. */
  animate(action: ActionOf<'exe_animation'>, data: ActionContext): void;

  /** Its view is there. */
  onDrawn(): void;
  beforeSeek(): void;
  afterSeek(): void;
  /** Off stage and as authored, but for what the learner's actions have settled for good. */
  resetForSeek(): void;
}

/** What a seek leaves alone. */
const KEPT_BY_SEEK = [
  'Enabled',
  'ReviewMode',
  'HiddenByLayer',
  'depth',
  'updateGifOnShow',
  'ShuffleXPos',
  'ShuffleYPos',
] as const;

export const showable = mixin<SlideObject>({
  init() {
    this.showFns = [];
  },

  show(action: ActionOf<'show'>, data: ActionContext) {
    request(this, action, data);
  },

  hide(action: ActionOf<'hide'>, data: ActionContext) {
    request(this, action, data);
  },

  animate(action: ActionOf<'exe_animation'>, data: ActionContext) {
    if (this.currView || data.context !== this.getLayer()) return;
    this.showFns.push(() => this.trigger('action:exe_animation', action, data));
  },

  onDrawn() {
    for (const toggle of this.showFns.splice(0)) toggle();
  },

  beforeSeek() {
    if (!this.prop('TimelineControlled')) return;
    // Cues set it moving anew.
    this.motion = undefined;
    const isOnStage = this.prop('OnStage');
    // One that has never been there keeps what triggers gave it.
    if (!isOnStage && !this.lastToggle) return;
    this.shouldHideOnSeek = isOnStage;
    this.resetForSeek();
  },

  afterSeek() {
    if (!this.shouldHideOnSeek) return;
    this.shouldHideOnSeek = false;
    this.hiding = false;
    this.restartGif();
    this.trigger('hide');
  },

  resetForSeek() {
    this.lastToggle = undefined;
    this.trigger('clearAnimations');
    this.trigger('unparentForSeek');
    this.leaveTarget();
    this.resetPropsExcept(KEPT_BY_SEEK);
    this.prop({ RawXPos: this.prop('ShuffleXPos'), RawYPos: this.prop('ShuffleYPos') });
    this.askView('applyStylesDirectly');
  },
});

function request(object: SlideObject, action: ShowOrHide, data: ActionContext): void {
  pubSub.trigger(events.layer.RESOLVED_OBJECT_VISIBILITY);
  if (object.currView) toggleVisibility(object, action, data);
  else {
    // On the way back, its layer's cues run without a view. The next seek takes back what they have done.
    if (data.timelineLabel && data.context === object.getLayer()) object.lastToggle = {};
    object.showFns.push(() => toggleVisibility(object, action, data));
  }
}

function toggleVisibility(object: SlideObject, action: ShowOrHide, data: ActionContext): void {
  const isShow = action.kind === 'show';
  const isFromCue = data.timelineLabel !== undefined;
  if (isShow) object.shouldHideOnSeek = false;
  if ((!isShow && !isFromCue) || (data.isSeekAction && data.currentTime === 0)) {
    object.restartGif();
  }
  if (isShow && isSoughtOver(object, data)) object.resetForSeek();
  else if (isIdle(object, isShow, data)) return;

  const toggle = {};
  object.lastToggle = toggle;
  object.prop('TimelineControlled', isFromCue);
  if (isShow && (object.hiding || object.motion?.isHide)) object.trigger('killAnimations');
  object.hiding = !isShow;
  object.trigger(action.kind);
  if (isShow) object.prop('OnStage', true);
  object.executePlayerEvent(isShow ? 'ontransitionin' : 'ontransitionout');

  const complete = () => {
    if (object.lastToggle === toggle) completeToggle(object, isShow);
  };
  const animation = findAnimation(object, action);
  if (!animation) complete();
  else if (object.lastToggle === toggle) {
    object.trigger(isShow ? 'showcustom' : 'hidecustom', isShow, data, animation, complete);
  }
}

/** The learner drags the timeline over the cue that shows what a click has shown or hidden. */
function isSoughtOver(object: SlideObject, data: ActionContext): boolean {
  const { timelineLabel, isSeekAction, beforeSeekTime = 0, time = 0, currentTime } = data;
  if (object.prop('TimelineControlled') || timelineLabel === undefined || !isSeekAction) {
    return false;
  }
  return beforeSeekTime < time || time === currentTime;
}

/** Nothing is to be done, or what a click has done outweighs a cue that was passed before it. */
function isIdle(object: SlideObject, isShow: boolean, data: ActionContext): boolean {
  const isOnStage = object.prop('OnStage');
  if (isShow ? isOnStage && !object.hiding : !isOnStage) return true;
  const { isSeekAction, beforeSeekTime = 0, time = 0 } = data;
  return Boolean(isSeekAction) && !object.prop('TimelineControlled') && beforeSeekTime > time;
}

/** A transition whose animation the object lacks has nothing to wait for. */
function findAnimation(object: SlideObject, action: ShowOrHide): Animation | undefined {
  if (action.transition !== 'custom') return undefined;
  return object.animations().named(action.animationId);
}

export function completeToggle(object: SlideObject, isShow: boolean): void {
  if (!isShow) {
    object.hiding = false;
    object.prop('OnStage', false);
  }
  object.trigger(isShow ? 'shown' : 'hidden');
  object.executePlayerEvent(isShow ? 'ontransitionincomplete' : 'ontransitionoutcomplete');
}
