import { type Attributes, type Held, Model, type ModelOptions } from './Model.ts';
import { type Handler, Observable } from './Observable.ts';

export type MemberData = Attributes | Model;

/**
 * An ordered list of models, one for each id. What its members tell, it tells too.
 * Subclasses name the class of their members in `model`, or build each one themselves in `build`.
 */
export class Collection<M extends Model = Model> extends Observable {
  declare models: M[];
  /** For the compiler alone: the types of its members' attributes. */
  declare readonly holds?: Held<M>;
  declare model: new (
    attributes?: Attributes,
    options?: ModelOptions,
  ) => M;

  declare private byId: Map<string, M>;

  constructor(members: MemberData[] = [], options: ModelOptions = {}) {
    super();
    this.models = [];
    this.byId = new Map();
    this.add(members, options);
  }

  get length(): number {
    return this.models.length;
  }

  get(id: unknown): M | undefined {
    return this.byId.get(String(id));
  }

  at(position: number): M | undefined {
    return this.models[position];
  }

  indexOf(member: object): number {
    return this.models.indexOf(member as M);
  }

  first(): M | undefined {
    return this.models[0];
  }

  last(): M | undefined {
    return this.models.at(-1);
  }

  /** A copy of the list, which stays as it is while members come and go. */
  toArray(): M[] {
    return [...this.models];
  }

  [Symbol.iterator](): Iterator<M> {
    return this.models[Symbol.iterator]();
  }

  forEach(visit: (member: M, position: number) => void): void {
    this.models.forEach(visit);
  }

  map<T>(transform: (member: M, position: number) => T): T[] {
    return this.models.map(transform);
  }

  filter(test: (member: M, position: number) => unknown): M[] {
    return this.models.filter(test);
  }

  find(test: (member: M, position: number) => unknown): M | undefined {
    return this.models.find(test);
  }

  some(test: (member: M, position: number) => unknown): boolean {
    return this.models.some(test);
  }

  every(test: (member: M, position: number) => unknown): boolean {
    return this.models.every(test);
  }

  /** Calls the named method on every member and gives what each one answered. */
  invoke(method: keyof M & string, ...args: unknown[]): unknown[] {
    return this.toArray().map((member) =>
      (member[method] as (...args: unknown[]) => unknown)(...args),
    );
  }

  /** Appends members; one whose id is present already stays the only one of it. */
  add(members: MemberData | MemberData[], options: ModelOptions = {}): this {
    for (const data of Array.isArray(members) ? members : [members]) {
      const present = this.presentMember(data);
      if (!present) this.takeIn(this.toMember(data, options));
    }
    return this;
  }

  remove(members: Model | Model[]): this {
    for (const member of Array.isArray(members) ? members : [members]) {
      const place = this.indexOf(member);
      if (place < 0) continue;
      this.models.splice(place, 1);
      this.letGo(member as M);
    }
    return this;
  }

  /**
   * Makes the list what the data say, by id: a member that is still named takes its new data and
   * stays the same object, a new one is built, the others leave.
   */
  set(members: MemberData[], options: ModelOptions = {}): this {
    const stays = new Set<M>();
    for (const data of members) {
      const present = this.presentMember(data);
      if (present && present !== data) {
        present.set(data instanceof Model ? data.attributes : data, options);
      }
      stays.add(present ?? this.takeIn(this.toMember(data, options)));
    }
    for (const member of this.models) if (!stays.has(member)) this.letGo(member);
    this.models = [...stays];
    return this;
  }

  /** Lets all members go and takes in new ones. */
  reset(members: MemberData[] = [], options: ModelOptions = {}): this {
    return this.remove(this.toArray()).add(members, options);
  }

  toJSON(): Attributes[] {
    return this.models.map((member) => member.toJSON());
  }

  /** Called by a member whose id has changed. */
  renamed(member: { id?: string }, formerId: unknown): void {
    if (this.get(formerId) === (member as M)) this.byId.delete(String(formerId));
    if (member.id !== undefined) this.byId.set(String(member.id), member as M);
  }

  protected build(data: Attributes, options: ModelOptions): M {
    return new this.model(data, options);
  }

  private presentMember(data: MemberData): M | undefined {
    const id = data instanceof Model ? data.id : data[this.model.prototype.idAttribute];
    if (id !== undefined) return this.get(id);
    return data instanceof Model && this.indexOf(data) >= 0 ? (data as M) : undefined;
  }

  private toMember(data: MemberData, options: ModelOptions): M {
    if (data instanceof Model) return data as M;
    return this.build(data, { ...options, collection: this as unknown as Collection<Model> });
  }

  private takeIn(member: M): M {
    member.collection ??= this as unknown as Collection<Model>;
    this.models.push(member);
    if (member.id !== undefined) this.byId.set(String(member.id), member);
    member.on('all', this.trigger as Handler, this);
    return member;
  }

  private letGo(member: M): void {
    if (this.get(member.id) === member) this.byId.delete(String(member.id));
    member.off('all', this.trigger as Handler, this);
    if (member.collection === (this as unknown)) member.collection = undefined;
  }
}
