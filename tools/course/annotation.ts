import type { NamedFill, SlideObjectOf } from '../../src/course-data/index.ts';
import { type Extras, placed, type StageObject } from './stageObject.ts';

interface Annotation
  extends Pick<
    SlideObjectOf<'annotation'>,
    'style' | 'arrowstyle' | 'animationtype' | 'loopcount' | 'borderwidth' | 'boxradius'
  > {
  name: string;
  /** The tip of an arrow, the middle of a mark, the corner of a frame or a spotlight. */
  x: number;
  y: number;
  width?: number;
  height?: number;
  /** "#RRGGBB", and percent. */
  fill?: string;
  fillAlpha?: number;
  border: string;
  extras?: Extras;
}

/** Points at something on the slide. */
export function annotation(options: Annotation): StageObject {
  const {
    name,
    x,
    y,
    width = 0,
    height = 0,
    fill,
    fillAlpha = 100,
    border,
    extras,
    ...kind
  } = options;
  const colour = (part: string, value: string, alpha: number): NamedFill => ({
    name: part,
    fill: {
      type: 'linear',
      rotation: 90,
      colors: [{ kind: 'color', rgb: value.replace('#', '0x'), alpha, stop: 0 }],
    },
  });
  return {
    kind: 'annotation',
    ...placed({ name, x, y, width, height }, { tabEnabled: false, ...extras }),
    ...kind,
    colors: [
      colour('bordercolor', border, 100),
      ...(fill ? [colour('fillcolor', fill, fillAlpha)] : []),
    ],
  };
}
