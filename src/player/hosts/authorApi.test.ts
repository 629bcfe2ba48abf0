/*
 * Opens a course with one number variable and uses it as an author's script would, through the
 * global GetPlayer. The helper returns that function and not its result, so that a test can call
 * it more than once.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { openCourse } from '../testing/openCourse.ts';
import { authorApi } from './authorApi.ts';
import { automation } from './automation.ts';

afterEach(() => {
  automation.getPlayer = undefined;
  vi.restoreAllMocks();
});

const openScript = () => {
  const course = openCourse({
    slides: [{ id: 'a' }],
    variables: [{ kind: 'variable', name: 'n', type: 'number', value: 1 }],
  });
  authorApi.initialize(course.presentation);
  return globalThis.GetPlayer as () => Record<string, (...args: unknown[]) => unknown>;
};

it('lets a script read and set a variable, which keeps its type', () => {
  const player = openScript()();
  // Text goes in and a number must come out. Zero is there because it is falsy, yet must not turn
  // into null.
  for (const value of [5, 0]) {
    player.SetVar?.('n', String(value));
    expect(player.GetVar?.('n')).toBe(value);
  }
});

it('answers null for what is no variable, and reports a name that leads nowhere', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const player = openScript()();
  expect(player.GetVar?.('scene')).toBeNull();
  // The name leads to something that is no variable, hence null without a warning. This has to be
  // checked before the unknown name is used, as the spy counts every call.
  expect(warn).not.toHaveBeenCalled();
  player.SetVar?.('nobody', 1);
  expect(player.GetVar?.('nobody')).toBeNull();
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('nobody'));
});

it('gives every script the same object, with what a host that drives the player adds', () => {
  const getPlayer = openScript();
  const player = getPlayer();
  automation.getPlayer = () => ({ TriggerNextSlide: () => 'next' });
  expect(getPlayer()).toBe(player);
  expect(player.TriggerNextSlide?.()).toBe('next');
});
