import { backtick, warn } from './errorManager.ts';

/**
 * A list of the course's data holds records or plain values, and never nothing. What a tool has got
 * wrong there is left out once, before anyone reads the list: an entry costs no more than itself.
 * So is the `null` that some tools write for a field that isn't there.
 */
export function leaveOutStrays(holder: object, path: string): void {
  const fields = holder as Record<string, unknown>;
  for (const key in fields) {
    const value = fields[key];
    if (typeof value === 'object' && value !== null) leaveOutStrays(value, `${path}.${key}`);
    else if (value === null && !Array.isArray(holder)) delete fields[key];
  }
  // Last, so that the reports count as the file does.
  if (Array.isArray(holder)) cleanList(holder, path);
}

function cleanList(list: unknown[], path: string): void {
  const isFirstRecord = isRecord(list[0]);
  if (list.every((entry) => entry !== null && isRecord(entry) === isFirstRecord)) return;
  const present = list.filter((entry) => entry !== null);
  // Whatever most of them are.
  const holdsRecords = present.filter(isRecord).length * 2 >= present.length;
  const isSound = (entry: unknown) =>
    entry !== null && (isRecord(entry) === holdsRecords || isTextOfDrawing(entry, path));
  const sound = list.filter((entry, place) => {
    if (isSound(entry)) return true;
    report(backtick(`${path}.${place}`), 'is not like the others and is left out');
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
