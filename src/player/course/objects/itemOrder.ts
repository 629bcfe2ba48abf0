/** Reads an order such as "2031": for each place the item there. Nothing when that is no order. */
export function parseOrder(order: string, count: number): number[] | undefined {
  const places = [...order].map(Number);
  const isComplete = places.length === count && new Set(places).size === count;
  return isComplete && places.every((item) => item < count) ? places : undefined;
}

/** An item is taken out of a list and put in before what stands at the other place. */
export function moved<T>(list: readonly T[], from: number, before: number): T[] {
  const isOther = (_: T, place: number) => place !== from;
  const above = list.slice(0, before).filter(isOther);
  const below = list.slice(before).filter((_, place) => place + before !== from);
  return [...above, list[from] as T, ...below];
}
