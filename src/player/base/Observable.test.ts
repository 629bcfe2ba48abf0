/*
 * Observable is driven through its public methods with plain function handlers, so order, count
 * and arguments can be read from arrays and mocks. What the cases pin down are its edges: a
 * handler that raises its own event, subscriptions changed during a run, and partial against full
 * stopping.
 */
import { expect, it, vi } from 'vitest';
import { anyName, Observable } from './Observable.ts';

const X = 'data:updated';
const Y = 'player:error';

it('runs a handler for one time only once, also when it raises the event again', () => {
  const bell = new Observable();
  // Raising the event inside its own handler would recurse without end if `once` took the handler
  // off after running it.
  const ring = vi.fn(() => bell.trigger('error', bell, 'again'));
  bell.once('error', ring);
  bell.trigger('error', bell, 'once');
  expect(ring.mock.calls).toEqual([[bell, 'once']]);
});

it('lets those who heard an event begin hear it end, and no others', () => {
  const bell = new Observable();
  const heard: string[] = [];
  const second = () => heard.push('second');
  bell.on('data:updated', () => {
    // The run goes over a copy of the list, so `second` is still called and `late` waits for the
    // next trigger.
    bell.off('data:updated', second).on('data:updated', () => heard.push('late'));
    heard.push('first');
  });
  bell.on('data:updated', second);
  bell.trigger('data:updated');
  expect(heard).toEqual(['first', 'second']);
});

it('stops listening to what is named, and to all when nothing is', () => {
  const [a, b, listener] = [new Observable(), new Observable(), new Observable()];
  const heard = vi.fn();
  listener.listenTo(a, anyName(`${X} ${Y}`), heard).listenTo(b, { [X]: heard });
  listener.stopListening(a, X);
  // One call comes from Y on `a` and one from X on `b`; X on `a` is already silent.
  a.trigger(X).trigger(Y);
  b.trigger(X);
  expect(heard).toHaveBeenCalledTimes(2);
  listener.stopListening();
  a.trigger(Y);
  b.trigger(X);
  expect(heard).toHaveBeenCalledTimes(2);
});
