import type { ResourceData } from '../../course/frame/ResourceData.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  model: ResourceData;
  isLive: boolean;
  /** Tells the panel around it what the keyboard may reach. */
  addFocusObjects(items: Tabbable[]): void;
}

/** Files and links to take along. */
export class ResourcesView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Resources', template: markup });
  }
}

function markup(_view: ResourcesView) {
  return <div class="cs-resource resources" />;
}
