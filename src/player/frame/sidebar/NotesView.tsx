import type { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { TabEntry } from './TabEntry.ts';

interface Props extends ViewProps {
  activeTab?: TabEntry;
  collection: BaseCollection;
  /** Tells the panel around it what the keyboard may reach. */
  addFocusObjects(items: Tabbable[]): void;
}

/** What the author has written beside the slide. */
export class NotesView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Notes', template: markup });
  }
}

function markup(_view: NotesView) {
  return <div class="cs-transcript transcript" />;
}
