import type { Slide } from '../slide/Slide.ts';
import { STORED_HISTORY } from './windowsRecord.ts';

/**
 * Writes the text with so many steps of each window's history, without some slides' records, and with
 * no more than so many characters of a text variable.
 */
type Write = (steps: number, forgotten: ReadonlySet<Slide>, longestText?: number) => string;

/**
 * The learner's place, what they have viewed, variables and scores always stay. The windows lose the
 * oldest steps of their history first; then the slides that were left longest ago start afresh. When
 * the learner has written more than there is room for, the longest texts lose their end.
 */
export function shortenResumeString(
  length: number,
  slides: readonly Slide[],
  write: Write,
): string {
  const fits = (text: string) => text.length <= length;
  const droppedSteps = fewest(STORED_HISTORY - 1, (dropped) =>
    fits(write(STORED_HISTORY - dropped, new Set())),
  );
  const steps = STORED_HISTORY - droppedSteps;
  const oldestFirst = [...slides].sort((a, b) => (a.recordedAt ?? 0) - (b.recordedAt ?? 0));
  const forget = (count: number) => write(steps, new Set(oldestFirst.slice(0, count)));
  const text = forget(fewest(slides.length, (count) => fits(forget(count))));
  if (fits(text)) return text;
  const cut = (count: number) => write(steps, new Set(slides), length - count);
  return cut(fewest(length, (count) => fits(cut(count))));
}

/** The smallest number that is enough; the greatest when none is. */
function fewest(greatest: number, isEnough: (number: number) => boolean): number {
  let low = 0;
  let high = greatest;
  while (low < high) {
    const middle = Math.floor((low + high) / 2);
    if (isEnough(middle)) high = middle;
    else low = middle + 1;
  }
  return low;
}
