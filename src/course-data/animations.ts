/**
 * A coordinate or an offset: a number, a number as text, or an object path that is resolved from
 * the animated model each time the animation starts.
 */
export type TweenValue = number | string;

export type EasingFamily =
  | 'linear'
  | 'quadratic'
  | 'quadradic'
  | 'cubic'
  | 'quartic'
  | 'quintic'
  | 'sine'
  | 'exponetial'
  | 'circular'
  | 'bounce';

export type EasingDirection = 'easein' | 'easeout' | 'easeinout' | 'none';

/** The point (`x` + `dx`, `y` + `dy`). */
export interface TweenPoint {
  x: TweenValue;
  dx?: TweenValue;
  y: TweenValue;
  dy?: TweenValue;
}

/** From `start` + `dstart` to `end` + `dend`: percent for opacity, degrees for rotation. */
export interface ValueSegment {
  kind?: 'segment';
  start: TweenValue;
  dstart?: TweenValue;
  end: TweenValue;
  dend?: TweenValue;
}

/** Percent. */
export interface ScaleSegment {
  kind?: 'segment';
  startx: TweenValue;
  dsx?: TweenValue;
  starty: TweenValue;
  dsy?: TweenValue;
  endx: TweenValue;
  dex?: TweenValue;
  endy: TweenValue;
  dey?: TweenValue;
  startrelative?: boolean;
  endrelative?: boolean;
}

/** Angles in degrees, stretches in percent. */
interface SkewSegment {
  kind?: 'segment';
  startx: TweenValue;
  dstartx?: TweenValue;
  starty: TweenValue;
  dstarty?: TweenValue;
  endx: TweenValue;
  dendx?: TweenValue;
  endy: TweenValue;
  dendy?: TweenValue;
  startstretchx: TweenValue;
  startstretchy: TweenValue;
  endstretchx: TweenValue;
  endstretchy: TweenValue;
}

/** Slide pixels. Any type but "line" and "cubic" is a quadratic curve; none is a line. */
export interface PositionSegment {
  kind?: 'segment';
  type?: 'line' | 'cubic' | 'quadratic';
  anchora: TweenPoint;
  controla?: TweenPoint;
  controlb?: TweenPoint;
  anchorb: TweenPoint;
}

/** Percent: a layer of colour over a slide. */
export interface ColourSegment {
  kind?: 'segment';
  starttintpercent: TweenValue;
  endtintpercent: TweenValue;
  startbrightness: TweenValue;
  endbrightness: TweenValue;
}

/** One animated attribute. It runs from its tween's `time`. */
export interface TweenAttribute<Segment> {
  path: Segment[];
  /** Milliseconds; an attribute without it is ignored. */
  duration?: number;
  easing: EasingFamily;
  easingdir: EasingDirection;
}

export interface PositionAttribute extends TweenAttribute<PositionSegment> {
  /** The object turns with its direction of travel. */
  relativerotation?: boolean;
  relativestartpoint?: boolean;
}

interface ScaleAttribute extends TweenAttribute<ScaleSegment> {
  useglobalaxes?: boolean;
  textonly?: boolean;
}

export interface SkewAttribute extends TweenAttribute<SkewSegment> {
  regpoint?: { x: number; dx?: number; y: number; dy?: number };
  corner?: 'topleft' | 'topright' | 'bottomleft' | 'bottomright';
  useglobalaxes?: boolean;
}

export type MaskType =
  | 'blinds'
  | 'box'
  | 'checkerboard'
  | 'circle'
  | 'diamond'
  | 'dissolve'
  | 'full'
  | 'plus'
  | 'randombars'
  | 'split'
  | 'strips'
  | 'wedge'
  | 'wheel'
  | 'wipe'
  /** On touch devices a fade, elsewhere reported and drawn as "split". */
  | 'clock'
  | 'comb'
  | 'none';

/** Its progress runs from 0 to 1; the path is not read. */
interface MaskAttribute extends Omit<TweenAttribute<unknown>, 'path'> {
  path?: unknown[];
  type: MaskType;
  settings?: { name: 'direction' | 'spokes'; value: string | number }[];
  /** "exit" hides the object instead of revealing it. */
  effecttype?: string;
}

export interface Tween {
  kind?: 'tween';
  /** Milliseconds from the animation's start. */
  time: number;
  /** Milliseconds; each attribute's own duration governs. */
  duration?: number;
  /** Percent. */
  alpha?: TweenAttribute<ValueSegment>;
  position?: PositionAttribute;
  /** Degrees. */
  rotation?: TweenAttribute<ValueSegment>;
  scale?: ScaleAttribute;
  skew?: SkewAttribute;
  mask?: MaskAttribute;
  /** Slides only; the first one counts. */
  colors?: TweenAttribute<ColourSegment>[];
}

export interface AnimationRecord {
  kind?: 'animation';
  /** "Entrance", "Exit", or any id for `exe_animation`. */
  id: string;
  /** Milliseconds. */
  duration: number;
  tweens: Tween[];
  /** Slides only: the previous slide is animated, above the new one. */
  wipeTrans?: boolean;
  /** Slides only: where the previous slide leaves to. */
  pushdirection?: 'right' | 'left' | 'down' | 'up';
  hidetextatstart?: boolean;
  hidetextatend?: boolean;
  returntextatend?: boolean;
  animateshapewithtext?: boolean;
}
