/** Characters that some stores of the resume data lose, and the code that stands for each. */
const CODES: Record<string, string> = {
  '^': '0',
  '&': '1',
  "'": '2',
  '+': '3',
  '\n': '4',
  '\r': '5',
  '?': '6',
  ',': '7',
  '%': '8',
  '\\': '9',
  '"': 'A',
  '‘': 'B',
  '’': 'C',
  '“': 'D',
  '”': 'E',
};
const CHARACTERS = Object.fromEntries(Object.entries(CODES).map(([each, code]) => [code, each]));

/** `a^b,c` becomes `a^0b^7c`. */
export const escapeText = (text: string): string =>
  text.replace(/[\^&'+\n\r?,%\\"‘’“”]/g, (each) => `^${CODES[each]}`);

export const unescapeText = (text: string): string =>
  text.replace(/\^(.)/g, (pair, code: string) => CHARACTERS[code] ?? pair);
