import type { ArgumentsOf, EventName } from './eventArguments.ts';
import type { Given, Model, SetOptions } from './Model.ts';
import { type Mixin, mixInto } from './mixer.ts';
import type { Observable } from './Observable.ts';

// biome-ignore lint/suspicious/noExplicitAny: classes differ in what their constructors take
type AnyClass<T = unknown> = abstract new (...args: any[]) => T;
export type AssociatedClass = AnyClass<Observable>;

/** A method named after an attribute: without an argument it reads, with one it writes. */
export interface Accessor<T> {
  (value: Given<T>, options?: SetOptions): Model;
  (): T;
}

/** The accessors that a class has by its `shorthand`, typed by its record. */
export type Accessors<R, Shorthand extends readonly (keyof R)[]> = {
  [Name in Shorthand[number]]-?: Accessor<R[Name]>;
};

/** The accessors that a class has by its `associations`. */
export type Children<Associations> = {
  [Name in keyof Associations]: Accessor<Instances<Associations>[Name]>;
};

export type Instances<Classes> = {
  [Name in keyof Classes]: Classes[Name] extends AnyClass<infer T> ? T : never;
};

/** The names of an instance's methods that take what an event or an action brings. */
export type MethodFor<T, Given extends unknown[]> = {
  [K in keyof T]: T[K] extends (...args: Given) => unknown ? K : never;
}[keyof T];

/** The methods that hear the events of one object. */
type Hearers<T, Target> = {
  [N in EventName<Target>]?: MethodFor<T, ArgumentsOf<Target, N>>;
};

type HearersByMember<T, Holder> = {
  [Name in keyof Holder as string extends Name ? never : Name]?: Hearers<T, HeldIn<Holder[Name]>>;
};

/** What a member holds, or answers when it is a method. */
type HeldIn<Member> = NonNullable<Member extends () => infer R ? R : Member>;

/** The fields of an instance that its class may state once for all instances. */
type StatedFields<T> = {
  // biome-ignore lint/suspicious/noExplicitAny: any method at all is left out
  [K in keyof T as T[K] extends (...args: any[]) => unknown ? never : K]?: T[K];
};

/** What a class declares about itself, beside its own methods. */
export type ClassTable<T> = Omit<StatedFields<T>, keyof Wiring<T>> & Wiring<T>;

interface Wiring<T> {
  /** Joined behind the parent class's own. */
  mixins?: readonly Mixin[];
  /** Attributes that get an accessor. */
  shorthand?: readonly string[];
  /** Attributes that hold a child model or collection of the class named here. */
  associations?: Record<string, AssociatedClass>;
  /** Events of the bus, and the methods that hear them. */
  subscriptions?: Hearers<T, Observable>;
  /** Events of `self`, of a member or of a view's property, and the methods that hear them. */
  shortEvents?: { self?: Hearers<T, T> } & HearersByMember<T, T> &
    (T extends { props: infer Props } ? HearersByMember<T, Props> : unknown);
  /** What it does when it is asked to, and the methods that do it; beside its parent's. */
  answers?: Answers<T>;
}

/** By what is asked: the method that does it. The room that asks enters its words here. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface Answers<T> {}

interface Extended {
  mixins?: readonly Mixin[];
  associations?: Record<string, AssociatedClass>;
  shorthand?: readonly string[];
  answers?: object;
}

/**
 * Completes a model or collection class with what it declares. Called in the class's static
 * block. The mixins of the whole chain are mixed into each new class, below its own members, so
 * a mixin's member comes before one that only the parent class declares.
 */
export function extend<C extends AnyClass>(target: C, table: ClassTable<InstanceType<C>>): void {
  const own = target.prototype as Extended & object;
  const parent = Object.getPrototypeOf(own) as Extended;
  const written = new Set(Object.getOwnPropertyNames(own));

  const { mixins = [], associations = {}, answers, ...stated } = table;
  for (const [name, value] of Object.entries(stated)) state(own, name, value);
  state(own, 'mixins', [...new Set([...(parent.mixins ?? []), ...mixins])]);
  state(own, 'associations', { ...associations, ...parent.associations });
  if (answers) state(own, 'answers', { ...parent.answers, ...answers });
  mixInto(own, own.mixins ?? []);

  for (const name of [...(own.shorthand ?? []), ...Object.keys(own.associations ?? {})]) {
    if (!written.has(name)) installAccessor(own, name);
  }
}

/**
 * Gives a finished class one more association: for two classes that each hold the other, the one
 * that is defined later names itself here. Classes derived before this do not see it.
 */
export function addAssociation(target: AnyClass, name: string, associated: AssociatedClass): void {
  const { associations = {} } = target.prototype as Extended;
  if (Object.hasOwn(associations, name)) return;
  associations[name] = associated;
  installAccessor(target.prototype as object, name);
}

const hooksByClass = new WeakMap<object, { init: Step[]; postInit: Step[] }>();
type Step = () => unknown;

/** The set-up steps of an object's mixins, from the last-listed mixin to the first. */
export function setUpSteps(instance: object): {
  init: Step[];
  postInit: Step[];
} {
  const own = Object.getPrototypeOf(instance) as object;
  let steps = hooksByClass.get(own);
  if (!steps) {
    const lastFirst = [...((instance as Extended).mixins ?? [])].reverse();
    steps = {
      init: lastFirst.flatMap(({ init = [], willMount = [] }) => [init, willMount].flat()),
      postInit: lastFirst.flatMap(({ postInit = [] }) => postInit),
    };
    hooksByClass.set(own, steps);
  }
  return steps;
}

function state(own: object, name: string, value: unknown): void {
  Object.defineProperty(own, name, { value, writable: true, configurable: true });
}

function installAccessor(own: object, name: string): void {
  state(own, name, function access(this: Model, ...args: [unknown?, SetOptions?]) {
    return args.length === 0 ? this.get(name) : this.set(name, args[0], args[1]);
  });
}
