import { readOptions } from './launchOptions.ts';

/** How this page launches the course. */
export const options = readOptions(location.search);
