/*
 * Pins down the exact text that Chunk writes and checks that reading it gives the value back,
 * since saved progress depends on both. Numbers come first, then chunks built from them, then
 * walking a text, damaged input and fractions.
 */
import { describe, expect, it } from 'vitest';
import { Chunk } from './Chunk.ts';

it.each([
  [0, '0'],
  [5, '5'],
  [63, '$'],
  [64, '01'],
  [100, 'A1'],
  [4096, '001'],
  [2.7, '2'],
])('writes %d as %s without a sign', (value, text) => {
  expect(Chunk.toUnsignedString64(value)).toBe(text);
  expect(Chunk.fromUnsignedString64(text)).toBe(Math.floor(value));
});

// A number below half the range is positive: 31 fits one digit, but 32 alone would read as -32, so
// it takes a second.
it.each([
  [0, '0'],
  [31, 'v'],
  [32, 'w0'],
  [2047, '$v'],
  [-1, '$'],
  [-31, 'x'],
  [-32, 'w$'],
  [-2048, '0w$'],
  [-2.7, 'Z'],
])('writes %d as %s with a sign', (value, text) => {
  expect(Chunk.toSignedString64(value)).toBe(text);
  expect(Chunk.fromSignedString64(text)).toBe(Math.floor(value));
});

// The dates exceed 32 bits, which bitwise arithmetic would cut off. Negative numbers are padded
// with $, the highest digit, to keep their sign.
it('gives every whole number back, padded or not', () => {
  const far = [2 ** 31 - 1, -(2 ** 29 - 1), Date.UTC(2040, 0), -Date.UTC(2040, 0)];
  for (let number = -300_000; number <= 300_000; number += 7) far.push(number);
  const lost = far.filter(
    (number) =>
      Chunk.fromSignedString64(Chunk.toSignedString64(number)) !== number ||
      Chunk.fromSignedString64(Chunk.toSignedString64(number, 5)) !== number,
  );
  expect(lost).toEqual([]);
  expect(Chunk.toUnsignedString64(5, 2)).toBe('50');
});

// From 64 on, a tilde and the count of length digits come first: 5000 is 8 + 14·64 + 1·4096, hence
// ~3 and 8e1.
it.each([
  ['abc', '3abc'],
  ['', '0'],
  [undefined, '0'],
  [12, '212'],
  ['x'.repeat(63), `$${'x'.repeat(63)}`],
  ['x'.repeat(64), `~201${'x'.repeat(64)}`],
  ['x'.repeat(5000), `~38e1${'x'.repeat(5000)}`],
])('puts the length in front (%#)', (content, chunk) => {
  expect(Chunk.create(content)).toBe(chunk);
  const parsed = new Chunk(`${chunk}rest`);
  expect([parsed.encodedString, parsed.remainder]).toEqual([String(content ?? ''), 'rest']);
});

it('packs a saved text', () => {
  expect([Chunk.packData('abc'), Chunk.packData('')]).toEqual(['13abc', '10']);
});

describe('reading', () => {
  it('goes from chunk to chunk, and finds empty ones past the last', () => {
    let chunk = new Chunk([Chunk.create('w$'), Chunk.create(''), Chunk.create('^')].join(''));
    expect([chunk.getSignedValue(), chunk.getUnsignedValue()]).toEqual([-32, 4064]);
    chunk = chunk.reChunk();
    expect(chunk.getSignedValue()).toBe(0);
    chunk = chunk.reChunk();
    // The caret is no digit, so the content comes back as text.
    expect(chunk.getUnsignedValue()).toBe('^');
    chunk = chunk.reChunk().reChunk();
    expect([chunk.encodedString, chunk.remainder]).toEqual(['', '']);
  });

  // Each read must use up at least one character, or a loop that runs until nothing is left would
  // never finish.
  it.each(['~', '~9', '$ab', '^^', '~x1'])('comes to an end in the damaged text %s', (text) => {
    expect(new Chunk(text).remainder.length).toBeLessThan(text.length);
  });
});

it.each([
  [2.5, 2.5],
  [-0.1, -0.1],
  [1e-7, 1e-7],
  [2500, 2500],
  ['19.90', 19.9],
  ['', 0],
  ['many', 0],
  [Number.POSITIVE_INFINITY, 0],
])('keeps the price %s as %d', (value, kept) => {
  const chunk = new Chunk(Chunk.create(Chunk.contentOfNumber(value)));
  expect(Number(chunk.getSignedValue())).toBe(kept);
});
