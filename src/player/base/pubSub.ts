import type { Arguments, EventArguments } from './eventArguments.ts';
import { Observable } from './Observable.ts';

type TypedHandler<N extends string> = (...args: EventArguments<N>) => unknown;

/** The bus's view of `Observable`: the arguments of each event are those of the one table. */
interface Bus extends Observable {
  on<N extends string>(name: N, handler: TypedHandler<N>, context?: unknown): this;
  on(handlers: { [N in keyof Arguments]?: TypedHandler<N> }, context?: unknown): this;
  once<N extends string>(name: N, handler: TypedHandler<N>, context?: unknown): this;
  trigger<N extends string>(name: N, ...args: EventArguments<N>): this;
}

/** The bus by which modules that do not know each other meet. */
export const pubSub = new Observable() as Bus;
