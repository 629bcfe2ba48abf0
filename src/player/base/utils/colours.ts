// Course data write a colour as `0x` and six hexadecimal digits, and opacity as 0 to 100.

export const hexify = (colour: string): string => `#${colour.replace(/0x|#/, '')}`;

export const opacify = (alpha: number): number => alpha / 100;

/** With an alpha, which goes from 0 to 1 here, the colour is see-through. */
export function rgbify(colour: string, alpha?: number | null): string {
  const digits = hexify(colour);
  const channels = [1, 3, 5].map((place) => Number.parseInt(digits.slice(place, place + 2), 16));
  return alpha == null ? `rgb(${channels})` : `rgba(${channels},${alpha})`;
}

export const toRgba = (colour: string, alpha: number): string => rgbify(colour, opacify(alpha));
