import { Chunk } from '../resumeText/Chunk.ts';
import { readBits, writeBits } from '../resumeText/fields.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';

/** No other record begins so. */
const OWNERS = '^';

/** Stands before a digit and how often it comes. */
const RUN = '.';

const isOwners = (record: string): boolean => record.startsWith(OWNERS);

/**
 * Stands behind the slides' records of a scene or a draw, and says slide by slide who has one: another
 * version of the course may keep others. Nothing where there is nothing to tell apart.
 */
export function writeOwners(isOwner: readonly boolean[], records: string): string {
  if (/^0*$/.test(records)) return '';
  return Chunk.create(OWNERS + squeeze(writeBits(isOwner)));
}

export interface SlideRecords {
  records: string[];
  /** Whose they are, by their places among the slides. Texts of earlier builds don't say it. */
  owners?: number[];
}

/** The records of a scene's or a draw's slides, and what stands before and behind them. */
interface Parts {
  before: string[];
  own: SlideRecords;
  behind: string[];
}

/** An earlier build had so many others before and behind them, if the course has not changed. */
export function takeApart(text: string, countBefore: number, countBehind: number): Parts {
  const records = new RecordReader(text).chunks();
  const end = records.findIndex(isOwners);
  if (end < 0) {
    const before = records.splice(0, countBefore);
    const behind = takeLast(records, countBehind);
    return { before, own: { records }, behind };
  }
  const [marks = '', ...behind] = records.splice(end);
  const owners = readBits(expand(marks.slice(OWNERS.length))).flatMap((isOwner, place) =>
    isOwner ? [place] : [],
  );
  const own = { records: takeLast(records, owners.length), owners };
  return { before: records, own, behind };
}

/** To compare two records, of which one may be from an earlier build. */
export const withoutOwners = (text: string): string =>
  new RecordReader(text)
    .chunks()
    .filter((record) => !isOwners(record))
    .join();

/** In long scenes most slides are alike. */
const squeeze = (digits: string): string =>
  digits.replace(
    /(.)\1{3,62}/g,
    (run, digit) => RUN + digit + Chunk.toUnsignedString64(run.length),
  );

const expand = (digits: string): string =>
  digits.replace(/\.(.)(.)/g, (_, digit, length) =>
    digit.repeat(Chunk.fromUnsignedString64(length)),
  );

/** Takes that many off the end. */
const takeLast = (list: string[], count: number): string[] =>
  list.splice(Math.max(0, list.length - count), count);
