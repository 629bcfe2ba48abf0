/*
 * Runs an Outbox on a mock clock against a sender that logs each message with the second it went.
 * The tests change what gets lost between waits, then check the log for order and times.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Outbox } from './Outbox.ts';

let outbox: Outbox<string>;
/** What was sent, and when. */
let sent: string[];
/** These don't arrive; with "*" there is no server at all. */
let lost: string;

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  sent = [];
  lost = '';
  const send = async (message: string) => {
    sent.push(`${message} ${Date.now() / 1000}`);
    return lost !== '*' && !lost.includes(message);
  };
  outbox = new Outbox(send, (one, other) => one[0] === other[0]);
});
afterEach(() => vi.useRealTimers());

const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

it('sends a message again after longer and longer rests, and the others after it', async () => {
  lost = 'a';
  for (const message of ['a', 'b']) outbox.add(message);
  await wait(5);
  lost = '';
  await wait(20);
  expect(sent).toEqual(['a 0', 'a 1', 'a 3', 'a 7', 'b 7']);
});

it('lets others pass what never arrives', async () => {
  lost = 'a, b';
  for (const message of ['a', 'b', 'c', 'd']) outbox.add(message);
  await wait(60);
  // "a" fails for the fifth time at 15, which lets "b" try, and "b" does so at 30. After a rest of
  // 16 seconds "c" arrives, and "d" follows at once.
  expect(sent.filter((each) => /[cd]/.test(each))).toEqual(['c 46', 'd 46']);
  outbox.add('e');
  await wait(0);
  expect(sent).toContain('e 60');
});

it.each([20, 100, 1000])('keeps the order after %i seconds without a server', async (seconds) => {
  lost = '*';
  for (const message of ['a', 'b', 'c', 'd']) {
    outbox.add(message);
    await wait(seconds / 4);
  }
  lost = '';
  sent = [];
  outbox.add('e');
  await wait(60);
  expect(sent.map((each) => each[0])).toEqual(['a', 'b', 'c', 'd', 'e']);
});

it('never lets a message pass an older one of its kind', async () => {
  lost = 'a1';
  for (const message of ['a1', 'a2', 'b']) outbox.add(message);
  await wait(600);
  // "a2" would arrive, but waits behind "a1" as one of its kind. "b" may go after the fifth
  // failure of "a1", at 15.
  expect(sent.filter((each) => !each.startsWith('a1'))).toEqual(['b 15']);
});
