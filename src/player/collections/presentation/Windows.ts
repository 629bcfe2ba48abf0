/*
 * A list of `Window` models, the presentation's own class and not the browser's global type.
 */
import { extend } from '../../helpers/extend.ts';
import { Window } from '../../models/presentation/Window.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class Windows extends BaseCollection<Window> {
  static {
    extend(this, { model: Window });
  }
}
