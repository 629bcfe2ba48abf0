import { arcCurves } from './pathArcs.ts';

/** A stretch of an outline, in absolute coordinates. Arcs have become quadratic curves. */
export type Segment =
  | { type: 'M' | 'L' | 'Z'; x: number; y: number }
  | { type: 'Q'; x1: number; y1: number; x: number; y: number }
  | { type: 'C'; x1: number; y1: number; x2: number; y2: number; x: number; y: number };

/** How many numbers each command takes at a time. */
const COUNTS: Record<string, number> = {
  M: 2,
  L: 2,
  H: 1,
  V: 1,
  Z: 0,
  C: 6,
  S: 4,
  Q: 4,
  T: 2,
  A: 7,
};

const NUMBER = /[\s,]*([+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?)/iy;
/** May stand right before the next number: "a5 5 0 0110 0". */
const FLAG = /[\s,]*([01])/y;
const COMMAND = /[\s,]*([a-z])/iy;
const END = /[\s,]*($)/y;

/**
 * Reads the text of a path, as far as it makes sense: browsers draw a damaged path up to its fault
 * too. `isWhole` tells whether that was the end.
 */
export function readPath(text: string): { segments: Segment[]; isWhole: boolean } {
  const segments: Segment[] = [];
  const pen = new Pen(segments);
  let place = 0;
  const read = (pattern: RegExp): string | undefined => {
    pattern.lastIndex = place;
    const found = pattern.exec(text)?.[1];
    if (found !== undefined) place = pattern.lastIndex;
    return found;
  };

  while (read(END) === undefined) {
    const letter = read(COMMAND) ?? '';
    const command = letter.toUpperCase();
    const count = COUNTS[command];
    const isStart = segments.length === 0;
    if (count === undefined || (isStart && command !== 'M')) return { segments, isWhole: false };
    if (count === 0) {
      pen.draw('Z', [], false);
      continue;
    }
    let values = readValues(command, count, read);
    if (!values) return { segments, isWhole: false };
    for (let next = command; values; values = readValues(command, count, read)) {
      if (values.length < count) return { segments, isWhole: false };
      pen.draw(next, values, letter !== command);
      // Further points after a move are lines.
      if (next === 'M') next = 'L';
    }
  }
  return { segments, isWhole: true };
}

/** The numbers of one command: fewer where the text breaks off, none where it goes on with another. */
function readValues(
  command: string,
  count: number,
  read: (pattern: RegExp) => string | undefined,
): number[] | undefined {
  const values: number[] = [];
  while (values.length < count) {
    const isFlag = command === 'A' && (values.length === 3 || values.length === 4);
    const found = read(isFlag ? FLAG : NUMBER);
    if (found === undefined) break;
    values.push(Number(found));
  }
  return values.length > 0 ? values : undefined;
}

class Pen {
  private x = 0;
  private y = 0;
  private startX = 0;
  private startY = 0;

  constructor(private readonly segments: Segment[]) {}

  draw(command: string, values: number[], isRelative: boolean): void {
    for (const segment of this.read(command, values, isRelative)) {
      this.segments.push(segment);
      const { x, y } = segment;
      if (command === 'M') Object.assign(this, { startX: x, startY: y });
      Object.assign(this, { x, y });
    }
  }

  private read(command: string, values: number[], isRelative: boolean): Segment[] {
    const [offX, offY] = isRelative ? [this.x, this.y] : [0, 0];
    const at = (index: number) => (values[index] ?? 0) + (index % 2 ? offY : offX);
    switch (command) {
      case 'M':
      case 'L':
        return [{ type: command, x: at(0), y: at(1) }];
      case 'H':
        return [{ type: 'L', x: at(0), y: this.y }];
      case 'V':
        return [{ type: 'L', x: this.x, y: (values[0] ?? 0) + offY }];
      case 'C':
        return [{ type: 'C', x1: at(0), y1: at(1), x2: at(2), y2: at(3), x: at(4), y: at(5) }];
      case 'S': {
        const [x1, y1] = this.reflected('C');
        return [{ type: 'C', x1, y1, x2: at(0), y2: at(1), x: at(2), y: at(3) }];
      }
      case 'Q':
        return [{ type: 'Q', x1: at(0), y1: at(1), x: at(2), y: at(3) }];
      case 'T': {
        const [x1, y1] = this.reflected('Q');
        return [{ type: 'Q', x1, y1, x: at(0), y: at(1) }];
      }
      case 'A': {
        const [rx = 0, ry = 0, turn = 0, isLarge, isClockwise, x = 0, y = 0] = values;
        const flags = { isLarge: isLarge === 1, isClockwise: isClockwise === 1 };
        const to = { x: x + offX, y: y + offY };
        return arcCurves({ x: this.x, y: this.y }, to, { rx, ry, turn, ...flags });
      }
      default:
        return [{ type: 'Z', x: this.startX, y: this.startY }];
    }
  }

  /** A smooth curve goes on as the last one of its kind has ended. */
  private reflected(type: 'C' | 'Q'): [number, number] {
    const last = this.segments.at(-1);
    if (last?.type !== type) return [this.x, this.y];
    const [x, y] = last.type === 'C' ? [last.x2, last.y2] : [last.x1, last.y1];
    return [2 * this.x - x, 2 * this.y - y];
  }
}
