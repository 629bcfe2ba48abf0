import type { ActionGroups, ActionRecord, VariableRecord } from '../../course-data/index.ts';
import { BaseCollection } from '../base/BaseCollection.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { type Accessor, addAssociation, extend } from '../base/extend.ts';
import { resolver } from '../base/resolver.ts';
import { type Actionable, actionable } from '../course/actions/actionable.ts';
import { type Eventable, eventable } from '../course/triggers/eventable.ts';
import { type VarPropListenable, varPropListenable } from '../course/triggers/varPropListenable.ts';
import { type Propertizable, propertizable } from '../course/variables/propertizable.ts';
import { Variables } from '../course/variables/Variables.ts';

/** What a test says of a thing; the rest is filled in. */
export interface ThingData {
  id?: string;
  objects?: ThingData[];
  variables?: Omit<VariableRecord, 'kind'>[];
  actionGroups?: ActionGroups;
  /** Any name will do as a trigger's kind. */
  events?: { kind: string; actions?: ActionRecord[]; [field: string]: unknown }[];
}

interface ThingProps {
  OnStage: boolean;
  Text?: string;
  WindowId?: string;
}

export interface Thing extends Actionable, Eventable, Propertizable<ThingProps>, VarPropListenable {
  objects: Accessor<Things>;
  variables: Accessor<Variables>;
}

/**
 * A part of a small course for tests of the engine: it holds things, variables, triggers and groups,
 * and can be shown. The thing on top is the course itself.
 */
export class Thing extends BaseModel {
  static {
    extend(this, {
      mixins: [actionable, eventable, varPropListenable, propertizable],
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      associations: { variables: Variables },
      resolveables: ['objects', 'variables', 'actionGroups'],
      answers: { show: 'show' },
      playerPropNames: { OnStage: false },
    });
  }

  show(): void {
    this.prop('OnStage', true);
    this.executePlayerEvent('ontransitionin');
  }

  /** The thing of that id, at any depth. */
  find(id: string): Thing {
    const found = resolver.resolvePath<Thing>(id, this);
    if (!found) throw new Error(`There is no thing ${id}.`);
    return found;
  }
}

class Things extends BaseCollection<Thing> {
  static {
    extend(this, { model: Thing });
    addAssociation(Thing, 'objects', Things);
  }
}

/** Makes the course in which `_player` paths begin. */
export function openThings(data: ThingData): Thing {
  const course = new Thing({ id: '_player', ...data });
  resolver.initialize(course);
  return course;
}
