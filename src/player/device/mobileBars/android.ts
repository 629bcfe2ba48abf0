import { keepNavigationInView } from './navigation.ts';

type Request = () => Promise<void> | undefined;

/** Older browsers know it by names of their own. */
const NAMES = ['requestFullscreen', 'webkitRequestFullscreen', 'mozRequestFullScreen'];

/** The browser may refuse; the course then plays on below its bars. */
export function doFullScreen(element: Element): void {
  const methods = element as unknown as Record<string, Request | undefined>;
  const name = NAMES.find((each) => methods[each]);
  if (name) methods[name]?.()?.catch(() => {});
}

export function setUpAndroid(): void {
  doFullScreen(document.documentElement);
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
