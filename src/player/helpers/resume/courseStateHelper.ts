import { Chunk } from './Chunk.ts';

interface Host {
  /** The state of a course that an outside host brings along. */
  vRestoreStateData?: string;
  /** An automation host drives the player. */
  autoGreblin?: boolean;
}

const host = globalThis as Host;
const given = host.vRestoreStateData ? new Chunk(host.vRestoreStateData) : undefined;
const slideRecords = readSlideRecords(given);

/** The state of the course as an outside host gives it, to go on from there. */
export const courseStateHelper = {
  hasData: given !== undefined,
  /** In place of the stored text. */
  resumeData: given?.encodedString ?? '',

  getSlideStateData: (slideId: string): string | undefined => slideRecords.get(slideId),

  /** Each record is applied once. */
  clearSlideStateData(slideId: string): void {
    slideRecords.delete(slideId);
  },

  shouldShimLMS: (): boolean => Boolean(host.autoGreblin),
};

/** Pairs of a slide's id and its record, up to an empty id. */
function readSlideRecords(state?: Chunk): Map<string, string> {
  const records = new Map<string, string>();
  if (!state) return records;
  let next = new Chunk(state.reChunk().encodedString);
  while (next.encodedString) {
    const record = next.reChunk();
    records.set(next.encodedString, record.encodedString);
    next = record.reChunk();
  }
  return records;
}
