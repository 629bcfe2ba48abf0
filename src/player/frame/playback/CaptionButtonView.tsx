/*
 * Draws the caption button and passes the learner's wish on to the captions. A click or the action
 * key runs toggle(), which only triggers events.captions.ENABLE with the opposite of the present
 * state. The answer comes back as events.captions.ENABLED, and onEnabled() then stores it, which
 * redraws the class and aria-pressed.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import { captionsManager } from '../../media/captionsManager.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

interface State {
  /** Captions are on. */
  enabled: boolean;
  i18ncaption: string;
}

/** Turns captions on and off. It changes once they have. */
class CaptionButtonView extends BaseView<ViewProps, State> {
  static {
    extendView(this, {
      displayName: 'CaptionBtn',
      template: markup,
      mixins: [tabStop],
      stringTitles: { caption: 'acc_closed_captions' },
      subscriptions: { [events.captions.ENABLED]: 'onEnabled' },
    });
  }

  override getInitialState() {
    // Read from the manager, because an ENABLED event sent before this view existed has not been
    // heard here.
    return { enabled: captionsManager.isCaptionButtonToggled() };
  }

  onEnabled(enabled: boolean): void {
    this.setState({ enabled });
  }

  toggle(): void {
    // While enabled is true this asks for false. State is left alone, so a request that nobody
    // answers leaves the button as it was.
    pubSub.trigger(events.captions.ENABLE, !this.state.enabled);
  }

  override actionKeyCallback(): boolean {
    this.toggle();
    return true;
  }
}

function markup(view: CaptionButtonView) {
  const { enabled, i18ncaption } = view.state;
  const enabledClass = detection.isMobile ? 'button-tapped' : 'captions-enabled';
  return (
    <button
      type="button"
      class={`btn cs-button caption-btn inflexible frame-button ${enabled ? enabledClass : ''}`}
      aria-pressed={enabled}
      tabIndex={-1}
      onClick={() => view.toggle()}
    >
      <IconView type="caption" />
      <span class="accessibility">{i18ncaption}</span>
    </button>
  );
}

/** The button in the place that each bar has for it. */
export function CaptionControl() {
  return (
    <div class="caption-controls inflexible">
      <CaptionButtonView />
    </div>
  );
}
