import type { ArgumentsOf, EventHandler, EventHandlers, EventName } from './eventArguments.ts';

// biome-ignore lint/suspicious/noExplicitAny: a handler takes the arguments that its event brings
export type Handler = (...args: any[]) => unknown;

interface Subscription {
  handler: Handler;
  context: unknown;
}

interface Listening {
  target: Observable;
  name: string;
  handler: Handler;
}

const EVERY_EVENT = 'all';

/**
 * An object that raises events. Handlers run at once, in the order in which they subscribed;
 * one that subscribes or leaves while an event is under way counts from the next event on.
 * Several names, parted by blanks, may be given wherever one is. A handler of "all" hears every
 * event, with its name first.
 */
export class Observable {
  // Made with the first subscription: most of a slide's thousand models never get one.
  // Not private, because views take on these members without being observables by descent.
  declare heardHere?: Map<string, Subscription[]>;
  declare listensTo?: Listening[];

  on(handlers: EventHandlers<this>, context?: unknown): this;
  on<N extends EventName<this>>(name: N, handler: EventHandler<this, N>, context?: unknown): this;
  on(names: string | object, second?: unknown, context?: unknown): this {
    if (typeof names !== 'string') {
      for (const [name, handler] of Object.entries(names)) this.on(anyName(name), handler, second);
      return this;
    }
    this.heardHere ??= new Map();
    for (const name of split(names)) {
      const subscription = { handler: second as Handler, context: context ?? this };
      const present = this.heardHere.get(name);
      if (present) present.push(subscription);
      else this.heardHere.set(name, [subscription]);
    }
    return this;
  }

  /** The handler leaves just before it runs, so it runs once at the most. */
  once<N extends EventName<this>>(name: N, handler: EventHandler<this, N>, context?: unknown): this;
  once(names: string, handler: Handler, context?: unknown): this {
    for (const name of split(names)) {
      const runOnce = (...args: unknown[]) => {
        this.off(anyName(name), runOnce);
        handler.apply(context ?? this, args);
      };
      originals.set(runOnce, handler);
      this.on(anyName(name), runOnce, context);
    }
    return this;
  }

  /** Takes off what matches all that is given: names, handler, context. */
  off(name?: EventName<this>, handler?: Handler, context?: unknown): this;
  off(names?: string, handler?: Handler, context?: unknown): this {
    if (!this.heardHere) return this;
    for (const name of names ? split(names) : [...this.heardHere.keys()]) {
      const subscriptions = this.heardHere.get(name) ?? [];
      // From the end, where those stand that came last and mostly leave first.
      for (let place = subscriptions.length - 1; place >= 0; place -= 1) {
        const present = subscriptions[place] as Subscription;
        if (context && present.context !== context) continue;
        if (handler && !isHandler(present.handler, handler)) continue;
        subscriptions.splice(place, 1);
      }
      if (subscriptions.length === 0) this.heardHere.delete(name);
    }
    return this;
  }

  trigger<N extends EventName<this>>(name: N, ...args: ArgumentsOf<this, N>): this;
  trigger(names: string, ...args: unknown[]): this {
    if (!this.heardHere) return this;
    for (const name of split(names)) {
      run(this.heardHere.get(name), args);
      const hearAll = this.heardHere.get(EVERY_EVENT);
      if (hearAll) run(hearAll, [name, ...args]);
    }
    return this;
  }

  /** Subscribes to another object and remembers it for `stopListening`. */
  listenTo<T extends Observable>(target: T, handlers: EventHandlers<T>): this;
  listenTo<T extends Observable, N extends EventName<T>>(
    target: T,
    name: N,
    handler: EventHandler<T, N>,
  ): this;
  listenTo(target: Observable, names: string | object, handler?: Handler): this {
    if (typeof names !== 'string') {
      for (const [name, each] of Object.entries(names)) this.listenTo(target, anyName(name), each);
      return this;
    }
    this.listensTo ??= [];
    for (const name of split(names)) {
      target.on(anyName(name), handler as Handler, this);
      this.listensTo.push({ target, name, handler: handler as Handler });
    }
    return this;
  }

  listenToOnce<T extends Observable, N extends EventName<T>>(
    target: T,
    name: N,
    handler: EventHandler<T, N>,
  ): this;
  listenToOnce(target: Observable, names: string, handler: Handler): this {
    for (const name of split(names)) {
      const runOnce = (...args: unknown[]) => {
        this.stopListening(target, anyName(name), runOnce);
        handler.apply(this, args);
      };
      originals.set(runOnce, handler);
      this.listenTo(target, anyName(name), runOnce);
    }
    return this;
  }

  /** Ends the listening that matches all that is given; all of it when nothing is. */
  stopListening<T extends Observable>(target?: T, name?: EventName<T>, handler?: Handler): this;
  stopListening(target?: Observable, names?: string, handler?: Handler): this {
    const ended = names && split(names);
    this.listensTo = this.listensTo?.filter((present) => {
      const stays =
        (target && present.target !== target) ||
        (ended && !ended.includes(present.name)) ||
        (handler && !isHandler(present.handler, handler));
      if (!stays) present.target.off(anyName(present.name), present.handler, this);
      return stays;
    });
    return this;
  }
}

/** For code that hands on names which others have stated and the compiler has checked there. */
export const anyName = (name: string): 'all' => name as 'all';

/** What a handler that runs once was made from, so that it can be taken off by that. */
const originals = new WeakMap<Handler, Handler>();

function isHandler(present: Handler, sought: Handler): boolean {
  return present === sought || originals.get(present) === sought;
}

function split(names: string): string[] {
  return names.includes(' ') ? names.split(' ').filter(Boolean) : [names];
}

function run(subscriptions: Subscription[] | undefined, args: unknown[]): void {
  if (!subscriptions) return;
  for (const { handler, context } of [...subscriptions]) handler.apply(context, args);
}
