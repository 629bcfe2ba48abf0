import type { SlideObjectOf } from '../../src/course-data/index.ts';
import type { Medium } from './media.ts';
import { type Extras, type Place, placed } from './stageObject.ts';

interface ZoomablePicture extends Place {
  picture: Medium['asset'];
  /** What a screen reader says. */
  label: string;
  /** Its size once it is enlarged, in slide pixels. */
  large: { width: number; height: number };
  /** Lies in the bottom right corner, 48 pixels wide. */
  icon: Medium['asset'];
  extras?: Extras;
}

/** A picture that grows when it is clicked. */
export function zoomablePicture(options: ZoomablePicture): SlideObjectOf<'image'> {
  const { picture, label, large, icon, width, height, extras } = options;
  return {
    kind: 'image',
    ...placed(options, extras),
    accType: 'image',
    altText: label,
    data: {
      imagedata: { assetId: picture.id },
      html5data: { xPos: 0, yPos: 0, width, height, strokewidth: 0 },
    },
    zoomdata: { imagedata: { assetId: picture.id }, html5data: large },
    zoomslide: true,
    zoomiconurl: icon.url,
    btnxpos: width - 40,
    btnypos: height - 40,
  };
}
