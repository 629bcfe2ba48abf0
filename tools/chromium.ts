import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

const WHERE_TO_GET_IT =
  'The browser tests need Chromium. Install it with your system’s package manager ' +
  '(Debian and Ubuntu: "sudo apt-get install chromium"), or set CHROMIUM to the path of a Chromium or Chrome.';

/** The Chromium that the CHROMIUM variable names, else the first one on the PATH. */
export function findChromium(): string | undefined {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).find(isExecutable);
}

/** Finds Chromium or installs the system's package where this user may. Else it says what to do. */
export function ensureChromium(): string {
  const found = findChromium() ?? (installChromium() ? findChromium() : undefined);
  if (found) return found;
  console.error(WHERE_TO_GET_IT);
  process.exit(1);
}

function installChromium(): boolean {
  const mayInstall = process.platform === 'linux' && process.getuid?.() === 0;
  if (!mayInstall) return false;
  console.log('No Chromium found, installing the system’s package.');
  return run('apt-get', 'update') && run('apt-get', 'install', '-y', 'chromium');
}

function isExecutable(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
