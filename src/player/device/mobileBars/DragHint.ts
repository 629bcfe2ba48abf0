/*
 * Shows a hint while browser bars cover the page, and lets it fade and grow as a drag changes the
 * window's height. `show` and `hide` are made to be called again and again: `isShown` keeps them
 * from starting over. The document's touch listeners and `show` record where a drag begins, and a
 * loop that the constructor starts compares this with the present gap at each frame, for as long
 * as the page lives.
 */
import { coveredHeight, raise } from './tallPage.ts';

/** Pixels. */
const HEIGHT = 75;
const STRETCH = 150;
/** After this much dragging the hint is gone. */
const DRAG = 88;
const LEAST_RISE = 50;

/** "Drag up for fullscreen", on the launch page. It fades as the learner does so. */
export class DragHint {
  isShown = false;
  private isTouched = false;
  /** By which the bars covered the page when the finger came down. */
  private gap = 0;
  /**
   * The covered height at the last raise, not the pixels raised: with 20 covered, the hint rises
   * by `LEAST_RISE`, 50, and this holds 20.
   */
  private raisedBy = 0;
  private readonly button: Element | null;
  private readonly bubble: Element | null;

  constructor(
    private readonly element: HTMLElement,
    private readonly player: HTMLElement,
  ) {
    // Either may be missing; the helpers below then do nothing.
    this.button = element.querySelector('.mobile-chrome-warning-btn');
    this.bubble = element.querySelector('.mobile-chrome-warning-bubble');
    document.addEventListener('touchstart', () => {
      this.isTouched = true;
      if (this.isShown) this.gap = gapBelow();
    });
    document.addEventListener('touchend', () => {
      this.isTouched = false;
    });
    element.addEventListener('touchstart', () => this.explain());
    const follow = () => {
      this.followDrag();
      requestAnimationFrame(follow);
    };
    follow();
  }

  show(): void {
    if (document.body.scrollTop > 0 && !this.isTouched) scrollTo(0, 0);
    if (this.isShown || this.player.style.display === 'none') return;
    this.isShown = true;
    this.element.style.display = 'block';
    this.player.style.zIndex = '0';
    // A finger may be down already, and its drag has to count from here.
    this.gap = gapBelow();
    const covered = coveredHeight();
    if (covered !== this.raisedBy) {
      const pixels = Math.max(LEAST_RISE, covered);
      raise(this.element, pixels);
      raise(document.querySelector('.relative-nav'), pixels);
      this.raisedBy = covered;
    }
    stopMoving(this.button, this.bubble);
    fade(this.bubble, { seconds: 1, from: 0, to: 1 });
    // Has no effect during its delay, while the fade before it holds the bubble at 1; then it
    // takes the bubble to 0 between 3 and 3.8 seconds.
    fade(this.bubble, { seconds: 0.8, delay: 3, to: 0 });
    move(this.button, { opacity: 0.85, scale: 0.55 }, { seconds: 0.35, delay: 3.5, ease: BACK });
  }

  hide(): void {
    // Stands before the check, so the navigation comes down even if the hint isn't shown. With
    // `raisedBy` at 0, the next `show` over covering bars raises both again.
    raise(document.querySelector('.relative-nav'), 0);
    this.raisedBy = 0;
    if (!this.isShown || this.player.style.display === 'block') return;
    this.isShown = false;
    this.element.style.display = 'none';
    this.player.style.zIndex = '';
  }

  /** For who touches the hint itself. */
  private explain(): void {
    stopMoving(this.button, this.bubble);
    move(this.button, { opacity: 1, scale: 0.6 }, { seconds: 0.05 });
    fade(this.bubble, { seconds: 0.1, to: 1 });
    fade(this.bubble, { seconds: 0.3, delay: 3, to: 0 });
  }

  private followDrag(): void {
    // After 44 pixels this is 0.5: the hint is half opaque and 75 + 150 × 0.5 = 150 pixels high.
    // Without a finger it is 0, which brings the whole hint back.
    const dragged = this.isTouched ? Math.abs(gapBelow() - this.gap) / DRAG : 0;
    if (!this.isShown) return;
    this.element.style.opacity = String(1 - dragged);
    this.element.style.height = `${HEIGHT + STRETCH * dragged}px`;
  }
}

const gapBelow = (): number => innerHeight - document.body.clientHeight;

// The player's tweens run on its own clock. The hint belongs to the page around the player.

interface Movement {
  seconds: number;
  delay?: number;
  ease?: string;
}

const SLOWING = 'cubic-bezier(0.5, 1, 0.89, 1)';
const BACK = 'cubic-bezier(0.34, 1.56, 0.64, 1)';

function move(element: Element | null, to: Keyframe, { seconds, delay = 0, ease }: Movement): void {
  // A single keyframe starts from the present look. `forwards` holds the end state over the inline
  // style until `stopMoving` cancels it.
  element?.animate([to], {
    duration: seconds * 1000,
    delay: delay * 1000,
    easing: ease ?? SLOWING,
    fill: 'forwards',
  });
}

function fade(
  element: Element | null,
  { from, to, ...rest }: Movement & { from?: number; to: number },
) {
  // The animation has no keyframe for its start, so the inline style provides it.
  if (from !== undefined) (element as HTMLElement | null)?.style.setProperty('opacity', `${from}`);
  move(element, { opacity: to }, rest);
}

function stopMoving(...elements: (Element | null)[]): void {
  for (const element of elements) {
    for (const animation of element?.getAnimations() ?? []) animation.cancel();
  }
}
