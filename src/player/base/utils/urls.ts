/** The parameters of a query, just as they are written: nothing is decoded. */
export function rawParams(
  query: string = location.search.slice(1),
): Record<string, string | undefined> {
  return Object.fromEntries(pairsOf(query));
}

/** The page's launch parameters, decoded; a value that is written as a JSON object becomes one. */
export function queryStringToObj(): Record<string, unknown> {
  const pairs = pairsOf(location.search.replace(/^\?/, ''));
  return Object.fromEntries(
    pairs.map(([name, value]) => [decode(name), value && parseObject(decode(value))]),
  );
}

function pairsOf(query: string): [name: string, value?: string][] {
  const pairs = query.split('&').filter(Boolean);
  return pairs.map((pair) => pair.split('=') as [string, string?]);
}

// An address may be cut off or written by hand. Text that can't be read stays as it stands.
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function parseObject(text: string): unknown {
  if (!text.startsWith('{')) return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** A style value. Course files may have an apostrophe in their names. */
export const toCssUrl = (url: string): string => `url('${url.replace(/['\\]/g, '\\$&')}')`;
