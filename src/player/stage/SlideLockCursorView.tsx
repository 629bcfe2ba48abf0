/*
 * Moves a marker along with the pointer while the current slide is locked and the pointer is over
 * something lockable. Each slide that comes in, or is on top again after a window closes, sets the
 * lock anew. Mouse moves give the position, and a timer stands in for them until the first move
 * after the change. On mobile neither of them runs.
 */
import { events } from '../base/events.ts';
import type { Slide } from '../course/slide/Slide.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { detection } from '../device/detection.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { mouseX, mouseY } from '../view/dom/dom.ts';
import { elementUnderPointer } from '../view/dom/underPointer.ts';
import { extendView } from '../view/viewOverride.ts';

/** Milliseconds between two looks under a pointer that rests. */
const POLL_PAUSE = 60;

/** Shows, over the controls that a locked slide disables, that they are of no use now. */
export class SlideLockCursorView extends BaseView<ViewProps, { show: boolean }> {
  static {
    extendView(this, {
      displayName: 'SlideLockCursor',
      template: markup,
      mobileTemplate: mobileMarkup,
      subscriptions: {
        [events.slide.ON_TRANSITION_IN]: 'onSlideChanged',
        [events.window.CLOSED]: 'onWindowClosed',
      },
    });
  }

  declare private isLocked: boolean;
  declare private poll?: number;
  declare private onMouseMove: (event: MouseEvent) => void;

  override getInitialState() {
    return { show: false };
  }

  override willMount(): void {
    this.isLocked = false;
    // Stored as an arrow function, so that it keeps `this` and willUnmount can remove the same
    // function.
    this.onMouseMove = ({ target, pageX, pageY }) => this.follow(target as Element, pageX, pageY);
    if (!detection.isMobile) document.body.addEventListener('mousemove', this.onMouseMove);
  }

  override willUnmount(): void {
    clearInterval(this.poll);
    document.body.removeEventListener('mousemove', this.onMouseMove);
  }

  /**
   * The old timer is stopped before another can start, so at most one runs. An unlocked slide
   * hides the marker at once; a locked one leaves it to the next look or move.
   */
  onSlideChanged(slide: Slide): void {
    this.isLocked = Boolean(slide.get('slideLock'));
    document.body.classList.toggle('curr-slide-locked', this.isLocked);
    clearInterval(this.poll);
    if (!this.isLocked) this.setState({ show: false });
    else if (!detection.isMobile) this.lookUnderRestingPointer();
  }

  /** The lock is that of the slide now on top. */
  onWindowClosed(): void {
    const slide = windowManager.getCurrentWindowSlide();
    if (slide) this.onSlideChanged(slide);
  }

  /** The slide changed under a pointer that does not move. */
  private lookUnderRestingPointer(): void {
    // Keeps looking until the mouse moves, since what lies under a resting pointer can change
    // while the slide is drawn.
    this.poll = window.setInterval(() => {
      const element = elementUnderPointer();
      if (element) this.showOver(element, mouseX, mouseY);
    }, POLL_PAUSE);
  }

  /**
   * A real move carries its own target and position, so it ends the polling even if the slide is
   * not locked.
   */
  private follow(element: Element, x: number, y: number): void {
    clearInterval(this.poll);
    if (this.isLocked) this.showOver(element, x, y);
  }

  /**
   * The search includes the element's ancestors, so an icon inside a lockable button counts. The
   * state changes only when the answer does; the position is written straight to the element,
   * which spares a redraw for each move.
   */
  private showOver(element: Element, x: number, y: number): void {
    const show = element.closest('.slide-lockable') !== null;
    if (show !== this.state.show) this.setState({ show });
    if (show && this.el) this.el.style.transform = `translate(${x}px, ${y}px)`;
  }
}

function markup({ state: { show } }: SlideLockCursorView) {
  return (
    <div id="slide-lock" class={show ? 'shown' : 'hidden'} style={{ pointerEvents: 'none' }} />
  );
}

/**
 * Mobile gets an empty element, as there is no pointer to follow.
 */
function mobileMarkup() {
  return <div />;
}
