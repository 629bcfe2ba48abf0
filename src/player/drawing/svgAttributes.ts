/** First words of the names that SVG writes with hyphens. The others it writes in camel case. */
const HYPHENED = new RegExp(
  `^(${[
    'accent|alignment|arabic|baseline|cap|clip(?!PathUnits)|color|dominant|enable|fill|flood|font',
    'glyph(?!Ref)|horiz|image|letter|lighting|marker(?!Height|Units|Width)|overline|pointer',
    'rendering|shape|stop|strikethrough|stroke|text(?!Length)|underline|unicode|units|v|vert|word',
    'writing|x(?!Channel)',
  ].join('|')})[A-Z]|^panose`,
);

const known = new Map<string, string>();

/** The SVG name of an attribute: `floodColor` is "flood-color", `stdDeviation` stays. */
export function attributeName(key: string): string {
  let name = known.get(key);
  if (name === undefined) {
    name = HYPHENED.test(key) ? key.replace(/[A-Z\d]/g, '-$&').toLowerCase() : key;
    known.set(key, name);
  }
  return name;
}
