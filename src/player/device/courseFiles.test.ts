import { afterEach, expect, it, vi } from 'vitest';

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
    const files = await import('./courseFiles.ts');
    expect(files.PRESENTATION_URL).toBe(media);
    expect(files.PRESENTATION_DATA_URL).toBe(data);
  },
);
