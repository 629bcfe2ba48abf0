import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { stringTabler } from '../view/stringTabler.ts';
import { extendView } from '../view/viewOverride.ts';

/** Tells the learner that a slide did not come, until they press something or another one comes. */
export class SlideNotLoadedView extends BaseView<ViewProps, { isShown: boolean }> {
  static {
    extendView(this, {
      displayName: 'SlideNotLoaded',
      template: markup,
      subscriptions: {
        [events.slide.NOT_LOADED]: 'onNotLoaded',
        [events.slide.READY]: 'clear',
      },
    });
  }

  declare private onPress: () => void;

  override getInitialState() {
    return { isShown: false };
  }

  override willMount(): void {
    this.onPress = () => {
      this.clear();
      // The very first slide leaves nothing on screen that could ask for it again.
      if (!windowManager.getCurrentWindowSlide()) pubSub.trigger(events.request.NEXT_SLIDE);
    };
  }

  override willUnmount(): void {
    this.clear();
  }

  onNotLoaded(): void {
    this.setState({ isShown: true });
    addEventListener('click', this.onPress, { once: true });
  }

  clear(): void {
    removeEventListener('click', this.onPress);
    if (this.state.isShown) this.setState({ isShown: false });
  }
}

/** The empty element is there before, or screen readers would miss the text. */
function markup({ state: { isShown } }: SlideNotLoadedView) {
  const text = 'This slide could not be loaded. Please try again.';
  return (
    <div class="slide-not-loaded" role="alert">
      {isShown && <p>{stringTabler.getStringOr(text, 'slide_not_loaded')}</p>}
    </div>
  );
}
