/*
 * Checks how many tabs, counted from the first, still fit beside the title, the time and the
 * timer.
 */
import { expect, it } from 'vitest';
import { countFitting } from './tabRoom.ts';

/**
 * Together 370; with 180 for the title and 150 in reserve, 700 of the bar's 768 are taken.
 */
const tabs = [90, 80, 80, 60, 60];
const bar = { width: 768, title: 120, elapsed: 0, timer: 0, isRtl: false };

it.each([
  ['a tablet has room for all', {}, 5],
  ['a timer takes some', { timer: 70 }, 4],
  ['and more where its text runs from right to left', { timer: 120, isRtl: true }, 3],
  ['the time fits into what a long title has to spare', { elapsed: 60 }, 5],
  ['a short title has nothing to spare for it', { width: 500, title: 20, elapsed: 100 }, 2],
  ['a title of a thousand characters leaves none', { title: 8000 }, 0],
])('%s', (_case, changes, count) => {
  expect(countFitting(tabs, { ...bar, ...changes })).toBe(count);
});
