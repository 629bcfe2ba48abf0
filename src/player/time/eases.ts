import {
  easeBackIn,
  easeBounceIn,
  easeCircleIn,
  easeCubicIn,
  easeExpIn,
  easeLinear,
  easePolyIn,
  easeQuadIn,
  easeSinIn,
} from 'd3-ease';

/** How far a movement has got, 0 to 1, when this share of its time has passed. */
export type Ease = (ratio: number) => number;

const families = {
  Linear: easeLinear,
  Quad: easeQuadIn,
  Cubic: easeCubicIn,
  Quart: easePolyIn.exponent(4),
  Quint: easePolyIn.exponent(5),
  Sine: easeSinIn,
  Expo: easeExpIn,
  Circ: easeCircleIn,
  Back: easeBackIn,
  Bounce: easeBounceIn,
};

const directions = {
  easeIn: (curve: Ease): Ease => curve,
  easeOut: (curve: Ease): Ease => mirrored(curve),
  easeInOut:
    (curve: Ease): Ease =>
    (ratio) =>
      ratio < 0.5 ? curve(ratio * 2) / 2 : (1 + mirrored(curve)(ratio * 2 - 1)) / 2,
  none: (): Ease => easeLinear,
};

export type EaseName = `${keyof typeof families}.${keyof typeof directions}`;

/** An ease by family and direction, "Cubic.easeOut"; a name that means none is even movement. */
export function easeOf(name: EaseName | (string & {})): Ease {
  const [family, direction] = name.split('.') as [keyof typeof families, keyof typeof directions];
  return directions[direction]?.(families[family] ?? easeLinear) ?? easeLinear;
}

const mirrored =
  (curve: Ease): Ease =>
  (ratio) =>
    1 - curve(1 - ratio);
