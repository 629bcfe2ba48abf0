/** What a number may look like while it is typed: "-", "-.", "-1.5e". */
const UNFINISHED = /^(-?\.?|\s*[-+]?(\d+\.?\d*|\.\d+)e[-+]?)$/i;

/** The text is a number, or may become one with the next keys. */
export const isNumberBegun = (text: string): boolean =>
  UNFINISHED.test(text) || !Number.isNaN(Number(text));
