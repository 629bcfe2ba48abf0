/*
 * Works out distances, angles, rotation and hits in plane coordinates. Angles come in as degrees,
 * and `rotatePoint` converts them through `degToRad` before it uses sine and cosine.
 */
import { math } from '../constants.ts';

export interface Point {
  x: number;
  y: number;
}

export const hypot = (a: number, b: number): number => Math.sqrt(a * a + b * b);

export const dist = (x1: number, y1: number, x2: number, y2: number): number =>
  hypot(x2 - x1, y2 - y1);

export const degToRad = (degrees: number): number => degrees * math.TO_RADIANS;
export const radToDeg = (radians: number): number => radians * math.TO_DEGREES;

/** Turns a point about (cx, cy), clockwise on the screen. */
export function rotatePoint(x: number, y: number, cx: number, cy: number, degrees: number): Point {
  const angle = degToRad(degrees);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  return {
    x: cx + cos * (x - cx) - sin * (y - cy),
    y: cy + sin * (x - cx) + cos * (y - cy),
  };
}

/**
 * The first corner of a rectangle holds the smaller x and y, the second the larger. With corners
 * swapped no point would be inside.
 */
type Corner = readonly [x: number, y: number];

/** Edges count as inside. */
export const pointInRect = (
  x: number,
  y: number,
  [[x1, y1], [x2, y2]]: readonly [Corner, Corner],
): boolean => x1 <= x && x <= x2 && y1 <= y && y <= y2;
