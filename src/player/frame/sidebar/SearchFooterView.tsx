import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  onSearch(text: string): void;
  onClearSearch(): void;
  showClearButton?: boolean;
  addFocusObjects(items: Tabbable[]): void;
}

/** The field to search the course with. */
export class SearchFooterView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SearchFooter', template: markup });
  }

  clearSearch(): void {
    this.props.onClearSearch();
  }
}

function markup(_view: SearchFooterView) {
  return <div class="panel-footer" />;
}
