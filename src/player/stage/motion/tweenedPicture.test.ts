/*
 * Checks the pictures that pictureAt computes for single moments of an animation, without a screen
 * or a clock. Most tests hand part of a tween and a time to play, which fills in a record, turns
 * it into a config with buildConfig and asks for the picture over the same resting look. They then
 * read its props, its cover or, through pointOf, where its matrix takes a point. The last group
 * feeds in faulty records and expects a warning while the rest still plays.
 */
import { afterEach, beforeEach, describe, expect, it, type MockInstance, vi } from 'vitest';
import type { AnimationRecord, Tween } from '../../../course-data/index.ts';
import { fix } from '../../base/utils.ts';
import { buildConfig } from '../../course/animations/animationConfig.ts';
import type { Look } from './look.ts';
import { type Playing, pictureAt } from './tweenedPicture.ts';

const linear = { easing: 'linear', easingdir: 'none', duration: 1000 } as const;
const values = (start: number | string, end: number | string) => ({
  ...linear,
  path: [{ start, end }],
});
const at = (x: number | string, y: number | string) => ({ x, y });
const line = (from: [number, number], to: [number, number]) =>
  ({ type: 'line', anchora: at(...from), anchorb: at(...to) }) as const;

/**
 * The centre of rotation is the middle of the 100 by 40 box, so its corners lie at 50 and 20 to
 * either side. An alpha of 80 shows whether a fade scales the object's own alpha or simply runs to
 * 100.
 */
const box: Look = {
  regPoint: { x: 50, y: 20 },
  position: { x: 300, y: 100 },
  scale: { x: 100, y: 100 },
  rotation: 0,
  globalRotation: 0,
  size: { width: 100, height: 40 },
  alpha: 80,
};

interface Played extends Playing {
  look?: Partial<Look>;
  record?: Partial<AnimationRecord>;
  refs?: Record<string, unknown>;
}

/**
 * What is left after look, record and refs is passed on as the way of playing, such as isReverse
 * or masks.
 */
function play(tween: Partial<Tween>, ms: number, { look, record, refs, ...how }: Played = {}) {
  const tweens = [{ time: 0, ...tween }];
  // The record is spread last, so tweens given there replace the single tween built from the first
  // argument.
  const animation = { id: 'Entrance', duration: 1000, tweens, ...record };
  // Expressions in a path are looked up in refs by their full text. One without an entry resolves
  // to undefined.
  const config = buildConfig(animation, (path) => refs?.[path]);
  return pictureAt(config, { ...box, ...look }, ms, how);
}

/** Where a point of the object, seen from its centre of rotation, has come to. */
function pointOf(picture: ReturnType<typeof play>, x: number, y: number) {
  const point = picture.matrix.transformPoint(x, y);
  return [fix(point.x, 2), fix(point.y, 2)];
}

it('leaves alone what it does not change', () => {
  const { props } = play({ rotation: values(0, 90) }, 500);
  // Alpha must be absent here, not 80: only an alpha tween or a faded mask sets it.
  expect(props).toEqual({ RawXPos: 300, RawYPos: 100, ScaleX: 100, ScaleY: 100, Rotation: 45 });
});

it('enters from above wherever the object is now', () => {
  const path = [
    {
      anchora: { x: '$RawXPos', y: '$RawYPos', dy: '-60' },
      anchorb: { x: '_parent.door.$RawXPos', y: '$RawYPos' },
    },
  ];
  const refs = { $RawXPos: 300, $RawYPos: 100, '_parent.door.$RawXPos': '300' };
  const { props } = play({ position: { ...linear, path } }, 250, { refs });
  // The start lies 60 above the object, at 40, and the end at 100. A quarter of the way is 40 + 15
  // = 55. The door's position comes as a string and still has to count as a number.
  expect([props.RawXPos, props.RawYPos]).toEqual([300, 55]);
});

it.each([
  [250, 100, 0],
  [500, 100, 100],
  [1000, 100, 300],
])('walks two lines at one speed: after %i ms at (%i, %i)', (ms, x, y) => {
  // The lines are 100 and 300 long, 400 together. After 250 ms a quarter of that is walked, which
  // is just the corner. After 500 ms it is 200, so 100 down the second line.
  const path = [line([0, 0], [100, 0]), line([100, 0], [100, 300])];
  const { props } = play({ position: { ...linear, path } }, ms);
  expect([props.RawXPos, props.RawYPos]).toEqual([x, y]);
});

it('walks a curve at an even speed, and turns with it', () => {
  // Bunched up near its start, so that its own parameter would dawdle there.
  const curve = {
    type: 'cubic',
    anchora: at(0, 0),
    controla: at(0, 0),
    controlb: at(0, 0),
    anchorb: at(400, 0),
  } as const;
  // The curve and the line are both 400 long, so the curve takes the first half of the time.
  const path = [curve, line([400, 0], [400, 400])];
  const position = { ...linear, relativerotation: true, path };
  const quarter = play({ position }, 250).props;
  // At its own parameter of one half the curve would be at 400 / 8 = 50, whereas an even speed
  // gives 200. A precision of -1.2 allows a difference of about 8.
  expect(quarter.RawXPos).toBeCloseTo(200, -1.2);
  expect(quarter.Rotation).toBeCloseTo(0);
  expect(play({ position }, 750).props.Rotation).toBeCloseTo(90);
});

it('comes back as it left from a round trip', () => {
  const path = [line([0, 0], [100, 0]), line([100, 0], [0, 100]), line([0, 100], [0, 0])];
  const position = { ...linear, relativerotation: true, path };
  // The last line leads straight up, a quarter turn to the left of the first one, which led to the
  // right.
  expect(play({ position }, 999).props.Rotation).toBeCloseTo(-90);
  // At the very end of a closed path the turn drops to exactly 0, or the object would stay tilted
  // after its trip.
  expect(play({ position }, 1000).props.Rotation).toBe(0);
});

it('stretches a turned object upright', () => {
  const scale = {
    ...linear,
    path: [{ startx: 100, starty: 100, endx: 100, endy: 200 }],
  };
  const turned = { position: { x: 0, y: 0 }, rotation: 90, globalRotation: 90 };
  // What points to the right in the object points down on the slide.
  expect(pointOf(play({ scale }, 1000, { look: turned }), 10, 0)).toEqual([0, 20]);
});

it('skews about a corner that stays where it is', () => {
  const path = [
    {
      ...{ startx: 0, starty: 0, endx: 45, endy: 0 },
      ...{ startstretchx: 100, startstretchy: 100, endstretchx: 100, endstretchy: 50 },
    },
  ];
  const skew = { ...linear, path, corner: 'bottomleft', useglobalaxes: true } as const;
  const picture = play({ skew }, 1000, { look: { position: { x: 0, y: 0 } } });
  expect(pointOf(picture, -50, 20)).toEqual([-50, 20]);
  // Seen from the fixed corner, the upper left one is at (0, -40). The skew by 45 degrees moves it
  // to (40, -40), the stretch halves its height to (40, -20), and from (-50, 20) that leads to
  // (-10, 0).
  expect(pointOf(picture, -50, -20)).toEqual([-10, 0]);
});

it('takes each attribute from the last tween that has begun', () => {
  const tweens = [
    { time: 0, alpha: values(0, 100) },
    { time: 500, alpha: values('40', '80') },
  ];
  const alphaAt = (ms: number) => play({}, ms, { record: { duration: 1500, tweens } }).props.Alpha;
  // A tween has the say from the very moment it begins: at 500 the second one gives 40 where the
  // first would give 50. At 1000 it is halfway from 40 to 80.
  expect([400, 500, 1000].map(alphaAt)).toEqual([40, 40, 60]);
});

it('runs backwards, to the very start', () => {
  const jump = { ...values(0, 100), duration: 0 };
  const alphaAt = (ms: number) => play({ alpha: jump }, ms, { isReverse: true }).props.Alpha;
  // Run backwards, 1000 ms is time 0 of the animation. A jump without duration counts as done at
  // that moment when played forwards, but as not yet begun in reverse, so the start value is
  // reached.
  expect([0, 999, 1000].map(alphaAt)).toEqual([100, 100, 0]);
});

const mask = (effecttype: string) => ({ ...linear, type: 'wipe', effecttype }) as const;

it.each([
  ['entrance', {}, [0, 20, 80]],
  ['exit', {}, [80, 60, 0]],
  ['exit', { isReverse: true }, [0, 20, 80]],
])('fades an %s where masks are too much for the device %o', (effect, how, expected) => {
  const alphaAt = (ms: number) =>
    play({ mask: mask(effect), rotation: values(0, 90) }, ms, { ...how, masks: 'faded' }).props;
  // The fade scales the object's alpha of 80: a quarter in, an entrance has 20 and an exit has 60
  // left. A reversed exit fades in like an entrance.
  expect([0, 250, 1000].map((ms) => alphaAt(ms).Alpha)).toEqual(expected);
  // The rotation beside the mask goes on as usual, and in reverse it ends at its start.
  expect(alphaAt(1000).Rotation).toBe('isReverse' in how ? 0 : 90);
});

it('covers a slide by its tint and its brightness together', () => {
  const path = [
    { starttintpercent: 10, endtintpercent: 30, startbrightness: 0, endbrightness: -40 },
  ];
  const colors = [
    { ...linear, path },
    { ...linear, path: [] },
  ];
  // Brightness counts by its size, not its sign: halfway, a tint of 20 and a brightness of -20
  // cover 40. The entry with the empty path adds nothing.
  expect([0, 500, 1000].map((ms) => play({ colors }, ms).cover)).toEqual([10, 40, 70]);
});

describe('from a record with faults', () => {
  let warn: MockInstance;
  beforeEach(() => {
    // Keeps the expected warnings out of the test output while recording them for the assertions.
    warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  });
  afterEach(() => warn.mockRestore());

  it('stays where it is when its path cannot be read, and goes on with the rest', () => {
    const path = [{ ...line([0, 0], [9, 9]), anchorb: at('here', 0) }];
    const { props } = play({ position: { ...linear, path }, alpha: values(0, 100) }, 500);
    // The whole position is dropped, so x stays at the 300 of the look, while alpha still gets to
    // its half.
    expect([props.RawXPos, props.Alpha]).toEqual([300, 50]);
    expect(warn).toHaveBeenCalledWith(
      expect.stringMatching(/position of animation `Entrance`.*`here`/),
    );
  });

  it('moves evenly with an ease that does not exist', () => {
    const alpha = { ...values(0, 100), easing: 'wobble' as never };
    // Half the time gives half the way, as with a linear ease.
    expect(play({ alpha }, 500).props.Alpha).toBe(50);
    expect(warn).toHaveBeenCalledWith(expect.stringMatching(/`wobble none`.*`Entrance`/));
  });
});
