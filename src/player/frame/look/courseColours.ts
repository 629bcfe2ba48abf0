import { type Colour, cssColour, parseColour, readable } from './colour.ts';
import { type GivenColours, type Palette, paletteOf } from './palette.ts';

const WHITE: Colour = [255, 255, 255];
/** White words stand on the start screen, also where its ground is a little lighter. */
const START_CONTRAST = 6;

/**
 * The colours that a course brings for the frame stand in its own style sheet, one class for each
 * group of them. They are read off elements with these classes and handed to the player's sheets
 * as custom properties, so that any course's colours fit the frame's one look.
 */
export function applyCourseColours(scheme = ''): void {
  // The player's own sheet falls back on the accent where the course's has no brand colour.
  document.documentElement.style.removeProperty('--accent');
  const sample = document.createElement('div');
  sample.className = `cs-base cs-custom-theme cs-${scheme}`;
  sample.hidden = true;
  document.body.append(sample);
  const groups = readGroups(sample);
  sample.remove();
  for (const [part, given] of Object.entries(groups)) writePalette(part, paletteOf(given));
  const ground = readable(paletteOf(groups['']).accent, WHITE, START_CONTRAST);
  document.documentElement.style.setProperty('--start-ground', cssColour(ground));
}

/** By the part of the frame; the first is that of the bars. */
function readGroups(sample: HTMLElement): Record<'' | 'panel-' | 'popup-', GivenColours> {
  const styleOf = (classes: string): CSSStyleDeclaration => {
    const element = document.createElement('i');
    element.className = classes;
    sample.append(element);
    return getComputedStyle(element);
  };
  const page = fillOf(getComputedStyle(document.body));
  const surface = fillOf(getComputedStyle(sample), page) ?? page;
  const selected = styleOf('cs-listitem cs-selected');
  const accent = fillOf(styleOf('cs-brandhighlight-bg'), surface) ?? fillOf(selected, surface);
  const shared: GivenColours = {
    surface,
    raised: fillOf(styleOf('cs-button hover'), surface),
    line: lineOf(styleOf('cs-button'), surface),
    accent,
    onAccent: parseColour(selected.color),
    control: fillOf(styleOf('cs-seekbar-inner'), surface),
  };
  const menu = styleOf('cs-menu cs-panel');
  const popup = styleOf('cs-infopanelpopup');
  return {
    '': {
      ...shared,
      text: parseColour(styleOf('cs-button').color),
      muted: parseColour(styleOf('cs-tabs').color),
    },
    'panel-': {
      ...shared,
      surface: fillOf(menu, surface) ?? surface,
      raised: fillOf(styleOf('cs-listitem hover'), surface),
      text: parseColour(styleOf('cs-listitem').color),
      muted: parseColour(styleOf('cs-listitem cs-viewed').color),
    },
    'popup-': {
      ...shared,
      surface: fillOf(popup, surface) ?? surface,
      text: parseColour(popup.color),
      muted: undefined,
      raised: undefined,
    },
  };
}

/** Of a gradient, its first colour. */
const fillOf = (style: CSSStyleDeclaration, behind?: Colour): Colour | undefined =>
  parseColour(style.backgroundColor, behind) ?? parseColour(style.backgroundImage, behind);

/** Where the sheet says nothing, browsers give the border the colour of the text. */
const lineOf = (style: CSSStyleDeclaration, behind?: Colour): Colour | undefined =>
  style.borderTopColor === style.color ? undefined : parseColour(style.borderTopColor, behind);

function writePalette(part: string, palette: Palette): void {
  const { style } = document.documentElement;
  for (const [name, colour] of Object.entries(palette)) {
    const property = name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
    style.setProperty(`--${part}${property}`, cssColour(colour));
  }
}
