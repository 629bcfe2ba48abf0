import type { TextLibItem } from '../course/variables/TextLibItem.ts';
import type { Drawing } from './draw.ts';
import { fitText } from './fitText.ts';
import type { TextPlace } from './textHelper.ts';
import { nameLink, onLinkPress } from './textLinks.ts';
import { parseTemplate } from './variableTextHelper.ts';

/**
 * Draws a text that follows the course's variables. The page lays it out, and when it grows too
 * long for its box, its letters shrink.
 */
export function drawVariableText(
  item: TextLibItem,
  { originX, originY, rotDeg, hasShadow }: TextPlace,
  drawing: Drawing,
): HTMLElement {
  const { winScale, onLink, endings } = drawing;
  const [x, y] = [originX * winScale, originY * winScale];
  const text = div(`textlib ${hasShadow ? 'object-text-shadow' : ''}`);
  Object.assign(text.style, { width: `${item.width()}px`, height: `${item.height()}px` });
  const inner = div(`textlib-inner align-flex-${ALIGNMENTS[item.valign()] ?? 'start'}`);
  inner.style.transform = `translate(${x}px, ${y}px) rotate(${rotDeg}deg) scale(${winScale})`;
  const content = div('textlib-content-wrap');
  text.append(inner);
  inner.append(content);

  const hit = (event: Event) => {
    event.preventDefault();
    const linkId = linkAt(event.target as Element);
    if (linkId !== undefined) onLink?.('textHit', linkId);
  };
  onLinkPress(inner, hit);

  const template = parseTemplate(item.vartext());
  const fit = () => fitText(content, item.height());
  const write = () => {
    // The author's text is markup.
    content.innerHTML = template.updateString(item, asMarkup);
    completeStyles(content);
    for (const link of content.querySelectorAll('[href]')) {
      const linkId = linkAt(link);
      if (linkId !== undefined) nameLink(link, linkId, link.textContent ?? '', drawing);
    }
    fit();
  };
  write();
  endings.push(template.addListeners(item, write), () => text.remove());

  // A hidden text has no height to go by.
  const fitOnceShown = (isShown: boolean) => isShown && fit();
  item.parent?.on('trueVisibilityChanged', fitOnceShown);
  endings.push(() => item.parent?.off('trueVisibilityChanged', fitOnceShown));
  return text;
}

function div(className: string): HTMLElement {
  const element = document.createElement('div');
  element.className = className;
  return element;
}

/** The id of the link that an element lies in. */
function linkAt(element: Element): string | undefined {
  let link = element.closest('[href]');
  while (link && !addressOf(link).startsWith('event:')) {
    link = link.parentElement?.closest('[href]') ?? null;
  }
  return link ? addressOf(link).split(':').at(-1) : undefined;
}

const addressOf = (link: Element): string => link.getAttribute('href')?.trim() ?? '';

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '\n': '<br />',
};

/** A value is shown as it is; what the learner has typed must not become markup. */
const asMarkup = (value: string): string =>
  value.replace(/[&<>"'\n]/g, (character) => ENTITIES[character] ?? character);

/** Every font gets one to fall back on, and an empty paragraph the height of a line. */
function completeStyles(content: HTMLElement): void {
  for (const { style } of content.querySelectorAll<HTMLElement>('[style*="font-family"]')) {
    if (!style.fontFamily.endsWith('sans-serif')) style.fontFamily += ', sans-serif';
  }
  for (const paragraph of content.querySelectorAll('p')) {
    if (!paragraph.textContent) paragraph.style.minHeight = '1em';
  }
}

const ALIGNMENTS: Record<string, string> = { top: 'start', center: 'center', bottom: 'end' };
