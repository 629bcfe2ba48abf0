/*
 * Holds sizes at scale 1 as a flat list of rules, built once when the module loads. The size
 * helper makes one rule of a selector, while mirrored makes two, the second for right-to-left
 * pages, which is why its results are spread. dynamicStyles.ts puts this list first in its table
 * and multiplies the values, the rem and vw ones included. Order matters between selectors of
 * equal weight: the min-width of 30 for the shrunken navigation must stay below the 40 it
 * replaces. Prefixed slider parts get a rule each, since a browser may drop a whole selector list
 * over one part it does not know.
 */
import { mirrored, type SizeRule, size } from './SizeRule.ts';

/**
 * Each condition wraps its own copy of the range input's rule, so a browser for which neither
 * holds keeps the height of 120. The copies must come after the plain rule: a condition adds no
 * weight to a selector, and of two equal ones the later wins.
 */
const OLD_BROWSERS = ['@media (-ms-high-contrast: none)', '@supports (-ms-ime-align: auto)'];
/**
 * An object, because a bare number cannot carry the flag that adds !important. It is still scaled,
 * and as bottom is not among the rounded properties, 23 at scale 0.5 becomes 11.5px. Both copies
 * may share it, since size spreads it into a new object.
 */
const important = { v: 23, u: 'px', i: true };

/** Elements of the page, captions, buttons and bars. */
export const controlSizes: SizeRule[] = [
  size('.offscreen', { 'max-width': 1000, top: 0, left: -9999 }),
  size('.accessibility, .slider.accessibility', { width: 1, height: 1 }),
  size('ul, ol', { margin: 0, padding: 0 }),
  size('.tabs-list', { margin: 0, padding: 0 }),
  size('.cs-button, .cs-panel', { 'border-width': 1 }),
  size('body', { 'font-size': { v: 1.3, u: 'rem' } }),
  size('input[type="text"], input[type="search"]', { height: 40, padding: 8, 'border-radius': 8 }),

  size('.caption', {
    width: { v: 60, u: 'vw' },
    left: { v: 50, u: 'vw' },
    'margin-bottom': 10,
  }),
  size('.caption-text', {
    'padding-top': 6,
    'padding-bottom': 6,
    'padding-left': 12,
    'padding-right': 12,
    'border-radius': 8,
  }),
  size('.caption--centered', { 'margin-bottom': 0 }),
  ...mirrored('.caption-controls', 'margin', [0, 4]),
  size('.caption-btn', { 'min-width': 40, padding: 0 }),
  size('.caption-btn .cs-icon', { width: 19, height: 16 }),

  size('.error-icon', { width: 24, height: 24, top: 16 }),

  size('.is-desktop .btn', {
    height: 30,
    'line-height': 28,
    'min-width': 30,
    'padding-top': 0,
    'padding-bottom': 0,
    'padding-left': 8,
    'padding-right': 8,
    'border-radius': 7,
  }),
  size('hr', { height: 1, margin: 0 }),
  size('.is-desktop .controls', { height: 64, 'margin-top': 8 }),
  size('.is-desktop .control-bar', { height: 40, 'border-radius': 8 }),
  size('.is-desktop .controls-group', { height: 40, margin: 0 }),
  ...mirrored('.is-desktop .control-actions', 'padding', [20, 0]),
  size('.is-desktop .relative-nav', { height: 40, 'column-gap': 12 }),
  size('.is-desktop .relative-nav .btn', { height: 40, 'min-width': 40, 'border-radius': 8 }),
  ...mirrored('.is-desktop .slide-control-button-previous', 'padding', [12, 12]),
  ...mirrored('.is-desktop .slide-control-button-next', 'padding', [18, 18]),
  size('.is-desktop .relative-nav-shrink .btn', {
    'min-width': 30,
    'padding-left': 8,
    'padding-right': 8,
  }),
  size('.is-desktop .btn-icon', { 'min-width': 16, height: 16, 'line-height': 16 }),
  size('.is-desktop .submit-all-button', { height: 40 }),
  ...mirrored('.is-desktop .submit-all-button .btn', 'padding', [18, 18]),

  size('.circle-progress', { top: 11.5 }),
  size('.circle-progress svg', { width: 38, height: 38 }),
  size('.slider-bar', { bottom: 48, width: 44, height: 136, 'border-radius': 12 }),
  size('.slider-bar input[type="range"]', { width: 44, height: 120, margin: 0 }),
  ...OLD_BROWSERS.map((media) =>
    size('.slider-bar input[type="range"]', { bottom: important, height: 22 }, media),
  ),
  ...['-webkit-slider-runnable-track', '-moz-range-track', '-ms-track'].map((track) =>
    size(`.slider-bar input::${track}`, { height: 4, 'border-radius': 2 }),
  ),
  ...['-webkit-slider-thumb', '-moz-range-thumb', '-ms-thumb'].map((thumb) =>
    size(`.slider-bar input::${thumb}`, { width: 14, height: 14, 'border-radius': 7 }),
  ),
  size('.is-desktop .progress-bar', {
    height: 40,
    'margin-left': 14,
    'margin-right': 14,
    'min-width': 58,
  }),
  size('.progress-bar-seek', { height: 4, 'border-radius': 3 }),
  size('.progress-bar-fill', { height: 4, 'border-radius': 3 }),
  size('.progress-bar input[type="range"]', { height: 40, left: -8, right: -8 }),
  size('.play-only', { width: 40, 'min-width': 40, 'margin-left': 0, 'margin-right': 0 }),
  size('.elapsed-and-total-time', {
    'font-size': 14,
    'line-height': 22,
    'margin-left': 12,
    'margin-right': 12,
  }),
];
