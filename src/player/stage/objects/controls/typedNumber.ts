/** What a number may look like while it is typed: "-", "-.", "-1.5e". */
const UNFINISHED = /^(-?\.?|\s*[-+]?(\d+\.?\d*|\.\d+)e[-+]?)$/i;

/** The text is a number, or may become one with the next keys. */
export const isNumberBegun = (text: string): boolean =>
  UNFINISHED.test(text) || !Number.isNaN(Number(text));

/**
 * Where learners write one and a half as "1,5", the comma becomes the point that the course knows.
 * Elsewhere it stays: "1,500" is a thousand more there.
 */
export const withDecimalPoint = (text: string): string =>
  (1.5).toLocaleString().includes(',') ? text.replace(',', '.') : text;
