/*
 * Checks that `lookAhead` foretells what a slide's actions for an event would do, without doing
 * it. Each row gives the actions of slide a and the two flags expected from them.
 */
import { expect, it } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { goTo, setVariable } from '../../testing/records.ts';
import { lookAhead } from './jumpAhead.ts';

const back: ActionRecord = { kind: 'history_prev' };
const nothingMoves = setVariable('_player.mood', 'calm');

it.each<[string, ActionRecord[], willJump: boolean, isCancelled: boolean]>([
  ['nothing at all', [], true, true],
  ['no jump', [nothingMoves], false, true],
  ['a jump after something else', [nothingMoves, goTo('b')], true, false],
  ['a jump of another window', [goTo('b', 'LightboxWnd')], false, true],
  ['a way back from the first slide', [back], true, true],
])('sees what a swipe would lead to: %s', (_what, actions, willJump, isCancelled) => {
  const variables = [{ kind: 'variable', name: 'mood', type: 'string', value: '' } as const];
  const course = openCourse({
    variables,
    slides: [{ id: 'a', on: { onnextslide: actions } }, { id: 'b' }],
  });
  expect(lookAhead(course.slide(), 'onnextslide')).toEqual({ willJump, isCancelled });
  // The course is still on its first slide and `mood` keeps its starting value, even in the rows
  // whose actions would set it to calm or go to b.
  expect([course.slideNumber(), course.variable('mood')]).toEqual([1, '']);
});
