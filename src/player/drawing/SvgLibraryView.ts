import { BaseView } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

/** Filters and gradients that drawings all over the player refer to by id. */
export class SvgLibraryView extends BaseView {
  static {
    extendView(this, { displayName: 'SvgLibrary' });
  }
}
