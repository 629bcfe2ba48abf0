import { keepNavigationInView } from './navigation.ts';

export function setUpAndroid(): void {
  // The browser may refuse; the course then plays on below its bars.
  document.documentElement.requestFullscreen?.().catch(() => {});
  keepHeight();
  // Before the player measures the page.
  addEventListener('resize', keepHeight, true);
  keepNavigationInView();
}

/** The keyboard makes the window lower, and the slide keeps its size. A phone that turns does not. */
function keepHeight(): void {
  if (document.activeElement?.matches('input, textarea')) return;
  const { clientHeight, clientWidth } = document.documentElement;
  document.body.style.minHeight = `${Math.min(clientHeight, clientWidth)}px`;
}
