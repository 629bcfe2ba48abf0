import type { ActionLink } from '../../../course-data/index.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Slide } from '../slide/Slide.ts';

/** What the learner has looked at: slides, and links of the menu. */
export class ViewedContent {
  /** In this launch, in the order of the first view. */
  readonly slides = new Set<Slide>();
  /** In any launch. */
  readonly allSlides = new Set<Slide>();
  /** By id: the link's position in the course's list. */
  readonly links = new Map<string, number>();
  /**
   * Numbers of slides that this course does not have, or not yet. Another version of it knows them,
   * and the learner may go back to that one.
   */
  private readonly unknownSlides = new Set<number>();

  constructor(private readonly presentation: Presentation) {}

  addSlide(slide: Slide): void {
    this.slides.add(slide);
    this.allSlides.add(slide);
  }

  addLink(linkId: string): void {
    const position = this.courseLinks.findIndex(({ id }) => id === linkId);
    if (position >= 0) this.links.set(linkId, position);
  }

  /** The links stay marked. */
  clearSlides(): void {
    this.slides.clear();
    this.allSlides.clear();
    this.unknownSlides.clear();
  }

  /** A slide that was drawn anew has the number of the one before. */
  writeSlides(): string {
    const known = [...this.allSlides].map((slide) => slide.prop('Index') + 1);
    return write([...new Set([...known, ...this.unknownSlides])]);
  }

  /** Gives the slides that the course still has. */
  readSlides(text: string): readonly Slide[] {
    if (!text) return [];
    const all = this.presentation.getFlatSlides();
    const byIndex = new Map(all.map((slide) => [slide.prop('Index'), slide]));
    for (const number of read(text)) {
      const slide = byIndex.get(number - 1);
      if (slide) this.allSlides.add(slide);
      else if (number > 0) this.unknownSlides.add(number);
    }
    return [...this.allSlides];
  }

  writeLinks(): string {
    return write([...this.links.values()]);
  }

  readLinks(text: string): void {
    for (const position of read(text)) {
      const link = this.courseLinks[position];
      if (link) this.links.set(link.id, position);
    }
  }

  private get courseLinks(): readonly ActionLink[] {
    return this.presentation.get('actionlinks') ?? [];
  }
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

/** Two digits a number. */
const write = (numbers: number[]): string =>
  numbers.map((number) => Chunk.toUnsignedString64(number, 2)).join('');

const read = (text: string): number[] =>
  (text.match(/.{2}/gs) ?? []).map((pair) => Chunk.fromUnsignedString64(pair));
