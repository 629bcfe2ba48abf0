/*
 * Checks how `inBatches` groups messages by their length as JSON, newest batch first and in the
 * given order within each.
 */
import { expect, it } from 'vitest';
import { inBatches } from './batches.ts';

it('sends the latest first when there is more than may outlive the page', () => {
  const message = (name: string, length: number) => ({ name, text: 'x'.repeat(length) });
  // Names and quotes add 22 characters to each text. From the end, d and c take 18,044 of 20,000;
  // b exceeds any room and travels alone; a then needs a third batch.
  const messages = [
    message('a', 9000),
    message('b', 30_000),
    message('c', 9000),
    message('d', 9000),
  ];
  const names = inBatches(messages).map((batch) => batch.map(({ name }) => name).join());
  expect(names).toEqual(['c,d', 'b', 'a']);
  expect(inBatches([])).toEqual([]);
});
