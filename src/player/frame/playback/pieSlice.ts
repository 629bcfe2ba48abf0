/** The outline of a slice of a disc, clockwise from the top; `share` is its part of the whole turn. */
export function pieSlice(middle: number, radius: number, share: number): string {
  if (share <= 0) return '';
  // An arc that ended where it began would not be drawn.
  const angle = 2 * Math.PI * Math.min(share, 0.9999);
  const x = middle + radius * Math.sin(angle);
  const y = middle - radius * Math.cos(angle);
  const isLong = share > 0.5 ? 1 : 0;
  return `M${middle} ${middle}V${middle - radius}A${radius} ${radius} 0 ${isLong} 1 ${x} ${y}Z`;
}
