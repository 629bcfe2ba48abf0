import type { Presentation } from '../../models/presentation/Presentation.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import { Chunk } from './Chunk.ts';

const INDEX_DIGITS = 2;

/** Two digits a slide, in the order in which they were first viewed. */
export function writeViewedSlides(slides: Iterable<Slide>): string {
  return [...slides]
    .map((slide) => Chunk.toUnsignedString64(Number(slide.prop('Index')) + 1, INDEX_DIGITS))
    .join('');
}

/** Slides that the course no longer has are left out. */
export function readViewedSlides(text: string, presentation: Presentation): Slide[] {
  if (!text) return [];
  const byIndex = new Map(
    presentation.getFlatSlides().map((slide) => [slide.prop('Index'), slide]),
  );
  return numbersIn(text)
    .map((number) => byIndex.get(number - 1))
    .filter((slide) => slide !== undefined);
}

export function writePositions(positions: Iterable<number>): string {
  return [...positions]
    .map((position) => Chunk.toUnsignedString64(position, INDEX_DIGITS))
    .join('');
}

/** A text of numbers with two digits each. */
export function numbersIn(text: string): number[] {
  const pairs = text.match(/.{2}/gs) ?? [];
  return pairs.map((pair) => Chunk.fromUnsignedString64(pair));
}

/** One slide for each view group, the first to have been viewed. */
export function onePerGroup(slides: Iterable<Slide>): Slide[] {
  const byGroup = new Map<string, Slide>();
  for (const slide of slides) {
    const group = slide.getViewGroupId();
    if (!byGroup.has(group)) byGroup.set(group, slide);
  }
  return [...byGroup.values()];
}
