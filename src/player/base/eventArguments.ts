import type { Held, NameIn, SetOptions } from './Model.ts';

/**
 * What events bring, named once: the compiler holds publishers and listeners to it, on the bus as
 * on the objects themselves. Each room enters its own events, in its `eventArguments.ts`.
 */
export interface EventArguments {
  'data:updated': [];
  /** A model's data file could not be read. */
  error: [model: object, reason: string];
  'player:error': [];
  /** A model's data file has been read. */
  sync: [model: object, record: object];
}

/** The events of an object: those of the table, and the changes of the attributes that it holds. */
export type EventName<T = unknown> =
  keyof EventArguments | 'all' | 'change' | `change:${NameIn<Held<T>>}`;

export type ArgumentsOf<T, N> = N extends keyof EventArguments
  ? EventArguments[N]
  : N extends 'change'
    ? [model: Teller<T>, options: SetOptions]
    : N extends `change:${infer Name}`
      ? [model: Teller<T>, value: Held<T>[Name & keyof Held<T>], options: SetOptions]
      : // biome-ignore lint/suspicious/noExplicitAny: "all" hears every event
        any[];

/** A collection tells what its members tell. */
type Teller<T> = T extends { first(): infer M } ? NonNullable<M> : T;

export type EventHandler<T, N> = (...args: ArgumentsOf<T, N>) => unknown;

/** Several handlers, by the events that they hear. */
export type EventHandlers<T> = { [N in EventName<T>]?: EventHandler<T, N> };
