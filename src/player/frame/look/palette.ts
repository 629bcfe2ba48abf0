import { type Colour, contrast, mix, readable } from './colour.ts';

/** The colours of one part of the frame. Every pair that belongs together can be told apart. */
export interface Palette {
  surface: Colour;
  /** What stands out from the surface: a hovered button, an input. */
  raised: Colour;
  /** Around things, for the eye only. */
  line: Colour;
  text: Colour;
  muted: Colour;
  /** "Here", or "press me". */
  accent: Colour;
  onAccent: Colour;
  /** The accent as the colour of a text. */
  link: Colour;
  /** What must be seen to be used but is no text: the track of a slider. */
  control: Colour;
}

/** What a course's sheet says; any of it may be missing. */
export type GivenColours = Partial<Omit<Palette, 'link'>>;

/** By WCAG 2.2 AA. */
const TEXT_CONTRAST = 4.5;
const CONTROL_CONTRAST = 3;
/** Below this, a raised part melts into its surface; above, no text could be read on both. */
const VISIBLE_CONTRAST = 1.04;
const LOUD_CONTRAST = 1.5;

const PAPER: Colour = [255, 255, 255];
const INK: Colour = [29, 34, 40];
const BLUE: Colour = [37, 99, 201];

/** Completes the colours that an author has chosen, and mends those that could not be read. */
export function paletteOf(given: GivenColours): Palette {
  const surface = given.surface ?? PAPER;
  const ink = contrast(PAPER, surface) > contrast(INK, surface) ? PAPER : INK;
  const isDark = ink === PAPER;
  const raised = isRaised(given.raised, surface)
    ? given.raised
    : mix(surface, isDark || !isRaised(PAPER, surface) ? ink : PAPER, 0.06);
  const onBoth = (colour: Colour, ratio: number) =>
    readable(readable(colour, surface, ratio), raised, ratio);

  const text = onBoth(given.text ?? ink, TEXT_CONTRAST);
  const accent = readable(given.accent ?? BLUE, surface, CONTROL_CONTRAST);
  return {
    surface,
    raised,
    line: given.line ?? mix(surface, text, 0.16),
    text,
    muted: onBoth(given.muted ?? mix(text, surface, 0.3), TEXT_CONTRAST),
    accent,
    onAccent: readable(given.onAccent ?? PAPER, accent, TEXT_CONTRAST),
    link: onBoth(accent, TEXT_CONTRAST),
    control: onBoth(given.control ?? mix(text, surface, 0.5), CONTROL_CONTRAST),
  };
}

function isRaised(colour: Colour | undefined, surface: Colour): colour is Colour {
  const difference = colour ? contrast(colour, surface) : 1;
  return difference > VISIBLE_CONTRAST && difference < LOUD_CONTRAST;
}
