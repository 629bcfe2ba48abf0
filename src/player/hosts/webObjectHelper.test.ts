// @vitest-environment happy-dom
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { ResumeStorage } from '../course/resume/resumeStorage.ts';
import { detection } from '../device/detection.ts';
import { openCourse } from '../testing/openCourse.ts';
import { webObjectHelper } from './webObjectHelper.ts';

/** The resume texts that the course around this one has got. */
let kept: string[] = [];
/**
 * Taken from the latest message to the host and sent back with each of its own.
 */
let connectionId: string;
/** What it answers. */
let status = 'SUCCESS';

const host = {
  postMessage(text: string): void {
    const { id, method, params, ...message } = JSON.parse(text);
    connectionId = message.connectionId;
    if (method === 'setResumeData') kept.push(params);
    // Answers at once, within the call. Messages without a method, such as responses to the host's
    // own requests, get none.
    if (method) hear({ type: 'response', id, status });
  },
};

function hear(message: object): void {
  const data = JSON.stringify({ connectionId, ...message });
  dispatchEvent(new MessageEvent('message', { data, source: host as unknown as Window }));
}

/** Since the last look. */
const news = () => kept.splice(0);

// A page has one course, and that one connects once.
beforeAll(() => {
  // The clock is faked, the detection set and the parent replaced before the course opens, so that
  // it starts under these conditions.
  vi.useFakeTimers();
  Object.assign(detection, { isWebObject: true });
  vi.spyOn(globalThis, 'parent', 'get').mockReturnValue(host as never);
  openCourse({
    slides: [{ id: 'bay', slide: { resume: true } }],
    record: { resume: { id: 'boat', flashresume: true } as never },
  });
  // Drops whatever was sent while opening, so that the tests count from nothing.
  kept = [];
});

afterAll(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it.each([
  ['the learner presses', () => dispatchEvent(new Event('pointerup'))],
  ['the learner writes', () => dispatchEvent(new Event('input'))],
  [
    'the course around it sets off',
    () => hear({ type: 'request', id: 9, method: 'executeFilteredPlayerEvent', params: 'whistle' }),
  ],
])('tells the course around it soon what %s, and nothing of what merely plays', (_, act) => {
  act();
  // Two events in quick succession are to yield a single text.
  act();
  vi.advanceTimersByTime(3000);
  expect(news()).toHaveLength(1);
  // A long stretch without the learner must bring no further text.
  vi.advanceTimersByTime(15_000);
  expect(news()).toEqual([]);
});

it('tells it at once when the learner turns to the course around it', () => {
  dispatchEvent(new Event('blur'));
  // No time is advanced, so the text can't have waited for a timer.
  expect(news()).toHaveLength(1);
});

it('starts afresh where the course around it has no place for it', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  status = 'ERROR';
  const started = vi.fn();
  webObjectHelper
    .getResumer({} as ResumeStorage)
    .getItem('boat')
    .done(started);
  // Set back before the check, so that a failure here doesn't leave the later tests with a host
  // that refuses.
  status = 'SUCCESS';
  expect(started).toHaveBeenCalledOnce();
});

it('tells it at once when the pointer leaves after a press, but not of each movement', () => {
  const leave = () => document.documentElement.dispatchEvent(new Event('mouseleave'));
  // Nothing has been pressed since the last text, so leaving alone sends nothing.
  leave();
  expect(news()).toEqual([]);
  dispatchEvent(new Event('pointerup'));
  leave();
  expect(news()).toHaveLength(1);
  leave();
  // The press has been told already, so neither leaving again nor the time that passes may send it
  // twice.
  vi.advanceTimersByTime(3000);
  expect(news()).toEqual([]);
});

it('keeps its place and leaves the window open when the learner closes it', () => {
  // A window that opens itself anew may close itself.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  // Closing has to send the text at once too, as no timer is run before the count.
  pubSub.trigger(events.player.CLOSING);
  expect(news()).toHaveLength(1);
  expect(open).not.toHaveBeenCalled();
});
