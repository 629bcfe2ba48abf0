import { Worker } from 'node:worker_threads';
import type { Browser } from 'playwright-core';

/**
 * Slows a whole browser for as long as something is measured, as a cheap phone is slow. The debugging
 * protocol slows the page's own thread only: what browsers do beside it, such as reading scripts, would
 * cost nothing.
 */
export async function slowBrowser<Result>(
  browser: Browser,
  times: number,
  measure: () => Promise<Result>,
): Promise<Result> {
  const client = await browser.newBrowserCDPSession();
  const { processInfo } = await client.send('SystemInfo.getProcessInfo');
  await client.detach();
  const group = processInfo.find(({ type }) => type === 'browser')?.id as number;
  const worker = new Worker(`(${stopAndGo})(${group}, ${times})`, { eval: true });
  try {
    return await measure();
  } finally {
    await worker.terminate();
    process.kill(-group, 'SIGCONT');
  }
}

/** Lets a group of processes run for two milliseconds in each `2 * times`. Timers would come late. */
function stopAndGo(group: number, times: number): void {
  const bell = new Int32Array(new SharedArrayBuffer(4));
  for (;;) {
    process.kill(-group, 'SIGCONT');
    Atomics.wait(bell, 0, 0, 2);
    process.kill(-group, 'SIGSTOP');
    Atomics.wait(bell, 0, 0, 2 * (times - 1));
  }
}
