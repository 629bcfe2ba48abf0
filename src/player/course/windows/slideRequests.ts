import { backtick, nameOf, throwError, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resumer } from '../resume/resumer.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import type { Slide } from '../slide/Slide.ts';
import { presses } from '../triggers/presses.ts';
import type { SlideWindow } from './SlideWindow.ts';
import { earlierSlide, type HistoryMode, loadSlide, showLoaded, stayOn } from './slideArrival.ts';
import { slidesController } from './slidesController.ts';
import { windowManager } from './windowManager.ts';

/** Asked for by its kind alone, a lightbox may show the very slide that is on screen. */
const NEW_LIGHTBOXES = ['LightboxControlsWnd', 'LightboxWnd', 'LightboxTab'];

/** A slide's own `onnextslide` is running: it must not ask for itself again. */
let isAskingNextSlide = false;

/** Brings every slide that is asked for into one of the windows. */
export const slideRequests = {
  initialize(): void {
    pubSub.on({
      [events.request.NEXT_SLIDE]: onNextSlide,
      [events.request.PREV_SLIDE]: onPrevSlide,
      [events.request.PREV_HISTORY_GROUP]: onPrevHistoryGroup,
      [events.request.NEXT_DRAW_SLIDE]: onNextDrawSlide,
      [events.window.CLOSED]: giveUpLoad,
    });
  },
};

/** The road of a slide request, from the path to the slide's place in a window. */
function request(
  path: string,
  windowId?: string,
  mode: HistoryMode = 'push',
  press = presses.current(),
): void {
  const present = windowManager.getCurrentWindowSlide();
  const topWindow = windowManager.getCurrentWindow();
  const isNewLightbox = NEW_LIGHTBOXES.includes(windowId ?? '');
  topWindow?.forceTransition();

  const target = findTarget(path, present);
  if (!target) return;
  const window = windowManager.findWindowById(windowId);
  const shown = window?.getCurrentSlide();
  const isShown = target === present || target === shown;
  const isRestart = isShown && !isNewLightbox;
  if (!isRestart && present && !mayLeave(present, target)) return;
  // Not before: a learner who is held back keeps their place.
  windowManager.leaveSlide();
  if (isRestart) {
    giveUpLoad(window);
    target.restart();
    return;
  }
  if (present) {
    pubSub.trigger(events.slide.WILL_CHANGE, present, target);
    // A new draw brings it again, and a window holds one slide of a name.
    if (!isShown && target.absoluteId === shown?.absoluteId) window?.present?.leave();
    const visit = topWindow?.present;
    if (visit?.state === 'drawn') {
      if (window === topWindow) visit.giveWay();
      pubSub.once(events.slide.READY, () => request(path, windowId, mode, press));
      // Nobody waits for its pictures any more.
      visit.arriveNow();
      return;
    }
  }
  presses.haveAsked(press);
  showIn(windowId, target, mode);
  if (isShown) pubSub.trigger(events.loader.HIDE);
}

function onNextSlide(path?: string, windowId?: string): void {
  const current = windowManager.getCurrentWindowSlide();
  if (path || !current) {
    request(path ?? slidesController.getEntrypoint(), windowId);
    return;
  }
  // Without a path the slide itself knows what comes next.
  if (isAskingNextSlide) {
    const id = backtick(current.absoluteId);
    report('onNextSlide', `the next slide of ${id} asks for itself, request dropped`);
    return;
  }
  isAskingNextSlide = true;
  try {
    current.executePlayerEvent('onnextslide');
  } finally {
    isAskingNextSlide = false;
  }
}

function onPrevSlide(): void {
  const slide = windowManager.getCurrentWindow()?.getPrevSlide();
  if (slide?.absoluteId) request(slide.absoluteId, undefined, 'pop');
}

function onPrevHistoryGroup(): void {
  const slide = windowManager.getCurrentWindow()?.getPrevHistoryGroup();
  if (slide?.absoluteId) request(slide.absoluteId, undefined, 'popGroup');
}

function onNextDrawSlide(): void {
  const slide = windowManager.getCurrentWindowSlide();
  const draw = slide?.getSlideDraw();
  if (!slide || !draw) return;
  const next = draw.getNextSlideId(slide);
  if (next) onNextSlide(next);
  else draw.performExitAction();
}

function findTarget(path: string, present?: Slide): Slide | undefined {
  const target = slidesController.getSlide(path, present);
  if (target) return target;
  if (playerGlobals.presentation?.isPreview()) {
    pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_SLIDE_MISSING');
    return undefined;
  }
  const warnOf = warn('windowManager')('onRequestingSlide');
  warnOf('could not resolve slide', backtick(path), 'so defaulting to entry point');
  return slidesController.getSlide(slidesController.getEntrypoint(), present);
}

/** The slide may hold the learner back, with `cancel_event` among its own actions. */
function mayLeave(present: Slide, target: Slide): boolean {
  const data = {
    _ActTargetSlideId: target.absoluteId,
    _ActTargetSlideNavIndex: target.get('navIndex'),
    cancel: false,
  };
  present.executePlayerEvent('onbeforeslidejump', data);
  return !data.cancel;
}

function showIn(windowId: string | undefined, target: Slide, mode: HistoryMode): void {
  const present = windowManager.getCurrentWindowSlide();
  const formerTop = windowManager.getCurrentWindow();
  const isNewWindow = !windowManager.findWindowById(windowId);
  const window = windowManager.getOrCreateWindow(windowId);
  if (!window) {
    const request = `${nameOf(target)} does not open from ${nameOf(present)}`;
    report('onRequestingSlide', `no window ${backtick(windowId)} in this course, ${request}`);
    return;
  }
  windowManager.addWindow(window);
  const visit = window.expect(target);
  const load = loadSlide(target, (slide) => {
    // While this one was loading, the learner has chosen another.
    if (window.coming !== visit) return;
    // After a relaunch, only its file tells the group of a slide: the way back may lead further.
    const wanted = mode === 'push' ? slide : earlierSlide(window, mode);
    if (wanted === slide) showLoaded(window, mode, slide);
    else if (wanted) showIn(window.getId(), wanted, mode);
    else giveUpLoad(window);
  });
  if (present && window !== formerTop) load.done(() => resumer.savePresentationData());
  load.fail((reason) => {
    report('onRequestingSlide', 'slide', backtick(target.absoluteId), `did not load: ${reason}`);
    if (window.coming !== visit) return;
    window.coming = undefined;
    if (isNewWindow) windowManager.closeWindow(window);
    else if (windowManager.getCurrentWindow() === window) backTo(formerTop);
    stayOn(windowManager.getCurrentWindowSlide());
    pubSub.trigger(events.loader.GAVE_UP, 'slide', () =>
      request(target.absoluteId ?? '', windowId, mode),
    );
  });
}

/** The window in which the learner was lies over the others again, unless it has closed. */
function backTo(window: SlideWindow | undefined): void {
  if (!window || !windowManager.getWindows().includes(window)) return;
  windowManager.getOrCreateWindow(window.getId());
  windowManager.addWindow(window);
}

/** The slide that was on its way to the window is not wanted any more. */
function giveUpLoad(window: SlideWindow | undefined): void {
  if (!window?.coming) return;
  window.coming = undefined;
  stayOn(windowManager.getCurrentWindowSlide());
}

const report = throwError('windowManager');
