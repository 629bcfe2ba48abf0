/*
 * Expects variable text, however deep it lies in a drawing's tree, to end up beside the drawing in
 * an HTML wrapper.
 */
import { expect, it } from 'vitest';
import { moveVarTextOutOfSvg } from './textHelper.ts';

it('takes variable text out of a drawing, and leaves other drawings alone', () => {
  const text = { nodeType: 'variableText' };
  const shape = { nodeType: 'path' };
  const plain = { nodeType: 'g', children: [shape] };
  // `toBe` asks for the very same object, so an equal copy would fail.
  expect(moveVarTextOutOfSvg(plain)).toBe(plain);
  const drawing = { nodeType: 'g', children: [{ nodeType: 'g', children: [shape, text] }] };
  expect(moveVarTextOutOfSvg(drawing)).toEqual({
    nodeType: 'div',
    className: 'textlib-wrapper',
    children: [text, { nodeType: 'g', children: [{ nodeType: 'g', children: [shape] }] }],
  });
});
