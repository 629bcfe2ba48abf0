/** How long a movement of the frame takes for this reader: no time when they want less of it. */
export const inMotion = (seconds: number): number =>
  globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ? 0 : seconds;
