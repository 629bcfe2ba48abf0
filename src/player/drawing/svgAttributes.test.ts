/*
 * Checks which attribute names get hyphens; `x1` stays, because no capital follows its first word,
 * but `panose1` is an exception.
 */
import { expect, it } from 'vitest';
import { attributeName } from './svgAttributes.ts';

it.each([
  ['floodColor', 'flood-color'],
  ['xHeight', 'x-height'],
  ['panose1', 'panose-1'],
  ['stdDeviation', 'stdDeviation'],
  ['xChannelSelector', 'xChannelSelector'],
  ['clipPathUnits', 'clipPathUnits'],
  ['x1', 'x1'],
  ['x2', 'x2'],
  ['u1', 'u1'],
])('writes %s as %s', (key, name) => {
  expect(attributeName(key)).toBe(name);
});
