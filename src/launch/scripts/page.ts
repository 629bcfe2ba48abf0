import type { LaunchGlobals } from '../settings.ts';

/** What the launch page's own scripts set and read on their window. */
export interface LaunchWindow {
  globals: LaunchGlobals;
  /** The flags of the device detector. The player reads them after these scripts have adjusted them. */
  isMobile: DeviceFlags;
  /** Marks the window that the LMS layer sends to the exit page. */
  telvane_content?: Window;
  /** An app that embeds the player puts this here before the page loads. */
  vInterfaceObject?: { isBrenn?: boolean };
  /** An automation host drives the course. */
  autoGreblin?: unknown;
  /** Paths of the data files that the player asks for first. */
  firstDataFiles: string[];
  /** Gives the text of a data file as the server has it now. Missing where scripts can't read files. */
  fetchCourseData?(path: string): Promise<string>;
  /** The address of one that has come. By it the player finds out whether the server is there. */
  fetchedDataFile?: string;
  /** Settles once the course's style sheet is the newest that can be had in time. */
  newestStyles?: Promise<void>;
  /** Tells the learner that the course does not start. The player calls it when its data are missing. */
  tellNotLoaded(sentence?: string): void;
}

export interface DeviceFlags {
  any: boolean;
  phone: boolean;
  tablet: boolean;
}

export const page = window as unknown as LaunchWindow;
