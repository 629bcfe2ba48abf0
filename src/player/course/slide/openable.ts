import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import { replays } from '../actions/replay.ts';
import type { ContainerView } from '../objects/slideObjectContainer.ts';
import { ReopenedReplay } from '../resume/ReopenedReplay.ts';
import type { EventData } from '../triggers/eventable.ts';
import { isSlideStart } from './FrameControls.ts';
import type { SlideLayer } from './SlideLayer.ts';

type ShowLayer = Partial<ActionOf<'show_slidelayer'>>;
type HideLayer = Partial<ActionOf<'hide_slidelayer'>>;

/** What a layer asks of its view. */
export interface LayerView extends ContainerView {
  /**
   * Shows the layer with its objects, and calls back when they are there: before this returns, if
   * that is awaited, and otherwise when the page is drawn.
   */
  open(onOpened: () => void, isAwaited?: boolean): void;
  /** Draws what lies on the layer, unseen. */
  prepare(): void;
  close(): void;
  /** Tells what lies on the layer that it has come into view. */
  updateTrueVisibility(isShown: boolean): void;
  /** A modal layer takes the keyboard's focus, any other one leaves it where it is. */
  takeFocus(): void;
}

/**
 * Opens over the slide and closes again. The layer plays while it is open, and what the author has
 * attached to its opening and closing runs here.
 */
export interface Openable {
  currView?: LayerView | null;
  isOpen: boolean;
  /** A show has come to its end, and no hide has since. */
  shownInCurrentView: boolean;
  /**
   * Its own timeline has closed it last, or the end of its own sound or film. It would stand there for good
   * when it opens again.
   */
  hasClosedItself: boolean;
  /** Open because the learner had left it open: a slide that starts anew keeps it. */
  isShowable: boolean;
  /** The player has opened it again, and nothing of the course has done so since. */
  isReopened: boolean;
  /** Completes the show or hide whose animation runs. */
  completeTransition?: () => void;

  show(action?: ShowLayer, data?: EventData): void;
  /**
   * The learner had left it open, after so many milliseconds on its timeline. What has happened on it by
   * then has happened.
   */
  reopen(reachedTime: number): void;
  hide(action?: HideLayer): void;
  /** The animation of a show or hide stops. What it was to end in comes only with `completes`. */
  cancelTransition(completes?: boolean): void;
  /** Its view is there. */
  onDrawn(): void;
  /** Its view has left the page. */
  onGone(): void;
}

export const openable = mixin<SlideLayer>({
  init() {
    this.isOpen = false;
    this.shownInCurrentView = false;
    this.isShowable = false;
    this.isReopened = false;
    this.hasClosedItself = false;
  },

  show(action: ShowLayer = {}, data: EventData = {}) {
    if (this.isBaseLayer()) return;
    if (replays.keepsLayers()) {
      noteOpener(this, action);
      return;
    }
    // A slide that opens it as it starts does so on every visit, as on the first.
    if (this.isReopened && isSlideStart(data)) this.isOpen = false;
    this.isReopened = false;
    open(this, action);
  },

  reopen(reachedTime: number) {
    const replay = new ReopenedReplay(this);
    // The slide's own start may have opened it already.
    this.isReopened = !this.isOpen;
    // Its cues have run again, and may say so. But the learner has left it open.
    this.hasClosedItself = false;
    replays.run(replay, () => open(this));
    if (!this.isReopened) return;
    this.timeline().overlookUntil(reachedTime, replay.ofCues());
    if (this.shouldResume()) this.getSlide().frameControls.deferCuesOf(this.timeline());
  },

  hide(action: HideLayer = {}) {
    this.wasForcedResumed = false;
    // Also when it is closed, and its cues run again to show it as it was.
    if (this.timeline().isActing) this.hasClosedItself = true;
    if (!this.isOpen || this.isBaseLayer() || replays.keepsLayers()) return;
    this.isOpen = false;
    this.isReopened = false;
    this.cancelTransition();
    playTransition(this, 'hidecustom', action, () => {
      if (this.currView) stop(this, this.currView);
      this.trigger(events.layer.HIDDEN, this);
      this.executePlayerEvent('ontransitionincomplete');
    });
  },

  cancelTransition(completes = false) {
    const { completeTransition } = this;
    if (!completes) this.completeTransition = undefined;
    this.trigger('cancelTransition', this);
    if (completes) completeTransition?.();
  },

  onDrawn() {
    this.createObjectIndex();
    // Opened by a trigger that ran before the slide was drawn.
    if (this.isOpen) this.currView?.open(() => start(this));
  },

  onGone() {
    this.isShowable = false;
    this.shownInCurrentView = false;
    this.isOpen = false;
  },
});

function open(layer: SlideLayer, action: ShowLayer = {}): void {
  layer.setAsViewed();
  layer.shownInCurrentView = true;
  if (action.hideOthers === 'onstart') layer.trigger(events.layer.HIDE_OTHER_LAYERS, layer);
  layer.trigger(events.layer.ACTIVATED, layer);
  if (layer.isOpen) return;
  noteOpener(layer, action);

  leaveEnd(layer);
  if (!layer.resume() && !layer.wasForcedResumed) {
    // The slide goes on, with whatever it counts.
    for (const object of layer.objDecendants) object.leaveTarget();
    layer.resetResume();
    layer.trigger(events.resume.COMPLETE);
  }
  // What the layer shows and plays from its start on is set up before it can be seen. Before the slide is
  // drawn, nothing would hear its first cues.
  layer.currView?.prepare();
  layer.timeline().pause(!layer.currView);
  layer.isOpen = true;
  layer.cancelTransition();
  playTransition(layer, 'showcustom', action, () => {
    if (action.hideOthers === 'oncomplete') layer.trigger(events.layer.HIDE_OTHER_LAYERS, layer);
    layer.currView?.open(() => start(layer), layer.isReopened);
    layer.trigger('shown', layer);
    layer.executePlayerEvent('ontransitionincomplete');
  });
}

/** A layer that opens another one in its own place closes itself. */
function noteOpener(opened: SlideLayer, { hideOthers = 'never' }: ShowLayer): void {
  if (hideOthers === 'never') return;
  for (const layer of opened.getSlide().slideLayers()) {
    if (layer !== opened && layer.timeline().isActing) layer.hasClosedItself = true;
  }
}

/** One that has closed itself plays anew. At its end, nothing would be left to close it. */
function leaveEnd(layer: SlideLayer): void {
  if (!layer.hasClosedItself) return;
  layer.hasClosedItself = false;
  layer.timeline().resetResume();
  layer.releaseFilms();
}

/** Everything on the layer is there. It may have been closed again by then. */
function start(layer: SlideLayer): void {
  if (!layer.isOpen) return;
  // One that opens before the slide comes in is given its record after that.
  leaveEnd(layer);
  if (layer.isReopened) layer.playOrWait();
  else layer.timeline().play();
  pubSub.trigger(events.layer.PLAYING);
  layer.currView?.updateTrueVisibility(true);
  layer.executePlayerEvent('ontransitionin');
  layer.currView?.takeFocus();
  layer.executePlayerEvent('onslidestart');
}

function stop(layer: SlideLayer, view: LayerView): void {
  layer.pauseTimeline(true);
  view.close();
  layer.executePlayerEvent('ontransitionout');
}

function playTransition(
  layer: SlideLayer,
  event: 'showcustom' | 'hidecustom',
  action: ShowLayer | HideLayer,
  complete: () => void,
): void {
  const animation = action.transition === 'custom' && layer.animations().named(action.animationId);
  // Nobody sees a layer that opens before the slide is drawn.
  if (!animation || !layer.currView) {
    complete();
    return;
  }
  const completeOnce = () => {
    if (layer.completeTransition !== completeOnce) return;
    layer.completeTransition = undefined;
    complete();
  };
  layer.completeTransition = completeOnce;
  layer.trigger(event, action, layer, animation, completeOnce);
}
