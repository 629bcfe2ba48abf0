// biome-ignore lint/suspicious/noExplicitAny: any function can be called later
type Callback = (...args: any[]) => unknown;

export interface DelayedCall {
  kill(): void;
}

const LONGEST_PAUSE = 60;

const pending = new Map<Callback, Set<DelayedCall>>();

/**
 * Calls back once, after so many seconds. It counts on a timer of the browser's, not on frames:
 * what reports to an LMS has to go on in a hidden tab.
 */
export function delayedCall<C extends Callback>(
  seconds: number,
  callback: C,
  args?: Parameters<C>,
  context?: unknown,
): DelayedCall {
  const timer = setTimeout(() => {
    call.kill();
    callback.apply(context, args ?? []);
  }, seconds * 1000);
  const call = {
    kill(): void {
      clearTimeout(timer);
      const calls = pending.get(callback);
      calls?.delete(call);
      if (calls?.size === 0) pending.delete(callback);
    },
  };
  pending.set(callback, (pending.get(callback) ?? new Set()).add(call));
  return call;
}

/** Seconds until one tries again: one after the first failure, and after each further one twice as many. */
export const pauseAfter = (failures: number): number =>
  Math.min(2 ** (failures - 1), LONGEST_PAUSE);

export function killDelayedCallsTo(callback: Callback): void {
  for (const call of [...(pending.get(callback) ?? [])]) call.kill();
}
