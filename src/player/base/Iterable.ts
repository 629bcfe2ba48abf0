type Source<T> = Iterable<T> | globalThis.Iterable<T> | (() => Iterator<T>);

/** What is left of an element once it and all that lies in it are opened up. */
type Flat<T> = T extends string
  ? T
  : T extends globalThis.Iterable<infer E> | (() => Iterator<infer E>)
    ? Flat<E>
    : T;

/**
 * A sequence whose elements are made as they are asked for: who stops at the first action that
 * jumps has traced no further one. Built on a generator object it can be walked only once.
 */
export class Iterable<T> {
  /** A fresh iterator for each walk. */
  declare readonly iterator: () => Iterator<T>;
  /** The elements as a list, once they are known. */
  declare arr?: readonly T[];

  static readonly empty = new Iterable<never>([]);

  constructor(source: Source<T>) {
    if (Array.isArray(source)) this.arr = source;
    this.iterator = typeof source === 'function' ? source : () => source[Symbol.iterator]();
  }

  /** A sequence comes back itself. */
  static from<T>(source: Source<T>): Iterable<T> {
    return source instanceof Iterable ? source : new Iterable(source);
  }

  /** True for lists, for other iterable objects, and for functions, which count as factories. */
  static isIterable(value: unknown): value is Source<unknown> {
    if (typeof value === 'function') return true;
    return typeof value === 'object' && value !== null && Symbol.iterator in value;
  }

  [Symbol.iterator](): Iterator<T> {
    return this.iterator();
  }

  toArray(): readonly T[] {
    this.arr ??= [...this];
    return this.arr;
  }

  /** Stops after the first call that returns false. */
  forEach(visit: (element: T, index: number) => unknown): void {
    let index = 0;
    for (const element of this) {
      if (visit(element, index) === false) return;
      index += 1;
    }
  }

  map<R>(transform: (element: T, index: number) => R): Iterable<R> {
    return this.derive(function* (elements) {
      let index = 0;
      for (const element of elements) yield transform(element, index++);
    });
  }

  filter(test: (element: T) => unknown): Iterable<T> {
    return this.derive(function* (elements) {
      for (const element of elements) if (test(element)) yield element;
    });
  }

  /** Without the elements that say nothing: false, 0, the empty text and the like. */
  compact(): Iterable<NonNullable<T>> {
    return this.filter(Boolean) as Iterable<NonNullable<T>>;
  }

  first(): T | undefined {
    for (const element of this) return element;
    return undefined;
  }

  reduce<R>(combine: (result: R, element: T, index: number) => R, initial: R): R {
    let result = initial;
    let index = 0;
    for (const element of this) result = combine(result, element, index++);
    return result;
  }

  some(test: (element: T, index: number, all: this) => unknown): boolean {
    let index = 0;
    for (const element of this) if (test(element, index++, this)) return true;
    return false;
  }

  /** Opens up every element that is iterable itself, at any depth. */
  flatten(): Iterable<Flat<T>> {
    return this.derive(function* open(elements: globalThis.Iterable<unknown>): Generator<Flat<T>> {
      for (const element of elements) {
        if (Iterable.isIterable(element)) yield* open(Iterable.from(element));
        else yield element as Flat<T>;
      }
    });
  }

  concat<R = T>(...sources: Source<R>[]): Iterable<T | R> {
    return this.derive(function* (elements): Generator<T | R> {
      yield* elements;
      for (const source of sources) yield* Iterable.from(source);
    });
  }

  /** Opens up what the function returns, one level deep. */
  flatMap<R>(transform: (element: T, index: number) => Source<R> | R): Iterable<R> {
    return this.derive(function* (elements) {
      let index = 0;
      for (const element of elements) {
        const result = transform(element, index++);
        if (Iterable.isIterable(result)) yield* Iterable.from(result as Source<R>);
        else yield result as R;
      }
    });
  }

  private derive<R>(walk: (elements: this) => Generator<R>): Iterable<R> {
    return new Iterable(() => walk(this));
  }
}
