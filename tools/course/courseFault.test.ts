/*
 * Checks that a layout fault leads back to the line that calls `text`, which moves with any line
 * added above it.
 */
import { expect, it } from 'vitest';
import { text } from '../../course/parts.ts';
import { placeIn } from './courseFault.ts';

it('finds the place of a text with a letter that its font lacks', () => {
  try {
    text({ name: 'greeting', x: 0, y: 0, width: 400, text: 'Здравствуйте' });
    expect.unreachable();
  } catch (error) {
    expect(placeIn(import.meta.dirname, error as Error)).toBe('courseFault.test.ts:7');
  }
});
