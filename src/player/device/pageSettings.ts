/** What the launch page settles for the player before it loads, in `window.globals`. */
export interface PageSettings {
  /** Stands before the paths of the course data. */
  DATA_PATH_BASE: string;
  /** An LMS communication layer is on the page. */
  lmsPresent?: boolean;
  /** Report to an xAPI record store. */
  tinCanPresent?: boolean;
  /** Report to the hosted course service. */
  zelSupport?: boolean;
  /** Heads the XML namespace of the hosted service: its http address, without a path. */
  zelNamespace?: string;
  /** "show all" fits the course into the window on devices that are not mobile. */
  scale: 'noscale' | 'show all';
  bgColor?: string;
  /** Names of feature switches, parted by commas. */
  features?: string;
  themeName?: string;
  suppressAnalytics?: boolean;
  productChannel?: string;
  publishSource?: string;
  aid?: string;
  cid?: string;
  playerVersion?: string;
  /** How many video elements the pool holds on iOS. */
  maxIosVideoElements?: number;
  /** Milliseconds without data after which a medium counts as failed. */
  mediaStallTimeout?: number;
  /** Reads the page's query into `parsedParams`, once. */
  parseParams?(): Record<string, string>;
  parsedParams?: Record<string, string>;
  /** While a preview takes in an author's change, every view draws again. */
  isUpdatingPreview?: boolean;
}

declare global {
  var globals: PageSettings | undefined;
  /** Of the launch page: tells the learner that the course will not start, and lets them try again. */
  var tellNotLoaded: (() => void) | undefined;
  /**
   * Of the launch page: gives the text of a data file as the server has it now. Missing in older pages, in
   * those whose data lie elsewhere, and where scripts can't read files.
   */
  var fetchCourseData: ((url: string) => Promise<string>) | undefined;
  /** The address of one that it has got in this visit. */
  var fetchedDataFile: string | undefined;
}
