/*
 * Runs `StoredPlace` against fake stores whose `read` and `write` are mocks, and judges it by the
 * texts that reach `write` and their order. A text goes in through `change`, or through `change`
 * within `record`, which is how a save for safety's sake looks. The mocks decide when and how the
 * store answers: they reject, stay pending, give false or give a text. Between steps the tests let
 * the promise callbacks run, since the next write may start from one of them.
 */
import { expect, it, vi } from 'vitest';
import { StoredPlace } from './StoredPlace.ts';

/**
 * `setImmediate` fires after the promise callbacks that are already queued, so a whole chain of
 * settled store answers is through by then.
 */
const settle = () => new Promise(setImmediate);

it('writes only once it is sure that no place is kept', async () => {
  const read = vi.fn<() => Promise<string | undefined>>().mockRejectedValue('down');
  const write = vi.fn();
  const place = new StoredPlace({ read, write });
  expect(await place.read(() => true)).toBeUndefined();
  // The failed read leaves the place unread, so this change makes the store read again instead of
  // writing. That fails too, and 'one' stays unwritten.
  place.change('one');
  await settle();
  expect(write).not.toHaveBeenCalled();

  read.mockResolvedValue(undefined);
  place.change('two');
  // The read that 'two' has started is still under way, so 'three' just replaces it as the latest
  // text. When the read finds nothing, the latest is written once.
  place.change('three');
  await settle();
  expect(write.mock.calls).toEqual([['three']]);
});

it('writes one text after the other, and the newest alone of those that wait', async () => {
  const answers: (() => void)[] = [];
  const write = vi.fn(() => new Promise<void>((resolve) => answers.push(resolve)));
  const place = new StoredPlace({ read: async () => undefined, write });
  for (const text of ['one', 'two', 'three']) place.change(text);
  // While 'one' is under way, 'two' and 'three' only replace each other. Its answer lets the
  // newest go, so 'two' never reaches the store.
  answers.shift()?.();
  await settle();
  expect(write.mock.calls).toEqual([['one'], ['three']]);
  // The page may go.
  place.record(() => place.change('four'));
  // There is no settling before this line: `record` has to write at once, although 'three' is
  // still unanswered.
  expect(write).toHaveBeenLastCalledWith('four');
});

it('writes again, and once, what is still under way as the page goes', async () => {
  const write = vi.fn(() => new Promise<void>(() => {}));
  const place = new StoredPlace({ read: async () => undefined, write });
  place.change('one');
  vi.stubGlobal('document', { hidden: true });
  // The first event repeats 'one', because that write began while the page was not about to go.
  // The repeat is marked as one that outlives the page, so the second event adds nothing.
  for (const _event of ['beforeunload', 'pagehide']) place.record(() => place.change('one'));
  expect(write.mock.calls).toEqual([['one'], ['one']]);
  vi.unstubAllGlobals();
});

it.each([
  ['turns up', vi.fn().mockRejectedValueOnce('down')],
  ['is told when the course has begun without it', vi.fn()],
])('never writes over a place that %s', async (_, read) => {
  // The rejection set for one call comes first, so in the first case this text is found by the
  // second read. In the other case the first read finds it, but nobody awaits it any more.
  read.mockResolvedValue('half way');
  const write = vi.fn();
  const place = new StoredPlace({ read, write });
  await place.read(() => false);
  // The second text shows that the place stays protected after the store has been read again, not
  // just for one change.
  for (const text of ['one', 'two']) {
    place.change(text);
    await settle();
  }
  expect(write).not.toHaveBeenCalled();
});

it('stores for safety’s sake only what has changed, or has not arrived', async () => {
  // False means that the first write has not arrived, so 'one' counts as unwritten and the first
  // `record` sends it again. After the true, the other two rounds find nothing to do.
  const write = vi.fn().mockResolvedValueOnce(false).mockResolvedValue(true);
  const place = new StoredPlace({ read: async () => undefined, write });
  place.change('one');
  for (let minute = 0; minute < 3; minute += 1) {
    await settle();
    place.record(() => place.change('one'));
  }
  expect(write.mock.calls).toEqual([['one'], ['one']]);
});
