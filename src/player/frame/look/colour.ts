/** Red, green and blue, each 0 to 255. */
export type Colour = readonly [red: number, green: number, blue: number];

/** The first colour of a computed style; nothing for one that can be seen through entirely. */
export function parseColour(style: string | undefined, behind?: Colour): Colour | undefined {
  const channels = /rgba?\(([^)]+)\)/
    .exec(style ?? '')?.[1]
    ?.split(/[\s,/]+/)
    .map(Number);
  if (!channels) return undefined;
  const [red = 0, green = 0, blue = 0, alpha = 1] = channels;
  if (alpha === 0) return undefined;
  const colour: Colour = [red, green, blue];
  return alpha < 1 && behind ? mix(behind, colour, alpha) : colour;
}

export const cssColour = (colour: Colour): string => `rgb(${colour.map(Math.round).join(' ')})`;

/** From the first colour towards the second, by a share of 0 to 1. */
export function mix(from: Colour, to: Colour, share: number): Colour {
  const at = (channel: 0 | 1 | 2) => from[channel] + (to[channel] - from[channel]) * share;
  return [at(0), at(1), at(2)];
}

/** From 1 for equal colours to 21 for black on white, by WCAG. */
export function contrast(one: Colour, other: Colour): number {
  const [light, dark] = [luminance(one), luminance(other)].sort((a, b) => b - a) as [
    number,
    number,
  ];
  return (light + 0.05) / (dark + 0.05);
}

function luminance(colour: Colour): number {
  const [red, green, blue] = colour.map((channel) => {
    const share = channel / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

const BLACK: Colour = [0, 0, 0];
const WHITE: Colour = [255, 255, 255];

/** The colour itself where it stands out enough; else the nearest one on its way to black or white. */
export function readable(colour: Colour, behind: Colour, ratio: number): Colour {
  const end = contrast(WHITE, behind) > contrast(BLACK, behind) ? WHITE : BLACK;
  for (let share = 0; share < 1; share += 0.04) {
    const tried = mix(colour, end, share);
    if (contrast(tried, behind) >= ratio) return tried;
  }
  return end;
}
