/*
 * A list whose behaviour all comes from `BaseCollection`; only the model, `Interaction`, is stated
 * here.
 */
import { extend } from '../../../helpers/extend.ts';
import { Interaction } from '../../../models/presentation/interactions/Interaction.ts';
import { BaseCollection } from '../../BaseCollection.ts';

export class Interactions extends BaseCollection<Interaction> {
  static {
    extend(this, { model: Interaction });
  }
}
