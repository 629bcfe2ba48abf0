import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Fate, Outbox } from './Outbox.ts';

let outbox: Outbox<string>;
/** What was sent, and when. */
let sent: string[];
/** What becomes of a message; it is over unless the test says otherwise. */
let fates: Record<string, Fate>;

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  sent = [];
  fates = {};
  const send = async (message: string) => {
    sent.push(`${message} ${Date.now() / 1000}`);
    return fates[message] ?? 'over';
  };
  outbox = new Outbox(send, (newer, older) => newer === `new ${older}`);
});
afterEach(() => vi.useRealTimers());

const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

it('sends a message again after longer and longer rests, and the others after it', async () => {
  fates.a = 'unheard';
  for (const message of ['a', 'b']) outbox.add(message);
  await wait(20);
  fates = {};
  await wait(20);
  expect(sent).toEqual(['a 0', 'a 1', 'a 3', 'a 7', 'a 15', 'a 31', 'b 31']);
});

it('lets the others pass a message over which the server breaks down each time', async () => {
  fates.a = 'broken';
  for (const message of ['a', 'b']) outbox.add(message);
  await wait(20);
  outbox.add('c');
  await wait(20);
  expect(sent.slice(4)).toEqual(['a 15', 'b 15', 'c 20', 'a 31']);
});

it('gives up a message that a newer one has replaced', async () => {
  fates = { a: 'broken', b: 'broken' };
  for (const message of ['a', 'b', 'new a']) outbox.add(message);
  await wait(60);
  expect(sent.slice(10)).toEqual(['new a 30', 'b 46']);
});
