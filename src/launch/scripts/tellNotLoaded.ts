import { page } from './page.ts';

/** The player, and the layer that brings the learner's record to the LMS. */
const NEEDED = /\/(app\.min|lms\/\w+)\.js/;

// The words are the page's own: those of the course may be what is missing.
page.tellNotLoaded = () => {
  const place = document.querySelector('.not-loaded') as HTMLElement;
  place.innerHTML =
    '<p>The course could not be loaded.</p><button type="button">Try again</button>';
  // The whole page: where the learner's sign-in has run out, it leads to another one.
  place.querySelector('button')?.addEventListener('click', () => location.reload());
};

// A file is missing, is cut off, or is a sign-in page; or the player fails at what it finds here.
addEventListener(
  'error',
  (event) => {
    const source = event.filename ?? (event.target as HTMLScriptElement).src;
    if (NEEDED.test(source)) page.tellNotLoaded();
  },
  true,
);
