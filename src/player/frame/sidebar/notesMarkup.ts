import type { NoteRecord } from '../../../course-data/index.ts';
import { detection } from '../../device/detection.ts';

/** Neither a place in the notes nor an address to write to or call needs a tab of its own. */
const LINKS_TO_PAGES = 'a[href]:not([href^="#"], [href^="mailto:"], [href^="tel:"])';
const SPACE = '\u00a0';
/** Authors write for a desktop; on a phone the same text needs more size. */
const MOBILE_SCALE = 16 / 12;

/** The notes of a slide as markup for the page; empty without notes. */
export function notesMarkup(note?: NoteRecord): string {
  if (note?.usePngNotesHtml5) {
    const picture = document.createElement('img');
    picture.src = note.notesPng ?? '';
    return note.notesPng ? picture.outerHTML : '';
  }
  if (!note?.content) return '';
  const template = document.createElement('template');
  template.innerHTML = note.content.replaceAll('\t', SPACE.repeat(4));
  if (detection.isMobile) fitToMobile(template);
  // In the course's own frame the page would take the course's place.
  for (const link of template.content.querySelectorAll<HTMLAnchorElement>(LINKS_TO_PAGES)) {
    Object.assign(link, { target: '_blank', rel: 'noopener' });
  }
  // Or the page would close the gap that an empty paragraph stands for.
  for (const element of template.content.children) {
    if (element.childNodes.length === 0) element.textContent = SPACE;
  }
  return template.innerHTML;
}

/** White text was meant for a dark panel; a mobile one is light. */
function fitToMobile(template: HTMLTemplateElement): void {
  template.innerHTML = template.innerHTML.replaceAll(/color:#ffffff/gi, 'color:#515557');
  const { content } = template;
  for (const { style } of content.querySelectorAll<HTMLElement>('font')) {
    style.fontSize = enlarged(style.fontSize);
  }
  for (const { style } of content.querySelectorAll<HTMLElement>('p')) {
    style.lineHeight = enlarged(style.lineHeight);
  }
}

const enlarged = (size: string): string =>
  size && `${Math.ceil(Number.parseFloat(size) * MOBILE_SCALE)}px`;
