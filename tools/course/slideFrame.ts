import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';

interface SlideFrame extends Place {
  /** The name of the slide that plays inside. */
  slide: string;
  extras?: Extras;
}

export const slideFrame = ({ slide, extras, ...place }: SlideFrame): StageObject => ({
  kind: 'slideframe',
  ...placed(place, extras),
  tabEnabled: false,
  startingslide: `@_player.${slide}`,
});
