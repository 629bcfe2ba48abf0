/*
 * Shows one picture twice, large and straight on the left, small and tilted on the right. Both
 * take their picture, icon and enlarged size from the same settings and differ in place, size,
 * label and rotation. The tilt of 345 is 15 short of a full turn.
 */
import { zoomablePicture } from '../../tools/course/picture.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { margin, stop, text } from '../parts.ts';

/**
 * Spread after the place and size of each picture, so a `width` added here would override theirs.
 * The sizes keep one ratio: 704 by 396, 256 by 144 and 1120 by 630 are all 16 to 9.
 */
const shared = {
  picture: media.asset('map.png'),
  icon: media.asset('magnifier.png'),
  large: { width: 1120, height: 630 },
};

/** A picture that grows over the slide, and the same one turned. */
export const map: Slide = {
  name: 'map',
  title: 'The harbour map',
  background: colours.paper,
  objects: [
    ...stop('The harbour map', 'Press the map to read the small print.'),
    zoomablePicture({
      name: 'harbourMap',
      x: margin,
      y: 208,
      width: 704,
      height: 396,
      label: 'A map of the harbour with two quays and a lighthouse',
      ...shared,
    }),
    text({
      name: 'pocketTitle',
      x: 856,
      y: 232,
      width: 344,
      text: 'In your pocket',
      style: type.heading,
    }),
    text({
      name: 'pocketLine',
      x: 856,
      y: 272,
      width: 344,
      text: 'However you hold it, the magnifier stands upright.',
    }),
    zoomablePicture({
      name: 'pocketMap',
      x: 888,
      y: 396,
      width: 256,
      height: 144,
      label: 'The same map, held at an angle',
      ...shared,
      extras: { rotation: 345 },
    }),
  ],
};
