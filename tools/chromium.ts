import { findProgram, installPackages } from './systemPrograms.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

const WHERE_TO_GET_IT =
  'The browser tests need Chromium. Install it with your system’s package manager ' +
  '(Debian and Ubuntu: "sudo apt-get install chromium"), or set CHROMIUM to the path of a Chromium or Chrome.';

/** The Chromium that the CHROMIUM variable names, else the first one on the PATH. */
function findChromium(): string | undefined {
  return process.env.CHROMIUM || findProgram(...NAMES);
}

/** Finds Chromium or installs the system's package where this user may. Else it says what to do. */
export function ensureChromium(): string {
  const found = findChromium() ?? (installPackages('chromium') ? findChromium() : undefined);
  if (found) return found;
  console.error(WHERE_TO_GET_IT);
  process.exit(1);
}
