import { backtick, throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import { appState } from '../appState.ts';
import { resumer } from '../resume/resumer.ts';
import type { StoredWindow } from '../resume/windowsRecord.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import type { Display } from './Display.ts';
import type { SlideWindow } from './SlideWindow.ts';
import { loadSlide, showLoaded } from './slideArrival.ts';
import type { Window } from './Window.ts';
import { windowStack } from './windowStack.ts';

/** What the windows ask of the page. */
export interface WindowHost {
  open(model: Window): SlideWindow;
  /** Above every window that was opened or raised before. */
  raise(windowId: string): void;
  close(window: SlideWindow): void;
  /** The slide on top goes or starts anew: the keyboard leaves it. */
  leaveSlide(): void;
}

let display: Display;
let host: WindowHost;

/** Opens windows over the main one, closes them, and brings back those of the last launch. */
export const windowManager = {
  ...windowStack,
  loadSlide,

  initialize(courseDisplay: Display, windowHost: WindowHost): void {
    display = courseDisplay;
    host = windowHost;
    windowStack.clear();
    pubSub.on({
      [events.window.MAIN_CREATED]: onMainWindowCreated,
      [events.window.CLOSING]: onWindowClosing,
    });
    pubSub.trigger(events.windowManager.CREATED, windowManager);
  },

  getOrCreateWindow(id?: string): SlideWindow | undefined {
    const present = windowStack.findWindowById(id);
    const slide = windowStack.getCurrentWindowSlide();
    if (present) {
      if (present !== windowStack.getCurrentWindow()) {
        host.raise(present.getId());
        slide?.visit?.cover(true, present !== windowStack.getMainWindow());
      }
      return present;
    }
    const model = display.windows().get(id);
    if (!model) return undefined;
    slide?.onPauseTimeline();
    return host.open(model);
  },

  closeWindow(window: SlideWindow): void {
    host.close(window);
    windowStack.removeWindow(window);
    pubSub.trigger(events.window.CLOSED, window);
    const slide = windowStack.getCurrentWindowSlide();
    if (slide) {
      const slideId = stripPlayer(slide.absoluteId ?? '');
      if (!windowStack.getCurrentWindow()?.coming) {
        playerGlobals.presentation?.prop('CurrentSlideId', slideId);
        playerGlobals.presentation?.slideMap().returnTo(slide.absoluteId ?? '');
      }
      // A question above may have made a result out of date. What they do here now is kept again.
      for (const visit of slide.visit?.withInner() ?? []) visit.slide.isForgotten = false;
      slide.onPlayTimeline();
      pubSub.trigger(events.slide.STARTED, slideId);
    }
    // Its view has left, and could not unload it while it was the course's current slide.
    const closed = window.getCurrentSlide();
    if (!closed?.visit?.isOnPage) closed?.resetModel();
    resumer.savePresentationData();
  },

  /** All but the main one. */
  closeUpperWindows(): void {
    for (const window of windowStack.getWindows().slice(1).reverse()) {
      windowManager.closeWindow(window);
    }
  },

  /** The slide on top goes or starts anew. */
  leaveSlide: (): void => host.leaveSlide(),

  /** Opens the windows of the last launch, one after the other, each with its slide. */
  restoreWindows(stored: readonly StoredWindow[]): void {
    const [next, ...others] = stored;
    if (next) restoreWindow(next, others);
    // A course that has been published anew may lack every slide of before.
    else if (!windowStack.getCurrentWindowSlide()) pubSub.trigger(events.request.NEXT_SLIDE);
  },
};

appState.windowManager = windowManager;

function onMainWindowCreated(window: SlideWindow): void {
  windowStack.addWindow(window);
  resumer.setWindowManager(windowManager);
}

function onWindowClosing(id?: string): void {
  const window = windowStack.findWindowById(id);
  if (window && window !== windowStack.getMainWindow()) windowManager.closeWindow(window);
}

function restoreWindow({ id, slides }: StoredWindow, others: readonly StoredWindow[]): void {
  const window = id ? windowManager.getOrCreateWindow(id) : windowStack.getMainWindow();
  const slide = slides.at(-1);
  if (!window || !slide) {
    windowManager.restoreWindows(others);
    return;
  }
  windowStack.addWindow(window);
  const visit = window.expect(slide);
  const load = loadSlide(slide, () => {
    // It waits below the windows that are still to come.
    if (others.length > 0) slide.pauseForResume = true;
    // Unless the learner has chosen another one already.
    if (window.coming === visit) showLoaded(window, 'push', slide);
    window.setPreviousHistory(slides.slice(0, -1));
  });
  load.done(() => windowManager.restoreWindows(others));
  load.fail((reason) => {
    report('restoreWindow', 'slide', backtick(slide.absoluteId), `did not load: ${reason}`);
    if (window.coming === visit) window.coming = undefined;
    if (id) windowManager.closeWindow(window);
    // Nothing opens over an empty main window: that starts at the beginning.
    windowManager.restoreWindows(id ? others : []);
  });
}

const report = throwError('windowManager');
