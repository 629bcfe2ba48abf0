/*
 * Builds the sizes at scale 1 for what stands around the slide, from the search field to the
 * notes. Rules for nested menu entries are computed level by level and spread in after the general
 * outline rules; the others are written out by hand. Pairs from mirrored swap their two sides for
 * right-to-left pages, so the search field's 36 and 12 change places; where the second number is
 * missing, the other side is left alone. dynamicStyles.ts scales this list and writes it after the
 * controls and windows but before the top bar, so a later rule of equal weight there wins.
 */
import { mirrored, type SizeRule, size } from './SizeRule.ts';

/**
 * The numbers 1 to 10, one for each depth that gets its own inset. A link nested deeper still
 * matches the rules of level 10, as the selectors only ask for enough li ancestors, and so it
 * moves in no further.
 */
const LEVELS = Array.from({ length: 10 }, (_, index) => index + 1);
/** Pixels by which each level of the menu moves in. */
const STEP = 13;

/**
 * Level 3 gives ".is-desktop .outline-list li li li a". A link at that depth matches the rules of
 * levels 1 and 2 as well, but each further li adds weight to the selector, so the rule of its own
 * level wins.
 */
const linkAt = (level: number): string => `.is-desktop .outline-list${' li'.repeat(level)} a`;
/**
 * A class outweighs any number of li elements, so a rule with this prefix beats the left-to-right
 * rules of even the deepest level.
 */
const RTL = '.text-direction-rtl';

/** The menu's entries and the arrows that unfold them. */
const levels: SizeRule[] = [
  size(linkAt(1), { padding: 0, 'margin-bottom': 1 }),
  ...LEVELS.flatMap((level) => {
    // For level 1 this equals the selector of the rule above. That one has to come first, or its
    // padding of 0 would wipe out the inset of 20 set here.
    const link = linkAt(level);
    // Level 1 does not move in, level 3 gets 13 × 2 = 26 and level 10 gets 117.
    const inset = STEP * (level - 1);
    // At level 3 the text begins at 20 + 26 = 46 and the arrow at 2 + 26 = 28, before scaling. The
    // right-to-left rule has to clear the left padding, because the first rule matches on those
    // pages too.
    return [
      size(link, { 'padding-left': 20 + inset }),
      size(`${link} .icon-carrot`, { left: 2 + inset }),
      size(`${RTL} ${link}`, { 'padding-left': 0, 'padding-right': 20 + inset }),
      size(`${RTL} ${link} .icon-carrot`, { right: 8 + inset }),
    ];
  }),
];

/** Search, timer, the areas of the page, logo and presenter, menu, glossary and notes. */
export const sidebarSizes: SizeRule[] = [
  size('.search-header', {
    'min-height': 40,
    'margin-top': 0,
    'padding-left': 12,
    'padding-right': 12,
    'border-radius': 8,
    'font-size': 15,
  }),
  size('.search-input-element', {
    height: 40,
    'padding-top': 0,
    'padding-bottom': 0,
    'font-size': 15,
  }),
  ...mirrored('.search-input-element', 'padding', [36, 12]),
  ...mirrored('.search-input .search-icon', '', [8]),
  size('.search-icon', { width: 22, height: 22 }),
  ...mirrored('.search-clear', '', [240]),
  size('.search-clear', { width: 40, height: 40, top: 0 }),
  size('.search-filter', { height: 40, 'padding-left': 12, 'padding-right': 12, 'font-size': 14 }),
  size('.search-options', {
    'padding-top': 8,
    'padding-bottom': 8,
    'padding-left': 12,
    'padding-right': 12,
    'font-size': 14,
    'line-height': 22,
    'border-radius': 8,
  }),
  size('.search-options input', { width: 16, height: 16, margin: 4 }),
  size('.search-results', {
    'margin-top': 8,
    'padding-left': 12,
    'padding-right': 12,
    'font-size': 15,
    'line-height': 22,
    'min-height': 40,
    'max-height': 440,
  }),

  size('.timer', { height: 22, 'column-gap': 8 }),
  size('.timer-text', { 'font-size': 14, 'line-height': 22 }),
  size('.timer-wheel', { width: 18, height: 18 }),
  size('.timer-wheel svg', { 'min-width': 18, 'min-height': 18 }),

  size('.presentation-wrapper', { padding: 0 }),
  size('.area-secondary', { width: 240 }),
  size('.is-desktop .area-primary', { 'min-width': 320 }),
  size('.is-desktop #main-window', { 'margin-left': 24, 'margin-right': 24, 'margin-top': 4 }),
  size('.main-window-slide-container', { 'min-height': 58 }),
  size('.sidebar-overlay', { top: 0 }),
  size('.mobile-play-button', { width: 58, height: 58 }),
  size('.floating-sidebar .area-secondary', { 'max-width': 400 }),

  size('.logo', { 'padding-top': 12, 'padding-left': 24, 'padding-right': 24 }),
  size('.logo img', {
    'max-width': 200,
    'max-height': 120,
    'margin-bottom': 0,
    'border-radius': 8,
  }),
  size('.presenter', {
    'padding-top': 16,
    'padding-bottom': 16,
    'padding-left': 24,
    'padding-right': 24,
    'min-height': 64,
  }),
  size('.presenter-photo', { width: 64, height: 64, 'border-radius': 12 }),
  ...mirrored('.presenter-photo', 'margin', [0, 16]),
  size('.presenter-text', { 'min-height': 64, 'line-height': 20, 'font-size': 14 }),
  size('.presenter-name', { 'font-size': 15, 'line-height': 20, margin: 0 }),
  size('.presenter-title', { 'font-size': 14, 'line-height': 20, margin: 0 }),
  size('.presenter-links', { 'font-size': 14, 'line-height': 20, margin: 0, 'column-gap': 12 }),
  ...mirrored('.presenter-links a', 'margin', [0, 12]),
  size('.presenter-email', { 'min-width': 50, 'min-height': 50, 'border-radius': 25 }),
  size('.presenter-video', { width: 240, height: 180, 'border-radius': 12, 'margin-bottom': 12 }),
  size('.presenter-video video', { 'border-radius': 12, 'max-width': 240, 'max-height': 180 }),

  size('.outline', { 'padding-top': 8, 'padding-bottom': 24, 'font-size': 15, 'line-height': 22 }),
  size('.outline-list', { margin: 0, 'padding-left': 12, 'padding-right': 12 }),
  size('.icon-carrot', { width: 30, height: 30, top: 5 }),
  ...levels,
  size('.is-desktop .outline-list li', { 'border-radius': 8 }),
  size('.outline-footer', { height: 56, 'padding-left': 12, 'padding-right': 12 }),
  size('.outline-footer button', { height: 40, 'border-radius': 8 }),
  size('.outline-status', { width: 16, height: 16 }),
  ...mirrored('.outline-status', 'margin', [8, 12]),
  size('.outline-status svg', { 'min-width': 16, 'min-height': 16 }),

  size('.glossary', { 'padding-left': 12, 'padding-right': 12 }),
  size('.glossary-term', { 'min-height': 40, 'line-height': 24, 'border-radius': 8 }),
  ...mirrored('.glossary-term', 'padding', [12]),
  size('.glossary-definition', { 'margin-top': 4, 'margin-bottom': 12, 'line-height': 24 }),
  ...mirrored('.glossary-definition', 'padding', [24]),
  size('.notes', { 'padding-left': 12, 'padding-right': 12, 'line-height': 24 }),
  size('.notes h2', { 'font-size': 15, 'line-height': 24 }),
  size('.notes p', { 'margin-bottom': 12, 'max-width': 480 }),
  size('.resources', { 'padding-left': 12, 'padding-right': 12 }),
];
