import { warn } from '../../base/errorManager.ts';
import { Deferred } from '../../base/vow.ts';
import type { ResumeStorage } from './resumeStorage.ts';

/** What a browser takes in one cookie. */
const PIECE_LENGTH = 4048;
const TEN_YEARS = 3650 * 24 * 60 * 60 * 1000;

/** The resume data in cookies: `id_0`, `id_1` and so on, each with a piece of the text. */
export const cookieStorage: ResumeStorage = {
  setResumer() {},

  getItem(id) {
    const text = piecesOf(id)
      .map(({ value }) => value)
      .join('');
    return new Deferred<[string?]>().resolve(decode(text)).promise();
  },

  setItem(id, text) {
    const encoded = encode(text);
    const count = Math.ceil(encoded.length / PIECE_LENGTH);
    for (let n = 0; n < count; n += 1) {
      write(id, n, encoded.slice(n * PIECE_LENGTH, (n + 1) * PIECE_LENGTH), Date.now() + TEN_YEARS);
    }
    // A longer text from before has left more pieces.
    for (const { n } of piecesOf(id)) if (n >= count) write(id, n, '', 0);
  },
};

function piecesOf(id: string): { n: number; value: string }[] {
  return cookies()
    .split('; ')
    .map((cookie) => {
      const end = cookie.indexOf('=');
      const name = cookie.slice(0, end);
      const n = name.startsWith(`${id}_`) ? name.slice(id.length + 1) : '';
      return { n: /^\d+$/.test(n) ? Number(n) : -1, value: cookie.slice(end + 1) };
    })
    .filter(({ n }) => n >= 0)
    .sort((a, b) => a.n - b.n);
}

/** A sandbox without an origin has none, and lets nobody ask. */
function cookies(): string {
  try {
    return document.cookie;
  } catch {
    return '';
  }
}

function write(id: string, n: number, value: string, expires: number): void {
  const until = new Date(expires).toUTCString();
  try {
    // biome-ignore lint/suspicious/noDocumentCookie: the cookie store is not there in every browser
    document.cookie = `${id}_${n}=${value}; expires=${until}; path=/`;
  } catch (error) {
    warn('cookieStorage', 'setItem', 'progress not saved:', error);
  }
}

/** Cookies hold neither ";" nor blanks nor letters beyond ASCII. All else stays as it is. */
function encode(text: string): string {
  // Half an emoji, cut off by a text field's limit, has no encoding.
  const whole = text.replace(/\p{Surrogate}/gu, '\uFFFD');
  return whole.replace(/[^!-~]|[;%]/gu, (character) => encodeURIComponent(character));
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
