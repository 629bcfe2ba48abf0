// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openHostPage, placePlugIn } from '../testing/openHostPage.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.unstubAllGlobals());

/**
 * Shared by the tests. openStore clears their calls, so each test counts from zero.
 */
const SetTinCanResume = vi.fn();
const FatalTinCanError = vi.fn();

/** As far as a store sees it. The address must be one. */
class SentRequest {
  url: string;
  constructor(address: string, options: RequestInit) {
    // Throws for an address without a scheme. Post then fails before fetch is reached, which leads
    // into the catch block of PostAsyncRequest.
    this.url = new URL(address).href;
    Object.assign(this, options);
  }
}

/** A record store that answers when the test says so, with a status; 0 is no answer at all. */
function openStore() {
  const requests: { path: string; answer(status: number, text?: string): Promise<void> }[] = [];
  openHostPage({ settings: { g_bTinCan: true } });
  placePlugIn({ SetTinCanResume, FatalTinCanError });
  vi.clearAllMocks();
  vi.stubGlobal('Request', SentRequest);
  vi.stubGlobal('fetch', ({ url, keepalive }: Request) => {
    return new Promise((resolve, reject) => {
      // Requests are listed in the order in which fetch gets them; "(ordinary)" marks those sent
      // without keepalive.
      requests.push({
        path: `${new URL(url).pathname}${keepalive ? '' : ' (ordinary)'}`,
        answer: async (status, text = '') => {
          if (status) resolve({ status, text: async () => text });
          else reject(new TypeError('Failed to fetch'));
          // Lets the chain of promises in PostAsyncRequest run to its end, so that a following
          // request is already listed when the awaited answer returns.
          for (let turn = 0; turn < 10; turn++) await null;
        },
      });
    });
  });
  return {
    paths: () => requests.map(({ path }) => path),
    answer: (status: number, text?: string) => requests.at(-1)?.answer(status, text),
  };
}

/**
 * Type 3 is tracking, where a failure asks the learner. Type 2 asks for the resume text and never
 * leads to a question.
 */
const send = (path: string, { type = 3, data = 'x', store = 'http://store.test/' } = {}) =>
  SendTinCanStatement(type, 'POST', data, store + path, null);

it('sends one after the other, a failed one again before the rest', async () => {
  const store = openStore();
  vi.mocked(confirm).mockReturnValue(true);
  for (const path of ['a', 'b', 'c']) send(path);
  expect(store.paths()).toEqual(['/a']);
  await store.answer(204);
  // Both failures, no answer and then status 500, hit "b". Each asks once and sends "b" again,
  // while "c" stays in the queue.
  await store.answer(0);
  await store.answer(500);
  expect(confirm).toHaveBeenCalledTimes(2);
  await store.answer(200);
  expect(store.paths()).toEqual(['/a', '/b', '/b', '/b', '/c']);
});

it('gives the plug-in its resume text, or an empty one without asking', async () => {
  const store = openStore();
  send('resume', { type: 2 });
  send('resume', { type: 2 });
  await store.answer(200, 'slide 3');
  await store.answer(0);
  expect(SetTinCanResume.mock.calls).toEqual([['slide 3'], ['']]);
  expect(confirm).not.toHaveBeenCalled();
});

it('keeps all that comes after a refusal until the page goes', async () => {
  const store = openStore();
  vi.mocked(confirm).mockReturnValue(false);
  send('a');
  send('b');
  await store.answer(503);
  expect(FatalTinCanError.mock.calls).toEqual([[503]]);
  // More than the 65536 bytes that keepalive requests share, so this one goes out as an ordinary
  // request once the page closes.
  send('c', { data: 'x'.repeat(70_000) });
  expect([store.paths(), g_bFatalError]).toEqual([['/a'], true]);
  DoOnClose();
  expect(store.paths()).toEqual(['/a', '/b', '/c (ordinary)']);
  // The learner is not asked a second time: CheckTinCanComplete does not look at the answers to
  // what it sends.
  await store.answer(500);
  expect(confirm).toHaveBeenCalledOnce();
});

it('asks about a request that cannot even be sent', () => {
  const store = openStore();
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.mocked(confirm).mockReturnValue(false);
  send('a', { store: 'nowhere/' });
  // Nothing reached fetch, and the plug-in is told status 0. A refusal after a fetch without an
  // answer does not call FatalTinCanError.
  expect([store.paths(), FatalTinCanError.mock.calls]).toEqual([[], [[0]]]);
});

it('tells the launch query, also a broken one', () => {
  openHostPage({ query: '?endpoint=http%3A%2F%2Fstore.test' });
  expect(GetTinCanData()).toBe('endpoint=http://store.test');
  // The lone "%" is no valid escape, so the whole text stays as it is, even the "%20" that could
  // be decoded.
  openHostPage({ query: '?a=100%&b=%20' });
  expect(GetTinCanData()).toBe('a=100%&b=%20');
});
