import type { FrameVariant } from '../frameVariants.ts';
import type { PackageChanges } from '../packagePath.ts';

/** How the LMS launches the course, as the page's own address says it. */
export interface LaunchOptions {
  standard: string;
  /** Where the course opens: in this page, in a window of its own, or in a frame within a frame. */
  place: 'frame' | 'window' | 'nested';
  /** A phone's course behaves as on one. */
  screen: 'window' | 'phone' | 'turned phone';
  /** As the author has it, or changed. */
  frame: 'as authored' | FrameVariant;
  /** "review" and "browse" are launches that leave no mark. */
  mode: 'normal' | 'browse' | 'review';
  /** As the standard has it: one session for each launch, no other answers, and no data buckets. */
  isStrict: boolean;
  /** Name of a trouble that this LMS has. */
  trouble: string;
  /** Added to the launch address. */
  query: string;
  changes: PackageChanges;
}

/** What a phone's browser leaves to a page, in CSS pixels. */
const PHONE = { width: 390, height: 700 };

/** Nothing where the course gets all the room there is. */
export function screenSize({ screen }: LaunchOptions): typeof PHONE | undefined {
  if (screen === 'window') return undefined;
  const { width, height } = PHONE;
  return screen === 'phone' ? PHONE : { width: height, height: width };
}

const DEFAULTS: LaunchOptions = {
  standard: 'SCORM 1.2',
  place: 'frame',
  screen: 'window',
  frame: 'as authored',
  mode: 'normal',
  isStrict: false,
  trouble: 'none',
  query: '',
  changes: {},
};

/** The address of the LMS page with these options. */
export function lmsPath(options: Partial<LaunchOptions> = {}): string {
  const isPlain = Object.keys(options).length === 0;
  return isPlain ? '/' : `/?${encodeURIComponent(JSON.stringify(options))}`;
}

export function readOptions(search: string): LaunchOptions {
  const given = search.length > 1 ? JSON.parse(decodeURIComponent(search.slice(1))) : {};
  return { ...DEFAULTS, ...given };
}
