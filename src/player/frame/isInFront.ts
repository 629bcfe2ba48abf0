import { windowManager } from '../course/windows/windowManager.ts';
import { keyManager } from '../view/keyboard/keyManager.ts';

/** The main window answers keys: no other window lies over it, nor more about the presenter. */
export const isInFront = (): boolean =>
  !windowManager.isLightBoxActive() && !keyManager.isCovered();
