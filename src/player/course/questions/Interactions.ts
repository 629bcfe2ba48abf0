/*
 * A collection of questions, with Interaction set as the model of its members.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Interaction } from './Interaction.ts';

export class Interactions extends BaseCollection<Interaction> {
  static {
    extend(this, { model: Interaction });
  }
}
