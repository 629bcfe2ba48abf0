/*
 * Formats one path under several pairs of page protocol and browser, and compares the prefix that
 * it gets.
 */
import { expect, it } from 'vitest';
import { detect } from './detect.ts';
import { srcUrlFormatter } from './fileProtocolOverrides.ts';

it('completes addresses only for Internet Explorer on a page from the disk', () => {
  const format = (protocol: string, ie: object) =>
    srcUrlFormatter(
      detect({ location: { search: '', protocol }, ...ie }),
      () => 'file://host',
    )('/a');
  // Being there is enough to count as Internet Explorer, even as an empty object.
  const ActiveXObject = {};
  const userAgent = 'Mozilla/5.0 (compatible; MSIE 10.0)';
  expect(format('file:', {})).toBe('/a');
  expect(format('https:', { ActiveXObject })).toBe('/a');
  expect(format('file:', { ActiveXObject })).toBe('file://host/a');
  expect(format('file:', { ActiveXObject, navigator: { userAgent } })).toBe('file:///a');
});
