import type { Detection } from './detect.ts';
import { detection } from './detection.ts';
import { setUpAndroid } from './mobileBars/android.ts';
import { setUpIOS } from './mobileBars/iOSWindow.ts';
import { keepNavigationInView } from './mobileBars/navigation.ts';
import { setUpTouchPhone } from './mobileBars/touchPhone.ts';

/** What keeps this device's browser bars from covering the course; the first that fits. */
export function setUpFor(device: Detection): (() => void) | undefined {
  if (device.isInIframe || device.isTablet) return undefined;
  if (device.isAndroid && !device.isOxby) return setUpAndroid;
  if (device.isIOS() && device.isTouchableThemeAndPhone) return setUpTouchPhone;
  if (device.isIOS()) return setUpIOS;
  if (device.isMobilePreview) return keepNavigationInView;
  return undefined;
}

const setUp = setUpFor(detection);
let isSetUp = false;

/** Keeps the address and tool bars of phone browsers from covering the course. */
export const mobileChromeKiller = {
  /** At a gesture of the learner's: browsers refuse a full screen that nobody has asked for. */
  init(): void {
    if (isSetUp) return;
    isSetUp = true;
    setUp?.();
  },
};
