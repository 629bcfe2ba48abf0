import { warn } from './errorManager.ts';

/** The entries of a list in the course's data that are records. The others are reported as `what`. */
export function soundRecords<T extends object>(list: readonly T[], what: string): readonly T[] {
  const isRecord = (entry: unknown) => typeof entry === 'object' && entry !== null;
  if (list.every(isRecord)) return list;
  warn('course', 'data', `a ${what} is no record and is left out`);
  return list.filter(isRecord);
}
