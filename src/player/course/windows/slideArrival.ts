import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import type { Vow } from '../../base/vow.ts';
import { delayedCall } from '../../time/delayedCalls.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import { SLIDE_PATIENCE } from '../slide/patience.ts';
import type { Slide } from '../slide/Slide.ts';
import { presses } from '../triggers/presses.ts';
import type { SlideWindow } from './SlideWindow.ts';
import { slidesController } from './slidesController.ts';
import { windowStack } from './windowStack.ts';

/** What a request does to the history of its window. */
export type HistoryMode = 'push' | 'pop' | 'popGroup';

/** The slide that a slide frame shows inside another one leaves the course's current slide alone. */
export function loadSlide(
  slideOrPath: Slide | string,
  onLoaded: (slide: Slide) => void,
  isChildSlide?: boolean,
): Vow<[Slide]> {
  const current = windowStack.getCurrentWindowSlide();
  const slide =
    typeof slideOrPath === 'string' ? slidesController.getSlide(slideOrPath, current) : slideOrPath;
  const load = slidesController.loadSlide(slide ?? slideOrPath, current).done(onLoaded);
  if (slide) watch(slide, load);
  pubSub.trigger(events.slide.HAS_CHANGED, stripPlayer(slide?.absoluteId ?? ''), isChildSlide);
  return load;
}

/** One that is only slow is shown when it comes, unless the learner has chosen another by then. */
function watch(slide: Slide, load: Vow<[Slide]>): void {
  const timer = delayedCall(SLIDE_PATIENCE, () => {
    slide.isOverdue = true;
    const window = windowStack.getCurrentWindow();
    if (window?.coming?.slide !== slide) return;
    window.present?.holdOrGoOn();
    // What has asked for it may do so again.
    presses.haveAsked();
    const tryAgain = () => {
      watch(slide, slidesController.loadSlide(slide));
      window.present?.holdOrGoOn();
    };
    pubSub.trigger(events.loader.GAVE_UP, 'slide', tryAgain);
  });
  load.always(() => timer.kill());
}

/** Shows a loaded slide in the window: a new one, or the one that the learner goes back to. */
export function showLoaded(window: SlideWindow, mode: HistoryMode, slide: Slide): void {
  // Nothing is drawn of a slide that its window shows already.
  const isShown = slide === window.getCurrentSlide();
  if (isShown) window.coming = undefined;
  // A lightbox that lay below another one is in sight again.
  if (isShown && window !== windowStack.getMainWindow()) slide.onPlayTimeline();
  leaveSlideFrame(slide);
  const owner = slide.visit?.isOnPage && slide.visit.window;
  const ownerId = owner && windowStack.isMultiWindowSlide(slide) && owner.getId();
  const isMoved = Boolean(ownerId);
  if (mode === 'push') window.pushHistory(slide, isMoved);
  else if (mode === 'popGroup') window.popHistoryGroup(isMoved);
  else window.popHistory(isMoved);
  if (!ownerId) return;

  // The slide is on screen in a lower window: it moves up, and back when this window closes.
  slide.onPlayTimeline();
  window.takeOver(slide);
  const onClosed = (closed: SlideWindow) => {
    if (closed !== window) return;
    pubSub.off(events.window.CLOSED, onClosed);
    windowStack.findWindowById(ownerId)?.rebuildCurSlide();
  };
  pubSub.on(events.window.CLOSED, onClosed);
}

/** The slide that was to come does not, and the learner goes on with this one. */
export function stayOn(slide?: Slide): void {
  pubSub.trigger(events.loader.HIDE);
  if (!slide) return;
  slide.visit?.stay();
  slide.visit?.cover(slide !== windowStack.getCurrentWindowSlide());
  playerGlobals.presentation?.prop('CurrentSlideId', stripPlayer(slide.absoluteId ?? ''));
  if (slide.visit?.isOnPage) return;
  // The learner has started over, and it has left the page already.
  slide.resetBeforeView();
  windowStack.getCurrentWindow()?.rebuildCurSlide();
}

/** It can't play in two places. What the learner has done there comes along. */
function leaveSlideFrame({ visit }: Slide): void {
  if (visit?.isOnPage && !visit.window) visit.leave();
}

/** The one that the learner goes back to. */
export const earlierSlide = (window: SlideWindow, mode: HistoryMode): Slide | undefined =>
  mode === 'popGroup' ? window.getPrevHistoryGroup() : window.getPrevSlide();
