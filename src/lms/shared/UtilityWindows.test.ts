// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

beforeEach(loadLayer);
// Takes back the stubbed window and location, which the next test would otherwise start with.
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
  // As in a browser, a topmost window is its own parent. WindowHasParent and the loop in findFrom
  // both end on that.
  win.parent = win;
  // Copies the array's indexes, so the frames can be read as win[0], win[1] and so on, the way
  // WindowsWithin does.
  Object.assign(win, frames);
  // Putting a window into another changes its parent. Cases can therefore drop the result of
  // openWindow and still have placed the inner window.
  for (const frame of frames) frame.parent = win;
  return win;
}

const course = () => openWindow({});
/**
 * The getter goes onto the finished window, because the spread in openWindow would run it at once
 * and throw.
 */
const foreign = (...frames: FakeWindow[]) =>
  Object.defineProperty(openWindow({}, ...frames), 'API', { get: refuse });

/** Looks from the course's window, which is in some other or was opened by it. */
function findFrom(win: FakeWindow): unknown {
  let top = win;
  while (top.parent !== top) top = top.parent;
  // The layer's functions read the global window when they are called, so the stub decides where
  // their search starts.
  vi.stubGlobal('window', Object.assign(win, { top }));
  return SCORM_GrabAPI();
}

// Each function builds the surroundings of a window that exists already. The case with a frame
// named API checks that a value without the wanted member does not end the search.
it.each<[string, (win: FakeWindow) => void]>([
  ['its own window', (win) => Object.assign(win, { API })],
  ['a frame around it', (win) => openWindow({ API }, openWindow({}, win))],
  ['the opener', (win) => Object.assign(win, { opener: openWindow({ API }) })],
  [
    'a frame around the opener',
    (win) => {
      const opener = course();
      openWindow({ API }, opener);
      // The opener belongs to the outer window, so the search has to climb to the top of its own
      // windows before it follows an opener.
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

/** A window in which another course runs, and what lies in it. */
const otherCourse = (...frames: FakeWindow[]) =>
  openWindow({ globals: { parseParams: () => ({}) } }, ...frames);

// In each case an API object does exist, but only beyond the other course, so null shows that the
// search stopped there.
it.each<[string, (win: FakeWindow) => void]>([
  ['around it', (win) => openWindow({ API }, otherCourse(win))],
  ['around the page it lies in', (win) => openWindow({ API }, otherCourse(openWindow({}, win)))],
  [
    'around it, which the LMS has opened',
    (win) => Object.assign(otherCourse(win), { opener: openWindow({ API }) }),
  ],
  [
    'that has opened its window',
    (win) => {
      const opener = otherCourse();
      openWindow({ API }, opener);
      Object.assign(win, { opener });
    },
  ],
  [
    'whose page has opened the window around it',
    (win) => {
      // The opener is a plain page. The other course is found only on the way up from it.
      const opener = openWindow({});
      openWindow({ API }, otherCourse(opener));
      Object.assign(openWindow({}, win), { opener });
    },
  ],
  [
    'of another site around it',
    (win) => {
      // The foreign window shows no sign of a course, so the query has to say that one is there.
      // RunsOtherCourse asks for this only at the direct parent.
      vi.stubGlobal('location', { search: '?wo=1' });
      openWindow({ API }, foreign(win));
    },
  ],
])('leaves the LMS to another course %s', (_, place) => {
  const win = course();
  place(win);
  // findFrom must come first: it puts the stub in place that IsLMSOfOtherCourse then reads.
  expect([findFrom(win), IsLMSOfOtherCourse()]).toEqual([null, true]);
});

it('finds its own LMS in a window that another course has opened', () => {
  const opener = otherCourse();
  // This API is a different object, so toBe fails if the search takes the one around the opener.
  openWindow({ API: { LMSInitialize: () => 'false' } }, opener);
  const win = course();
  Object.assign(openWindow({ API }, win), { opener });
  expect(findFrom(win)).toBe(API);
});

it('gives up when two windows have opened each other', () => {
  const win = course();
  // Without the set of windows already seen, WindowsAround would go back and forth between these
  // two for ever.
  const other = openWindow({ opener: win });
  expect(findFrom(Object.assign(win, { opener: other }))).toBeNull();
});
