/*
 * Ties a view to a window of the course. The window is made as the view mounts and owns the
 * history; the view copies that into its state for drawing and passes single slides on to its
 * slide container.
 */
import { mixin } from '../../base/mixer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { SlideWindow, type WindowView } from '../../course/windows/SlideWindow.ts';
import type { Window } from '../../course/windows/Window.ts';
import type { SlideContainerView } from '../../stage/SlideContainerView.tsx';
import type { BaseView } from '../../view/BaseView.ts';

/** Draws a window of the course, which shows its slides in a slide container. */
export interface Windowed extends WindowView {
  window: SlideWindow;
  getId(): string;
}

export interface WindowedState {
  /** The slides shown in this window, oldest first. */
  history: readonly Slide[];
  currentSlide?: Slide;
}

interface Self extends BaseView<BaseView['props'], WindowedState>, Windowed {
  props: BaseView['props'] & { model?: Window };
  refs: { slideContainer?: SlideContainerView };
}

export const windowed = mixin<Self>({
  getInitialState: () => ({ history: [] }),

  willMount() {
    // Made before the first drawing, because the markup already asks for getId, which reads it.
    this.window = new SlideWindow(this, this.props.model);
  },

  getId() {
    return this.window.getId();
  },

  onHistoryChanged(isMoved: boolean) {
    // The container is told before the new slide reaches it through the state.
    this.refs.slideContainer?.prepareToUpdateSlide(isMoved);
    const history = this.window.getHistory();
    // The newest slide is last; an empty history gives undefined.
    this.setState({ history, currentSlide: history.at(-1) });
  },

  drawSlide(slide: Slide) {
    this.refs.slideContainer?.drawSlide(slide);
  },
});
