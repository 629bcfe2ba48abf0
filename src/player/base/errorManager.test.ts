/*
 * Checks the reporters against a spied console and the shared bus: how the names and words of a
 * report are gathered into one line, and how debug mode decides where that line goes. The debug
 * flag is module state, so it is cleared after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { debug } from './debug.ts';
import { throwError, throwErrorSoft } from './errorManager.ts';
import { events } from './events.ts';
import { pubSub } from './pubSub.ts';

afterEach(() => {
  debug.debugMode = undefined;
  vi.restoreAllMocks();
});

it('says the same whether the names and words come in one call or several', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // An undefined word joins as an empty string, which leaves two spaces before `load`.
  throwError('init', 'initialization', 'Could', 'not', undefined, 'load');
  throwError('init')('initialization')('Could not  load');
  expect(warning.mock.calls).toEqual([
    ['init::initialization - Could not  load'],
    ['init::initialization - Could not  load'],
  ]);
});

it('is louder in debug mode, and tells the frame', () => {
  const [error, warning] = [vi.spyOn(console, 'error'), vi.spyOn(console, 'warn')];
  for (const each of [error, warning]) each.mockImplementation(() => {});
  const heard = vi.fn();
  pubSub.on(events.player.ERROR, heard);
  throwErrorSoft('a')('b')('unheard');
  expect(warning).not.toHaveBeenCalled();
  debug.debugMode = true;
  throwError('a')('b')('c');
  expect(error).toHaveBeenCalledWith('a::b - c');
  expect(heard).toHaveBeenCalledOnce();
});
