// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { cookieStorage } from './cookieStorage.ts';
import { localStorageHelper } from './localStorageHelper.ts';

// The first call brings back the replaced localStorage, the second the spied console and cookie
// accessors; left in place, they would reach into the next test.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const refuse = () => {
  throw new DOMException('blocked', 'SecurityError');
};

// With null the call itself throws a TypeError, which hasStorage catches just as it does the
// refusal.
it.each([
  ['is missing', null],
  ['can not be read', { getItem: refuse }],
])('keeps the learner’s place in cookies where the storage %s', (_, storage) => {
  vi.stubGlobal('localStorage', storage);
  expect(localStorageHelper.getStorage()).toBe(cookieStorage);
});

it('starts afresh where there are no cookies either', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(document, 'cookie', 'get').mockImplementation(refuse);
  vi.spyOn(document, 'cookie', 'set').mockImplementation(refuse);
  cookieStorage.setItem('id', 'place');
  const found = vi.fn();
  cookieStorage.getItem('id').done(found);
  // A refused reading counts as no cookies, and no pieces join to an empty text, not to undefined.
  expect(found).toHaveBeenCalledWith('');
});
