/*
 * Checks that sequences do their work lazily, open nested sources to the right depth, and can be
 * read again after a generator has been collected.
 */
import { expect, it, vi } from 'vitest';
import { Iterable } from './Iterable.ts';

it('works no further than it is asked to', () => {
  const trace = vi.fn((trigger: string) => [`${trigger}:show`, [`${trigger}:jump`]]);
  const seen: string[] = [];
  const untilJump = (action: string) => {
    seen.push(action);
    return !action.endsWith('jump');
  };
  // `tap` alone yields both actions; returning false at `tap:jump` ends the walk before `press` is
  // traced.
  Iterable.from(['tap', 'press']).map(trace).flatten().forEach(untilJump);
  expect(seen).toEqual(['tap:show', 'tap:jump']);
  expect(trace).toHaveBeenCalledTimes(1);
});

it('opens lists, sets and factories at any depth, and leaves texts whole', () => {
  const factory = () => ['four'].values();
  const nested = Iterable.from<unknown>(['one', ['two', new Set(['three'])], factory]);
  expect(nested.flatten().toArray()).toEqual(['one', 'two', 'three', 'four']);
});

it('opens the results of flatMap one level deep', () => {
  // Index 0 returns a list, opened to 1 and `[1]`; index 1 returns a bare 2, passed on as it is.
  const result = Iterable.from([1, 2]).flatMap((value, index) =>
    index ? value : [value, [value]],
  );
  expect(result.toArray()).toEqual([1, [1], 2]);
});

it('gives back a list, or a sequence, that it was made of', () => {
  const list = [1, 2];
  const sequence = Iterable.from(list);
  expect(sequence.toArray()).toBe(list);
  expect(Iterable.from(sequence)).toBe(sequence);
});

it('collects a generator once and can then be read again', () => {
  const count = (function* () {
    yield* [1, 0, 2];
  })();
  const numbers = Iterable.from(count).concat([3]).compact();
  expect(numbers.toArray()).toEqual([1, 2, 3]);
  // The generator object is spent by now, so this answer comes from the list kept by the first
  // call.
  expect(numbers.toArray()).toEqual([1, 2, 3]);
});

it('has nothing to say when it is empty', () => {
  expect(Iterable.empty.first()).toBeUndefined();
  expect(Iterable.empty.some(() => true)).toBe(false);
});
