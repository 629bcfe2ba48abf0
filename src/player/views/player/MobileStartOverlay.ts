import { events } from '../../helpers/events.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import { BaseView } from '../BaseView.ts';

interface StartRequest {
  /** Settles how the course starts: where the learner left it, if that is known. */
  rejectDeferred(): void;
}

/**
 * Will ask the learner for the first gesture, and whether to resume. It is not drawn yet and
 * answers by itself, or no course would start on a touch device.
 */
export class MobileStartOverlay extends BaseView {
  static {
    extendView(this, {
      displayName: 'MobileStartOverlay',
      subscriptions: { [events.request.START]: 'onMobileStart' },
    });
  }

  override template(): null {
    return null;
  }

  onMobileStart({ rejectDeferred }: StartRequest): void {
    rejectDeferred();
  }
}
