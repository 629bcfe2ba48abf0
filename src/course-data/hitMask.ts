/**
 * A hit mask tells pixel by pixel where a drawing takes pointer hits. It is written as runs: a
 * hexadecimal count and "X" for hits or "O" for none. A run of count n covers n + 1 pixels.
 */
import type { DrawingBox } from './slideObject.ts';

export interface HitMask {
  /** Red, green, blue and alpha of every pixel, row by row: opaque red takes hits. */
  pixels: Uint8ClampedArray<ArrayBuffer>;
  /** Where runs of hits begin and end. What they enclose bounds the drawing. */
  points: { x: number; y: number }[];
}

const RUN = /([0-9a-f]+)([XO])/gi;
const OPAQUE_RED = [255, 0, 0, 255];

export function decodeHitMask(mask: string, box: Omit<DrawingBox, 'strokewidth'>): HitMask {
  const { xPos, yPos, width, height } = box;
  const pixels = new Uint8ClampedArray(width * height * 4);
  const ends: number[] = [];
  let next = 0;
  let isHit = false;
  for (const [, count = '', letter] of mask.matchAll(RUN)) {
    const wasHit = isHit;
    isHit = letter?.toUpperCase() === 'X';
    if (isHit && !wasHit) ends.push(next);
    if (!isHit && wasHit) ends.push(next - 1);

    const end = next + Number.parseInt(count, 16) + 1;
    // What lies past the last pixel falls away.
    for (let pixel = next; isHit && pixel < Math.min(end, width * height); pixel++) {
      pixels.set(OPAQUE_RED, pixel * 4);
    }
    next = end;
  }
  if (isHit) ends.push(next - 1);
  return {
    pixels,
    points: ends.map((pixel) => ({
      x: (pixel % width) + xPos,
      y: Math.floor(pixel / width) + yPos,
    })),
  };
}
