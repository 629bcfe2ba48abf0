/*
 * Draws a spinner at the pointer's last known place and keeps it there while the pointer moves.
 * The initial state sets the first position; after mounting, each `mousemove` on the body goes
 * through `setState` to the template, which writes it as `left` and `top`. Unmounting ends the
 * listening.
 */
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { mouseX, mouseY } from '../view/dom/dom.ts';
import { extendView } from '../view/viewOverride.ts';

interface State {
  /** Pixels of the page. */
  cursorX: number;
  cursorY: number;
}

/** The spinner that goes along with the pointer. */
export class SlideLoaderIndicatorView extends BaseView<ViewProps, State> {
  static {
    extendView(this, { displayName: 'SlideLoaderIndicator', template: markup });
  }

  declare private follow: (event: MouseEvent) => void;

  override getInitialState(): State {
    // A pointer that has not moved yet has no place.
    if (mouseX === 0 && mouseY === 0) return { cursorX: innerWidth / 2, cursorY: innerHeight / 2 };
    return { cursorX: mouseX, cursorY: mouseY };
  }

  override didMount(): void {
    // Kept in a field because `removeEventListener` finds a listener only by the same function
    // object; a new arrow in `willUnmount` would leave this one attached.
    this.follow = ({ pageX, pageY }) => this.setState({ cursorX: pageX, cursorY: pageY });
    document.body.addEventListener('mousemove', this.follow);
  }

  override willUnmount(): void {
    document.body.removeEventListener('mousemove', this.follow);
  }
}

function markup({ state: { cursorX, cursorY } }: SlideLoaderIndicatorView) {
  return <div class="slide-loader" style={{ left: `${cursorX}px`, top: `${cursorY}px` }} />;
}
