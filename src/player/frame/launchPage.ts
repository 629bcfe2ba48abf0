import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { detection } from '../device/detection.ts';

// What the launch page shows while the player loads: a spinner, and on touch devices the title.

const spinner = () => document.querySelector<HTMLElement>('body > .slide-loader');

function setOpacity(opacity: number): void {
  const element = spinner();
  if (element) element.style.opacity = String(opacity);
}

/** `theme.css` is there. Without the player's style sheet a course is a heap of pictures. */
export const isStyled = (): boolean =>
  getComputedStyle(document.documentElement).getPropertyValue('--slide-margin') !== '';

/** On touch devices the spinner comes back between slides. */
export function takeOverFromLaunchPage(): void {
  if (detection.isMobileOrTouchableTheme) setOpacity(0);
  else spinner()?.remove();
  pubSub.on({
    [events.loader.MUTE]: () => setOpacity(0),
    [events.loader.UNMUTE]: () => setOpacity(1),
    [events.loader.REMOVE_TITLE]: () =>
      document.querySelector('body > .mobile-load-title-overlay')?.remove(),
  });
}
