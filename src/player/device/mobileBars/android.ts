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
  const page = document.documentElement;
  doFullScreen(page);
  document.body.style.minHeight = `${Math.min(page.clientHeight, page.clientWidth)}px`;
  keepNavigationInView();
}
