/*
 * Lets slides go through their visits with empty objects as views. A change of history reaches
 * drawSlide by way of draw; it begins the visit, gives the layers and the objects of the base
 * layer their views, and reports back through onDrawn. While that goes on, further drawing
 * collects in the shared `waiting` list and runs once the slide is complete.
 */
import type { SlideObject } from '../course/objects/SlideObject.ts';
import type { LayerView } from '../course/slide/openable.ts';
import type { Slide } from '../course/slide/Slide.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import type { SlideStage } from '../course/slide/SlideVisit.ts';
import { SlideWindow, type WindowView } from '../course/windows/SlideWindow.ts';
import type { Window } from '../course/windows/Window.ts';
import type { WindowHost } from '../course/windows/windowManager.ts';

/** A page that draws nothing: whatever is to be drawn is there at once. */
export const blankPage: WindowHost = {
  open: (model) => openBlankWindow(model),
  raise() {},
  close: (window) => window.present?.leave(),
  leaveSlide() {},
};

/** What is asked for while a slide is being drawn: a page, too, draws that afterwards. */
let waiting: (() => void)[] | undefined;

function draw(step: () => void): void {
  if (waiting) waiting.push(step);
  else step();
}

/** Without a model, the main window. */
export function openBlankWindow(model?: Window): SlideWindow {
  let shown: Slide | undefined;
  const view: WindowView = {
    onHistoryChanged(isMoved) {
      const slide = window.getCurrentSlide();
      const isNew = slide !== shown;
      shown = slide;
      if (slide && isNew && !isMoved) view.drawSlide(slide);
    },
    drawSlide: (slide) => draw(() => drawSlide(slide, window)),
  };
  // The view's functions refer to `window` before it is assigned, so SlideWindow must not call
  // onHistoryChanged from its constructor: that would throw.
  const window = new SlideWindow(view, model);
  return window;
}

function drawSlide(slide: Slide, window: SlideWindow): void {
  const visit = window.visitOf(slide);
  const stage: SlideStage = {
    transitionIn: (onComplete) => onComplete(),
    forceTransition() {},
    killSlide() {
      const layers = slide.slideLayers().toArray();
      slide.currView = null;
      visit.end();
      for (const layer of layers) clearLayer(layer);
    },
  };
  const steps: (() => void)[] = [];
  waiting = steps;
  try {
    visit.begin(stage);
    for (const layer of slide.slideLayers()) drawLayer(layer);
    slide.currView = { props: {} };
    visit.onDrawn();
  } finally {
    waiting = undefined;
  }
  // The queue is closed by now, so drawing that one of these steps asks for happens at once. If
  // drawing the slide throws, they do not run.
  for (const step of steps) step();
}

function drawLayer(layer: SlideLayer): void {
  const prepare = () => {
    for (const object of layer.objDecendants) drawObject(object);
  };
  const view: LayerView = {
    prepare,
    open(onOpened, isAwaited) {
      const show = () => {
        prepare();
        onOpened();
      };
      // An awaited layer opens even in the middle of drawing; any other takes its turn in the
      // queue.
      if (isAwaited) show();
      else draw(show);
    },
    close() {},
    updateTrueVisibility() {},
    takeFocus() {},
  };
  if (layer.isBaseLayer()) prepare();
  layer.currView = view;
  layer.onDrawn();
}

function drawObject(object: SlideObject): void {
  // A view marks the object as drawn, so prepare can run at each opening without a second onDrawn.
  // clearLayer removes the mark for the next visit.
  if (object.currView) return;
  object.currView = {};
  object.onDrawn();
}

function clearLayer(layer: SlideLayer): void {
  layer.currView = null;
  layer.onGone();
  for (const object of layer.objDecendants) object.currView = null;
}
