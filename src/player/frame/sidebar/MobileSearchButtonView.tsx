/*
 * Draws a button with a search icon and hands each click to toggleSearchUi; it keeps no state, so
 * whether the search is open is for the owner to know.
 */
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { stringTabler } from '../../view/stringTabler.ts';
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

/**
 * The button holds an icon and no text, so aria-label gives it its name.
 */
function markup(view: MobileSearchButtonView) {
  return (
    <div class="mobile-search-button">
      <button
        type="button"
        class="frame-button"
        aria-label={stringTabler.getString('acc_search_input')}
        onClick={() => view.props.toggleSearchUi()}
      >
        <IconView type="search" />
      </button>
    </div>
  );
}
