/*
 * Gives collections the same set-up order as single models: members are built first, inside the
 * inherited constructor, then the collection links itself to its owner, runs the init steps of its
 * class, `initialize`, and last the postInit steps.
 */
import { type Ancestral, ancestral } from './ancestral.ts';
import { BaseModel } from './BaseModel.ts';
import { Collection, type MemberData } from './Collection.ts';
import { extend, setUpSteps } from './extend.ts';
import type { ModelOptions } from './Model.ts';
import { type Resolveable, resolveable } from './resolveable.ts';
import { type ShortEventable, shortEventable } from './shortEventable.ts';
import { type Subscribable, subscribable } from './subscribable.ts';

export interface BaseCollection<M extends BaseModel = BaseModel>
  extends Subscribable,
    Resolveable,
    Ancestral,
    ShortEventable {
  isCollection: true;
}

/** The base of every collection of the course. Its members' `parent` is the collection's owner. */
export class BaseCollection<M extends BaseModel = BaseModel> extends Collection<M> {
  static {
    extend(this, {
      mixins: [subscribable, resolveable, ancestral, shortEventable],
      isCollection: true,
      model: BaseModel,
    });
  }

  constructor(members?: MemberData[], options?: ModelOptions) {
    // Hands `options` on to each member built from raw data, which completes its own set-up here;
    // nothing that the steps below set on the collection exists yet for it to use.
    super(members, options);
    this.createParentReference(options);
    const steps = setUpSteps(this);
    for (const step of steps.init) step.call(this);
    this.initialize(members, options);
    for (const step of steps.postInit) step.call(this);
  }

  initialize(_members?: MemberData[], _options?: ModelOptions): void {}
}
