/*
 * Ties text items to their list: the static block runs once, when the module loads.
 */
import { extend } from '../../helpers/extend.ts';
import { TextLibItem } from '../../models/presentation/TextLibItem.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class TextLib extends BaseCollection<TextLibItem> {
  static {
    extend(this, { model: TextLibItem });
  }
}
