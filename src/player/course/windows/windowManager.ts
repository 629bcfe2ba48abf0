import { refs } from '../../base/constants.ts';
import { backtick, throwError, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import type { Vow } from '../../base/vow.ts';
import type { WindowHost } from '../../frame/windows/windowHost.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { appState } from '../appState.ts';
import { resumer } from '../resume/resumer.ts';
import type { StoredWindow } from '../resume/windowsRecord.ts';
import type { Slide } from '../Slide.ts';
import type { Display } from './Display.ts';
import { playerGlobals } from './playerGlobals.ts';
import { slidesController } from './slidesController.ts';
import type { SlideWindow } from './slideWindow.ts';

/** What a request does to the history of its window. */
type HistoryMode = 'push' | 'pop' | 'popGroup';

/** Asked for by its kind alone, a lightbox may show the very slide that is on screen. */
const NEW_LIGHTBOXES = ['LightboxControlsWnd', 'LightboxWnd', 'LightboxTab'];

let display: Display;
let host: WindowHost;
/** From the bottom up. The main window is the first, unless a slide above has sent for it. */
let windows: SlideWindow[] = [];
/** What each window was asked for last. */
const latestRequests = new WeakMap<SlideWindow, object>();
/** A slide's own `onnextslide` is running: it must not ask for itself again. */
let isAskingNextSlide = false;

/** Keeps the windows of the course, and brings every slide that is asked for into one of them. */
export const windowManager = {
  initialize(courseDisplay: Display, windowHost: WindowHost): void {
    display = courseDisplay;
    host = windowHost;
    windows = [];
    pubSub.on({
      [events.window.MAIN_CREATED]: onMainWindowCreated,
      [events.window.CLOSING]: onWindowClosing,
      [events.request.NEXT_SLIDE]: onNextSlide,
      [events.request.PREV_SLIDE]: onPrevSlide,
      [events.request.PREV_HISTORY_GROUP]: onPrevHistoryGroup,
      [events.request.NEXT_DRAW_SLIDE]: onNextDrawSlide,
    });
    pubSub.trigger(events.windowManager.CREATED, windowManager);
  },

  /** As the learner sees them: the main window never covers another. */
  getWindows: (): readonly SlideWindow[] => {
    const main = windowManager.getMainWindow();
    return [...windows].sort((a, b) => Number(b === main) - Number(a === main));
  },
  getCurrentWindow: (): SlideWindow | undefined => windows.at(-1),
  getCurrentWindowId: (): string | undefined => windows.at(-1)?.getId(),
  getMainWindow: (): SlideWindow | undefined => windowManager.findWindowById(refs.FRAME),
  getCurrentWindowSlide: (): Slide | undefined => windows.at(-1)?.getCurrentSlide(),
  isLightBoxActive: (): boolean =>
    windowManager.getCurrentWindow() !== windowManager.getMainWindow(),

  findWindowById(id?: string): SlideWindow | undefined {
    if (!id || id === '_current') return windowManager.getCurrentWindow();
    return windows.find((window) => window.getId() === id);
  },

  /** A window below the top one shows the slide too. */
  isMultiWindowSlide(slide: Slide): boolean {
    return windows
      .slice(0, -1)
      .some((window) => window.getCurrentSlide()?.absoluteId === slide.absoluteId);
  },

  /** Puts a window on top. */
  addWindow(window: SlideWindow): void {
    windowManager.removeWindow(window);
    windows.push(window);
  },

  removeWindow(window: SlideWindow): void {
    windows = windows.filter((present) => present !== window);
  },

  getOrCreateWindow(id?: string): SlideWindow | undefined {
    const present = windowManager.findWindowById(id);
    if (present) {
      if (present !== windowManager.getCurrentWindow()) host.raise(present.getId());
      return present;
    }
    const model = display.windows().get(id);
    if (!model) return undefined;
    windowManager.getCurrentWindowSlide()?.onPauseTimeline();
    return host.open(model);
  },

  /** The slide that a slide frame shows inside another one leaves the course's current slide alone. */
  loadSlide(
    slideOrPath: Slide | string,
    onLoaded: (slide: Slide) => void,
    isChildSlide?: boolean,
  ): Vow<[Slide]> {
    const current = windowManager.getCurrentWindowSlide();
    const slide =
      typeof slideOrPath === 'string'
        ? slidesController.getSlide(slideOrPath, current)
        : slideOrPath;
    const load = slidesController.loadSlide(slide ?? slideOrPath, current).done(onLoaded);
    pubSub.trigger(events.slide.HAS_CHANGED, stripPlayer(slide?.absoluteId ?? ''), isChildSlide);
    return load;
  },

  /** Opens the windows of the last launch, one after the other, each with its slide. */
  restoreWindows(stored: readonly StoredWindow[]): void {
    const [next, ...others] = stored;
    if (next) restoreWindow(next, others);
    // A course that has been published anew may lack every slide of before.
    else if (!windowManager.getCurrentWindowSlide()) pubSub.trigger(events.request.NEXT_SLIDE);
  },

  /** The road of a slide request, from the path to the slide's place in a window. */
  onRequestingSlide(path: string, windowId?: string, mode: HistoryMode = 'push'): void {
    const present = windowManager.getCurrentWindowSlide();
    const topWindow = windowManager.getCurrentWindow();
    const isNewLightbox = NEW_LIGHTBOXES.includes(windowId ?? '');
    topWindow?.forceTransition();

    const target = findTarget(path, present);
    if (!target) return;
    const isShown =
      target.absoluteId === present?.absoluteId ||
      (windowId && windowManager.findWindowById(windowId)?.getCurrentSlide() === target);
    const isRestart = isShown && !isNewLightbox;
    if (!isRestart && present && !mayLeave(present, target)) return;
    // Not before: a learner who is held back keeps their place.
    keyManager.clearCurrentItem();
    if (isRestart) {
      target.restart();
      return;
    }
    if (present) {
      pubSub.trigger(
        events.slide.WILL_CHANGE,
        present,
        target,
        isNewLightbox || windowId === 'MessageWnd',
      );
      if (!present.slideReady) {
        if (windowManager.findWindowById(windowId) === topWindow) present.destroyed = true;
        pubSub.once(events.slide.READY, () =>
          windowManager.onRequestingSlide(path, windowId, mode),
        );
        return;
      }
    }
    showIn(windowId, target, mode);
    if (isShown) pubSub.trigger(events.loader.HIDE);
  },
};

appState.windowManager = windowManager;

function onMainWindowCreated(window: SlideWindow): void {
  windowManager.addWindow(window);
  resumer.setWindowManager(windowManager);
}

function onNextSlide(path?: string, windowId?: string): void {
  const current = windowManager.getCurrentWindowSlide();
  if (path || !current) {
    windowManager.onRequestingSlide(path ?? slidesController.getEntrypoint(), windowId);
    return;
  }
  // Without a path the slide itself knows what comes next.
  if (isAskingNextSlide) {
    report(
      'onNextSlide',
      `the next slide of ${backtick(current.absoluteId)} asks for itself, request dropped`,
    );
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
  if (slide?.absoluteId) windowManager.onRequestingSlide(slide.absoluteId, undefined, 'pop');
}

function onPrevHistoryGroup(): void {
  const slide = windowManager.getCurrentWindow()?.getPrevHistoryGroup();
  if (slide?.absoluteId) windowManager.onRequestingSlide(slide.absoluteId, undefined, 'popGroup');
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
  warnOf('onRequestingSlide')(
    'could not resolve slide',
    backtick(path),
    'so defaulting to entry point',
  );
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
    report('onRequestingSlide', 'no window', backtick(windowId), 'in this course, request dropped');
    return;
  }
  windowManager.addWindow(window);
  const request = {};
  latestRequests.set(window, request);
  const load = windowManager.loadSlide(target, (slide) => {
    // While this one was loading, the learner has chosen another.
    if (latestRequests.get(window) !== request) return;
    updateHistory(window, mode === 'push' ? slide : undefined, mode === 'popGroup');
  });
  window.setSlideLoading(load);
  if (present && window !== formerTop) load.done(() => resumer.savePresentationData());
  load.fail((reason) => {
    report('onRequestingSlide', 'slide', backtick(target.absoluteId), `did not load: ${reason}`);
    if (latestRequests.get(window) !== request) return;
    stayWith(present, isNewWindow ? window : undefined);
  });
}

/** A slide that can't be loaded leaves the learner where they are. */
function stayWith(present: Slide | undefined, emptyWindow: SlideWindow | undefined): void {
  pubSub.trigger(events.loader.HIDE);
  if (emptyWindow) closeWindow(emptyWindow);
  if (!present) return;
  present.destroyed = false;
  playerGlobals.presentation?.prop('CurrentSlideId', stripPlayer(present.absoluteId ?? ''));
}

/** Shows a loaded slide in the window, or the one that the learner goes back to. */
function updateHistory(window: SlideWindow, pushed: Slide | undefined, isGroup: boolean): void {
  const slide = pushed ?? (isGroup ? window.getPrevHistoryGroup() : window.getPrevSlide());
  const movedView = slide && windowManager.isMultiWindowSlide(slide) ? slide.currView : undefined;
  window.prepareToUpdateSlide(Boolean(movedView));
  if (pushed) window.pushHistory(pushed);
  else if (isGroup) window.popHistoryGroup();
  else window.popHistory();
  if (!slide || !movedView) return;

  // The slide is on screen in a lower window: its view moves up, and back when this window closes.
  slide.onPlayTimeline();
  const ownerId = slide.windowId;
  window.replaceSlideWith(movedView);
  const onClosed = (closed: SlideWindow) => {
    if (closed !== window) return;
    pubSub.off(events.window.CLOSED, onClosed);
    windowManager.findWindowById(ownerId)?.rebuildCurSlide();
  };
  pubSub.on(events.window.CLOSED, onClosed);
}

function restoreWindow({ id, slides }: StoredWindow, others: readonly StoredWindow[]): void {
  const window = id ? windowManager.getOrCreateWindow(id) : windowManager.getMainWindow();
  const slide = slides.at(-1);
  if (!window || !slide) {
    windowManager.restoreWindows(others);
    return;
  }
  windowManager.addWindow(window);
  const load = windowManager.loadSlide(slide, () => {
    // It waits below the windows that are still to come.
    if (others.length > 0) slide.pauseForResume = true;
    updateHistory(window, slide, false);
    window.setPreviousHistory(slides.slice(0, -1));
  });
  window.setSlideLoading(load);
  load.done(() => windowManager.restoreWindows(others));
  load.fail((reason) => {
    report('restoreWindow', 'slide', backtick(slide.absoluteId), `did not load: ${reason}`);
    if (id) closeWindow(window);
    // Nothing opens over an empty main window: that starts at the beginning.
    windowManager.restoreWindows(id ? others : []);
  });
}

function onWindowClosing(id?: string): void {
  const window = windowManager.findWindowById(id);
  if (window && window !== windowManager.getMainWindow()) closeWindow(window);
}

function closeWindow(window: SlideWindow): void {
  host.close(window);
  windowManager.removeWindow(window);
  pubSub.trigger(events.window.CLOSED, window);
  const slide = windowManager.getCurrentWindowSlide();
  if (slide) {
    const slideId = stripPlayer(slide.absoluteId ?? '');
    if (!windowManager.getCurrentWindow()?.isWaitingForSlideLoad()) {
      playerGlobals.presentation?.prop('CurrentSlideId', slideId);
    }
    slide.onPlayTimeline();
    pubSub.trigger(events.slide.STARTED, slideId);
  }
  // Its view has left, and could not unload it while it was the course's current slide.
  const closed = window.getCurrentSlide();
  if (closed && !windows.some((open) => open.getCurrentSlide() === closed)) closed.resetModel();
  resumer.savePresentationData();
}

const report = throwError('windowManager');
const warnOf = warn('windowManager');
