/*
 * Checks that vows call back synchronously, unlike native promises, and how `when`, `after` and
 * `then` combine them. That is why expectations follow directly on `resolve` or `reject`, with
 * nothing awaited.
 */
import { expect, it, vi } from 'vitest';
import { after, Deferred, when } from './vow.ts';

it('calls back at once and in order, also those who come late', () => {
  const order: unknown[] = [];
  const vow = new Deferred<[number]>();
  vow.done((value) => order.push(value)).always(() => order.push('always'));
  // The first result stands: the second `resolve` changes nothing and calls nobody again.
  vow.resolve(1).resolve(2);
  vow.done((value) => order.push('late', value)).fail(() => order.push('never'));
  expect(order).toEqual([1, 'always', 'late', 1]);
});

it('joins: `when` gives the values or the first failure, `after` waits for all', () => {
  const [a, b] = [new Deferred(), new Deferred()];
  const [values, failed, settled] = [vi.fn(), vi.fn(), vi.fn()];
  when(a, 'plain').done(values);
  // `a` is still pending when `b` rejects, so the failure is passed on without waiting for it.
  when(a, b).fail(failed);
  after(a, b).done(settled);
  b.reject('lost');
  expect(failed).toHaveBeenCalledWith('lost');
  expect(settled).not.toHaveBeenCalled();
  a.resolve(1);
  expect(values).toHaveBeenCalledWith(1, 'plain');
  // `after` hands over the deferreds themselves, not their values, and `b` counts although it
  // failed.
  expect(settled).toHaveBeenCalledWith(a, b);
});

it('follows a vow that a `then` callback returns', () => {
  const inner = new Deferred<[string]>();
  const heard = vi.fn();
  new Deferred()
    .resolve()
    .then(() => inner)
    .done(heard);
  expect(heard).not.toHaveBeenCalled();
  inner.resolve('done');
  expect(heard).toHaveBeenCalledWith('done');
});
