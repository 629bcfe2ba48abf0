/** The parameters of a query, without its "?". A segment without "=" belongs to the key after it. */
export function parseParams(query: string): Record<string, string> {
  const pairs = query.replaceAll('+', ' ').matchAll(/[?&]?([^=]+)=([^&]*)/g);
  return Object.fromEntries(
    Array.from(pairs, ([, key = '', value = '']) => [decode(key).trim(), decode(value).trim()]),
  );
}

/** A broken percent escape stays as it is: a learner with an odd address still gets the course. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
