import { Deferred, Vow } from './Deferred.ts';

export { Deferred, Vow };

/** Resolves with all their values, in argument order; rejects as soon as one rejects. */
export function when(...results: unknown[]): Vow {
  const all = new Deferred();
  const values: unknown[] = results.map((result) => (result instanceof Vow ? undefined : result));
  let missing = 1;
  const arrive = () => {
    missing -= 1;
    if (missing === 0) all.resolve(...values);
  };
  results.forEach((result, place) => {
    if (!(result instanceof Vow)) return;
    missing += 1;
    result.fail(all.reject).done((...own) => {
      values[place] = own.length > 1 ? own : own[0];
      arrive();
    });
  });
  arrive();
  return all.promise();
}

/** Resolves with the given deferreds when each has settled, this way or that. Never rejects. */
export function after(...deferreds: Vow[]): Vow<Vow[]> {
  const all = new Deferred<Vow[]>();
  let missing = deferreds.length;
  if (missing === 0) return all.resolve().promise();
  for (const deferred of deferreds) {
    deferred.always(() => {
      missing -= 1;
      if (missing === 0) all.resolve(...deferreds);
    });
  }
  return all.promise();
}

export const isPending = (vow: Vow): boolean => vow.state() === 'pending';
export const isResolved = (vow: Vow): boolean => vow.state() === 'resolved';
export function promiseToVow<T>(promise: Promise<T>): Vow<[T]> {
  const vow = new Deferred<[T]>();
  // Without a result of their own: a vow that is returned would be followed, and its failure
  // reported as one that nobody heard.
  promise.then(
    (value) => void vow.resolve(value),
    (reason) => void vow.reject(reason),
  );
  return vow.promise();
}
