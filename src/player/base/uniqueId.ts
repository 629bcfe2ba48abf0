let last = 0;

/** An id that nothing else on the page has: the prefix and the next number. */
export function uniqueId(prefix = ''): string {
  last += 1;
  return `${prefix}${last}`;
}
