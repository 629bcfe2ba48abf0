import { createHash } from 'node:crypto';

const LETTERS = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';

/**
 * Names that the player or the style sheet knows, or reads a meaning out of. They are ids as they
 * stand.
 */
const KNOWN = /^[A-Z]|_|tooltip|hotspot.*marker/;

/**
 * The id of a thing that a course file calls by a name: eleven letters and digits, as authoring
 * tools make them, led by a digit as ids may be. Its first letters are the name's, for whoever
 * looks for it in the page. `owner` is the name of the slide that an object stands on.
 */
export function idOf(name: string, owner = ''): string {
  if (KNOWN.test(name)) return name;
  const hash = createHash('sha1').update(`${owner}/${name}`).digest();
  const letter = (index: number) => LETTERS[(hash[index] ?? 0) % LETTERS.length];
  const start = `${(hash[0] ?? 0) % 10}${name.replace(/[^0-9A-Za-z]/g, '').slice(0, 6)}`;
  return Array.from({ length: 11 }, (_, index) => start[index] ?? letter(index)).join('');
}
