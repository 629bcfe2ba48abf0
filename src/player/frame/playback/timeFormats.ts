import { formatSecondsAsTime } from '../../base/utils.ts';

const clock = formatSecondsAsTime;

/** How an author may want a timer to read: from the seconds gone, and all of them. */
const formats: Record<string, (elapsed: number, total: number) => string> = {
  remaining: (elapsed, total) => clock(total - elapsed),
  totalelapsed: (elapsed, total) => `${clock(elapsed)} / ${clock(total)}`,
  elapsed: (elapsed) => clock(elapsed),
  none: () => '',
};

export const formatTimer = (name: string | undefined, elapsed: number, total: number): string =>
  (formats[name ?? ''] ?? formats.remaining)?.(elapsed, total) ?? '';
