export const varTypes = Object.freeze({ STRING: 'string', NUM: 'number', BOOL: 'boolean' });

/** The results of questions, quizzes and the course. */
export const statuses = Object.freeze({
  CORRECT: 'correct',
  INCORRECT: 'incorrect',
  INCOMPLETE: 'incomplete',
  COMPLETE: 'complete',
  NEUTRAL: 'neutral',
});

export const reviewResetTypes = { ALL: 'all', INCORRECTONLY: 'incorrectonly' };

/** How a pointer is held against an object: its drawn shape, its rectangle, its parts. */
export const SVG_HIT = 'svgHit';
export const RECT_HIT = 'rectHit';
export const GROUP_HIT = 'groupHit';
export const SLIDE_HIT = 'slideHit';

/** A fraction of the full volume. */
export const DEFAULT_VOLUME = 0.8;

/** Milliseconds until a slide that is loading shows it, on a desktop. */
export const DESKTOP_LOADER_DELAY = 200;
