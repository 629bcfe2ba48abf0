import { TransMatrix } from '../TransMatrix.ts';

/** What percentages refer to. */
export interface ViewPort {
  width: number;
  height: number;
}

/** Pixels, at 96 to the inch. */
const UNITS: Record<string, number> = {
  pt: 96 / 72,
  pc: 16,
  cm: 96 / 2.54,
  mm: 96 / 25.4,
  in: 96,
};

/** The element's own style or attribute: here nothing is inherited. "none" and no value are alike. */
export function ownStyle(element: Element, name: string): string | undefined {
  const { style } = element as SVGElement;
  const value = style?.getPropertyValue(name) || element.getAttribute(name);
  return value && value !== 'none' ? value : undefined;
}

/** Elements that hold others. Texts and all that only describes paint are not in this world. */
const CONTAINERS = ['svg', 'g', 'defs', 'symbol', 'mask', 'clipPath'];
/** Painted where something refers to them, not where they stand. */
const DEFINITIONS = ['defs', 'symbol', 'mask', 'clipPath'];

export const isContainer = ({ localName }: Element): boolean => CONTAINERS.includes(localName);
export const isDefinition = ({ localName }: Element): boolean => DEFINITIONS.includes(localName);

/** What has a filter is the shadow of another shape. */
export function isShown(element: Element): boolean {
  const display = (element as SVGElement).style?.display || element.getAttribute('display');
  const isHidden = display === 'none' || ownStyle(element, 'visibility') === 'hidden';
  return !isHidden && !ownStyle(element, 'filter');
}

/** A picture always is. */
export const isFilled = (element: Element): boolean =>
  element.localName === 'image' || ownStyle(element, 'fill') !== undefined;

/** 0 for what has no line, and for pictures. */
export function lineWidthOf(element: Element, { width, height }: ViewPort): number {
  if (!ownStyle(element, 'stroke') || element.localName === 'image') return 0;
  const text = ownStyle(element, 'stroke-width') ?? '1';
  // A canvas would take a width of 0 for none, and keep the last one.
  return toPixels(text, Math.hypot(width, height) / Math.SQRT2) || 0.001;
}

export function toPixels(text: string | null | undefined, whole: number): number {
  if (!text) return 0;
  const value = Number.parseFloat(text);
  if (text.endsWith('%')) return (value / 100) * whole;
  return value * (UNITS[text.slice(-2)] ?? 1);
}

export const numbersIn = (text: string | null): number[] =>
  (text?.match(/-?(\d+(\.\d+)?|\.\d+)/g) ?? []).map(Number);

/** What `url(#name)` and `#name` point to. */
export function findDefinition(reference: string, root: Element): Element | undefined {
  const id = /#([^)"']*)/.exec(reference)?.[1] ?? reference;
  return id ? (root.querySelector(`[id="${CSS.escape(id)}"]`) ?? undefined) : undefined;
}

/** A list of transforms, such as "translate(10 20) rotate(45)", as one. */
export function readTransform(text: string | null): TransMatrix {
  const matrix = new TransMatrix();
  for (const [, type, list = ''] of text?.matchAll(/(\w+)\s*\(([^)]*)\)/g) ?? []) {
    const [a = 0, b, c = 0, d = 0, tx = 0, ty = 0] = list
      .split(/[\s,]+/)
      .filter(Boolean)
      .map(Number);
    if (type === 'translate') matrix.translate(a, b ?? 0);
    if (type === 'scale') matrix.scale(a, b ?? a);
    if (type === 'rotate') matrix.rotate(a, b ?? 0, c);
    if (type === 'skewX') matrix.skew(a, 0);
    if (type === 'skewY') matrix.skew(0, a);
    // SVG names the two in the middle the other way round.
    if (type === 'matrix') {
      matrix.append(Object.assign(new TransMatrix(), { a, b: c, c: b ?? 0, d, tx, ty }));
    }
  }
  return matrix;
}
