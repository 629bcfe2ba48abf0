import type { ControlLayout, TabRecord } from '../../../course-data/index.ts';
import { cloneDeeply } from '../../base/utils.ts';

/** A tab of the frame. Whoever shows a list of tabs and the views in it share these records. */
export interface TabEntry extends TabRecord {
  /** The layout in force shows it. */
  isLive: boolean;
}

/** What the layout says of the tab; of an author's own link it says nothing. */
export function isShownIn(layout: Partial<ControlLayout> | undefined, name: string): boolean {
  if (!layout || !isPanel(name)) return false;
  return Boolean(name === 'outline' ? layout.outline?.enabled : layout[name]);
}

/** Copies, so that what changes while the course runs never reaches the frame's own data. */
export const tabEntries = (records: readonly TabRecord[], isLive: boolean): TabEntry[] =>
  records.map((record) => ({ ...cloneDeeply(record), isLive }));

/** The string of the tab's title. */
export const titleKey = ({ name, properties }: TabRecord): string => properties?.title || name;

/** A link of the author's own runs a trigger of the course and has no panel. */
export const customTrigger = ({ properties }: TabRecord): string | undefined => properties?.data;

export const PANELS = ['outline', 'glossary', 'resources', 'transcript'] as const;

/** The tab of this name opens a panel of the frame's own. */
export const isPanel = (name: string): name is (typeof PANELS)[number] =>
  (PANELS as readonly string[]).includes(name);

export const hasPanels = (layout: Partial<ControlLayout>): boolean =>
  PANELS.some((name) => isShownIn(layout, name));
