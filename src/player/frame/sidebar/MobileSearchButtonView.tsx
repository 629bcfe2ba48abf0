import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  toggleSearchUi(): void;
}

/** Opens and closes the search of the mobile shell. */
export class MobileSearchButtonView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'MobileSearchButton', template: markup });
  }
}

function markup(_view: MobileSearchButtonView) {
  return <div class="mobile-search-button" />;
}
