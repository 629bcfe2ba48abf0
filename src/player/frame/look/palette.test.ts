/*
 * Feeds paletteOf with sparse or clashing colours and measures the contrast between the colours it
 * returns, then checks that well-chosen ones come back unchanged. A last table tries parseColour
 * on values as computed styles give them. The ratios are written out here and not imported, so
 * lowering a threshold in palette.ts can fail these tests.
 */
import { expect, it } from 'vitest';
import { type Colour, contrast, parseColour } from './colour.ts';
import { type GivenColours, paletteOf } from './palette.ts';

/**
 * Takes six digits without a hash: 14606B is cut at 0, 2 and 4 and gives [20, 96, 107].
 */
const hex = (digits: string): Colour =>
  [0, 2, 4].map((at) => Number.parseInt(digits.slice(at, at + 2), 16)) as unknown as Colour;

const sheets: [string, GivenColours][] = [
  ['nothing', {}],
  ['our light colours', { surface: hex('F3EDE3'), text: hex('1D2B36'), accent: hex('14606B') }],
  ['our dark colours', { surface: hex('14212A'), text: hex('F1ECE3'), accent: hex('7CC7CB') }],
  ['black', { surface: hex('000000') }],
  ['a middling grey', { surface: hex('808080'), text: hex('8A8A8A'), muted: hex('777777') }],
  ['yellow on white', { surface: hex('FFFFFF'), accent: hex('FFEE00'), onAccent: hex('FFFFFF') }],
  ['buttons of a loud colour', { surface: hex('FFFFFF'), raised: hex('D6006E') }],
];

it.each(sheets)('can be read and told apart in a sheet of %s', (_name, given) => {
  const { surface, raised, text, muted, accent, onAccent, link, control } = paletteOf(given);
  // paletteOf corrects these colours against the surface first and the raised part second; the
  // second step must not undo the first.
  for (const ground of [surface, raised]) {
    for (const words of [text, muted, link]) {
      expect(contrast(words, ground)).toBeGreaterThanOrEqual(4.5);
    }
    expect(contrast(control, ground)).toBeGreaterThanOrEqual(3);
  }
  // The accent is corrected against the surface alone, so the raised part is left out.
  expect(contrast(accent, surface)).toBeGreaterThanOrEqual(3);
  expect(contrast(onAccent, accent)).toBeGreaterThanOrEqual(4.5);
});

it('keeps what the author has chosen well', () => {
  const given = { surface: hex('F3EDE3'), text: hex('1D2B36'), accent: hex('14606B') };
  expect(paletteOf({ ...given, muted: hex('5A6872'), control: hex('857B69') })).toMatchObject({
    ...given,
    muted: hex('5A6872'),
    control: hex('857B69'),
  });
});

// White lies behind each colour: black at half opacity gives 255 × 0.5 = 127.5, unrounded.
it.each([
  ['rgb(10, 20, 30)', [10, 20, 30]],
  ['rgba(0, 0, 0, 0)', undefined],
  ['rgba(0, 0, 0, 0.5)', [127.5, 127.5, 127.5]],
  ['linear-gradient(90deg, rgb(1, 2, 3) 0%, rgb(4, 5, 6) 100%)', [1, 2, 3]],
  ['none', undefined],
])('reads %s', (style, expected) => {
  expect(parseColour(style, [255, 255, 255])).toEqual(expected);
});
