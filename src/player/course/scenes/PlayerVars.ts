/*
 * Gives the player variables of its own, beside those that a course declares. The constructor
 * turns the course's default values into variable records and hands them to the base model as
 * `variables`, which `associations` binds to the Variables collection. The caption flag comes
 * first, and what `slideNumberManager` supplies follows it.
 */
import type { VariableRecord, VariableValue } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Children, extend } from '../../base/extend.ts';
import type { Attributes, ModelOptions } from '../../base/Model.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import { type VarPropListenable, varPropListenable } from '../triggers/varPropListenable.ts';
import { Variables } from '../variables/Variables.ts';
import { slideNumberManager } from './slideNumberManager.ts';

const associations = { variables: Variables };

export interface PlayerVars
  extends Children<typeof associations>,
    Actionable,
    Eventable,
    VarPropListenable {}

/** The player's own variables, which the course reads under `_playerVars`. */
export class PlayerVars extends BaseModel<object, typeof associations> {
  static {
    extend(this, {
      mixins: [actionable, eventable, varPropListenable],
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      associations,
      resolveables: ['variables'],
    });
  }

  /**
   * The records have to exist before `super` runs, so a plain function builds them instead of a
   * method.
   */
  constructor({ defaults }: { defaults: Record<string, VariableValue> }, options: ModelOptions) {
    super({ variables: builtInVariables(defaults) } satisfies Attributes, options);
  }
}

/**
 * Only a default of exactly `true` switches captions on: a missing default, or the text 'true',
 * gives false.
 */
function builtInVariables(defaults: Record<string, VariableValue>): VariableRecord[] {
  const captions: VariableRecord = {
    kind: 'variable',
    name: 'displayCaptions',
    type: 'boolean',
    value: defaults.displayCaptions === true,
    resume: false,
  };
  return [captions, ...slideNumberManager.getPlayerVariables()];
}
