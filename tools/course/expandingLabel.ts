import type { ActionRecord, NamedFill, SlideObjectOf } from '../../src/course-data/index.ts';
import type { Look } from './shape.ts';
import { shape } from './shape.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';

interface ExpandingLabel extends Place {
  /** What shows first, as wide as the label and so high. */
  title: Pick<Look, 'text' | 'textStyle' | 'textBox'> & { height: number };
  /** Where its arrow points, from the label's corner. */
  tip: [x: number, y: number];
  /** "#RRGGBB". */
  fill: string;
  stroke: string;
  strokeWidth?: number;
  /** What shows below the title, in pixels from the label's corner. */
  children: StageObject[];
  extras?: Extras;
}

/** A speech bubble that unfolds from the tip of its arrow. */
export function expandingLabel(options: ExpandingLabel): StageObject {
  const { title, tip, fill, stroke, strokeWidth = 2, children, extras, ...place } = options;
  const drawing = shape({ ...place, width: place.width - 12, ...title, fill: 'none' });
  const { data, textLib } = drawing as SlideObjectOf<'vectorshape'>;
  return {
    kind: 'expandinglabel',
    ...placed(place, extras),
    tabEnabled: false,
    data,
    textLib,
    colors: [colour('border', stroke), colour('bg', fill)],
    borderwidth: strokeWidth,
    arrowxpos: tip[0],
    arrowypos: tip[1],
    objects: children,
  };
}

const colour = (name: string, value: string): NamedFill => ({
  name,
  fill: {
    type: 'linear',
    rotation: 0,
    colors: [{ kind: 'color', rgb: value.replace('#', '0x'), alpha: 100, stop: 0 }],
  },
});

export const labelAction = (
  label: string,
  command: Extract<ActionRecord, { kind: 'object_action' }>['command'],
): ActionRecord => ({
  kind: 'object_action',
  command,
  objRef: { type: 'string', value: `@${label}` },
});
