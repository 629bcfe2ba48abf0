import { expect, it, vi } from 'vitest';
import { Observable } from './Observable.ts';

it('runs a handler for one time only once, also when it raises the event again', () => {
  const bell = new Observable();
  const ring = vi.fn(() => bell.trigger('ring'));
  bell.once('ring', ring);
  bell.trigger('ring', 1, 2);
  expect(ring.mock.calls).toEqual([[1, 2]]);
});

it('lets those who heard an event begin hear it end, and no others', () => {
  const bell = new Observable();
  const heard: string[] = [];
  const second = () => heard.push('second');
  bell.on('ring', () => {
    bell.off('ring', second).on('ring', () => heard.push('late'));
    heard.push('first');
  });
  bell.on('ring', second);
  bell.trigger('ring');
  expect(heard).toEqual(['first', 'second']);
});

it('stops listening to what is named, and to all when nothing is', () => {
  const [a, b, listener] = [new Observable(), new Observable(), new Observable()];
  const heard = vi.fn();
  listener.listenTo(a, 'x y', heard).listenTo(b, { x: heard });
  listener.stopListening(a, 'x');
  a.trigger('x').trigger('y');
  b.trigger('x');
  expect(heard).toHaveBeenCalledTimes(2);
  listener.stopListening();
  a.trigger('y');
  b.trigger('x');
  expect(heard).toHaveBeenCalledTimes(2);
});
