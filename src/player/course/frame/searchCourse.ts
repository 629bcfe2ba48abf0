import type { NoteRecord, SearchEntry } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer, stripTags } from '../../base/utils.ts';
import type { Slide } from '../slide/Slide.ts';
import { Link } from './Link.ts';
import type { Links } from './Links.ts';

/** Where to search, beside the titles in the menu. What is left out is not searched. */
export interface Sources {
  notes?: BaseCollection;
  texts?: readonly SearchEntry[];
}

/** The slides in whose notes, texts or titles the words stand, in this order, each once. */
export function searchCourse(
  words: string,
  outline: Links,
  { notes, texts = [] }: Sources,
): Link[] {
  const isFound = finderOf(words);
  const ids = new Set([
    ...(notes?.map((note) => note.attributes as unknown as NoteRecord) ?? [])
      .filter((note) => isFound(textOf(note)))
      .map(({ slideId }) => prefixWithPlayer(slideId)),
    ...texts.filter(({ Text }) => isFound(Text)).flatMap(slideIdOf),
  ]);
  const found = [...ids].flatMap((slideid) => {
    const slide = resolver.resolvePath<Slide>(slideid);
    return slide ? [linkTo(slide)] : [];
  });
  const titled = slideLinksOf(outline).filter(
    (link) => !ids.has(link.path) && isFound(link.displaytext() ?? ''),
  );
  return [...found, ...titled];
}

const linkTo = (slide: Slide): Link =>
  new Link({
    kind: 'slidelink',
    type: 'slide',
    slideid: slide.absoluteId,
    displaytext: slide.title(),
    expand: false,
  });

/** Words may be an expression. They are also sought as they stand: "Prices (net)" is a title. */
function finderOf(words: string): (text: string) => boolean {
  const literal = new RegExp(words.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i');
  let expression = literal;
  try {
    expression = new RegExp(words, 'i');
  } catch {
    // Such as a single bracket.
  }
  return (text) => expression.test(text) || literal.test(text);
}

const texts = new WeakMap<NoteRecord, string>();

/** Only the browser knows what "&" begins, but asking it takes ten times as long. */
function textOf(note: NoteRecord): string {
  const { content = '' } = note;
  const text =
    texts.get(note) ??
    (content.includes('&') ? stripTags(content) : content.replaceAll(/<[^>]*>/g, ''));
  texts.set(note, text);
  return text;
}

/** Texts of a slide in the question bank belong to its drawn copy, if there is one. */
function slideIdOf({ slideid, slidebank }: SearchEntry): string[] {
  if (!slidebank) return [prefixWithPlayer(slideid)];
  const slide = resolver.getSlideBankSlideInstance(slideid) as Slide | null;
  return slide?.absoluteId ? [slide.absoluteId] : [];
}

/** Without scenes, headings and action links. */
const slideLinksOf = (links: Links): Link[] =>
  links
    .toArray()
    .flatMap((link) => [
      ...(link.path.split('.').length > 2 ? [link] : []),
      ...slideLinksOf(link.links()),
    ]);
