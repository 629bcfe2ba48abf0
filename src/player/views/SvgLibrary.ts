import { extendView } from '../helpers/viewOverride.ts';
import { BaseView } from './BaseView.ts';

/** Filters and gradients that drawings all over the player refer to by id. */
export class SvgLibrary extends BaseView {
  static {
    extendView(this, { displayName: 'SvgLibrary' });
  }
}
