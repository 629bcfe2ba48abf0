import { tweenEngine } from '../../time/tweenEngine.ts';
import { inMotion } from '../look/motion.ts';

/** Pixels. */
const LINE = 2;

/** The line under the selected tab, which slides from one tab to the next. */
export class SelectionBar {
  /** The trigger of the tab that it stands under. */
  private place?: HTMLElement;

  constructor(
    private readonly bar: HTMLElement,
    private readonly sidebar: HTMLElement,
  ) {}

  moveTo(target: HTMLElement | undefined, seconds: number): void {
    if (!target) return;
    if (this.place) {
      this.place.classList.remove('selected-animation-done');
      tweenEngine.set(this.bar, this.under(this.place));
    }
    this.place = target;
    this.bar.style.display = 'block';
    tweenEngine.to(this.bar, inMotion(seconds), this.under(target), {
      ease: 'Sine.easeInOut',
      overwrite: true,
      onComplete: () => {
        if (this.place !== target) return;
        // From here on the tab draws the line by itself, wherever it moves.
        target.classList.add('selected-animation-done');
        this.bar.style.display = 'none';
      },
    });
  }

  private under(trigger: HTMLElement) {
    const sidebar = this.sidebar.getBoundingClientRect();
    const title = trigger.firstElementChild ?? trigger;
    const { left, width } = title.getBoundingClientRect();
    const { bottom } = trigger.getBoundingClientRect();
    return { left: left - sidebar.left, top: bottom - sidebar.top - LINE, width };
  }
}
