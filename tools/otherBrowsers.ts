import { findProgram, installPackages } from './systemPrograms.ts';

/** Its names among the system's programs. */
export const FIREFOX = ['firefox-esr', 'firefox'];

/** The programs that each browser takes, by all their names, and the packages that bring them. */
const NEEDS = {
  Firefox: { programs: [FIREFOX], packages: ['firefox-esr'] },
  // The engine of Safari. It needs a screen, and a decoder for films.
  WebKit: {
    programs: [['WebKitWebDriver'], ['Xvfb']],
    packages: ['webkit2gtk-driver', 'xvfb', 'gstreamer1.0-libav'],
  },
};

export type OtherBrowserName = keyof typeof NEEDS;

export const OTHER_BROWSERS = Object.keys(NEEDS) as OtherBrowserName[];

export function hasBrowser(name: OtherBrowserName): boolean {
  return NEEDS[name].programs.every((names) => findProgram(...names));
}

/** Finds the browsers or installs them where this user may. What is then missing is left out. */
export function installOtherBrowsers(): void {
  const isMissing = (name: OtherBrowserName) =>
    !hasBrowser(name) && !(installPackages(...NEEDS[name].packages) && hasBrowser(name));
  const missing = OTHER_BROWSERS.filter(isMissing);
  if (missing.length === 0) return;
  console.log(`Not on this machine, so their tests are left out: ${missing.join(', ')}`);
}
