/*
 * Lays out twenty places in one row and a hundred things in five rows below them, where each thing
 * may be dropped on each place. One grid function positions both, so they share columns and size.
 * The road at the end names the slide and the button that leaves it.
 */
import { colours } from '../../course/look.ts';
import { button, panel } from '../../course/parts.ts';
import { goTo } from '../course/actions.ts';
import { shape } from '../course/shape.ts';
import type { Slide } from '../course/slide.ts';
import type { Road } from './course.ts';

const COLUMNS = 20;
const CELL = 60;
/**
 * Places and things carry the same id, so all of them match one another.
 */
const pairs = { dragdropids: ['any'], dragoverids: ['any'] };

/**
 * Fills row by row. With top 120, index 25 lands in column 5 of the second row: x = 20 + 5 * 60 =
 * 320, y = 120 + 60 = 180. The 8 pixels taken off leave a gap between neighbours.
 */
const grid = (count: number, top: number) =>
  Array.from({ length: count }, (_, index) => ({
    x: 20 + (index % COLUMNS) * CELL,
    y: top + Math.floor(index / COLUMNS) * CELL,
    width: CELL - 8,
    height: CELL - 8,
  }));

/** A hundred things to drag, and twenty places that take each of them. */
export const quay: Slide = {
  name: 'busyQuay',
  title: 'A hundred things to drag',
  background: colours.paper,
  // Its timeline is over when the dragging begins.
  duration: 500,
  objects: [
    ...grid(20, 60).map((place, index) =>
      panel({
        name: `place${index}`,
        ...place,
        extras: {
          dragdrop: {
            dropenabled: true,
            dragoverenabled: true,
            multidrop: true,
            ...pairs,
            droptype: 'tile',
            dropoffsetx: 4,
            dropoffsety: 4,
          },
        },
      }),
    ),
    ...grid(100, 120).map((place, index) =>
      shape({
        name: `thing${index}`,
        ...place,
        radius: 8,
        fill: colours.sea,
        extras: { dragdrop: { dragenabled: true, ...pairs } },
      }),
    ),
    button({ name: 'back', x: 20, y: 664, text: 'Back', onRelease: [goTo('chart')] }),
  ],
};

export const quayRoad = [{ slide: quay, button: 'back' }] as const satisfies Road;
