import { detection } from '../detection.ts';

/** Milliseconds until the browser has its new size. */
const REST = 30;

/** A page taller than the window can be scrolled, and the bars go as it is. The player stays. */
export function makePageTall(): void {
  document.body.style.height = '120%';
  document.getElementById('preso')?.style.setProperty('position', 'fixed');
  detection.heightScalar = 100 / 120;
  let timer: ReturnType<typeof setTimeout>;
  addEventListener('resize', () => {
    clearTimeout(timer);
    timer = setTimeout(() => scrollTo(0, 1), REST);
  });
}

/** Pixels of the page that the browser's bars cover. */
export const coveredHeight = (): number => document.documentElement.clientHeight - innerHeight;

export const raise = (element: HTMLElement | null, pixels: number): void => {
  if (element) element.style.transform = pixels ? `translate(0, -${pixels}px)` : '';
};
