import type { SlideObjectOf, TextItem } from '../../src/course-data/index.ts';
import { drawn, group, path, rectangle, textPlace } from './drawing.ts';
import { type Extras, type Place, placed } from './stageObject.ts';

type Box = 'kind' | 'id' | 'width' | 'height';
/** A text of the data, without what it has in common with its object. */
type Content = TextItem extends infer Item
  ? Item extends TextItem
    ? Omit<Item, Box>
    : never
  : never;

/** An object that is nothing but a text, which follows variables. */
export function textObject(
  place: Place,
  content: Content,
  /** What a screen reader says, with the same variables. */
  altText: string,
  extras?: Extras,
): SlideObjectOf<'vectorshape'> {
  const { width, height } = place;
  const area = path(rectangle(width, height));
  return {
    kind: 'vectorshape',
    cliptobounds: false,
    ...placed(place, extras),
    accType: 'text',
    textLib: [{ kind: 'textdata', id: '01', width, height, ...content }],
    data: {
      hotlinkId: '',
      accState: 0,
      vectorData: {
        left: 0,
        top: 0,
        right: width,
        bottom: height,
        altText,
        pngfb: false,
        pr: drawn(group([area, group([textPlace('01')], 'uneventable')])),
      },
      html5data: { xPos: 0, yPos: 0, width, height, strokewidth: 0 },
    },
  };
}
