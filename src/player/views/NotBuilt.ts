import { extendView } from '../helpers/viewOverride.ts';
import { BaseView } from './BaseView.ts';

/** Holds the place of a view that is not built yet, and draws nothing. */
export class NotBuilt extends BaseView {
  static {
    extendView(this, { displayName: 'NotBuilt' });
  }

  override template(): null {
    return null;
  }
}
