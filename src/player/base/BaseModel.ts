import { type Abilities, type Ancestral, ancestral } from './ancestral.ts';
import { Collection, type MemberData } from './Collection.ts';
import { type FetchedAhead, scriptSync } from './dataSync.ts';
import { throwError } from './errorManager.ts';
import { events } from './events.ts';
import { type AssociatedClass, extend, type Instances, setUpSteps } from './extend.ts';
import {
  type Attributes,
  Model,
  type ModelOptions,
  type NameIn,
  type NameInUnknown,
} from './Model.ts';
import { anyName } from './Observable.ts';
import { type Resolveable, resolveable } from './resolveable.ts';
import { type ShortEventable, shortEventable } from './shortEventable.ts';
import { type Subscribable, subscribable } from './subscribable.ts';
import type { Vow } from './vow.ts';

/** What a model holds: its record, with the child models in the places of their data. */
type Built<R, Children> = Omit<R, keyof Children> & Instances<Children>;

export interface BaseModel<R extends object = object, Children = unknown>
  extends Subscribable,
    Resolveable,
    Ancestral,
    ShortEventable {
  isModel: true;
  abilities: Abilities;
  associations: Record<string, AssociatedClass>;
  /** Attributes in which a segment of an object path is sought, in this order. */
  resolveables: readonly string[];
  /** By attribute: where to look when it does not hold the segment itself. */
  resolvers: Record<string, (this: never, segment: string, value: never) => unknown>;
  /** Where the model's data file lies. */
  url?: string | (() => string);
}

/**
 * The base of every model: attributes with accessors, child models that are filled in place when
 * new data comes, and an id that says where in the course it stands.
 */
export class BaseModel<R extends object = object, Children = unknown> extends Model<
  Built<R, Children>
> {
  static {
    extend(this, {
      mixins: [subscribable, resolveable, ancestral, shortEventable],
      isModel: true,
      abilities: { resolveAsThis: false, resolveAsParent: false, beEventTarget: false },
    });
  }

  /** The ids of the owners and the model's own, joined with dots; null without an id. */
  declare absoluteId: string | null;

  constructor(attributes?: Attributes, options?: ModelOptions) {
    super(attributes, options);
    this.on(events.data.UPDATED, this.createAbsoluteId);
    this.createParentReference(options);
    this.buildAssociations();
    this.bindAssociations();
    this.createAbsoluteId();
    const steps = setUpSteps(this);
    for (const step of steps.init) step.call(this);
    this.initialize(attributes, options);
    for (const step of steps.postInit) step.call(this);
  }

  /** A class's own set-up, with its children built and its handlers in place. */
  initialize(_attributes?: Attributes, _options?: ModelOptions): void {}

  index(): number {
    if (this.collection) return this.collection.indexOf(this);
    report('index', 'must have a `collection` defined');
    return -1;
  }

  sibling(offset = 0): this | undefined {
    if (this.collection) return this.collection.at(this.index() + offset) as this | undefined;
    report('sibling', 'must have a `collection` defined');
    return undefined;
  }

  nextSibling(): this | undefined {
    return this.sibling(1);
  }

  /** With true: the whole tree below, as plain data. */
  override toJSON(isDeep?: boolean): Attributes {
    return isDeep === true ? JSON.parse(JSON.stringify(this)) : super.toJSON();
  }

  isType(type: unknown): boolean {
    return this.attributes.type === type;
  }

  isKind(kind: unknown): boolean {
    return this.attributes.kind === kind;
  }

  /** Reads the model's data file into its attributes, then raises `sync`, or `error`. */
  fetch(ahead?: FetchedAhead): Vow {
    return scriptSync(this, {
      ahead,
      success: (record) => this.set(record as never).trigger('sync', this, record),
      error: (reason) => this.trigger('error', this, reason),
    });
  }

  /** A child that the data lack is built when it is asked for: most objects have few of theirs. */
  override get(name: NameInUnknown<Built<R, Children>>): unknown;
  override get<N extends NameIn<Built<R, Children>>>(name: N): Built<R, Children>[N];
  override get(name: string): unknown {
    if (this.attributes[name] == null && name in this.associations) this.buildAssociation(name);
    return this.attributes[name];
  }

  buildAssociations(): this {
    for (const name in this.associations) {
      if (this.attributes[name] != null) this.buildAssociation(name);
    }
    return this;
  }

  buildAssociation(name: string, data: unknown = this.attributes[name]): this {
    const Associated = this.associations[name] as unknown as new (
      data: unknown,
      options: ModelOptions,
    ) => Model | Collection;
    if (!(data instanceof Associated)) {
      this.attributes[name] = new Associated(data ?? undefined, { parent: this });
    }
    return this;
  }

  bindAssociations(): this {
    for (const name in this.associations) this.bindAssociation(name);
    return this;
  }

  /** From now on new data for the attribute fill the child that is there. */
  bindAssociation(name: string): this {
    return this.on(anyName(`change:${name}`), (_model: this, data: unknown) => {
      const child: unknown = this.previous(name as never);
      if (child instanceof Model || child instanceof Collection) this.refill(name, child, data);
      else this.buildAssociation(name, data);
    });
  }

  buildAbsoluteId(): string | null {
    if (!this.id) return null;
    let path = this.id;
    for (let owner = this.parent; owner; owner = owner.parent) {
      if (owner.id) path = `${owner.id}.${path}`;
    }
    return path;
  }

  createAbsoluteId(): void {
    this.absoluteId = this.buildAbsoluteId();
  }

  private refill(name: string, child: Model | Collection, data: unknown): void {
    if (child === data) return;
    if (child instanceof Collection) child.set(listOf(data), { parent: this });
    else child.set(recordOf(data), { parent: this });
    child.trigger(events.data.UPDATED);
    if (child instanceof Collection) child.invoke('trigger', events.data.UPDATED);
    this.set({ [name]: child } as never, { silent: true });
  }
}

const report = throwError('BaseModel');

function listOf(data: unknown): MemberData[] {
  return data instanceof Collection ? data.models : ((data as MemberData[] | undefined) ?? []);
}

function recordOf(data: unknown): Attributes {
  return data instanceof Model ? data.attributes : ((data as Attributes | undefined) ?? {});
}
