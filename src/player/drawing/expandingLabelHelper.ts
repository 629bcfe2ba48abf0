import { clamp, type Point } from '../base/utils.ts';

/** Where the box of a callout lies, seen from its arrow's tip; empty when the tip is inside. */
export type CalloutDirection = '' | Side | `${Side}-${Side}`;
type Side = 'top' | 'bottom' | 'left' | 'right';

export interface Callout {
  /** Of the box. */
  width: number;
  height: number;
  /** How far below the top of the drawing the box begins. */
  top: number;
  /** Of the box's corners. */
  radius: number;
  dir: CalloutDirection;
  /** The tip, from the corner of the drawing. */
  arrowX: number;
  arrowY: number;
  arrowLength: number;
}

/** How far the tip lies outside the box. */
export function calcArrowLength(width: number, height: number, x: number, y: number): number {
  if (y < 0) return -y;
  if (y > height) return y - height;
  if (x < 0) return -x;
  return x > width ? x - width : 0;
}

/** How far the drawing moves so that a tip to the left of the box or above it lies inside. */
export const calcTranslate = (x: number, y: number): Point & { offX: number; offY: number } => ({
  x: Math.max(-x, 0),
  y: Math.max(-y, 0),
  offX: Math.min(x, 0),
  offY: Math.min(y, 0),
});

/** The word for the way that lies further outside comes first. */
export function calloutDirection(
  { width, height }: { width: number; height: number },
  x: number,
  y: number,
): CalloutDirection {
  const vertical = y <= 0 ? 'bottom' : y >= height && 'top';
  const horizontal = x <= 0 ? 'right' : x >= width && 'left';
  const words = x < 0 || x > width ? [horizontal, vertical] : [vertical, horizontal];
  return words.filter(Boolean).join('-') as CalloutDirection;
}

type Command = [letter: 'M' | 'L' | 'Q', ...coordinates: number[]];

/**
 * The outline of a box with an arrow, as the text of a path: it runs from the right edge over the
 * top, the left edge and the bottom, and each direction has its own way along some of these.
 */
export function labelPath(callout: Callout): string {
  const { dir, width: w, radius: r, arrowLength, arrowX: x, top } = callout;
  const isBeside = dir === 'left' || dir === 'right';
  const h = isBeside ? callout.height - 1 : callout.height;
  const y = callout.arrowY - top;
  const half = arrowLength / 2;
  // The corners beside the arrow make room for it.
  const c = Math.max(0, Math.min(r, y - half));
  // The arrow's base stays on its edge, however long the arrow is.
  const onRow = (at: number) => clamp(r, w - r, at);
  const onColumn = (at: number) => clamp(c, h - c, at);
  const across = Math.min(arrowLength, w - r);
  const down = Math.min(arrowLength, h - r);

  const plain: Command[] = [
    ['M', w, r],
    ['Q', w, 0, w - r, 0],
    ['L', r, 0],
    ['Q', 0, 0, 0, r],
    ['L', 0, h - r],
    ['Q', 0, h, r, h],
    ['L', w - r, h],
    ['Q', w, h, w, h - r],
  ];
  /** By the place in the plain outline. */
  const changes: Partial<Record<CalloutDirection, Record<number, Command>>> = {
    bottom: { 2: ['L', onRow(x + half), 0, x, y, onRow(x - half), 0, r, 0] },
    top: { 6: ['L', onRow(x - half), h, x, y, onRow(x + half), h, w - r, h] },
    right: {
      2: ['L', c, 0],
      3: ['Q', 0, 0, 0, c],
      4: ['L', 0, onColumn(y - half), x, y, 0, onColumn(y + half), 0, h - c],
      5: ['Q', 0, h, c, h],
    },
    left: {
      0: ['M', w, c],
      1: ['Q', w, 0, w - c, 0],
      6: ['L', w - c, h],
      7: ['Q', w, h, w, h - c],
      8: ['L', w, onColumn(y + half), x, y, w, onColumn(y - half)],
    },
    'bottom-left': { 1: ['L', w, 0, w, y, w - across, 0] },
    'bottom-right': { 2: ['L', across, 0], 3: ['L', across, 0, 0, y] },
    'left-bottom': { 0: ['M', w, down], 1: ['L', x, 0] },
    'right-bottom': { 3: ['L', x, 0, 0, down] },
    'right-top': { 4: ['L', 0, h - down], 5: ['L', x, h] },
    'top-right': { 5: ['L', 0, y, across, h] },
    'top-left': { 6: ['L', w - across, h], 7: ['L', w - across, h, x, y] },
    'left-top': { 7: ['L', x, h, w, h - down] },
  };
  const commands = Object.assign([...plain], changes[dir]);
  return `${commands.map((command) => write(command, top)).join(' ')} Z`;
}

const write = ([letter, ...coordinates]: Command, top: number): string =>
  letter + coordinates.map((value, index) => value + (index % 2 ? top : 0)).join(' ');
