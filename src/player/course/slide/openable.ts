import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { ContainerView } from '../objects/slideObjectContainer.ts';
import type { SlideLayer } from './SlideLayer.ts';

type ShowLayer = Partial<ActionOf<'show_slidelayer'>>;
type HideLayer = Partial<ActionOf<'hide_slidelayer'>>;

/** What a layer asks of its view. */
export interface LayerView extends ContainerView {
  /** Shows the layer with its objects, and calls back when they are there. */
  open(onOpened: () => void): void;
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
  visibleState: boolean;
  shownInCurrentView: boolean;
  /** Its own timeline has closed it last. It would stand there for good when it opens again. */
  hasClosedItself: boolean;
  /** Open because the learner had left it open: a slide that starts anew keeps it. */
  isShowable: boolean;
  /** Completes the show or hide whose animation runs. */
  completeTransition?: () => void;

  show(action?: ShowLayer): void;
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
    this.visibleState = false;
    this.shownInCurrentView = false;
    this.isShowable = false;
    this.hasClosedItself = false;
  },

  show(action: ShowLayer = {}) {
    if (this.isBaseLayer()) return;
    this.setAsViewed();
    this.shownInCurrentView = true;
    if (action.hideOthers === 'onstart') this.trigger(events.layer.HIDE_OTHER_LAYERS, this);
    this.trigger(events.layer.ACTIVATED, this);
    if (this.isOpen) return;
    if (action.hideOthers && action.hideOthers !== 'never') noteOpener(this);

    if (!this.resume() && !this.wasForcedResumed) {
      // The slide goes on, with whatever it counts.
      for (const object of this.objDecendants) object.leaveTarget();
      this.resetResume();
      this.trigger(events.resume.COMPLETE);
    } else if (this.hasClosedItself) this.timeline().resetResume();
    this.hasClosedItself = false;
    // What the layer shows from its start on is set up before it can be seen.
    this.timeline().pause();
    this.isOpen = true;
    this.cancelTransition();
    playTransition(this, 'showcustom', action, () => {
      if (action.hideOthers === 'oncomplete') this.trigger(events.layer.HIDE_OTHER_LAYERS, this);
      this.currView?.open(() => start(this));
      this.trigger('shown', this);
      this.visibleState = true;
      this.executePlayerEvent('ontransitionincomplete');
    });
  },

  hide(action: HideLayer = {}) {
    this.wasForcedResumed = false;
    // Also when it is closed, and its cues run again to show it as it was.
    if (this.timeline().isActing) this.hasClosedItself = true;
    if (!this.isOpen || this.isBaseLayer()) return;
    this.isOpen = false;
    this.cancelTransition();
    playTransition(this, 'hidecustom', action, () => {
      if (this.currView) stop(this, this.currView);
      this.trigger(events.layer.HIDDEN, this);
      this.visibleState = false;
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

/** A layer that opens another one in its own place closes itself. */
function noteOpener(opened: SlideLayer): void {
  for (const layer of opened.getSlide().slideLayers()) {
    if (layer !== opened && layer.timeline().isActing) layer.hasClosedItself = true;
  }
}

/** Everything on the layer is there. It may have been closed again by then. */
function start(layer: SlideLayer): void {
  if (!layer.isOpen) return;
  layer.timeline().play();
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
