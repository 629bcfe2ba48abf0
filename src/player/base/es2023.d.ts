// Of ES2023, the oldest browsers know these two alone. `lib` in `tsconfig.json` leaves out the rest.

interface ReadonlyArray<T> {
  findLast(predicate: (value: T, index: number) => unknown): T | undefined;
  findLastIndex(predicate: (value: T, index: number) => unknown): number;
}

interface Array<T> extends ReadonlyArray<T> {}
