import type { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  collection: BaseCollection;
  /** Tells the panel around it what the keyboard may reach. */
  addFocusObjects(items: Tabbable[]): void;
}

/** The words of the course and what they mean. */
export class GlossaryView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Glossary', template: markup });
  }
}

function markup(_view: GlossaryView) {
  return <div class="panel-content glossary bleed cs-glossary" />;
}
