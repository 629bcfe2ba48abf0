/*
 * Puts three dots in the preloader colour into the slide loader, on mobile devices or under the
 * 'unified' theme.
 */
import { page } from './page.ts';

const { preloaderColor, themeName } = page.globals;
if (page.isMobile.any || themeName === 'unified') {
  const loader = document.querySelector('.slide-loader');
  for (const number of [1, 2, 3]) {
    const dot = document.createElement('div');
    dot.className = `mobile-loader-dot dot${number}`;
    dot.style.backgroundColor = preloaderColor;
    loader?.append(dot);
  }
}
