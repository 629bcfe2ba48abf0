import { shuffled } from '../../base/shuffled.ts';

/** The place of an object among its siblings, in slide pixels. */
export interface SlotBounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
  width: number;
  height: number;
  /** Which of the siblings it is. */
  idx: number;
}

type Spacing = 'vertical' | 'horizontal' | 'none';
type Place = Pick<SlotBounds, 'left' | 'top'>;

/** A box along one of its two directions. */
interface Span {
  start: number;
  end: number;
  extent: number;
}

/** A column, a row, or objects that lie about. Neighbours may overlap by a quarter. */
export function spacingOf(slots: readonly SlotBounds[]): Spacing {
  const isSpaced = (along: (slot: SlotBounds) => Span): boolean =>
    sortBy(slots, along).every((slot, place, sorted) => {
      const before = sorted[place - 1];
      if (!before) return true;
      return along(slot).start >= along(before).start + 0.75 * along(before).extent;
    });
  if (isSpaced(down)) return 'vertical';
  return isSpaced(across) ? 'horizontal' : 'none';
}

/** In the order in which they are read. */
export const inReadingOrder = (slots: readonly SlotBounds[], spacing: Spacing): SlotBounds[] =>
  sortBy(slots, spacing === 'vertical' ? down : across);

/** Draws who comes into which slot. A locked one stays in its own. */
export function drawOrder(
  slots: readonly SlotBounds[],
  isLocked: (idx: number) => boolean,
): SlotBounds[] {
  const order = shuffled(slots);
  slots.forEach((slot, place) => {
    if (!isLocked(slot.idx)) return;
    const present = order.indexOf(slot);
    [order[place], order[present]] = [slot, order[place] as SlotBounds];
  });
  return order;
}

/**
 * Where the objects come to lie in their new order. In a column or row the authored gaps stay
 * between neighbours, however large these are.
 */
export function layOut(
  slots: readonly SlotBounds[],
  order: readonly SlotBounds[],
  spacing: Spacing,
): Place[] {
  if (spacing === 'none') return slots.map(({ left, top }) => ({ left, top }));
  const [along, beside] = spacing === 'vertical' ? [down, across] : [across, down];

  let mainEnd = 0;
  let side: Span = { start: 0, end: 0, extent: 0 };
  return slots.map((slot, place) => {
    const object = order[place] as SlotBounds;
    const before = slots[place - 1];
    const { extent } = beside(object);
    const main = before ? mainEnd + along(slot).start - along(before).end : along(slot).start;
    const start = before
      ? align(beside(slot), beside(before), side, extent)
      : startOfFirst(beside(slot), slots[1] && beside(slots[1]), extent);
    mainEnd = main + along(object).extent;
    side = { start, end: start + extent, extent };
    return spacing === 'vertical' ? { left: start, top: main } : { left: main, top: start };
  });
}

/** Keeps to the neighbour as the slot keeps to the slot before: edge to edge, or so far away. */
function align(slot: Span, before: Span, neighbour: Span, extent: number): number {
  if (slot.start === before.start) return neighbour.start;
  if (slot.end === before.end) return neighbour.end - extent;
  if (slot.start > before.end) return neighbour.start + slot.start - before.start;
  return neighbour.end + slot.start - before.end;
}

/** The edge that the others follow is the one that the first two slots share. */
function startOfFirst(slot: Span, next: Span | undefined, extent: number): number {
  const sharesEnd = next && next.start !== slot.start && next.end === slot.end;
  return sharesEnd ? slot.end - extent : slot.start;
}

const down = ({ top, bottom, height }: SlotBounds): Span => ({
  start: top,
  end: bottom,
  extent: height,
});

const across = ({ left, right, width }: SlotBounds): Span => ({
  start: left,
  end: right,
  extent: width,
});

const sortBy = (slots: readonly SlotBounds[], along: (slot: SlotBounds) => Span): SlotBounds[] =>
  [...slots].sort((a, b) => along(a).start - along(b).start);
