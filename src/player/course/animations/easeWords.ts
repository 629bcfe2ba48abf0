import type { EasingDirection, EasingFamily, TweenAttribute } from '../../../course-data/index.ts';
import { throwError } from '../../base/errorManager.ts';
import { type Ease, type EaseName, easeOf } from '../../time/eases.ts';

/** As published, with the words that are misspelt there. */
const families: Record<EasingFamily, string> = {
  linear: 'Linear',
  quadratic: 'Quad',
  quadradic: 'Quad',
  cubic: 'Cubic',
  quartic: 'Quart',
  quintic: 'Quint',
  sine: 'Sine',
  exponetial: 'Expo',
  circular: 'Circ',
  bounce: 'Bounce',
};

const directions: Record<EasingDirection, string> = {
  easein: 'easeIn',
  easeout: 'easeOut',
  easeinout: 'easeInOut',
  none: 'none',
};

const report = throwError('Animation');

/** The ease that a course's words mean; even movement where they mean none. */
export function easeOfWords(
  { easing, easingdir }: Pick<TweenAttribute<unknown>, 'easing' | 'easingdir'>,
  owner: string,
): Ease {
  const [family, direction] = [families[easing], directions[easingdir]];
  if (family && direction) return easeOf(`${family}.${direction}` as EaseName);
  report('getConfig', `no ease \`${easing} ${easingdir}\`, ${owner} moves evenly`);
  return easeOf('Linear.none');
}
