import { buildImage } from '../../src/player/stage/geometry/bitmaskHelper.ts';
import { contextOf } from '../../src/player/stage/geometry/surface.ts';
import { fastVorlit } from '../../src/player/stage/geometry/vorlit/fastVorlit.ts';

export interface Painted {
  width: number;
  height: number;
  bounds: number[];
  stroke: number;
  /** Whether each of the given points is painted. */
  hits: boolean[];
}

declare global {
  /** Paints a drawing as the player does to find out what it covers. */
  function paint(svg: string, points: [x: number, y: number][], winScale?: number): Painted;
  /** Tells which pixels of a hit mask that is so wide are painted. */
  function paintMask(mask: string, width: number, height: number): boolean[];
}

globalThis.paint = (svg, points, winScale) => {
  const { bb, sw, getCanvas } = fastVorlit(svg, { col: '#ff0000', winScale });
  const canvas = getCanvas();
  const isRed = ([x, y]: [number, number]) =>
    (contextOf(canvas).getImageData(x, y, 1, 1).data[3] ?? 0) > 128;
  const { width, height } = canvas;
  return { width, height, bounds: bb.getBounds(), stroke: sw, hits: points.map(isRed) };
};

globalThis.paintMask = (mask, width, height) => {
  const { canvas } = buildImage(mask, { xPos: 5, yPos: 5, width, height });
  if (!width || !height) return [];
  const { data } = contextOf(canvas).getImageData(0, 0, width, height);
  return Array.from({ length: width * height }, (_, pixel) => data[pixel * 4] === 255);
};
