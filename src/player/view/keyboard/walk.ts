/**
 * The next position with a tab stop, going round at the ends. From nowhere (-1) the first or the
 * last comes first. Nothing when there is no other one.
 */
export function nextStop(
  count: number,
  from: number,
  isForward: boolean,
  isStop: (position: number) => boolean,
): number | undefined {
  const start = from < 0 && !isForward ? count : from;
  for (let steps = 1; steps <= count; steps++) {
    const position = (start + (isForward ? steps : count - steps)) % count;
    if (position === from) return undefined;
    if (isStop(position)) return position;
  }
  return undefined;
}
