/*
 * Collects the course's variable texts, making each entry a `TextLibItem`.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { TextLibItem } from './TextLibItem.ts';

export class TextLib extends BaseCollection<TextLibItem> {
  static {
    extend(this, { model: TextLibItem });
  }
}
