import type { SlideObjectOf } from '../../src/course-data/index.ts';
import { drawn, group, path, rectangle } from './drawing.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';

interface SlideFrame extends Place {
  /** The name of the slide that plays inside. */
  slide: string;
  /** Shows until that slide is there: "#RRGGBB". */
  fill: string;
  extras?: Extras;
}

export function slideFrame({ slide, fill, extras, ...place }: SlideFrame): StageObject {
  const { width, height } = place;
  const pr = drawn(group([path(rectangle(width, height), { fill })]));
  const record: SlideObjectOf<'slideframe'> = {
    kind: 'slideframe',
    ...placed(place, extras),
    tabEnabled: false,
    startingslide: `@_player.${slide}`,
    background: {
      type: 'vector',
      vectorData: { left: 0, top: 0, right: width, bottom: height, pr },
    },
  };
  return record;
}
