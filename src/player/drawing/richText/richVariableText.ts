/*
 * Draws a rich text as SVG and keeps it up to date while variables change. Each change fills the
 * template, lays the text out with the previous layout at hand, and compares the resulting lines
 * by identity with those already drawn. Lines that are gone are removed, new ones are drawn, and
 * the rest are only moved. Highlights belong to the drawn lines, while the areas that take the
 * pointer lie in a separate group above them and are reused. The link areas are therefore placed
 * after the lines, so that a lit link can light its new highlights too.
 */
import type { RichTextTemplate, RichVariableText } from '../../../course-data/index.ts';
import { hexify } from '../../base/utils.ts';
import type { TextLibItem } from '../../course/variables/TextLibItem.ts';
import type { Drawing } from '../draw.ts';
import { createElement } from '../svgUtils.ts';
import type { TextPlace } from '../textHelper.ts';
import { nameLink, onLinkPress } from '../textLinks.ts';
import { transformRotate, transformTranslate } from '../transforms.ts';
import type { Background, LinkBackground, Stroke } from './decorations.ts';
import type { Segment, TextLine } from './lineGeometry.ts';
import { prepareTemplate } from './richTextTemplate.ts';
import { ruler } from './ruler.ts';
import { type PlacedLine, parseVectorText, type VectorTextLayout } from './vectorTextHelper.ts';

/**
 * Draws a text that follows the course's variables and is laid out here, as its author has set it.
 * Of a text that changes, only the lines that look different are drawn anew.
 */
export function drawRichVariableText(
  item: TextLibItem,
  { originX, originY, rotDeg }: TextPlace,
  drawing: Drawing,
): Element {
  const { vartext, linkdata = [] } = item.attributes as unknown as RichVariableText;
  // A link without a first colour gets "none", so its highlight stays invisible even when lit.
  const colours = new Map(
    linkdata.map(({ id, fill }) => [id, fill.colors[0] ? hexify(fill.colors[0].rgb) : 'none']),
  );
  const text = createElement('g');
  text.setAttribute('class', 'vector-text-item rich-text');
  // The order matters: SVG paints later elements on top, so the link areas added next lie above
  // the letters and get the pointer first.
  const lines = add(text, 'g', {});
  const links = followLinks(add(text, 'g', {}), lines, drawing);

  const place = `${transformTranslate(originX, originY)} ${transformRotate(rotDeg)}`;
  const template = prepareTemplate(vartext, item);
  // Keyed by the TextLine object itself, so a line is kept only if the new layout contains the
  // same object again.
  const drawn = new Map<TextLine, Element>();
  let layout: VectorTextLayout | undefined;
  const write = () => {
    const filled = template.fill();
    // Handing in the last layout is what allows unchanged lines to come back as the same objects.
    layout = parseVectorText(item, filled, layout);
    text.setAttribute('transform', `${place} ${transformTranslate(0, layout.textTop)}`);
    const present = new Set(layout.textLines.map(({ textLine }) => textLine));
    for (const [textLine, line] of drawn) {
      if (present.has(textLine)) continue;
      line.remove();
      drawn.delete(textLine);
    }
    // Goes through the lines from first to last, so the children before the index are already in
    // order. A line that is in its place is not inserted again, and past the end the null makes
    // insertBefore append.
    layout.textLines.forEach(({ textLine, y }, index) => {
      const line = drawn.get(textLine) ?? drawLine(textLine, colours);
      drawn.set(textLine, line);
      line.setAttribute('transform', transformTranslate(0, y));
      const next = lines.children[index] ?? null;
      if (next !== line) lines.insertBefore(line, next);
    });
    links.place(layout.textLines, filled);
  };
  write();
  // The first write comes before listening. The returned function goes to the drawing's endings,
  // to be called when the text should stop following its variables.
  drawing.endings.push(template.addListeners(write));
  return text;
}

/** What is painted of a line, from the back to the front. */
function drawLine(line: TextLine, colours: Map<string, string>): Element {
  const group = createElement('g');
  for (const background of line.backgrounds) {
    add(group, 'rect', { ...boxOf(background), fill: background.fill });
  }
  for (const link of line.linkBackgrounds) {
    const fill = colours.get(link.linkId) ?? 'none';
    // Starts invisible. The data-linkid is what followLinks later compares to find all parts of a
    // link.
    const look = { class: 'link-highlight-area', fill, opacity: 0, 'data-linkid': link.linkId };
    add(group, 'rect', { ...boxOf(link), ...look });
  }
  for (const segment of line.segments) addSegment(group, segment);
  // Added after the letters, so that the lines are painted over them.
  for (const stroke of [...line.underlines, ...line.strikethroughs]) addStroke(group, stroke);
  return group;
}

const boxOf = ({ x1, x2, y, height }: Background | LinkBackground) => ({
  x: x1,
  y,
  width: x2 - x1,
  height,
});

/** Each in a text of its own: Safari misplaces the parts of one that runs from right to left. */
function addSegment(group: Element, segment: Segment): void {
  const { content, x, y, fill, domStyle, wordSpacing, hasShadow, isRtl } = segment;
  // Only text that runs from left to right is shifted, by half of the uncounted space: with x 100
  // and a space of 4 it is placed at 98.
  const middle = isRtl ? x : x - ruler.uncountedSpace(domStyle) / 2;
  const place = { x: middle, y, fill };
  const text = add(group, 'text', { class: 'rich-text-letters', 'aria-hidden': true, ...place });
  // Firefox hardly shows a text's own shadow, and Safari none that a style sheet's filter makes.
  if (hasShadow) text.setAttribute('filter', 'url(#rich-text-shadow)');
  text.textContent = content;
  Object.assign(text.style, domStyle, {
    direction: isRtl ? 'rtl' : 'ltr',
    wordSpacing: `${wordSpacing}px`,
  });
}

const addStroke = (group: Element, { x1, x2, y, stroke, strokeWidth }: Stroke) =>
  add(group, 'line', { x1, x2, y1: y, y2: y, stroke, 'stroke-width': strokeWidth });

/**
 * The tag decides the return type, so callers get the matching SVG element without a cast.
 */
function add<Tag extends keyof SVGElementTagNameMap>(
  parent: Element,
  tag: Tag,
  attributes: Attributes,
): SVGElementTagNameMap[Tag] {
  const element = createElement(tag);
  setAttributes(element, attributes);
  parent.append(element);
  return element;
}

type Attributes = Record<string, string | number | boolean>;

function setAttributes(element: Element, attributes: Attributes): void {
  // Attributes are text, so a true becomes "true", as aria-hidden needs.
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value));
}

/**
 * Links are pressed on areas above the text. They stay when a line is drawn anew: one of them may
 * be under a finger. All parts of a link light up together, on whichever lines they stand.
 */
function followLinks(areas: Element, lines: Element, drawing: Drawing) {
  const links = new Map<string, Element>();
  // The id of the lit link is remembered, not its elements, because highlights are replaced
  // whenever their line is drawn anew.
  let lit: string | undefined;
  const light = (target: EventTarget | null) => {
    // Outside any link this is undefined. No highlight matches that, so all of them go dark.
    lit = linkAt(target);
    for (const area of lines.querySelectorAll('.link-highlight-area')) {
      area.setAttribute('opacity', linkAt(area) === lit ? '1' : '0');
    }
  };
  const press = (event: Event) => {
    const linkId = linkAt(event.target);
    // A press beside the links returns before preventDefault and keeps its usual effect.
    if (!linkId) return;
    // After a touch the browser would send a click as well.
    event.preventDefault();
    drawing.onLink?.('textHit', linkId);
  };
  areas.addEventListener('mouseover', (event) => light(event.target));
  // Looks at where the pointer goes, not at what it leaves. Moving between two parts of one link
  // keeps it lit, and leaving for nothing, with a null target, puts it out.
  areas.addEventListener('mouseout', (event) => light((event as MouseEvent).relatedTarget));
  onLinkPress(areas, press);

  return {
    place(textLines: readonly PlacedLine[], filled: RichTextTemplate): void {
      // A part's y is relative to its line, but the areas lie outside the line groups, so the
      // line's own y is added: 30 and -8 give 22.
      const parts = textLines.flatMap(({ textLine, y }) =>
        textLine.linkBackgrounds.map((part) => ({ ...part, y: y + part.y })),
      );
      const words = wordsOfLinks(filled);
      for (const [id, link] of links) {
        // Links whose words are no longer in the text lose their areas. Deleting from a Map while
        // looping over it is allowed.
        if (words.has(id)) continue;
        link.remove();
        links.delete(id);
      }
      for (const [id, text] of words) {
        const link = links.get(id) ?? add(areas, 'g', {});
        links.set(id, link);
        // Repeated on each placement, since the words of a link can change with a variable.
        nameLink(link, id, text.trim(), drawing);
        const own = parts.filter(({ linkId }) => linkId === id);
        own.forEach((part, index) => {
          // Areas are reused by position and only get a new box, which keeps the element under a
          // finger alive. If a link shrinks from three parts to two, the loop below removes the
          // last area.
          const area = link.children[index] ?? add(link, 'rect', { class: 'link-hit-area' });
          setAttributes(area, boxOf(part));
        });
        while (link.children.length > own.length) link.lastChild?.remove();
      }
      // Redrawn lines have dark highlights, so the lit link is lit again. If it has vanished, the
      // null also clears the remembered id.
      if (lit !== undefined) light(links.get(lit) ?? null);
    },
  };
}

function wordsOfLinks({ blocks = [] }: RichTextTemplate): Map<string, string> {
  const words = new Map<string, string>();
  for (const { text, style } of blocks.flatMap(({ spans }) => spans)) {
    // Joins the spans of one link in reading order: "one " and "two" give "one two".
    if (style?.linkId) words.set(style.linkId, (words.get(style.linkId) ?? '') + text);
  }
  return words;
}

/**
 * Closest starts at the element itself, so this works for a highlight, for a link's group and for
 * an area inside it.
 */
const linkAt = (target: EventTarget | null): string | undefined =>
  target instanceof Element
    ? (target.closest('[data-linkid]')?.getAttribute('data-linkid') ?? undefined)
    : undefined;
