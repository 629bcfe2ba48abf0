// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dataVersioner } from './dataVersioner.ts';
import type { HostWindow } from './hostWindow.ts';

const host = globalThis as HostWindow;
const tablet = { any: true, phone: false, tablet: true };

beforeEach(() => {
  document.head.innerHTML = '<!-- version: 3.31.19951.0 -->';
  document.body.innerHTML = '';
  document.body.className = '';
  vi.stubGlobal('globals', { themeName: 'unified' });
});
afterEach(() => vi.unstubAllGlobals());

it('reads the version that stands on the page, then takes that of the course data', () => {
  dataVersioner.init();
  expect(dataVersioner.version).toEqual({ major: 3, minor: 31, build: 19951, revision: 0 });
  expect(dataVersioner.hasPatternImageFlag()).toBe(true);
  dataVersioner.setDataVersion('3.9');
  expect(dataVersioner.hasPatternImageFlag()).toBe(false);
});

it.each([undefined, 'null'])('takes the theme name %s for the classic theme', (themeName) => {
  vi.stubGlobal('globals', { themeName });
  dataVersioner.init();
  expect(host.globals?.themeName).toBe('classic');
});

it.each([
  { version: '3.14.1.0', deviceType: 'phone', expected: 'is-phone' },
  { version: '3.14.1.0', deviceType: undefined, expected: 'is-tablet' },
  { version: '3.15.1.0', deviceType: 'phone', expected: '' },
])(
  'marks the body of a page from $version with "$expected"',
  ({ version, deviceType, expected }) => {
    document.head.innerHTML = `<!-- version: ${version} -->`;
    vi.stubGlobal('isMobile', tablet);
    vi.stubGlobal('globals', { parsedParams: { deviceType } });
    dataVersioner.init();
    expect(document.body.className).toBe(expected);
  },
);

it('adds the font probe once', () => {
  dataVersioner.init();
  dataVersioner.init();
  expect(document.querySelectorAll('#font-test')).toHaveLength(1);
});
