import type { FrameRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  /** The ways in which each kind of device may be held. */
  orientations?: FrameRecord['orientations'];
}

interface State {
  forceHide: boolean;
  i18ndisabled_orientation?: string;
}

/** Of a device that the course says nothing about. */
const ANY = ['portrait', 'landscape'];

/** Asks the learner to turn a device that is held in a way that the course is not made for. */
export class MobileDisabledOrientationView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'MobileDisabledOrientation',
      template: markup,
      stringTitles: { disabled_orientation: 'disabled_orientation' },
      subscriptions: { [events.detection.ORIENTATION_CHANGE]: 'onOrientationChange' },
    });
  }

  override getInitialState(): State {
    return { forceHide: false };
  }

  /** "phone-portrait" for each way that is allowed. The style sheet compares them with the present one. */
  get allowed(): string {
    const { orientations } = this.props;
    return (['phone', 'tablet'] as const)
      .flatMap((device) => (orientations?.[device] ?? ANY).map((name) => `${device}-${name}`))
      .join(' ');
  }

  onOrientationChange(): void {
    this.setState({ forceHide: detection.forceHideOrientationWarning });
  }
}

function markup(view: MobileDisabledOrientationView) {
  const { forceHide, i18ndisabled_orientation } = view.state;
  return (
    <div class={`mobile-disabled-orientation-overlay ${view.allowed} ${forceHide ? 'hidden' : ''}`}>
      <div class="mobile-disabled-orientation-overlay-inner">
        <div class="mobile-disabled-orientation-overlay-icon">
          <IconView type="disabledOrientation" />
        </div>
        {i18ndisabled_orientation}
      </div>
    </div>
  );
}
