// biome-ignore lint/suspicious/noExplicitAny: any function can be called later
type Callback = (...args: any[]) => unknown;

export interface DelayedCall {
  kill(): void;
}

const LONGEST_PAUSE = 60;

// What a server says when it only wants to be asked later.
const TIMEOUT = 408;
const TOO_MANY = 429;

/**
 * Calls back once, after so many seconds. It counts on a timer of the browser's, not on frames:
 * what reports to an LMS has to go on in a hidden tab.
 */
export function delayedCall<C extends Callback>(
  seconds: number,
  callback: C,
  args?: Parameters<C>,
): DelayedCall {
  const timer = setTimeout(callback, seconds * 1000, ...(args ?? []));
  return { kill: () => clearTimeout(timer) };
}

/** Seconds until one tries again: one after the first failure, and after each further one twice as many. */
export const pauseAfter = (failures: number): number =>
  Math.min(2 ** (failures - 1), LONGEST_PAUSE);

/** Whether a server will say the same when one tries again. */
export const isFinal = (status: number): boolean =>
  status < 500 && status !== TIMEOUT && status !== TOO_MANY;
