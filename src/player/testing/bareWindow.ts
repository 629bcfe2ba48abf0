/*
 * Stands in for the rendered window and slide views. A new current slide given to setState goes
 * through bringIn, which mounts bare views, applies resume data and asks for one display frame; in
 * that frame, arrive swaps it with the former slide and fires the transition and start events. The
 * views are plain objects kept in currView, and a slide loses its own in takeOut.
 */
import { events } from '../base/events.ts';
import { hooksOf, mixInto } from '../base/mixer.ts';
import { Observable } from '../base/Observable.ts';
import { pubSub } from '../base/pubSub.ts';
import { stripPlayer } from '../base/utils.ts';
import type { SlideObject } from '../course/objects/SlideObject.ts';
import type { Slide } from '../course/Slide.ts';
import type { SlideLayer } from '../course/SlideLayer.ts';
import {
  type SlideWindow,
  type SlideWindowState,
  slideWindow,
} from '../course/windows/slideWindow.ts';
import { displayFrames } from '../time/displayFrames.ts';

export interface BareWindow extends SlideWindow {}

/**
 * A window without a page. It brings its slides in and takes them out in the order in which the
 * real views do, so that the engine can be tested by itself.
 */
export class BareWindow extends Observable {
  readonly props: { model?: unknown };
  readonly refs: object;
  state: SlideWindowState;
  /** The slide has come with its view, out of a lower window. */
  declare isShowingMovedSlide: boolean;

  constructor(model?: unknown) {
    super();
    this.props = { model };
    this.refs = {};
    this.state = { history: [] };
    mixInto(this, [slideWindow]);
    Object.assign(this, { isMainWindow: model === undefined });
    // Nothing mounts this class as a component, so the mixin's willMount steps are run by hand,
    // after props, state and isMainWindow are in place.
    for (const step of hooksOf([slideWindow], 'willMount')) step.call(this);
  }

  /**
   * Merges, so a call with only currentSlide keeps the history. Setting the same slide again does
   * nothing, and a moved slide is not mounted a second time, since its view comes with it.
   */
  setState(state: SlideWindowState): void {
    const former = this.state.currentSlide;
    this.state = { ...this.state, ...state };
    const { currentSlide } = this.state;
    if (!currentSlide || currentSlide === former || this.isShowingMovedSlide) return;
    this.bringIn(currentSlide, former);
  }

  private bringIn(slide: Slide, former?: Slide): void {
    slide.slideReady = false;
    slide.destroyed = false;
    slide.getVariableChangeSubscriptions();
    slide.executePlayerEvent('onbeforeslidein');
    mountSlide(slide);
    slide.applyResumeData();
    slide.setAsViewed();
    slide.windowId = this.getId();
    pubSub.trigger(events.slide.HAS_MOUNTED, slide.currView);
    displayFrames.request(() => arrive(slide, former));
  }
}

function arrive(slide: Slide, former?: Slide): void {
  former?.executePlayerEvent('ontransitionout');
  slide.getBaseLayer().pauseTimeline();
  slide.executePlayerEvent('ontransitionin');
  pubSub.trigger(events.slide.ON_TRANSITION_IN, slide);
  // The former slide keeps its view until both its ontransitionout and the new slide's
  // ontransitionin have fired.
  if (former) takeOut(former);
  slide.executePlayerEvent('ontransitionincomplete');
  const base = slide.getBaseLayer();
  // With pauseForResume set, the timeline stays paused this once; the flag is cleared right
  // afterwards so that the next visit plays.
  if (base.isTimelineLayerPlayable() && !slide.pauseForResume) base.resumeTimeline();
  slide.pauseForResume = false;
  slide.executePlayerEvent('onslidestart');
  slide.trigger('started');
  pubSub.trigger(events.slide.STARTED, stripPlayer(slide.absoluteId ?? ''));
  slide.slideReady = true;
  pubSub.trigger(events.slide.READY);
  pubSub.trigger(events.loader.HIDE);
}

function takeOut(slide: Slide): void {
  slide.currView = null;
  slide.prepareResumeData();
  slide.resetModel();
}

function mountSlide(slide: Slide): void {
  slide.currView = bareView();
  for (const layer of slide.slideLayers()) {
    layer.createObjectIndex();
    // Objects of other layers get their views only when the layer is shown.
    if (layer.isBaseLayer()) mountObjects(layer);
    layer.on('shown', () => {
      mountObjects(layer);
      layer.timeline().play();
      layer.executePlayerEvent('ontransitionin');
      layer.executePlayerEvent('onslidestart');
    });
    layer.on(events.layer.HIDDEN, () => {
      layer.timeline().pause(true);
      layer.executePlayerEvent('ontransitionout');
    });
  }
}

function mountObjects(layer: SlideLayer): void {
  layer.currView = bareView({ renderChildren: true });
  for (const object of layer.objDecendants) mountObject(object);
}

/** Then come the shows that were asked for while there was no view. */
function mountObject(object: SlideObject): void {
  object.currView ??= bareView();
  // splice(0) empties the list before the first show runs, so one added meanwhile is kept for the
  // next mount, and none runs twice.
  for (const show of object.showFns.splice(0)) show();
}

const bareView = (state: object = {}) => ({ props: {}, state, isVisible: () => true }) as never;
