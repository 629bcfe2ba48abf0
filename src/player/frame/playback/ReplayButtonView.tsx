import type { Timeline } from '../../course/slide/Timeline.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { tabIndices } from '../../view/keyboard/tabIndices.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type BarControl, barControl } from './barControl.ts';

interface Props extends ViewProps {
  timeline: Timeline;
}

export interface ReplayButtonView extends BarControl {}

/** Starts the slide over, or the layer that plays. */
export class ReplayButtonView extends BaseView<Props, { i18nreplay: string }> {
  static {
    extendView(this, {
      displayName: 'PlaybackResetButton',
      template: markup,
      mixins: [barControl],
      idx: tabIndices.PLAYBACK_RESET,
      stringTitles: { replay: 'acc_replay' },
    });
  }

  override actionKeyCallback(): boolean {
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
