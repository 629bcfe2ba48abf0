/** One property at scale 1. */
export interface Size {
  /** The property. */
  k: string;
  v: number;
  /** The unit. */
  u: string;
  /** Wins over the course's own sheet. */
  i?: boolean;
}

export interface SizeRule {
  /** The selector. */
  sel: string;
  /** A condition around the rule. */
  media?: string;
  attrs: Size[];
}

type Value = number | Omit<Size, 'k'>;

/** Numbers are pixels. */
export function size(sel: string, sizes: Record<string, Value>, media?: string): SizeRule {
  const attrs = Object.entries(sizes).map(([k, value]) =>
    typeof value === 'number' ? { k, v: value, u: 'px' } : { k, ...value },
  );
  return { sel, ...(media && { media }), attrs };
}

/** On the side where a text begins, and on the other one where it runs from right to left. */
export function mirrored(
  sel: string,
  property: 'margin' | 'padding' | '',
  [start, end]: [start: number, end?: number],
): [SizeRule, SizeRule] {
  const name = (side: string) => (property ? `${property}-${side}` : side);
  const at = (from: string, to: string) => ({
    [name(from)]: start,
    ...(end !== undefined && { [name(to)]: end }),
  });
  return [size(sel, at('left', 'right')), size(`.text-direction-rtl ${sel}`, at('right', 'left'))];
}
