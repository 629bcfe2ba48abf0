/*
 * Draws the replay button, whose click and action key both call reset() on the timeline in props.
 * It listens to no timeline events, so it looks the same whether the timeline plays or not.
 */
import type { Timeline } from '../../course/slide/Timeline.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

interface Props extends ViewProps {
  timeline: Timeline;
}

/** Starts the slide over, or the layer that plays. */
export class ReplayButtonView extends BaseView<Props, { i18nreplay: string }> {
  static {
    extendView(this, {
      displayName: 'PlaybackResetButton',
      template: markup,
      mixins: [tabStop],
      stringTitles: { replay: 'acc_replay' },
    });
  }

  override actionKeyCallback(): boolean {
    // Taken from props at the moment of the press, so after the parent hands over another
    // timeline, that one is reset and nothing has to be rebound.
    this.props.timeline.reset();
    return true;
  }
}

function markup(view: ReplayButtonView) {
  return (
    <button
      type="button"
      class={`cs-button btn-reset btn-unstyled force-unstyled inflexible frame-button ${
        view.state.tabFocused ? 'focused' : ''
      }`}
      tabIndex={-1}
      onClick={() => view.props.timeline.reset()}
    >
      <IconView type="playbackReset" />
      <span class="accessibility">{view.state.i18nreplay}</span>
    </button>
  );
}
