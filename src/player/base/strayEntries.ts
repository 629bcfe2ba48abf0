import { backtick, warn } from './errorManager.ts';

/**
 * A list of the course's data holds records or plain values, and never nothing. What a tool has got
 * wrong there is left out once, before anyone reads the list: an entry costs no more than itself.
 */
export function leaveOutStrays(holder: object, path: string): void {
  for (const key in holder) {
    const value: unknown = holder[key as keyof typeof holder];
    if (typeof value === 'object' && value !== null) leaveOutStrays(value, `${path}.${key}`);
  }
  // Last, so that the reports count as the file does.
  if (Array.isArray(holder)) cleanList(holder, path);
}

function cleanList(list: unknown[], path: string): void {
  const holdsRecords = list.some(isRecord);
  const isSound = (entry: unknown) =>
    holdsRecords ? isRecord(entry) || isTextOfDrawing(entry, path) : entry !== null;
  if (list.every(isSound)) return;
  const sound = list.filter((entry, place) => {
    if (isSound(entry)) return true;
    report(backtick(`${path}.${place}`), 'is no record and is left out');
    return false;
  });
  list.splice(0, list.length, ...sound);
}

/** The texts of a drawing stand among its nodes. */
const isTextOfDrawing = (entry: unknown, path: string): boolean =>
  typeof entry === 'string' && path.endsWith('.children');

const isRecord = (entry: unknown): boolean =>
  typeof entry === 'object' && entry !== null && !Array.isArray(entry);

const report = warn('course')('data');
