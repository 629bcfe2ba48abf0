/*
 * Reads the launch query, settles which device the course is shown for, and marks the body to
 * match; page.isMobile has to be set by then.
 */
import { adjustDevice } from './adjustDevice.ts';
import { page } from './page.ts';
import { parseParams } from './parseParams.ts';

const settings = page.globals;
settings.parseParams = (query = location.search.slice(1)) => {
  // The first call decides: later ones get the same record, whatever query they pass.
  settings.parsedParams ??= parseParams(query);
  return settings.parsedParams;
};

const isClassic = settings.themeName === 'classic';
const { device, bodyClasses } = adjustDevice(page.isMobile, settings.parseParams(), isClassic);
// The detector's record holds more flags than these, and others read them.
Object.assign(page.isMobile, device);
document.body.classList.add(...bodyClasses);
if (bodyClasses.includes('is-mobile') && page.vInterfaceObject?.isBrenn) {
  document.body.style.background = 'transparent';
}
