import { type Detection, detect } from './detect.ts';
import type { HostWindow } from './hostWindow.ts';
import { watchOrientation } from './watchOrientation.ts';

/** What this player runs on. The flags stay as they are from here on; the orientation is watched. */
export const detection: Detection = detect(globalThis as HostWindow);

// Models are tested without a page.
if (globalThis.document) {
  if (detection.isBrenn) document.body.style.background = 'transparent';
  watchOrientation(detection);
}
