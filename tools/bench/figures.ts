/** The middle one of several measurements, which a busy machine disturbs least. */
export function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] as number;
}

/** Prints what was measured and, beside it, what it is to be compared with. */
export function row(what: string, ms: number, beside: string, besideMs: number): void {
  const figure = (value: number) => `${value.toFixed(3)} ms`.padStart(13);
  const times = besideMs > 0 ? `${(ms / besideMs).toFixed(1)} times`.padStart(13) : '';
  console.log(`${what.padEnd(46)}${figure(ms)}   ${beside.padEnd(34)}${figure(besideMs)}${times}`);
}

/** Milliseconds of one run, after a warm-up. */
export function time(run: () => unknown, runs = 15): number {
  for (let warm = 0; warm < 5; warm += 1) run();
  const times = Array.from({ length: runs }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return median(times);
}
