// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { PostMessaging } from './PostMessaging.ts';

/** What the other window has got. */
let posted: object[];
let channel: PostMessaging;
const peer = { postMessage: (text: string) => posted.push(JSON.parse(text)) } as unknown as Window;
const add = vi.fn((a: number, b = 10) => a + b);

function hear(message: object | string, source: unknown = peer): object[] {
  const data = typeof message === 'string' ? message : JSON.stringify(message);
  // Dispatching is synchronous and reaches the listener that PostMessaging.ts puts on the global
  // object when imported, so the replies are in `posted` by the next line. Taking them out lets
  // each call return its own replies.
  dispatchEvent(new MessageEvent('message', { data, source: source as Window }));
  return posted.splice(0);
}

const request = (method: string, params?: unknown) => ({
  type: 'request',
  connectionId: 'boat',
  method,
  params,
  id: 7,
});
const answer = (status: string, data?: unknown) => [
  { type: 'response', connectionId: 'boat', id: 7, data, status },
];

beforeEach(() => {
  posted = [];
  add.mockClear();
  // A new channel under the same id replaces the one before it in the shared map, so no test needs
  // to tear down.
  channel = new PostMessaging({ add }, 'boat', peer);
});

it('serves what its table has, once the other side has connected', () => {
  expect(hear(request('add', 1))).toEqual([]);
  // The early request ran at once, 1 + 10 = 11, but its response waited for the connection. The
  // answer to `connect` goes out first, because `welcome` responds before it resolves.
  expect(hear(request('connect'))).toEqual([...answer('SUCCESS'), ...answer('SUCCESS', 11)]);
  expect(hear(request('add', [1, 2]))).toEqual(answer('SUCCESS', 3));
  // Every object inherits `constructor`, so a plain lookup would find a function here; the table
  // counts own keys only.
  expect(hear(request('constructor'))).toEqual(
    answer('ERROR', 'No handler for this method constructor'),
  );
});

it.each([
  ['a stranger that connects', request('connect'), window],
  ['a stranger that asks', request('add', 1), window],
  ['no JSON', 'hello', peer],
  ['a message of another kind', { ...request('add'), type: 'event' }, peer],
  ['a response that nobody waits for', { type: 'response', connectionId: 'boat', id: 9 }, peer],
])('leaves %s without an answer', (_what, message, source) => {
  // The channel is connected first, so that silence afterwards can't come from a response that is
  // merely waiting.
  hear(request('connect'));
  expect(hear(message, source)).toEqual([]);
  expect(add).not.toHaveBeenCalled();
});

it('asks again until the other side is there, and then says what has waited', () => {
  vi.useFakeTimers();
  // This takes the id `boat` over from the channel of `beforeEach`, so the replies below reach it.
  const embedded = new PostMessaging({}, 'boat');
  embedded.connect(peer);
  const done = vi.fn();
  embedded.request('getResumeData').done(done);
  // Sent at 0, 250 and 500 ms, which makes three. The repeats share id 1, so a reply to whichever
  // of them settles the same request.
  vi.advanceTimersByTime(600);
  const connect = { type: 'request', connectionId: 'boat', method: 'connect', id: 1 };
  expect(posted.splice(0)).toEqual([connect, connect, connect]);
  const reply = { type: 'response', connectionId: 'boat', status: 'SUCCESS' };
  // The waiting request got id 2 when it was made, and goes out as soon as the connection
  // resolves.
  expect(hear({ ...reply, id: 1 })).toEqual([{ ...connect, method: 'getResumeData', id: 2 }]);
  hear({ ...reply, id: 2, data: 'place' });
  expect(done).toHaveBeenCalledWith('place');
  vi.advanceTimersByTime(600);
  expect(posted).toEqual([]);
  vi.useRealTimers();
});

it('refuses to ask a page that has not connected', () => {
  const report = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Knowing the peer from the constructor is not enough: a channel is bound by `connect`, called
  // here or received.
  expect(channel.request('setVolume', 1).state()).toBe('rejected');
  expect(report).toHaveBeenCalledWith(expect.stringContaining('needs to be connected'));
});
