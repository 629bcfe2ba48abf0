/*
 * Gives a window its history of slides and links it to the view that draws them. Pushing and
 * popping each work out a new history and hand it to `show`, which lets the old slide go, prepares
 * the next one and stores both in the state. `prepareToUpdateSlide` has to come before that, since
 * `show` relies on its flag to spare a slide that moves between windows. Calls for the view go on
 * to the slide container and do nothing while there is none.
 */
import { refs } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import type { Observable } from '../../base/Observable.ts';
import { pubSub } from '../../base/pubSub.ts';
import { isPending, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import type { BaseView } from '../../view/BaseView.ts';
import type { Slide } from '../Slide.ts';
import type { Window } from './Window.ts';

/** The part of a window's view that shows its slides. */
export interface SlideContainer {
  getCurSlidePromise(): Vow;
  prepareToUpdateSlide(isMoved: boolean): unknown;
  replaceSlideWith(slideView: BaseView): void;
  rebuildCurSlide(): void;
  curSlide?: BaseView;
}

export interface SlideWindowState {
  /** The slides shown in this window, oldest first. The last one is the current slide. */
  history: Slide[];
  /**
   * The slide that `show` has put up last. It outlives the clearing of the history, so the slide
   * that leaves is still told so.
   */
  currentSlide?: Slide;
}

/** A window that shows slides, one after the other, and remembers them. */
export interface SlideWindow {
  isMainWindow?: boolean;
  getId(): string;
  /** The slides shown in this window, oldest first. */
  getHistory(): readonly Slide[];
  getCurrentSlide(): Slide | undefined;
  getPrevSlide(): Slide | null;
  /** The last earlier slide of another history group. */
  getPrevHistoryGroup(): Slide | null;
  pushHistory(slide: Slide): void;
  popHistory(): void;
  popHistoryGroup(): void;
  /** Puts what was seen before a relaunch in front. */
  setPreviousHistory(slides: Slide[]): void;
  resetHistoryResumeData(): void;
  /** The next slide comes with its view, out of a lower window. */
  prepareToUpdateSlide(isMoved: boolean): void;
  replaceSlideWith(slideView: BaseView): void;
  rebuildCurSlide(): void;
  getCurSlide(): BaseView | undefined;
  getCurSlidePromise(): Vow | undefined;
  /** Ends the transition that runs. */
  forceTransition(): void;
  isWaitingForSlideLoad(): boolean;
  setSlideLoading(load: Vow | undefined): void;
}

interface Self extends Observable, SlideWindow {
  state: SlideWindowState;
  setState(state: Partial<SlideWindowState>): void;
  props: { model?: Window };
  refs: { slideContainer?: SlideContainer };
  /**
   * Holds the value of the last `prepareToUpdateSlide` until the next call; `show` does not reset
   * it.
   */
  isShowingMovedSlide: boolean;
  slideLoadingPromise?: Vow;
  /**
   * Set when the resume data is reset and used up by the next `pushHistory`. Going back does not
   * look at it.
   */
  isClearPending: boolean;
}

export const slideWindow = mixin<Self>({
  getInitialState: () => ({ history: [] }),

  willMount() {
    this.isClearPending = false;
    this.isShowingMovedSlide = false;
    // Without the listener the flag stays false, and a reset leaves the history as it is.
    if (detection.isClassic) return;
    this.listenTo(pubSub, events.resume.RESET_DATA, () => {
      this.isClearPending = true;
    });
  },

  getId() {
    return this.isMainWindow ? refs.FRAME : (this.props.model?.id ?? '');
  },

  getHistory() {
    return this.state.history;
  },

  getCurrentSlide() {
    return this.state.history.at(-1);
  },

  getPrevSlide() {
    return this.state.history.at(-2) ?? null;
  },

  // With no other group the position is -1, which as an index finds nothing. `at(-1)` would
  // wrongly give the current slide.
  getPrevHistoryGroup() {
    return this.state.history[previousGroupPosition(this.state.history)] ?? null;
  },

  // Clearing replaces the array in the state, so the history is read after it. A slide may occur
  // more than once, but not twice in a row.
  pushHistory(slide: Slide) {
    clearIfPending(this);
    const { history } = this.state;
    if (history.at(-1) !== slide) show(this, [...history, slide]);
  },

  popHistory() {
    if (this.getPrevSlide()) show(this, this.state.history.slice(0, -1));
  },

  // Groups 1, 2, 2 give position 0, so the first slide alone remains. With 1, 1, 1 the position is
  // -1 and nothing changes.
  popHistoryGroup() {
    const position = previousGroupPosition(this.state.history);
    if (position >= 0) show(this, this.state.history.slice(0, position + 1));
  },

  // The current slide stays the last one. Only when the history is still empty does the last of
  // `slides` become current.
  setPreviousHistory(slides: Slide[]) {
    show(this, [...slides, ...this.state.history]);
  },

  resetHistoryResumeData() {
    for (const slide of this.state.history) slide.resetResume();
  },

  prepareToUpdateSlide(isMoved: boolean) {
    this.isShowingMovedSlide = isMoved;
    this.refs.slideContainer?.prepareToUpdateSlide(isMoved);
  },

  replaceSlideWith(slideView: BaseView) {
    this.refs.slideContainer?.replaceSlideWith(slideView);
  },

  // A higher window that took the slide over has written its own id into it, so this one is put
  // back before the view is built.
  rebuildCurSlide() {
    this.getCurrentSlide()?.prop('WindowId', this.getId());
    this.refs.slideContainer?.rebuildCurSlide();
  },

  getCurSlide() {
    return this.refs.slideContainer?.curSlide;
  },

  getCurSlidePromise() {
    return this.refs.slideContainer?.getCurSlidePromise();
  },

  forceTransition() {
    this.getCurSlidePromise()?.done((slideView?: { forceTransition?(): void }) =>
      slideView?.forceTransition?.(),
    );
  },

  // A load that has settled counts as none, so nobody has to take it away.
  isWaitingForSlideLoad() {
    return this.slideLoadingPromise !== undefined && isPending(this.slideLoadingPromise);
  },

  setSlideLoading(load: Vow | undefined) {
    this.slideLoadingPromise = load;
  },
});

/**
 * Pushing a slide that is current already, as after a clearing, stores the new history without
 * leaving or resetting it.
 */
function show(window: Self, history: Slide[]): void {
  const next = history.at(-1);
  const { currentSlide } = window.state;
  if (next !== currentSlide) {
    currentSlide?.beforeSlideOut();
    if (!window.isShowingMovedSlide) next?.resetBeforeView();
  }
  next?.prop('WindowId', window.getId());
  window.setState({ history, currentSlide: next });
}

/** The learner starts over: what the window remembers goes, just before its next slide comes. */
function clearIfPending(window: Self): void {
  if (!window.isClearPending) return;
  window.isClearPending = false;
  // The slides are reached through the history, so their resume data must go before the history is
  // emptied.
  window.resetHistoryResumeData();
  window.state.history = [];
  pubSub.trigger(events.slideWindow.CLEAR_HISTORY);
}

/**
 * Slides without a group id count as one group. The result is -1 when no slide belongs to another
 * group than the last, as in an empty history.
 */
function previousGroupPosition(history: Slide[]): number {
  const groupOf = (slide?: Slide) => slide?.get('historyGroupId');
  return history.findLastIndex((slide) => groupOf(slide) !== groupOf(history.at(-1)));
}
