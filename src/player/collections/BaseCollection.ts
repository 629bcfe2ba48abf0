/*
 * Sets up collections in a fixed order: the platform's constructor, the parent reference, the
 * `init` steps, `initialize`, then the `postInit` steps. The steps come from `setUpSteps`, and the
 * mixins are joined to the class once, when it is defined.
 */
import { extend, setUpSteps } from '../helpers/extend.ts';
import { type Ancestral, ancestral } from '../mixins/ancestral.ts';
import { type Resolveable, resolveable } from '../mixins/resolveable.ts';
import { type ShortEventable, shortEventable } from '../mixins/shortEventable.ts';
import { type Subscribable, subscribable } from '../mixins/subscribable.ts';
import { BaseModel } from '../models/BaseModel.ts';
import { Collection, type MemberData } from '../platform/Collection.ts';
import type { ModelOptions } from '../platform/Model.ts';

/**
 * Merges with the class of the same name, so that the type checker knows the mixins' members.
 */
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
    super(members, options);
    this.createParentReference(options);
    const steps = setUpSteps(this);
    for (const step of steps.init) step.call(this);
    this.initialize(members, options);
    for (const step of steps.postInit) step.call(this);
  }

  /**
   * Runs inside the base constructor, before a subclass's own field initializers. An override
   * can't read those fields yet, and what it assigns to them is overwritten.
   */
  initialize(_members?: MemberData[], _options?: ModelOptions): void {}
}
