import type { BlockStyle, ListStyle, TextBlock } from '../../../course-data/index.ts';

/** The list that a paragraph belongs to, if any. */
export function listOf(
  { spans, style }: TextBlock,
  defaults: BlockStyle = {},
): ListStyle | undefined {
  const isEmpty = spans.length === 0 || (spans.length === 1 && spans[0]?.text === '\n');
  const own = style?.listStyle ?? defaults.listStyle;
  // Bullets share what their list does not say, numbers do not.
  const whole = { ...defaults.listStyle, ...own };
  const list = whole.listType === 'bullet' ? whole : own;
  return isEmpty || !list?.listType || list.listType === 'none' ? undefined : list;
}

/** Counts the items of a text's lists, each level for itself. Paragraphs between them do not count. */
export function createCounter(): (level: number, start?: number) => number {
  const numbers = new Map<number, number>();
  return (level, start = 1) => {
    const last = numbers.get(level);
    const number = last === undefined ? Math.max(1, start) : last + 1;
    numbers.set(level, number);
    return number;
  };
}

export function markerText(list: ListStyle, number: number): string {
  const { listType = 'none', listTypeFormat = 'plain', bulletChar = 0x2022 } = list;
  if (listType === 'bullet') return String.fromCharCode(bulletChar);
  // An item of a kind that is not known here is still an item.
  return (NUMERALS[listType]?.(number) ?? '') + (SUFFIXES[listTypeFormat] ?? '');
}

const NUMERALS: Partial<Record<Required<ListStyle>['listType'], (number: number) => string>> = {
  listNumberedAsArabic: String,
  listNumberAsUCRoman: toRoman,
  listNumberAsLCRoman: (number) => toRoman(number).toLowerCase(),
  listNumberAsUCLetter: toLetters,
  listNumberAsLCLetter: (number) => toLetters(number).toLowerCase(),
};

const SUFFIXES = { plain: '', parentheses: ')', minus: ' -', period: '.' };

const ROMAN: [value: number, numeral: string][] = [
  [1000, 'M'],
  [900, 'CM'],
  [500, 'D'],
  [400, 'CD'],
  [100, 'C'],
  [90, 'XC'],
  [50, 'L'],
  [40, 'XL'],
  [10, 'X'],
  [9, 'IX'],
  [5, 'V'],
  [4, 'IV'],
  [1, 'I'],
];

function toRoman(number: number): string {
  let rest = number;
  let text = '';
  for (const [value, numeral] of ROMAN) {
    text += numeral.repeat(Math.floor(rest / value));
    rest %= value;
  }
  return text;
}

/** A to Z, then AA to ZZ, each letter doubled. */
function toLetters(number: number): string {
  const letter = String.fromCharCode(65 + ((number - 1) % 26));
  return letter.repeat(Math.floor((number - 1) / 26) + 1);
}
