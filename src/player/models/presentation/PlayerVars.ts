/*
 * Builds the model of the player's own variables from a record of defaults. The constructor turns
 * these into variable records and hands them to the base model under `variables`, the name that
 * the static block ties to the `Variables` collection.
 */
import type { VariableRecord, VariableValue } from '../../../course-data/index.ts';
import { Variables } from '../../collections/presentation/Variables.ts';
import { type Accessor, extend } from '../../helpers/extend.ts';
import { slideNumberManager } from '../../helpers/slideNumberManager.ts';
import { type Actionable, actionable } from '../../mixins/actionable.ts';
import { type VarPropListenable, varPropListenable } from '../../mixins/varPropListenable.ts';
import type { Attributes, ModelOptions } from '../../platform/Model.ts';
import { BaseModel } from '../BaseModel.ts';
import { type Eventable, eventable } from './mixins/eventable.ts';

/**
 * Merges with the class of the same name: it gives types to what `extend` adds at run time, and
 * creates nothing itself.
 */
export interface PlayerVars extends Actionable, Eventable, VarPropListenable {
  variables: Accessor<Variables>;
}

/** The player's own variables, which the course reads under `_playerVars`. */
export class PlayerVars extends BaseModel {
  static {
    extend(this, {
      mixins: [actionable, eventable, varPropListenable],
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      associations: { variables: Variables },
      resolveables: ['variables'],
    });
  }

  constructor({ defaults }: { defaults: Record<string, VariableValue> }, options: ModelOptions) {
    super({ variables: builtInVariables(defaults) } satisfies Attributes, options);
  }
}

function builtInVariables(defaults: Record<string, VariableValue>): VariableRecord[] {
  // Only a literal `true` turns captions on: a missing default, or the text 'true', gives false.
  const captions: VariableRecord = {
    kind: 'variable',
    name: 'displayCaptions',
    type: 'boolean',
    value: defaults.displayCaptions === true,
    resume: false,
  };
  return [captions, ...slideNumberManager.getPlayerVariables()];
}
