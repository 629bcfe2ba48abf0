import { BaseView } from './BaseView.ts';
import { extendView } from './viewOverride.ts';

/** Holds the place of a view that is not built yet, and draws nothing. */
export class NotBuiltView extends BaseView {
  static {
    extendView(this, { displayName: 'NotBuilt' });
  }

  override template(): null {
    return null;
  }
}
