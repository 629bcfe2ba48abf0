import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import { isPending, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { Wish } from '../resume/ReturnReplay.ts';
import { actionManager } from '../triggers/actionManager.ts';
import type { SlideWindow } from '../windows/SlideWindow.ts';
import { stayOn } from '../windows/slideArrival.ts';
import { windowStack } from '../windows/windowStack.ts';
import { settledInTime } from './patience.ts';
import type { Slide } from './Slide.ts';

/** What a visit asks of the slide's view. */
export interface SlideStage {
  /** Brings the slide in over the one before, and calls back when it is there: at once, or later. */
  transitionIn(onComplete: () => void): void;
  /** Ends the transition that runs. */
  forceTransition(): void;
  /** Takes the slide off the page. */
  killSlide(): void;
}

/** Milliseconds for which a touch device keeps the loader over a slide that is ready. */
const TOUCH_LOADER_REST = 60;

/**
 * `coming` while its file loads. `drawn` until its pictures are there and its first triggers have
 * run; then it is `there`, until it is `gone`.
 */
type State = 'coming' | 'drawn' | 'there' | 'gone';

/**
 * One showing of a slide, from the request for it until it has left. What the author has attached to
 * the steps of a slide's life runs here, in this order:
 *
 * `begin`, as the slide is about to be drawn. `onDrawn`, when its layers and objects are there.
 * Once its media are in, or one display frame later, the slide before leaves and this one comes in.
 * `end`, as it is about to go: its layers and objects are still there to tell how the learner
 * leaves them.
 */
export class SlideVisit {
  readonly slide: Slide;
  /** Nothing for a slide inside a slide frame, which starts it by itself. */
  readonly window?: SlideWindow;
  state: State = 'coming';
  /** While the slide is on the page. */
  stage?: SlideStage;
  /** The visit that this one takes the place of, until that has ended. */
  former?: SlideVisit;
  /** Of the slide around the slide frame that shows this one. */
  readonly around?: SlideVisit;
  /** Of the slides that play in the slide frames of this one. */
  readonly inner = new Set<SlideVisit>();
  /** The slide is coming in or there, and no other one is coming in over it. */
  isInFront = false;
  /** Nobody sees it: a window lies over it. */
  isOutOfSight = false;
  /** Its sounds and films wait: a window lies over it, or another slide is to take its place. */
  isHeld = false;
  /**
   * Its first cues have run, and all that was known of the slide is in place. Only from then on is
   * it recorded: a blank record would take the place of what is known.
   */
  hasBegun = false;
  /** What its timeline still wants, once the slide is there. */
  wishes: Wish[] = [];
  /** By then, what the learner had set moving has come to its end. */
  endings: (() => void)[] = [];
  private isCovered = false;
  private hasArrived = false;
  private hasGivenWay = false;
  private assetLoad?: Vow;

  constructor(slide: Slide, window?: SlideWindow, around?: SlideVisit) {
    this.slide = slide;
    this.window = window;
    this.around = around;
  }

  get isOnPage(): boolean {
    return this.state === 'drawn' || this.state === 'there';
  }

  /** Another slide takes its place: its actions are over, also those that are late. */
  get isReplaced(): boolean {
    return this.hasGivenWay || this.around?.isReplaced === true;
  }

  /** The learner works on it: what they answer is read off the slide. */
  get isOpen(): boolean {
    return this.isOnPage && !this.isReplaced && !this.slide.isPast;
  }

  /** It is gone, or another slide was asked for in its window. */
  get isLeaving(): boolean {
    return this.isReplaced || this.state === 'gone' || this.window?.coming !== undefined;
  }

  /**
   * A window has opened over the slide, or has closed. The main window is drawn below the others, and
   * leaves them in sight.
   */
  cover(isCovered: boolean, isOutOfSight = isCovered): void {
    this.isCovered = isCovered;
    this.isOutOfSight = isOutOfSight;
    for (const layer of this.slide.slideLayers()) layer.timeline().waitOrGoOn();
    this.holdOrGoOn();
  }

  /** Another slide was asked for, or is so late that the learner need not wait for it in silence. */
  holdOrGoOn(): void {
    const coming = this.window?.coming;
    const isSoonOver = this.isReplaced || (coming !== undefined && !coming.slide.isOverdue);
    const isHeld = this.isCovered || isSoonOver;
    if (isHeld === this.isHeld) return;
    this.isHeld = isHeld;
    this.slide.trigger(events.slide.HELD, isHeld);
    if (!isHeld) this.slide.slideLayers().checkSoon();
  }

  /** Itself, and what plays in its slide frames. */
  withInner(): SlideVisit[] {
    return [this, ...[...this.inner].flatMap((visit) => visit.withInner())];
  }

  begin(stage: SlideStage): void {
    const { slide, window } = this;
    this.state = 'drawn';
    this.stage = stage;
    slide.visit = this;
    this.around?.inner.add(this);
    this.former = window?.take(this);
    slide.getVariableChangeSubscriptions();
    slide.getSlideDraw()?.on(events.draw.EXIT, slide.storeInteractionResults, slide);
    slide.executePlayerEvent('onbeforeslidein');
    this.assetLoad = slide.loadSlideAssets();
  }

  onDrawn(): void {
    const { slide, assetLoad } = this;
    // First, for whatever fails below: the learner must be able to go on.
    if (assetLoad && isPending(assetLoad)) settledInTime(assetLoad).done(() => this.arriveNow());
    else displayFrames.request(() => this.arriveNow());
    slide.applyResumeData();
    slide.setAsViewed();
    if (this.stage) pubSub.trigger(events.slide.HAS_MOUNTED, this.stage, slide);
    this.former?.slide.slideLayers().pauseAll(true);
  }

  end(): void {
    const { slide, window } = this;
    this.keepAnswers();
    this.state = 'gone';
    this.stage = undefined;
    this.around?.inner.delete(this);
    slide.getSlideDraw()?.off(events.draw.EXIT, slide.storeInteractionResults, slide);
    if (window?.present === this) window.present = undefined;
    // A slide that goes before it has come in takes along the one that it was to replace.
    this.former?.leave();
    this.remember();
    if (!windowStack.isMultiWindowSlide(slide) && !windowStack.isExpected(slide))
      slide.resetModel();
  }

  /** Another slide takes its place. */
  giveWay(): void {
    this.keepAnswers();
    this.hasGivenWay = true;
    this.holdOrGoOn();
  }

  /** The other one does not come. */
  stay(): void {
    this.hasGivenWay = false;
  }

  /** The learner leaves. What they have answered by now stands, whatever becomes of the slide. */
  private keepAnswers(): void {
    for (const { isOpen, slide } of this.withInner()) if (isOpen) slide.storeInteractionResults();
  }

  /** For a return. A slide that has not begun keeps what was known of it. */
  remember(): void {
    const { slide } = this;
    if (this.hasBegun) slide.prepareResumeData();
    else slide.setResumeData(slide.getResumeData(), false);
  }

  fulfilWishes(): void {
    const { slide, wishes, endings } = this;
    this.wishes = [];
    this.endings = [];
    slide.hasLedAway ??= false;
    slide.filmHasLedOn = false;
    if (wishes.length > 0) {
      slide
        .getBaseLayer()
        .timeline()
        .act(() => {
          for (const { action, data } of wishes) actionManager.executeAction(action, data);
        });
    }
    for (const end of endings) end();
  }

  /** The pictures are there, will not come, or need not be waited for. */
  arriveNow(): void {
    if (!this.hasArrived) this.arrive();
  }

  /** The slide can't be drawn. Like one that did not load, it leaves the learner where they were. */
  giveUp(): void {
    const { slide, window, former } = this;
    this.former = undefined;
    if (window) {
      window.present = former;
      window.takeBack(former?.slide);
      stayOn(former?.slide);
      former?.slide.getVariableChangeSubscriptions();
    }
    this.leave();
    if (window && !former) pubSub.trigger(events.window.CLOSING, window.getId());
    pubSub.trigger(events.slide.READY);
    pubSub.trigger(events.loader.GAVE_UP, 'slide', () =>
      pubSub.trigger(events.request.NEXT_SLIDE, slide.absoluteId ?? undefined, window?.getId()),
    );
  }

  leave(): void {
    this.stage?.killSlide();
  }

  private arrive(): void {
    this.hasArrived = true;
    try {
      if (this.isOnPage) this.comeIn();
    } finally {
      // Whatever has failed, the learner can go on to another slide.
      if (this.isOnPage) this.state = 'there';
      pubSub.trigger(events.slide.READY);
      const hideLoader = () => pubSub.trigger(events.loader.HIDE);
      if (!detection.isMobileOrTouchableTheme) hideLoader();
      else setTimeout(() => displayFrames.request(hideLoader), TOUCH_LOADER_REST);
    }
  }

  private comeIn(): void {
    const { slide, former } = this;
    if (former) {
      former.isInFront = false;
      former.slide.executePlayerEvent('ontransitionout');
    }
    slide.getBaseLayer().pauseTimeline();
    // When the learner is on their way to another slide already, its first cues did nothing.
    this.hasBegun = !this.isReplaced;
    slide.frameControls.runFirst();
    slide.executePlayerEvent('ontransitionin');
    pubSub.trigger(events.slide.ON_TRANSITION_IN, slide);
    this.isInFront = true;
    this.stage?.transitionIn(() => this.start());
  }

  /** The slide before leaves the page, and the learner can begin. */
  private start(): void {
    const { slide, former } = this;
    this.former = undefined;
    former?.leave();
    slide.executePlayerEvent('ontransitionincomplete');
    const baseLayer = slide.getBaseLayer();
    const isFree = this.window && baseLayer.isTimelineLayerPlayable();
    const isPlaying = isFree && !baseLayer.timeline().isHalted();
    // Other windows may have come before it, as after a relaunch.
    if (this.window) this.cover(slide !== windowStack.getCurrentWindowSlide());
    slide.pauseForResume = false;
    if (isPlaying) baseLayer.resumeTimeline();
    if (isFree) baseLayer.endInterruption();
    pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_SLIDE_IN_COMPLETE', slide.absoluteId);
    slide.executePlayerEvent('onslidestart');
    slide.frameControls.catchUp();
    slide.trigger('started');
    pubSub.trigger(events.slide.STARTED, stripPlayer(slide.absoluteId ?? ''));
    this.fulfilWishes();
  }
}
