import { events } from '../base/events.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { currentHolder, giveBack, type Holder } from '../view/keyboard/holder.ts';
import { keyManager, type Tabbable } from '../view/keyboard/keyManager.ts';
import { stringTabler } from '../view/stringTabler.ts';
import { extendView } from '../view/viewOverride.ts';
import { type ElementStops, elementStops } from './elementStops.ts';

/** What is missing, as the event names it. */
const SENTENCES = {
  slide: { key: 'slide_not_loaded', text: 'This slide could not be loaded.' },
  lms: {
    key: 'lms_does_not_answer',
    text: 'Your learning platform does not answer, so the course cannot start.',
  },
  session: {
    key: 'lms_session_over',
    text: 'Your learning platform has ended this session, so your progress is no longer saved.',
  },
  saving: {
    key: 'lms_out_of_reach',
    text: 'Your learning platform is out of reach, so your latest progress is not saved yet.',
  },
};

/** Milliseconds that a learner who presses on and on has to read what is said only once. */
const READING_TIME = 5000;

type Missing = keyof typeof SENTENCES;

export interface TryAgainView extends ElementStops {}

/**
 * Tells the learner that something does not come, with a button that asks for it again. It goes when
 * the player waits once more or need not wait any more, and with the next press where there is a slide
 * to go on with. That their session is over stays true whatever slide comes.
 */
export class TryAgainView extends BaseView<ViewProps, { missing?: Missing }> {
  static {
    extendView(this, {
      displayName: 'TryAgain',
      template: markup,
      mixins: [elementStops],
      stopNames: ['button', 'leave'],
      subscriptions: {
        [events.loader.GAVE_UP]: 'onGaveUp',
        [events.loader.SHOW]: 'onWaitChanged',
        [events.loader.HIDE]: 'onWaitChanged',
      },
    });
  }

  declare private tryAgain: () => void;
  declare private leave?: () => void;
  declare private onPress: () => void;
  declare private stopEscape?: () => void;
  /** Had the focus before, and gets it back. */
  declare private holder?: Holder;

  override willMount(): void {
    this.onPress = () => this.clear();
  }

  override willUnmount(): void {
    this.clear();
  }

  onGaveUp(missing: Missing, tryAgain: () => void, leave?: () => void): void {
    this.tryAgain = tryAgain;
    this.leave = leave;
    if (this.state.missing === missing) return;
    this.holder = currentHolder();
    this.setState({ missing });
    const hasSlide = windowManager.getCurrentWindowSlide();
    if (hasSlide) {
      const heedPresses = () => addEventListener('click', this.onPress, { once: true });
      setTimeout(heedPresses, missing === 'session' ? READING_TIME : 0);
      this.stopEscape = keyManager.closeByEscape(this.onPress);
    }
    // Who wants to leave is asked; others go on with what they are at.
    if (leave || !hasSlide) keyManager.focusItem(this.refs.button as Tabbable);
  }

  onWaitChanged(): void {
    if (this.state.missing !== 'session') this.clear();
  }

  pressStop(name: string): void {
    (name === 'leave' ? this.leave : this.tryAgain)?.();
  }

  clear(): void {
    removeEventListener('click', this.onPress);
    this.stopEscape?.();
    if (!this.state.missing) return;
    const hasFocus = this.el?.contains(document.activeElement);
    this.setState({ missing: undefined });
    if (hasFocus && this.holder) giveBack(this.holder);
  }
}

/** The empty element is there before, or screen readers would miss the text. */
function markup(view: TryAgainView) {
  const { missing } = view.state;
  return (
    <div
      class="try-again"
      role="alert"
      data-tab-group="navigation"
      // The keyboard stays there.
      data-window-id={missing && windowManager.getCurrentWindowId()}
    >
      {missing && (
        <div class="try-again-message">
          <p key={missing}>
            {stringTabler.getStringOr(SENTENCES[missing].text, SENTENCES[missing].key)}
          </p>
          {button(view, 'button', stringTabler.getStringOr('Try again', 'try_again'))}
          {missing === 'saving' &&
            button(view, 'leave', stringTabler.getStringOr('Leave anyway', 'leave_anyway'))}
        </div>
      )}
    </div>
  );
}

const button = (view: TryAgainView, name: string, label: string) => (
  <button
    type="button"
    class={`frame-button${name === 'leave' ? '' : ' is-main'}`}
    tabIndex={-1}
    ref={view.ref(name)}
    onClick={() => view.pressStop(name)}
  >
    {label}
  </button>
);
