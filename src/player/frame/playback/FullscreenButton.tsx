import { detection } from '../../device/detection.ts';
import * as dom from '../../view/dom/dom.ts';
import { IconView } from '../../view/icons/IconView.tsx';

/** Only a host app can give the course the whole screen. */
export const hasFullscreenButton = (): boolean =>
  detection.isOxby && (!detection.isDevicePreview || detection.enableFs);

/** Enters or leaves full screen; a class of the page tells which of its two icons shows. */
export function FullscreenButton({ onPress }: { onPress(): void }) {
  return (
    <button
      type="button"
      class="fullscreen-toggle-btn cs-button exit-btn btn-unstyled force-unstyled inflexible frame-button"
      onTouchStart={onPress}
      onClick={(event) => dom.isEchoOfTouch(event) || onPress()}
    >
      <span class="enterFullScreen-oxby">
        <IconView type="enterFullScreen" />
      </span>
      <span class="exitFullScreen-oxby">
        {detection.isPhone ? <Cross /> : <IconView type="exitFullScreen" />}
      </span>
    </button>
  );
}

function Cross() {
  return (
    <svg class="cs-icon" width="36" height="36" viewBox="0 0 36 36" aria-hidden="true">
      <path d="m11.7 10.3 6.3 6.3 6.3-6.3 1.4 1.4-6.3 6.3 6.3 6.3-1.4 1.4-6.3-6.3-6.3 6.3-1.4-1.4 6.3-6.3-6.3-6.3Z" />
    </svg>
  );
}
