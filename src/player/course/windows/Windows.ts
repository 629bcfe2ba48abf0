/*
 * A collection whose members are `Window` models, held by `Display` as `windows`.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Window } from './Window.ts';

export class Windows extends BaseCollection<Window> {
  static {
    extend(this, { model: Window });
  }
}
