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
}

globalThis.paint = (svg, points, winScale) => {
  const { bb, sw, getCanvas } = fastVorlit(svg, { col: '#ff0000', winScale });
  const canvas = getCanvas();
  const isRed = ([x, y]: [number, number]) =>
    (contextOf(canvas).getImageData(x, y, 1, 1).data[3] ?? 0) > 128;
  const { width, height } = canvas;
  return { width, height, bounds: bb.getBounds(), stroke: sw, hits: points.map(isRed) };
};
