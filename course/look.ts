/** The colours and the type scale of the course. */
import type { FontFace } from '../tools/course/fonts.ts';
import type { TextStyle } from '../tools/course/textLayout.ts';

/**
 * The frame's day colours, the shapes and the type scale all draw on these, so changing one value
 * recolours slides and frame together. The night scheme and the captain's drawing have their own
 * values.
 */
export const colours = {
  paper: '#FBF8F3',
  linen: '#F3EDE3',
  sand: '#F0E9DD',
  line: '#DDD3C2',
  rope: '#857B69',
  ink: '#1D2B36',
  slate: '#5A6872',
  sea: '#14606B',
  deepSea: '#0D4650',
  mist: '#DCEAEA',
  foam: '#9FBFC2',
  dusk: '#F6E3CB',
  sun: '#E8833A',
  white: '#FFFFFF',
} as const;

// Publishing tools name a face so: the font, its part of the character set, eight digits.
export const fonts = {
  display: {
    family: 'FrauncesCharset1_5B0E93A4',
    file: '@fontsource/fraunces/files/fraunces-latin-500-normal.woff',
  },
  text: {
    family: 'FigtreeCharset1_7C21D8F0',
    file: '@fontsource/figtree/files/figtree-latin-400-normal.woff',
  },
  strong: {
    family: 'FigtreeSemiCharset1_E4A6170B',
    file: '@fontsource/figtree/files/figtree-latin-600-normal.woff',
  },
  hebrew: {
    family: 'OpenSansCharset2_91D3E04B',
    file: '@fontsource/open-sans/files/open-sans-hebrew-400-normal.woff',
  },
} satisfies Record<string, FontFace>;

/**
 * `lineHeight` is a factor of the size, not pixels: body text has lines of 21 * 1.45 = 30.45.
 * Styles that name no colour come out in ink.
 */
const style = (
  font: FontFace,
  size: number,
  lineHeight: number,
  colour: string = colours.ink,
): TextStyle => ({ font, size, lineHeight, colour });

/**
 * These objects are shared, so code that wants another colour spreads one into a new object. Sizes
 * also affect layout: a title line is 42 * 1.2 = 50.4 high, and `heading` puts the lead 58 pixels
 * below the title's top, which leaves room for one line only.
 */
export const type = {
  poster: style(fonts.display, 64, 1.1),
  title: style(fonts.display, 42, 1.2),
  heading: style(fonts.strong, 25, 1.35),
  lead: style(fonts.text, 24, 1.45, colours.slate),
  body: style(fonts.text, 21, 1.45, colours.slate),
  label: style(fonts.strong, 20, 1.3),
  small: style(fonts.text, 18, 1.35, colours.slate),
  number: style(fonts.display, 72, 1),
} as const;
