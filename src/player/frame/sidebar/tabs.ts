import type { ControlLayout, TabRecord } from '../../../course-data/index.ts';

/** The layout offers the panel of the frame's own that this tab opens. */
export function isShownIn(layout: Partial<ControlLayout> | undefined, name: string): boolean {
  if (!layout || !isPanel(name)) return false;
  return Boolean(name === 'outline' ? layout.outline?.enabled : layout[name]);
}

/** Layouts say nothing of an author's own links: these always show. */
export const isLive = (layout: Partial<ControlLayout> | undefined, name: string): boolean =>
  !isPanel(name) || isShownIn(layout, name);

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
