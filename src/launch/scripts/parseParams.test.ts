/*
 * Checks how queries are read: the later of two equal keys wins, and a broken escape stays.
 */
import { expect, it } from 'vitest';
import { parseParams } from './parseParams.ts';

it.each([
  ['', {}],
  ['a+b=c+d', { 'a b': 'c d' }],
  ['%20x%20=1&x=2', { x: '2' }],
  ['a&b=1&c', { 'a&b': '1' }],
  ['a==b', { a: '=b' }],
  ['discount=100%', { discount: '100%' }],
])('reads %j', (query, params) => {
  expect(parseParams(query)).toEqual(params);
});
