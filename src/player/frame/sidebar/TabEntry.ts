import type { TabRecord } from '../../../course-data/index.ts';
import { cloneDeeply } from '../../base/utils.ts';

/** A tab of the frame. Whoever shows a list of tabs and the views in it share these records. */
export interface TabEntry extends TabRecord {
  /** The layout in force shows it. */
  isLive: boolean;
}

/** Copies, so that what changes while the course runs never reaches the frame's own data. */
export const tabEntries = (records: readonly TabRecord[], isLive: boolean): TabEntry[] =>
  records.map((record) => ({ ...cloneDeeply(record), isLive }));

/** The string of the tab's title. */
export const titleKey = ({ name, properties }: TabRecord): string => properties?.title || name;

/** A link of the author's own runs a trigger of the course and has no panel. */
export const customTrigger = ({ properties }: TabRecord): string | undefined => properties?.data;
