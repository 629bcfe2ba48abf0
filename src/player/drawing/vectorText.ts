import type { TextLink, VectorText } from '../../course-data/index.ts';
import { doubleQuote, hexify } from '../base/utils.ts';
import type { TextLibItem } from '../course/variables/TextLibItem.ts';
import { type Drawing, drawElement, drawNode, type Step } from './draw.ts';
import { wordsUnder } from './linkWords.ts';
import { isTextNode, isTspanNode, type NodeConfig } from './nodeConfig.ts';
import { createElement } from './svgUtils.ts';
import type { TextPlace } from './textHelper.ts';
import { nameLink, onLinkPress } from './textLinks.ts';
import { transformRotate, transformTranslate } from './transforms.ts';

/** Draws a text that was laid out in advance, with its shadow and its links. */
export function drawVectorText(item: TextLibItem, place: TextPlace, drawing: Drawing): Element {
  const { vectortext, linkdata = [] } = item.attributes as unknown as VectorText;
  const { originX, originY, rotDeg, hasShadow } = place;
  const glyphs = drawing.glyphsOf?.(vectortext.pr.l, vectortext.pr.i) ?? {};
  const lines = createElement('g');
  const turn = transformRotate(rotDeg, originX, originY);
  lines.setAttribute('transform', `${turn} ${transformTranslate(originX, originY)}`);
  for (const steps of hasShadow ? [SHADOW_STEPS, GLYPH_STEPS] : [GLYPH_STEPS]) {
    lines.append(...drawn(drawNode(glyphs, { ...drawing, steps })));
  }

  const text = createElement('g');
  text.setAttribute('class', 'vector-text-item');
  text.append(lines);
  for (const link of linkdata) {
    const areas = addLink(lines, link, drawing);
    nameLink(areas, link.id, wordsUnder(link.hotareas ?? [], glyphs, place), drawing);
  }
  return text;
}

/** Draws the glyphs of a text, each at its stored position. */
const placeGlyphs: Step = (node) => {
  if (node['font-family']) node['font-family'] = doubleQuote(node['font-family']);
  // The browser would drop blanks that follow each other, and with them their positions.
  if (isTspanNode(node)) {
    node.children = node.children?.map((text) => String(text).replace(/\s/g, '\u00a0'));
  }
  return node;
};

const castShadow: Step = (node) => {
  // Browsers filter whole texts, not the spans in them.
  if (isTextNode(node)) node.filter = 'url(#text-shadow)';
  if (isTspanNode(node)) node.fill = 'rgba(0, 0, 0, 0.2)';
  return node;
};

export const GLYPH_STEPS: readonly Step[] = [placeGlyphs];
const SHADOW_STEPS: readonly Step[] = [castShadow, placeGlyphs];

/** A link lights up under the glyphs, and is hit above them. */
function addLink(lines: Element, link: TextLink, drawing: Drawing): Element {
  const [colour] = link.fill.colors;
  const highlight = { class: 'link-highlight-area', fill: colour ? hexify(colour.rgb) : 'none' };
  const lights = areasOf(link, { ...highlight, opacity: 0 }, drawing);
  const hits = createElement('g');
  hits.append(...areasOf(link, { class: 'link-hit-area' }, drawing));
  lines.before(...lights);
  lines.parentNode?.append(hits);

  const light = (isLit: boolean) => {
    for (const area of lights) area.setAttribute('opacity', isLit ? '1' : '0');
    drawing.onLink?.(isLit ? 'textOver' : 'textOut', link.id);
  };
  const hit = (event: Event) => {
    // After a touch the browser would send a click as well.
    event.preventDefault();
    drawing.onLink?.('textHit', link.id);
  };
  hits.addEventListener('mouseenter', () => light(true));
  hits.addEventListener('mouseleave', () => light(false));
  onLinkPress(hits, hit);
  return hits;
}

function areasOf({ hotareas = [] }: TextLink, look: NodeConfig, drawing: Drawing): Element[] {
  return hotareas.flatMap(({ xPos: x, yPos: y, width, height }) =>
    drawn(drawElement({ nodeType: 'rect', ...look, x, y, width, height }, drawing)),
  );
}

const drawn = (element?: Element): Element[] => (element ? [element] : []);
