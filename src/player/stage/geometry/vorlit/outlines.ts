/*
 * Turns a basic SVG shape, an image or a path into a list of segments. outlineOf picks the table
 * entry by the element's local name and hands it a measure function that reads attributes as
 * pixels, with percentages taken from the viewport. Most entries build their segments with the
 * helpers further down; a path leaves its text to readPath.
 */
import { backtick, throwError } from '../../../base/errorManager.ts';
import { readPath, type Segment } from '../../../drawing/pathData.ts';
import { numbersIn, readTransform, toPixels, type ViewPort } from './values.ts';

const report = throwError('fastVorlit')('outline');

/** How far the control points of a quarter circle lie from its ends, for a radius of 1. */
const KAPPA = (4 * (Math.SQRT2 - 1)) / 3;

type Measure = (name: string, axis?: 'width' | 'height') => number;

const outlines: Record<string, (element: Element, measure: Measure) => Segment[]> = {
  rect(element, measure) {
    const box = boxOf(measure);
    const [rx, ry] = [element.getAttribute('rx'), element.getAttribute('ry')];
    // A missing radius takes the other's value, and each is capped at half its side: rx=30 alone
    // on a box of 100 by 20 gives 30 across and 10 down.
    const across = Math.min(measure(rx ? 'rx' : 'ry'), box.width / 2);
    const down = Math.min(measure(ry ? 'ry' : 'rx'), box.height / 2);
    return across > 0 || down > 0 ? roundedRect(box, across, down) : rect(box);
  },

  image: (element, measure) => {
    const matrix = readTransform(element.getAttribute('transform'));
    // The transform goes into the points themselves, the closing one included, as collect applies
    // none of its own.
    return rect(boxOf(measure)).map((each) => ({
      ...each,
      ...matrix.transformPoint(each.x, each.y),
    }));
  },

  circle: (_element, measure) => {
    const r = measure('r');
    return ellipse(measure('cx', 'width'), measure('cy', 'height'), r, r);
  },

  ellipse: (_element, measure) =>
    ellipse(
      ...([measure('cx', 'width'), measure('cy', 'height')] as const),
      ...([measure('rx', 'width'), measure('ry', 'height')] as const),
    ),

  line: (_element, measure) => [
    { type: 'M', x: measure('x1', 'width'), y: measure('y1', 'height') },
    { type: 'L', x: measure('x2', 'width'), y: measure('y2', 'height') },
  ],

  polyline: (element) => polyline(element),

  polygon: (element) => {
    const line = polyline(element);
    const [start] = line;
    // Without one whole pair of numbers there is no start to close to.
    return start ? [...line, { type: 'Z', x: start.x, y: start.y }] : [];
  },

  path(element) {
    const text = element.getAttribute('d') ?? '';
    const { segments, isWhole } = readPath(text);
    if (!isWhole)
      report(
        'a path ends in the middle, its shape is taken as far as it goes',
        backtick(text.slice(0, 40)),
      );
    return segments;
  },
};

/** The lines and curves of a shape in its own space; a picture counts as its box on the drawing. */
export function outlineOf(element: Element, viewPort: ViewPort): Segment[] | undefined {
  const { width, height } = viewPort;
  // A viewport of 300 by 400 has a diagonal of 353.6 here, so a radius of 10% comes to 35.4.
  const wholes = { width, height, diagonal: Math.hypot(width, height) / Math.SQRT2 };
  const measure: Measure = (name, axis) =>
    toPixels(element.getAttribute(name), wholes[axis ?? 'diagonal']);
  const type = element.localName;
  // Own keys alone count, or an element named like a member of Object.prototype would find a
  // function there. Other types give undefined; a shape without points gives an empty list, which
  // collect still takes as an outline.
  return Object.hasOwn(outlines, type) ? outlines[type]?.(element, measure) : undefined;
}

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

const boxOf = (measure: Measure): Box => ({
  x: measure('x', 'width'),
  y: measure('y', 'height'),
  width: measure('width', 'width'),
  height: measure('height', 'height'),
});

const rect = ({ x, y, width, height }: Box): Segment[] => [
  { type: 'M', x, y },
  { type: 'L', x: x + width, y },
  { type: 'L', x: x + width, y: y + height },
  { type: 'L', x, y: y + height },
  { type: 'Z', x, y },
];

function roundedRect({ x, y, width, height }: Box, rx: number, ry: number): Segment[] {
  const [right, bottom] = [x + width, y + height];
  // Each corner is one quadratic curve with the box's corner as its control point. Radii beyond
  // half a side would make the straight parts run backwards.
  return [
    { type: 'M', x: x + rx, y },
    { type: 'L', x: right - rx, y },
    { type: 'Q', x1: right, y1: y, x: right, y: y + ry },
    { type: 'L', x: right, y: bottom - ry },
    { type: 'Q', x1: right, y1: bottom, x: right - rx, y: bottom },
    { type: 'L', x: x + rx, y: bottom },
    { type: 'Q', x1: x, y1: bottom, x, y: bottom - ry },
    { type: 'L', x, y: y + ry },
    { type: 'Q', x1: x, y1: y, x: x + rx, y },
    { type: 'Z', x: x + rx, y },
  ];
}

/** Clockwise from its top. */
function ellipse(cx: number, cy: number, rx: number, ry: number): Segment[] {
  // For a radius of 100 the control points lie about 55.2 from the ends of each quarter.
  const [kx, ky] = [KAPPA * rx, KAPPA * ry];
  const [left, right, top, bottom] = [cx - rx, cx + rx, cy - ry, cy + ry];
  return [
    { type: 'M', x: cx, y: top },
    { type: 'C', x1: cx + kx, y1: top, x2: right, y2: cy - ky, x: right, y: cy },
    { type: 'C', x1: right, y1: cy + ky, x2: cx + kx, y2: bottom, x: cx, y: bottom },
    { type: 'C', x1: cx - kx, y1: bottom, x2: left, y2: cy + ky, x: left, y: cy },
    { type: 'C', x1: left, y1: cy - ky, x2: cx - kx, y2: top, x: cx, y: top },
    { type: 'Z', x: cx, y: top },
  ];
}

function polyline(element: Element): Segment[] {
  const numbers = numbersIn(element.getAttribute('points'));
  return numbers.flatMap((x, index): Segment[] => {
    const y = numbers[index + 1];
    // Odd places hold the y of a pair, and a last x without a y is dropped: "0,0 10,5 7" gives M 0
    // 0 and L 10 5.
    if (index % 2 || y === undefined) return [];
    return [{ type: index ? 'L' : 'M', x, y }];
  });
}
