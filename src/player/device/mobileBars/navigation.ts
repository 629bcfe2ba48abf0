import { MOBILE_WIDTH_MIN } from '../uiSizes.ts';

/** Browsers tell nothing when their bars come and go, so the page is looked at this often. */
const INTERVAL = 100;

export function watchPage(check: () => void): void {
  setInterval(check, INTERVAL);
}

/** In a low window the navigation buttons stand where the style sheet wants them. */
export function placeNavigation(): void {
  const navigation = document.querySelector<HTMLElement>('.relative-nav');
  if (navigation) navigation.style.bottom = innerHeight <= MOBILE_WIDTH_MIN ? '' : '0';
}

export const keepNavigationInView = (): void => watchPage(placeNavigation);
