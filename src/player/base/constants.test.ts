import { afterEach, expect, it, vi } from 'vitest';
import { refs, setThemeConstant, theme } from './constants.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

it.each([
  { path: '/index.html', base: '', media: '', data: '/html5/data/js' },
  { path: '/a//b/story.html', base: '', media: '/a/b', data: '/a/b/html5/data/js' },
  { path: '/a/story.html', base: '/pub', media: '/pub/a', data: '/a/pub/html5/data/js' },
])(
  'finds the files of a course at $path with base "$base"',
  async ({ path, base, media, data }) => {
    vi.stubGlobal('location', { pathname: path });
    vi.stubGlobal('globals', { DATA_PATH_BASE: base });
    const constants = await import('./constants.ts');
    expect(constants.PRESENTATION_URL).toBe(media);
    expect(constants.PRESENTATION_DATA_URL).toBe(data);
  },
);

it('keeps its tables as they are and takes what the theme settles', () => {
  expect(Reflect.set(refs, 'PLAYER', 'other')).toBe(false);
  setThemeConstant('COMMON_PADDING', 15);
  expect(theme.COMMON_PADDING).toBe(15);
});
