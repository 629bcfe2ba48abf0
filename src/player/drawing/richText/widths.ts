import { type LetterStyle, ruler } from './ruler.ts';

/** A character, and the neighbours that it is joined to. */
export type Joined = [before: string, character: string, after: string];

/** What is known of the widths in one face, in pixels. It is kept as long as the page. */
interface Face {
  /** By the size, and there by the measured text. */
  sizes: Map<string, Map<string, number>>;
  /** Of a letter one point high. */
  unit: Map<string, number>;
}

const faces = new Map<string, Face>();

/** The widths of characters in one style. Each is measured once. */
export interface Widths {
  exact(joined: Joined): number;
  /** By what the character takes in another size. Good enough to find the size that fits. */
  estimated(joined: Joined): number;
}

export function widthsIn(style: LetterStyle): Widths {
  const { fontFamily, fontStyle, fontWeight, textTransform, fontSize } = style;
  const { sizes, unit } = entry(
    faces,
    [fontFamily, fontStyle, fontWeight, textTransform].join(),
    () => ({ sizes: new Map(), unit: new Map() }),
  );
  const known = entry(sizes, fontSize, () => new Map<string, number>());
  const points = Number.parseFloat(fontSize);
  const plain = { ...style, letterSpacing: '0' };

  const exact = ([before, character, after]: Joined): number => {
    const text = before + character + after;
    let width = known.get(text);
    if (width === undefined) {
      width = measure(before, character, after, plain);
      known.set(text, width);
      unit.set(text, width / points);
    }
    return width;
  };
  return {
    exact,
    estimated(joined) {
      const text = joined[0] + joined[1] + joined[2];
      const one = known.has(text) ? undefined : unit.get(text);
      return one === undefined ? exact(joined) : one * points;
    },
  };
}

function measure(before: string, character: string, after: string, style: LetterStyle): number {
  const start = before.length;
  const end = start + character.length;
  const width = ruler.measure(before + character + after, style, start, end);
  // Some characters have a width only between others.
  return width || ruler.measure(`.${character}.`, style, 1, 1 + character.length);
}

function entry<K, V>(map: Map<K, V>, key: K, create: () => V): V {
  const found = map.get(key) ?? create();
  map.set(key, found);
  return found;
}
