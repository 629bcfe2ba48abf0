/*
 * Turns the stretches of a line into the bars painted behind, under and through them. `decorate`
 * runs `barsOf` once for each kind of bar, with a function that tells how a stretch is painted or
 * that it is not. The stretches must come in the order in which they are seen, with their places
 * already set, since a bar grows only from one neighbour to the next.
 */
import { shallowEqual } from '../../base/utils.ts';
import type { Look } from './look.ts';

/** Letters of one look, in their place on the line. All measures are pixels. */
export interface Decorated {
  look: Look;
  /** Line breaks are not decorated. */
  isNewLine: boolean;
  x: number;
  y: number;
  width: number;
}

export interface LineMetrics {
  ascent: number;
  descent: number;
  /**
   * It is subtracted from the baseline, so a negative value puts the line below: -1 gives y = 1.
   */
  underlinePosition: number;
  underlineThickness: number;
}

interface Bar {
  x1: number;
  x2: number;
  y: number;
}

export interface Background extends Bar {
  height: number;
  fill: string;
}

export interface LinkBackground extends Bar {
  height: number;
  linkId: string;
}

export interface Stroke extends Bar {
  stroke: string;
  strokeWidth: number;
}

export interface Decorations {
  backgrounds: Background[];
  linkBackgrounds: LinkBackground[];
  underlines: Stroke[];
  strikethroughs: Stroke[];
}

/** Neighbours that are painted alike share one bar. */
export function decorate(seen: readonly Decorated[], line: LineMetrics): Decorations {
  const { ascent, descent, underlinePosition, underlineThickness } = line;
  // Taken from the line and not from the stretch, so raised or smaller letters do not break a
  // background.
  const back = { y: -ascent, height: ascent + descent };
  return {
    backgrounds: barsOf(seen, ({ look: { spanStyle } }) =>
      spanStyle.backgroundColor ? { ...back, fill: spanStyle.backgroundColor } : undefined,
    ),
    linkBackgrounds: barsOf(seen, ({ look: { spanStyle } }) =>
      spanStyle.linkId ? { ...back, linkId: spanStyle.linkId } : undefined,
    ),
    underlines: barsOf(seen, ({ y, look: { spanStyle, fill: stroke } }) =>
      spanStyle.fontIsUnderline
        ? { y: y - underlinePosition, stroke, strokeWidth: underlineThickness }
        : undefined,
    ),
    strikethroughs: barsOf(seen, ({ y, look: { spanStyle, fill: stroke } }) =>
      spanStyle.fontIsStrikeout
        ? {
            y: y - (spanStyle.xHeight ?? 0) / 2,
            stroke,
            strokeWidth: spanStyle.underlineThickness ?? 1,
          }
        : undefined,
    ),
  };
}

function barsOf<B extends { y: number }>(
  seen: readonly Decorated[],
  paint: (stretch: Decorated) => B | undefined,
): (B & Bar)[] {
  const bars: (B & Bar)[] = [];
  let open: (B & Bar) | undefined;
  for (const stretch of seen) {
    // A line break has no paint, so it also ends the bar before it.
    const look = stretch.isNewLine ? undefined : paint(stretch);
    const [x1, x2] = [stretch.x, stretch.x + stretch.width];
    // The edges come from the open bar on both sides, so only the paint is compared.
    if (look && open && shallowEqual({ ...open, ...look }, open)) {
      // The bar is in the list already and grows there.
      open.x2 = x2;
    } else {
      // Without paint nothing stays open, so a later stretch of the same paint starts a new bar.
      open = look && { ...look, x1, x2 };
      if (open) bars.push(open);
    }
  }
  return bars;
}
