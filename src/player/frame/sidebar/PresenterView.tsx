import type { PresenterRecord } from '../../../course-data/index.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  presenter?: PresenterRecord;
  /** The slide's record of a video of the presenter. */
  video?: unknown;
}

/** Who speaks on the slide. */
export class PresenterView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Presenter', template: markup });
  }
}

function markup(_view: PresenterView) {
  return <div class="presenter inflexible cs-infopanel" />;
}
