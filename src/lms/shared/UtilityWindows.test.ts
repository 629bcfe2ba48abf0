// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

beforeEach(loadLayer);
afterEach(() => vi.unstubAllGlobals());

interface FakeWindow {
  [name: string]: unknown;
  parent: FakeWindow;
  opener?: FakeWindow | null;
  length: number;
}

const API = { LMSInitialize: () => 'true' };
const refuse = () => {
  throw new DOMException('Blocked a frame', 'SecurityError');
};

/** A window with what it holds, and the frames in it. */
function openWindow(held: PropertyDescriptorMap | object, ...frames: FakeWindow[]): FakeWindow {
  const win = { ...held, length: frames.length } as FakeWindow;
  win.parent = win;
  Object.assign(win, frames);
  for (const frame of frames) frame.parent = win;
  return win;
}

const course = () => openWindow({});
const foreign = (...frames: FakeWindow[]) =>
  Object.defineProperty(openWindow({}, ...frames), 'API', { get: refuse });

/** Looks from the course's window, which is in some other or was opened by it. */
function findFrom(win: FakeWindow): unknown {
  let top = win;
  while (top.parent !== top) top = top.parent;
  vi.stubGlobal('window', Object.assign(win, { top }));
  return SCORM_GrabAPI();
}

it.each<[string, (win: FakeWindow) => void]>([
  ['its own window', (win) => Object.assign(win, { API })],
  ['a frame around it', (win) => openWindow({ API }, openWindow({}, win))],
  ['the opener', (win) => Object.assign(win, { opener: openWindow({ API }) })],
  [
    'a frame around the opener',
    (win) => {
      const opener = course();
      openWindow({ API }, opener);
      openWindow({ opener }, win);
    },
  ],
  ['a frame beside it', (win) => openWindow({}, win, openWindow({}, openWindow({ API })))],
  [
    'the top window, around a frame of that name',
    (win) => openWindow({ API }, openWindow({ API: openWindow({}) }, win)),
  ],
  [
    'a frame beside one of another origin',
    (win) => openWindow({}, foreign(win), openWindow({ API })),
  ],
])('finds the LMS in %s', (_, place) => {
  const win = course();
  place(win);
  expect(findFrom(win)).toBe(API);
});

it('gives up when two windows have opened each other', () => {
  const win = course();
  const other = openWindow({ opener: win });
  expect(findFrom(Object.assign(win, { opener: other }))).toBeNull();
});
