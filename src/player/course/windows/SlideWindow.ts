import { refs } from '../../base/constants.ts';
import type { Slide } from '../slide/Slide.ts';
import { SlideVisit } from '../slide/SlideVisit.ts';
import type { Window } from './Window.ts';

/** What a window asks of its view. */
export interface WindowView {
  /**
   * The window has gone on to another slide, or back, or knows more of what it has shown. A new
   * slide is drawn with this, unless it `isMoved`: then it has yet to leave another window.
   */
  onHistoryChanged(isMoved: boolean): void;
  /** Draws the current slide, which was on screen elsewhere until now. */
  drawSlide(slide: Slide): void;
}

/** A window that shows slides, one after the other, and remembers them. */
export class SlideWindow {
  readonly view: WindowView;
  /** The slide that was drawn here last, and is on the page. */
  present?: SlideVisit;
  private readonly model?: Window;
  /** The slides shown in this window, oldest first. The last one is the current slide. */
  private history: readonly Slide[] = [];
  /** What its view shows. */
  private shownSlide?: Slide;
  private asked?: SlideVisit;

  /** Without a model it is the main window. */
  constructor(view: WindowView, model?: Window) {
    this.view = view;
    this.model = model;
  }

  /** The slide that was asked for last, until it is drawn. The present one falls silent meanwhile. */
  get coming(): SlideVisit | undefined {
    return this.asked;
  }

  set coming(visit: SlideVisit | undefined) {
    this.asked = visit;
    this.present?.holdOrGoOn();
  }

  getId(): string {
    return this.model ? (this.model.id ?? '') : refs.FRAME;
  }

  /**
   * The slides shown in this window, oldest first. One that a new draw has discarded is no longer
   * among them, once the learner has left it; nor is the one on which they have started over.
   */
  getHistory(): readonly Slide[] {
    const current = this.getCurrentSlide();
    return this.history.filter(
      (slide) => slide === current || !(slide.isDiscarded || slide.isPast),
    );
  }

  getCurrentSlide(): Slide | undefined {
    return this.history.at(-1);
  }

  getPrevSlide(): Slide | undefined {
    return this.getHistory().at(-2);
  }

  /** The last earlier slide of another history group. */
  getPrevHistoryGroup(): Slide | undefined {
    return this.getHistory()[this.previousGroupPosition()];
  }

  pushHistory(slide: Slide, isMoved = false): void {
    if (this.getCurrentSlide() !== slide) this.show([...this.getHistory(), slide], isMoved);
  }

  popHistory(isMoved = false): void {
    if (this.getPrevSlide()) this.show(this.getHistory().slice(0, -1), isMoved);
  }

  popHistoryGroup(isMoved = false): void {
    const position = this.previousGroupPosition();
    if (position >= 0) this.show(this.getHistory().slice(0, position + 1), isMoved);
  }

  /** The learner starts over. */
  forgetHistory(): void {
    this.history = this.history.slice(-1);
  }

  /** The current slide can't be drawn: the one that is on screen stays. */
  takeBack(onScreen?: Slide): void {
    const earlier = this.history.slice(0, -1);
    this.history = !onScreen || earlier.at(-1) === onScreen ? earlier : [...earlier, onScreen];
    this.shownSlide = onScreen;
    this.view.onHistoryChanged(true);
  }

  /** Puts what was seen before a relaunch in front. */
  setPreviousHistory(slides: readonly Slide[]): void {
    this.show([...slides, ...this.getHistory()]);
  }

  /** The slide is on screen in another window, and comes here. */
  takeOver(slide: Slide): void {
    slide.visit?.leave();
    this.view.drawSlide(slide);
  }

  /** The window that had taken the slide over has closed. */
  rebuildCurSlide(): void {
    const slide = this.getCurrentSlide();
    if (!slide) return;
    slide.prop('WindowId', this.getId());
    this.view.drawSlide(slide);
  }

  /** Ends the transition that runs. */
  forceTransition(): void {
    this.present?.stage?.forceTransition();
  }

  /** A slide's file or its pictures are still to come. */
  isSlideOnItsWay(): boolean {
    return this.coming !== undefined || this.present?.state === 'drawn';
  }

  /** The slide was asked for. Whatever was to come before is not wanted any more. */
  expect(slide: Slide): SlideVisit {
    const visit = new SlideVisit(slide, this);
    this.coming = visit;
    return visit;
  }

  /** The visit of a slide that is about to be drawn: nobody asks for one that changes windows. */
  visitOf(slide: Slide): SlideVisit {
    return this.coming?.slide === slide ? this.coming : new SlideVisit(slide, this);
  }

  /** The visit is drawn over the present one, which this answers. */
  take(visit: SlideVisit): SlideVisit | undefined {
    const { present } = this;
    this.present = visit;
    if (this.coming === visit) this.coming = undefined;
    return present;
  }

  private show(history: readonly Slide[], isMoved = false): void {
    const next = history.at(-1);
    if (next !== this.shownSlide) {
      this.shownSlide?.beforeSlideOut();
      if (!isMoved) next?.resetBeforeView();
    }
    next?.prop('WindowId', this.getId());
    this.history = history;
    this.shownSlide = next;
    this.view.onHistoryChanged(isMoved);
  }

  private previousGroupPosition(): number {
    const groupOf = (slide?: Slide) => slide?.get('historyGroupId');
    const current = groupOf(this.getCurrentSlide());
    return this.getHistory().findLastIndex((slide) => groupOf(slide) !== current);
  }
}
