/** Drawings as a course file describes them: plain trees of SVG nodes. */
import type { PathNode, PathRef } from '../../src/course-data/index.ts';

/**
 * Stands in a slide's records where the published course has the number of a drawing. The builder
 * puts the drawing into the path library and its number in this place.
 */
export interface DrawingRef extends PathRef {
  drawing: PathNode;
}

export function drawn(drawing: PathNode): DrawingRef {
  return { l: 'Lib', i: -1, drawing };
}

export function isDrawingRef(value: object): value is DrawingRef {
  return 'drawing' in value;
}

/** How an area and its outline are painted. */
export interface Paint {
  /** "#RRGGBB" or "none". */
  fill?: string;
  /** 0 to 1. */
  fillOpacity?: number;
  stroke?: string;
  /** Pixels. */
  strokeWidth?: number;
}

export function group(
  children: PathNode[],
  className: 'eventable' | 'uneventable' = 'eventable',
): PathNode {
  return { nodeType: 'g', className, children };
}

export function path(d: string, paint: Paint = {}): PathNode {
  const { fill = 'none', fillOpacity = 1, stroke, strokeWidth = 0 } = paint;
  const node: PathNode = { nodeType: 'path', d, fill };
  if (fill !== 'none') node['fill-opacity'] = fillOpacity;
  if (stroke && strokeWidth > 0) {
    node.stroke = stroke;
    node['stroke-width'] = strokeWidth;
    node['stroke-linejoin'] = 'round';
    node['stroke-linecap'] = 'round';
  }
  return node;
}

/** A picture of the object's `imagelib`, stretched to a box that starts at the origin. */
export function image(entry: string, scaleX: number, scaleY: number): PathNode {
  return {
    nodeType: 'image',
    id: `image-${Number(entry)}`,
    'data-original-image': entry,
    x: 0,
    y: 0,
    opacity: 1,
    transform: [{ type: 'scale', args: [scaleX, scaleY] }],
  };
}

/** The place of a text of the object's `textLib`. */
export function textPlace(entry: string): PathNode {
  return {
    nodeType: 'use',
    id: `text-${Number(entry)}`,
    'data-reference-type': 'text',
    'data-reference-id': entry,
    'data-shadow': false,
    'data-rotation': 0,
    x: 0,
    y: 0,
    transform: [{ type: 'rotate', args: [0, 0, 0] }],
  };
}

export function rectangle(width: number, height: number, radius = 0): string {
  const r = Math.min(radius, width / 2, height / 2);
  if (r === 0) return `M 0,0 L ${width},0 L ${width},${height} L 0,${height} z`;
  const arc = (x: number, y: number) => `A ${r},${r} 0 0,1 ${x},${y}`;
  return [
    `M ${r},0 L ${width - r},0 ${arc(width, r)}`,
    `L ${width},${height - r} ${arc(width - r, height)}`,
    `L ${r},${height} ${arc(0, height - r)}`,
    `L 0,${r} ${arc(r, 0)} z`,
  ].join(' ');
}

export function ellipse(width: number, height: number): string {
  const [rx, ry] = [width / 2, height / 2];
  return `M 0,${ry} A ${rx},${ry} 0 1,1 ${width},${ry} A ${rx},${ry} 0 1,1 0,${ry} z`;
}

export function polygon(points: [x: number, y: number][]): string {
  return `M ${points.map((point) => point.join(',')).join(' L ')} z`;
}
