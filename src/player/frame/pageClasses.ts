import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { Player } from '../course/frame/Player.ts';
import { player as frameConstants } from '../course/frame/playerConstants.ts';
import { detection } from '../device/detection.ts';
import type { FrameParts } from './FrameParts.ts';

// The classes on the page's root and body that style sheets go by.

const page = () => document.documentElement.classList;
const body = () => document.body.classList;

/** Before anything is drawn: the device, the text's direction, and what the frame is without. */
export function markDevice(player: Player, parts: FrameParts): void {
  body().add(detection.isMobile ? 'is-mobile' : 'is-desktop');
  if (detection.isMobile) document.getElementById('preso')?.removeAttribute('class');
  if (player.get('textdirection')?.toLowerCase() === 'rtl') {
    page().add('text-direction-rtl', 'reads-rtl');
  }
  if (detection.isWebObject || detection.hideFrame) body().add('hide-frame');
  // The menu of mobile devices asks for it as it is drawn.
  if (parts.hasLinks()) body().add('has-custom-links');
  if (frameConstants.IS_CHROMELESS) {
    body().add('no-ui');
    if (detection.isBrenn) document.body.style.backgroundColor = 'transparent';
  } else if (parts.hasOutlineInTab()) body().add('outline-in-tab', 'search-expanded');
}

/** Once the frame is there: which of its parts are, and how its buttons look. */
export function markFrame(player: Player, parts: FrameParts): void {
  body().add('custom-theme');
  let style = '';
  const styles = player.controlOptions().get('buttonoptions');
  for (const [button, authored] of Object.entries(styles ?? {})) {
    style = detection.isPhone ? 'icon' : authored;
    body().add(`button-options-${button}-${style}`);
  }
  if (style) body().add(`button-options-global-${style}`);
  if (!parts.hasMobileUi()) body().add('no-ui');
  if (!parts.hasSidebar()) body().add('no-sidebar');
}

/** Keeps `has-scrollbar` in step with the page. */
export function watchScrollbar(): void {
  const check = () => {
    const { clientHeight, scrollHeight, clientWidth, scrollWidth } = document.body;
    body().toggle('has-scrollbar', clientHeight < scrollHeight || clientWidth < scrollWidth);
  };
  check();
  addEventListener('resize', check);
}

/**
 * On a phone held sideways the frame of a right-to-left course stands as in any other. Its texts are
 * still read from right to left.
 */
export function followDirection(): void {
  if (!detection.isTouchableThemeAndPhone || !page().contains('text-direction-rtl')) return;
  const follow = () => {
    page().toggle('text-direction-rtl', detection.orientation === 'portrait');
  };
  follow();
  pubSub.on(events.detection.ORIENTATION_CHANGE, follow);
}
