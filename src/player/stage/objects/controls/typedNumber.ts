/** What a number may look like while it is typed: "-", "-.", "-1.5e". */
const UNFINISHED = /^(-?\.?|\s*[-+]?(\d+\.?\d*|\.\d+)e[-+]?)$/i;

/** The text is a number, or may become one with the next keys. */
export const isNumberBegun = (text: string): boolean =>
  UNFINISHED.test(text) || !Number.isNaN(Number(text));

/**
 * A number as the course knows it: "-1.5" for "−١٫٥" and "－１．５". Where people write from right to left,
 * a number that is pasted has invisible marks before its sign.
 */
export const withPlainDigits = (text: string): string =>
  withDecimalPoint(
    text
      .replace(/\p{Bidi_Control}/gu, '')
      .replace(/\p{Nd}/gu, digitOf)
      .replace(/\p{Dash}/gu, '-')
      .replace(/[．٫]/g, '.'),
  );

/** In every script the digits follow each other, from nought to nine. */
function digitOf(character: string): string {
  const code = character.codePointAt(0) as number;
  let digit = 0;
  while (/\p{Nd}/u.test(String.fromCodePoint(code - digit - 1))) digit += 1;
  return String(digit % 10);
}

/**
 * Where learners write one and a half as "1,5", in the browser's language or the page's, the comma
 * becomes the point that the course knows. Elsewhere it stays: "1,500" is a thousand more there.
 */
const withDecimalPoint = (text: string): string =>
  writesComma() || writesComma(document.documentElement.lang) ? text.replace(',', '.') : text;

function writesComma(language?: string): boolean {
  try {
    return (1.5).toLocaleString(language).includes(',');
  } catch {
    // The page names no language, or none that there is.
    return false;
  }
}
