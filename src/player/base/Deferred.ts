export type VowState = 'pending' | 'resolved' | 'rejected';

// biome-ignore lint/suspicious/noExplicitAny: the values are what the settling side gives
type Values = any[];
type Callback<V extends Values> = (...values: V) => unknown;

interface Outcome {
  state: VowState;
  values: Values;
  waiting: { on: VowState | 'either'; callback: Callback<Values> }[];
}

/**
 * The read-only side of a result that comes once. Callbacks run in the order in which they were
 * attached, inside the call that settles it, or at once when that has happened: a standard
 * promise would answer too late for what must follow in the same step.
 */
export class Vow<V extends Values = Values> {
  constructor(protected readonly outcome: Outcome) {}

  state(): VowState {
    return this.outcome.state;
  }

  done(callback: Callback<V>): this {
    return this.attach('resolved', callback as Callback<Values>);
  }

  fail(callback: Callback<Values>): this {
    return this.attach('rejected', callback);
  }

  always(callback: Callback<Values>): this {
    return this.attach('either', callback);
  }

  /** Settles with what the callbacks return; a vow that they return is followed. */
  then<R>(
    onDone?: ((...values: V) => R) | null,
    onFail?: Callback<Values> | null,
  ): Vow<[Awaited<R>]> {
    const next = new Deferred<Values>();
    const pass = (callback: Callback<Values> | null | undefined, settle: Callback<Values>) => {
      return (...values: Values) => {
        if (!callback) return settle(...values);
        const result = callback(...values);
        if (result instanceof Vow) result.done(next.resolve).fail(next.reject);
        else next.resolve(result);
      };
    };
    this.done(pass(onDone as Callback<Values>, next.resolve));
    this.fail(pass(onFail, next.reject));
    return next.promise() as Vow<[Awaited<R>]>;
  }

  promise(): Vow<V> {
    return new Vow(this.outcome);
  }

  private attach(on: VowState | 'either', callback: Callback<Values>): this {
    const { state, values, waiting } = this.outcome;
    if (state === 'pending') waiting.push({ on, callback });
    else if (on === 'either' || on === state) callback(...values);
    return this;
  }
}

/** A result that is still to come, in the hands of whoever will settle it. */
export class Deferred<V extends Values = Values> extends Vow<V> {
  /** Bound, so that it can be handed on as a callback; so is `reject`. */
  declare readonly resolve: (...values: V) => this;
  declare readonly reject: (...values: Values) => this;

  constructor() {
    super({ state: 'pending', values: [], waiting: [] });
    this.resolve = (...values) => this.settle('resolved', values);
    this.reject = (...values) => this.settle('rejected', values);
  }

  private settle(state: VowState, values: Values): this {
    if (this.outcome.state !== 'pending') return this;
    this.outcome.state = state;
    this.outcome.values = values;
    // A callback may attach another one: that finds the result settled and runs at once.
    for (const { on, callback } of this.outcome.waiting.splice(0)) {
      if (on === 'either' || on === state) callback(...values);
    }
    return this;
  }
}
