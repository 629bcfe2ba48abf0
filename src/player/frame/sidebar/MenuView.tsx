import type { MenuOptions } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import type { Links } from '../../course/frame/Links.ts';
import type { NavData } from '../../course/frame/NavData.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  model: NavData;
  notesData: BaseCollection;
  options: BaseModel<MenuOptions>;
  hasSearch: boolean;
  title?: string;
  /** An entry has become the current one. */
  onSelectMenuItem?(): void;
  /** Tells the panel around it what the keyboard may reach. */
  addFocusObjects(items: Tabbable[]): void;
}

/** The course's scenes and slides, to see where one is and to go elsewhere. */
export class MenuView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Menu', template: markup });
  }

  /** Shows what a search has found. */
  updateLinks(_links: Links): void {}

  /** Shows the outline again. */
  onClearSearch(): void {}
}

function markup(_view: MenuView) {
  return <div class="outline-panel cs-outline" />;
}
