import type { Collection } from './Collection.ts';
import { anyName, Observable } from './Observable.ts';

export type Attributes = Record<string, unknown>;

export type NameIn<R> = Extract<keyof R, string>;
/** Any name, for a model of which only this is known: that it is one. */
export type NameInUnknown<R> = [keyof R] extends [never] ? string : never;

/** What a model holds, or the members of a collection. */
export type Held<T> = T extends { holds?: infer R } ? NonNullable<R> : unknown;

/** What may be written: a child model or collection takes raw data too. */
export type Given<T> = T extends Observable ? T | object : T;

export interface SetOptions {
  /** Writes without telling anyone. */
  silent?: boolean;
  [option: string]: unknown;
}

export interface ModelOptions extends SetOptions {
  collection?: Collection<Model>;
  parent?: unknown;
}

/**
 * A record of attributes that tells of its changes: `change:` and the attribute's name, with
 * (model, new value, options), then one `change`, with (model, options), when all are told.
 */
export class Model<R extends object = object> extends Observable {
  declare attributes: Attributes;
  /** For the compiler alone: the types of the attributes. */
  declare readonly holds?: R;
  /** The attribute that names a model among its like: `id` unless its class says otherwise. */
  declare idAttribute: string;
  /** The collection that built or first took in this model. */
  declare collection?: Collection<Model>;

  declare private before?: Attributes;
  declare private isChanging: boolean;
  declare private hasChanged: boolean;

  constructor(attributes: Attributes = {}, options: ModelOptions = {}) {
    super();
    this.attributes = { ...attributes };
    this.collection = options.collection;
    this.isChanging = false;
    this.hasChanged = false;
  }

  static {
    this.prototype.idAttribute = 'id';
  }

  get id(): string | undefined {
    return this.attributes[this.idAttribute] as string | undefined;
  }

  get(name: NameInUnknown<R>): unknown;
  get<N extends NameIn<R>>(name: N): R[N];
  get(name: string): unknown {
    return this.attributes[name];
  }

  has(name: NameIn<R> | NameInUnknown<R>): boolean {
    return this.attributes[name] != null;
  }

  set(values: { [N in keyof R]?: Given<R[N]> }, options?: SetOptions): this;
  set(name: NameInUnknown<R>, value: unknown, options?: SetOptions): this;
  set<N extends NameIn<R>>(name: N, value: Given<R[N]>, options?: SetOptions): this;
  set(first: string | Attributes, second?: unknown, third?: SetOptions): this {
    if (typeof first === 'string') return this.write({ [first]: second }, third ?? {});
    return this.write(first, (second as SetOptions) ?? {});
  }

  /** The value before the change that is being told; the present one at any other time. */
  previous(name: NameInUnknown<R>): unknown;
  previous<N extends NameIn<R>>(name: N): R[N];
  previous(name: string): unknown {
    const { before } = this;
    return before && name in before ? before[name] : this.attributes[name];
  }

  /** Drops every attribute. */
  clear(options?: SetOptions): this {
    const nothing: Attributes = {};
    for (const name of Object.keys(this.attributes)) nothing[name] = undefined;
    this.write(nothing, options ?? {});
    this.attributes = {};
    return this;
  }

  toJSON(): Attributes {
    return { ...this.attributes };
  }

  private write(values: Attributes, options: SetOptions): this {
    if (!this.heardHere && !this.collection) {
      // Nobody is told, so there is nothing to remember for them.
      Object.assign(this.attributes, values);
      return this;
    }
    const isOutermost = !this.isChanging;
    this.isChanging = true;

    const changed: string[] = [];
    for (const name in values) {
      const present = this.attributes[name];
      if (present === values[name]) continue;
      changed.push(name);
      this.before ??= {};
      if (!(name in this.before)) this.before[name] = present;
      this.attributes[name] = values[name];
      if (name === this.idAttribute) this.collection?.renamed(this, present);
    }

    // A handler that fails ends this change only: the next one is told like any other.
    try {
      if (!options.silent && changed.length > 0) this.tell(changed, options);
      while (isOutermost && this.hasChanged) {
        this.hasChanged = false;
        this.trigger(anyName('change'), this, options);
      }
    } finally {
      if (isOutermost) {
        this.isChanging = false;
        this.hasChanged = false;
        this.before = undefined;
      }
    }
    return this;
  }

  private tell(changed: readonly string[], options: SetOptions): void {
    this.hasChanged = true;
    for (const name of changed) {
      this.trigger(anyName(`change:${name}`), this, this.attributes[name], options);
    }
  }
}
