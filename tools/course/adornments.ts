/** Shadows and reflections. The player turns them so that they fall downwards, however their shape stands. */
import type { PathNode, PathTransform } from '../../src/course-data/index.ts';

interface Adorned {
  outline: string;
  width: number;
  height: number;
}

const SOFT = 'soft';

/** Its edge is soft. */
const soften = (blur: number): PathNode => ({
  nodeType: 'defs',
  children: [
    {
      nodeType: 'filter',
      id: SOFT,
      children: [{ nodeType: 'feGaussianBlur', stdDeviation: blur }],
    },
  ],
});

const shade = ({ outline, width, height }: Adorned, opacity: number): PathNode => ({
  nodeType: 'path',
  d: outline,
  fill: '#1D2B36',
  'fill-opacity': opacity,
  filter: `url(#${SOFT})`,
  'data-width': width,
  'data-height': height,
});

const transform = (type: string, ...args: number[]): PathTransform => ({ type, args });

/** On the wall behind the shape. Degrees: 0 is to the right, 90 downwards. */
export const dropShadow = (shape: Adorned, distance: number, angle: number): PathNode[] => [
  soften(5),
  {
    ...shade(shape, 0.35),
    'data-adornment-type': 'drop-shadow',
    'data-distance': distance,
    'data-angle': angle,
    'data-scale': 1,
  },
];

/** On the floor that the shape stands on. `lean` tells by how many degrees it slants. */
export const floorShadow = (shape: Adorned, lean: number): PathNode[] => [
  soften(3),
  {
    ...shade(shape, 0.3),
    'data-adornment-type': 'perspective-shadow',
    transform: [
      transform('translate', 0, 0),
      transform('scale', 1, 0.35),
      transform('skewX', lean),
      transform('translate', 0, 0),
    ],
  },
];

/** In still water below the shape. */
export function reflection({ outline, width, height }: Adorned, fill: string): PathNode[] {
  const stops = [0.2, 1].map((offset, index) => ({
    nodeType: 'stop',
    offset,
    'stop-color': '#FFFFFF',
    'stop-opacity': index * 0.5,
  }));
  const fade = { nodeType: 'rect', x: 0, y: 0, width, height, fill: 'url(#fading)' };
  return [
    {
      nodeType: 'defs',
      children: [
        {
          nodeType: 'linearGradient',
          id: 'fading',
          gradientTransform: [transform('rotate', 90, 0.5, 0.5)],
          'data-is-reflection-gradient': true,
          children: stops,
        },
        { nodeType: 'mask', id: 'fade', children: [fade] },
        { nodeType: 'path', id: 'mirrored', d: outline, fill },
      ],
    },
    {
      nodeType: 'use',
      'xlink:href': '#mirrored',
      mask: 'url(#fade)',
      'data-adornment-type': 'reflection',
      transform: [
        transform('translate', 0, 4),
        transform('translate', 0, 0),
        transform('scale', 1, -1),
      ],
    },
  ];
}
