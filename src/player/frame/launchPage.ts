import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { detection } from '../device/detection.ts';

// What the launch page shows while the player loads: a spinner, and on touch devices the title.

const spinner = () => document.querySelector<HTMLElement>('body > .slide-loader');

function setOpacity(opacity: number): void {
  const element = spinner();
  if (element) element.style.opacity = String(opacity);
}

/** Milliseconds between two looks. */
const PAUSE = 100;

/**
 * Resolves when the page can be seen. Many LMSs hide the frame at first, and show it once the course has
 * loaded or has said hello. Nothing can be measured there before, and Firefox gives it no styles.
 */
export function whenShown(): Vow {
  const shown = new Deferred();
  const look = () => {
    const { clientWidth, clientHeight } = document.documentElement;
    if (clientWidth === 0 || clientHeight === 0) setTimeout(look, PAUSE);
    else if (isStyled()) shown.resolve();
    else throw new Error('the style sheet of the player is missing');
  };
  look();
  return shown.promise();
}

/** `theme.css` is there. Without the player's style sheet a course is a heap of pictures. */
const isStyled = (): boolean =>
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
