import type { Collection } from './Collection.ts';
import { Observable } from './Observable.ts';

export type Attributes = Record<string, unknown>;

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
export class Model extends Observable {
  declare attributes: Attributes;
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

  get<T>(name: string): T {
    return this.attributes[name] as T;
  }

  has(name: string): boolean {
    return this.attributes[name] != null;
  }

  set(name: string, value: unknown, options?: SetOptions): this;
  set(values: Attributes, options?: SetOptions): this;
  set(first: string | Attributes, second?: unknown, third?: SetOptions): this {
    if (typeof first === 'string') return this.write({ [first]: second }, third ?? {});
    return this.write(first, (second as SetOptions) ?? {});
  }

  /** The value before the change that is being told; the present one at any other time. */
  previous<T>(name: string): T {
    const { before } = this;
    return (before && name in before ? before[name] : this.attributes[name]) as T;
  }

  /** Drops every attribute. */
  clear(options?: SetOptions): this {
    const nothing: Attributes = {};
    for (const name of Object.keys(this.attributes)) nothing[name] = undefined;
    this.set(nothing, options);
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
      if (name === this.idAttribute) this.collection?.renamed(this, present as string);
    }

    // A handler that fails ends this change only: the next one is told like any other.
    try {
      if (!options.silent && changed.length > 0) this.tell(changed, options);
      while (isOutermost && this.hasChanged) {
        this.hasChanged = false;
        this.trigger('change', this, options);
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
      this.trigger(`change:${name}`, this, this.attributes[name], options);
    }
  }
}
