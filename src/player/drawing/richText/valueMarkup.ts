import type { SpanStyle, TextSpan } from '../../../course-data/index.ts';

/** An opening or closing tag, as far as its name, and what else it says. */
const TAG = /<(\/?)([a-z]\w*)\b([^<>]*)>/gi;
const COLOUR = /[ \t]color\s*=\s*(["'])(#[\da-f]{3,6})\1/i;

/**
 * Reads the little markup that a value may bring: `i`, `b`, `font color="#…"` and `br`. Other tags
 * are left out. What is no tag is text.
 */
export function readMarkup(value: string, style: SpanStyle = {}): TextSpan[] {
  const spans: TextSpan[] = [];
  const open = { i: 0, b: 0 };
  const colours: string[] = [];
  // What looks alike shares one style, and so is drawn as one.
  const styles = new Map([['', style]]);
  let end = 0;
  const add = (text: string): void => {
    if (!text) return;
    const foregroundColor = colours.at(-1);
    const changes: SpanStyle = {
      ...(open.i && { fontIsItalic: true }),
      ...(open.b && { fontIsBold: true }),
      ...(foregroundColor && { foregroundColor }),
    };
    const key = Object.entries(changes).join();
    const changed = styles.get(key) ?? { ...style, ...changes };
    styles.set(key, changed);
    spans.push({ text, style: changed });
  };

  for (const { index, 0: tag, 1: slash, 2: name = '', 3: rest = '' } of value.matchAll(TAG)) {
    const before = value.slice(end, index);
    end = index + tag.length;
    const kind = name.toLowerCase();
    add(kind === 'br' && !slash ? `${before}\r` : before);
    if (rest.endsWith('/')) continue;
    if (kind === 'i' || kind === 'b') open[kind] = Math.max(0, open[kind] + (slash ? -1 : 1));
    if (kind === 'font') {
      const colour = COLOUR.exec(rest)?.[2] ?? colours.at(-1);
      if (slash) colours.pop();
      else if (colour) colours.push(colour);
    }
  }
  add(value.slice(end));
  return spans;
}
