/** The six shapes of arrow annotations, on a square of 40 by 40. They point to the right. */
import { rotatePoint } from '../../../base/utils.ts';

type Corner = [x: number, y: number];

export interface Glyph {
  name: string;
  outline: string;
  hasRoundCorners: boolean;
}

const polygon = (corners: Corner[]): string => `M${corners.map((at) => at.join(' ')).join('L')}Z`;

const turned = (corners: Corner[], [cx, cy]: Corner): Corner[] =>
  corners.map(([x, y]) => {
    const point = rotatePoint(x, y, cx, cy, 45);
    return [Number(point.x.toFixed(2)), Number(point.y.toFixed(2))];
  });

const CENTRE: Corner = [20.5, 20.5];
/** From the cross's centre to the ends of its arms, and to their sides. */
const [REACH, SIDE] = [13.2, 4.5];

/** From the top left to the bottom right: the first stroke of the cross. */
export const crossLeg: string = polygon(
  turned(
    [
      [CENTRE[0] - REACH, CENTRE[1] - SIDE],
      [CENTRE[0] + REACH, CENTRE[1] - SIDE],
      [CENTRE[0] + REACH, CENTRE[1] + SIDE],
      [CENTRE[0] - REACH, CENTRE[1] + SIDE],
    ],
    CENTRE,
  ),
);

const quarter: Corner[] = [
  [REACH, -SIDE],
  [REACH, SIDE],
  [SIDE, SIDE],
];
const cross = [0, 90, 180, 270].flatMap((angle) =>
  quarter.map(([x, y]): Corner => {
    const point = rotatePoint(x, y, 0, 0, angle);
    return [point.x + CENTRE[0], point.y + CENTRE[1]];
  }),
);

export const glyphs: Record<string, Glyph> = {
  arrowsquare: {
    name: 'arrow-square',
    hasRoundCorners: false,
    outline: 'M28.4 21 15.7 8.3 12.2 11.8 18.9 18.5H4.9V23.5H18.9L12.2 30.2 15.7 33.7Z',
  },
  arrowround: {
    name: 'arrow-round',
    hasRoundCorners: true,
    outline: 'M29.4 18 18 9V12.5H5V23.5H18V27Z',
  },
  arrowtriangle: {
    name: 'arrow-triangle',
    hasRoundCorners: true,
    outline: 'M27.7 19.8 13.2 7.3V32.3Z',
  },
  arrowv: {
    name: 'arrow-v',
    hasRoundCorners: true,
    outline: 'M25.5 20.5 13 8 9 12 17.5 20.5 9 29 13 33Z',
  },
  check: {
    name: 'check',
    hasRoundCorners: false,
    outline: polygon(
      turned(
        [
          [24.8, 16.8],
          [31.8, 16.8],
          [31.8, 3.1],
          [39.1, 3.1],
          [39.1, 24.1],
          [24.8, 24.1],
        ],
        [21, 0.5],
      ),
    ),
  },
  cross: { name: 'cross', hasRoundCorners: false, outline: polygon(turned(cross, CENTRE)) },
};
