/*
 * Turns an animation's record into settings made of plain numbers. `buildConfig` makes one reader
 * for numbers and one for points, and `readAttributes` applies the matching entry of `readers` to
 * what a tween changes, adding timing and ease. Values of one dimension become points with y at 0,
 * so the same `TweenPath` serves them too. A value that is not numeric goes to `resolve`, and that
 * call is how `Animation` learns to build the settings afresh at every start.
 */
import type {
  AnimationRecord,
  ColourSegment,
  MaskType,
  PositionAttribute,
  ScaleSegment,
  SkewAttribute,
  Tween,
  TweenAttribute,
  TweenValue,
  ValueSegment,
} from '../../../course-data/index.ts';
import { throwError } from '../../base/errorManager.ts';
import { clamp, fix, isNumeric, type Point } from '../../base/utils.ts';
import type { Ease } from '../../time/eases.ts';
import type { Curve } from './curveHelper.ts';
import { easeOfWords } from './easeWords.ts';
import { TweenPath } from './TweenPath.ts';

/** An animation that is ready to be played: every value is a number. Times in milliseconds. */
export interface AnimationConfig {
  duration: number;
  /** Where the previous slide is pushed to. */
  pushDir?: AnimationRecord['pushdirection'];
  tweens: TweenConfig[];
}

interface TweenConfig {
  delay: number;
  tweenAttrs: TweenAttrs;
}

/** What a tween changes. What it leaves alone is absent. */
export interface TweenAttrs {
  position?: AttributeConfig & { path: TweenPath; autoRotation: boolean };
  /** In degrees, at `x`. */
  rotation?: PathConfig;
  /** In percent. */
  scale?: PathConfig;
  skew?: SkewConfig;
  /** In percent, at `x`. */
  alpha?: PathConfig;
  mask?: MaskConfig;
  /** How much of the slide its overlay covers, in percent. */
  colors?: AttributeConfig & { getCover(ratio: number): number };
}

export interface AttributeConfig {
  /**
   * The tween's `time` again, the same number as the `delay` beside its `tweenAttrs`.
   */
  delay: number;
  duration: number;
  ease: Ease;
}

interface PathConfig extends AttributeConfig {
  path: TweenPath;
}

export interface SkewConfig extends PathConfig {
  useGlobalAxes: boolean;
  /** Slide pixels, from the object's own corner. */
  regPoint?: Point;
  corner: NonNullable<SkewAttribute['corner']>;
  /** In percent. */
  getStretch(ratio: number): Point;
}

export interface MaskConfig extends AttributeConfig {
  maskType: MaskType;
  maskProps: MaskProps;
}

export interface MaskProps {
  /**
   * This and `spokes` come from the record's settings, under the names used there.
   */
  direction?: string;
  spokes?: number | string;
  /** The mask hides what it covers. */
  isExit: boolean;
}

/** Finds what a value refers to. */
type Resolve = (path: string) => unknown;

const report = throwError('Animation');

/** Reads an animation's record. An attribute that cannot be read is left out, and reported. */
export function buildConfig(record: AnimationRecord, resolve: Resolve): AnimationConfig {
  // A missing value counts as 0, so an absent offset changes nothing. What is neither a number nor
  // leads to one throws, and `readAttributes` then drops just that attribute.
  const numberOf = (value: TweenValue | undefined): number => {
    if (value === undefined) return 0;
    const found = isNumeric(value) ? value : resolve(String(value));
    if (!isNumeric(found)) throw new Error(`\`${value}\` is no number`);
    return Number(found);
  };
  // Position plus offset: x 10 with dx 5 gives 15. Callers with a single value leave out y and dy
  // and get 0.
  const pointOf: ReadPoint = (x, dx, y, dy) => ({
    x: fix(numberOf(x) + numberOf(dx), 2),
    y: fix(numberOf(y) + numberOf(dy), 2),
  });
  // All references are looked up during this call. Later changes to a variable don't reach a
  // finished config.
  return {
    duration: record.duration,
    pushDir: record.pushdirection,
    tweens: (record.tweens ?? []).map((tween) => ({
      delay: tween.time,
      tweenAttrs: readAttributes(record.id, tween, pointOf),
    })),
  };
}

type ReadPoint = (x?: TweenValue, dx?: TweenValue, y?: TweenValue, dy?: TweenValue) => Point;

/**
 * The `-?` demands a reader for every attribute, so a new one in `TweenAttrs` won't compile
 * without its entry in `readers`.
 */
type Readers = { [Name in keyof TweenAttrs]-?: AttributeReader<Name> };

/**
 * A reader returns only what is particular to its attribute; delay, duration and ease are added
 * for it.
 */
type AttributeReader<Name extends keyof TweenAttrs> = (
  record: NonNullable<Tween[Name]>,
  pointOf: ReadPoint,
) => Omit<NonNullable<TweenAttrs[Name]>, keyof AttributeConfig>;

/**
 * Its keys are also the list of attributes that `readAttributes` goes through.
 */
const readers: Readers = {
  position: ({ path, relativerotation }, pointOf) => ({
    path: new TweenPath(path.map((segment) => curveOf(segment, pointOf))),
    autoRotation: relativerotation === true,
  }),
  rotation: readValues,
  scale: ({ path }, pointOf) => ({
    path: new TweenPath(path.map((segment) => scaleLine(segment, pointOf))),
  }),
  skew: readSkew,
  alpha: readValues,
  // `isExit` comes after the settings, so a setting of that name can't replace it. Of two settings
  // with one name the later counts.
  mask: ({ type, settings = [], effecttype }) => ({
    maskType: type,
    maskProps: {
      ...Object.fromEntries(settings.map(({ name, value }) => [name, value])),
      isExit: effecttype === 'exit',
    },
  }),
  // Takes the first colour and the first segment of its path.
  colors: ([colour]) => ({ getCover: coverOf(colour?.path[0]) }),
};

function readAttributes(id: string, tween: Tween, pointOf: ReadPoint): TweenAttrs {
  const attributes: Record<string, AttributeConfig> = {};
  for (const name of Object.keys(readers) as (keyof Readers)[]) {
    const record = tween[name];
    // `colors` is a list, the others are single records; the first entry gives the timing.
    const first = Array.isArray(record) ? record[0] : record;
    // An attribute without a duration is skipped silently, except `colors`, which gets 0.
    if (!record || !first || (first.duration === undefined && name !== 'colors')) continue;
    try {
      // Assigned only once its reader has finished, so one that throws is absent rather than half
      // filled.
      attributes[name] = {
        delay: tween.time,
        duration: first.duration ?? 0,
        ease: easeOfWords(first, `${name} of animation \`${id}\``),
        ...readers[name](record as never, pointOf),
      };
    } catch (error) {
      const reason = error instanceof Error ? error.message : error;
      report(
        'getConfig',
        `${name} of animation \`${id}\` left out, its path can't be read:`,
        reason,
      );
    }
  }
  return attributes;
}

function curveOf(segment: PositionAttribute['path'][number], pointOf: ReadPoint): Curve {
  const { type = 'line', anchora, controla, controlb, anchorb } = segment;
  // A line has no control points, a cubic has two, and any other type has one. So a line becomes 2
  // points and a cubic 4, and a missing one throws below.
  const between = { line: [], cubic: [controla, controlb] }[type as string] ?? [controla];
  return [anchora, ...between, anchorb].map((point) => {
    if (!point) throw new Error(`a segment of type \`${type}\` lacks a point`);
    return pointOf(point.x, point.dx, point.y, point.dy);
  });
}

/**
 * The value travels as x. For 0 to 100 and then back to 50 the path is 150 long, so a ratio of 0.5
 * lies 75 along it, at x 75.
 */
function readValues({ path }: TweenAttribute<ValueSegment>, pointOf: ReadPoint) {
  const lines = path.map(({ start, dstart, end, dend }) => [
    pointOf(start, dstart),
    pointOf(end, dend),
  ]);
  return { path: new TweenPath(lines) };
}

/**
 * Both directions share one line, horizontal as x and vertical as y.
 */
const scaleLine = (segment: ScaleSegment, pointOf: ReadPoint): Curve => [
  pointOf(segment.startx, segment.dsx, segment.starty, segment.dsy),
  pointOf(segment.endx, segment.dex, segment.endy, segment.dey),
];

function readSkew({ path, regpoint, corner, useglobalaxes }: SkewAttribute, pointOf: ReadPoint) {
  const angles = new TweenPath(
    path.map((segment) => [
      pointOf(segment.startx, segment.dstartx, segment.starty, segment.dstarty),
      pointOf(segment.endx, segment.dendx, segment.endy, segment.dendy),
    ]),
  );
  // Stretches have no offsets, hence the 0. They stay in step with the segments of `angles`, whose
  // index picks one.
  const stretches = path.map((segment) => [
    pointOf(segment.startstretchx, 0, segment.startstretchy),
    pointOf(segment.endstretchx, 0, segment.endstretchy),
  ]);
  return {
    path: angles,
    useGlobalAxes: useglobalaxes === true,
    regPoint: regpoint && pointOf(regpoint.x, regpoint.dx, regpoint.y, regpoint.dy),
    corner: corner ?? 'bottomright',
    // The angles set the pace. With angles from 0 to 10 and then to 40, a ratio of 0.5 is 20
    // along, a third into the second segment, so the stretch is a third of the way between that
    // segment's ends. If a lone segment's angles don't change, the ratio itself is used and the
    // stretch still proceeds.
    getStretch(ratio: number): Point {
      const place = angles.getPlaceAtTime(ratio);
      return new TweenPath([stretches[place.index] ?? []]).getPointAtTime(place.ratio);
    },
  };
}

function coverOf(segment: ColourSegment | undefined): (ratio: number) => number {
  // Reads the leading whole number: '40%' gives 40, '12.7' gives 12, and text without one gives 0.
  const value = (text?: TweenValue): number => Number.parseInt(String(text ?? 0), 10) || 0;
  const tint = [value(segment?.starttintpercent), value(segment?.endtintpercent)] as const;
  const brightness = [value(segment?.startbrightness), value(segment?.endbrightness)] as const;
  const at = ([from, to]: readonly [number, number], ratio: number) => from + (to - from) * ratio;
  // Darker and brighter cover alike, hence the absolute value. A steady tint of 20 with brightness
  // going from 0 to -60 covers 20 + 30 = 50 halfway; sums above 100 are held there.
  return (ratio) => clamp(0, 100, at(tint, ratio) + Math.abs(at(brightness, ratio)));
}
