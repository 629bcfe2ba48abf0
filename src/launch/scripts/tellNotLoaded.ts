import { page } from './page.ts';

/** The player, and the layer that brings the learner's record to the LMS. */
const NEEDED = /\/(app\.min|lms\/\w+)\.js/;

/** Milliseconds. */
const PATIENCE = 25_000;

// The words are the page's own: those of the course may be what is missing.
page.tellNotLoaded = (sentence = 'The course could not be loaded.') => {
  const place = document.querySelector('.not-loaded') as HTMLElement;
  place.innerHTML = `<p>${sentence}</p><button type="button">Try again</button>`;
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

// A request may never be answered. What is only slow still comes, and takes the place of the words. A
// frame that its LMS hides waits for nothing but to be shown.
setInterval(() => {
  const isAwaited = document.querySelector('#preso:empty ~ .not-loaded:empty');
  if (isAwaited && document.documentElement.clientWidth > 0) {
    page.tellNotLoaded('The course is taking a long time to load.');
  }
}, PATIENCE);
