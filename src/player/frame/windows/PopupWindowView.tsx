import type { PresenterRecord } from '../../../course-data/index.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  presenters: PresenterRecord[];
}

/** More about the presenter of the slide. */
export class PopupWindowView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'PopupWindow', template: markup });
  }
}

function markup(_view: PopupWindowView) {
  return <div class="popup" />;
}
