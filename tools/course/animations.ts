/** Movements in the words of a course author: what an object, a layer or a slide does in a while. */
import type {
  ActionRecord,
  AnimationRecord,
  EasingDirection,
  EasingFamily,
  MaskType,
  PositionSegment,
  SkewAttribute,
  Tween,
  TweenPoint,
} from '../../src/course-data/index.ts';

interface Pace {
  easing?: EasingFamily;
  easingdir?: EasingDirection;
}

/** Without a length: that is the animation's. */
type Untimed<Attribute> = Attribute extends { easing: unknown }
  ? Omit<Attribute, 'duration' | keyof Pace> & Pace
  : never;

/** What changes, each in its own way: see the functions below. */
type Changes = {
  [Name in Exclude<keyof Tween, 'kind' | 'time' | 'duration' | 'colors'>]?: Untimed<
    NonNullable<Tween[Name]>
  >;
};

/** Slows down towards its end, unless a change says otherwise. */
export function animation(
  id: string,
  duration: number,
  changes: Changes,
  more: Partial<AnimationRecord> = {},
): AnimationRecord {
  const pace = { duration, easing: 'cubic', easingdir: 'easeout' };
  const timed = Object.entries(changes).map(([name, change]) => [name, { ...pace, ...change }]);
  const tween: Tween = { kind: 'tween', time: 0, duration, ...Object.fromEntries(timed) };
  return { kind: 'animation', id, duration, tweens: [tween], ...more };
}

/** Without slowing down. */
export const evenly = { easing: 'linear', easingdir: 'none' } as const;

/** Percent of opacity, or degrees of a rotation. */
export const fromTo = (start: number, end: number) => ({ path: [{ start, end }] });

/** Percent. */
export const grow = (from: number, to: number) => ({
  path: [{ startx: from, starty: from, endx: to, endy: to }],
});

/** Degrees, about a corner. */
export const lean = (
  from: number,
  to: number,
  corner: SkewAttribute['corner'],
): Untimed<SkewAttribute> => ({
  corner,
  useglobalaxes: true,
  path: [
    {
      startx: from,
      starty: 0,
      endx: to,
      endy: 0,
      startstretchx: 100,
      startstretchy: 100,
      endstretchx: 100,
      endstretchy: 100,
    },
  ],
});

/** To where the object is, from so many pixels away. */
export const comeFrom = (dx: number, dy: number) => ({
  path: [{ anchora: besideObject(dx, dy), anchorb: besideObject(0, 0) }],
});

export const goAway = (dx: number, dy: number) => ({
  path: [{ anchora: besideObject(0, 0), anchorb: besideObject(dx, dy) }],
});

const besideObject = (dx: number, dy: number): TweenPoint => ({
  x: '$RawXPos',
  dx,
  y: '$RawYPos',
  dy,
});

/** Through points of the slide, along curves with two control points each. */
export const along = (...points: [x: number, y: number][]) => {
  const path: PositionSegment[] = [];
  for (let start = 0; start + 3 < points.length; start += 3) {
    const [a, b, c, d] = points.slice(start, start + 4).map(([x, y]) => ({ x, y }));
    path.push({
      type: 'cubic',
      anchora: a,
      controla: b,
      controlb: c,
      anchorb: d,
    } as PositionSegment);
  }
  return { path };
};

/** Reveals the object, or hides it when it is an exit. */
export const mask = (
  type: MaskType,
  direction = '',
  isExit = false,
): Untimed<Tween['mask'] & object> => ({
  type,
  settings: [
    { name: 'direction', value: direction },
    { name: 'spokes', value: 4 },
  ],
  ...(isExit && { effecttype: 'exit' }),
});

/** Shows or hides the object with one of its animations. */
export const animated = (action: ActionRecord, animationId: string): ActionRecord =>
  ({ ...action, transition: 'custom', animationId, reverse: false }) as ActionRecord;

export const play = (object: string, id: string, isReverse = false): ActionRecord => ({
  kind: 'exe_animation',
  id,
  reverse: { type: 'boolean', value: isReverse },
  objRef: { type: 'string', value: `@${object}` },
});

interface Region {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The slide shows one of its parts as large as it can, and then another one. */
export const zoom = (from: Region, to: Region, duration: number): ActionRecord => ({
  kind: 'zoompan',
  duration,
  xPos: to.x,
  yPos: to.y,
  width: to.width,
  height: to.height,
  lastx: from.x,
  lasty: from.y,
  lastwidth: from.width,
  staticimageassetid: -1,
});
