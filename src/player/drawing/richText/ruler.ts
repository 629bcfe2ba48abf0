import { createElement, createSvgNode } from '../svgUtils.ts';

/** How letters are drawn, as the style properties of a text's element. */
export interface LetterStyle {
  fontFamily: string;
  /** With its unit. */
  fontSize: string;
  fontStyle: string;
  fontWeight: string;
  textTransform: string;
  /** With its unit. */
  letterSpacing: string;
}

/**
 * Measures text with the page's own renderer, the one place that does so. All else here only
 * calculates, and tests put a ruler of their own in the place of this one.
 */
export const ruler = {
  /** Pixels that a text takes when it is drawn, or a part of it, which is counted as strings are. */
  measure(text: string, style: LetterStyle, start = 0, end = text.length): number {
    if (end <= start) return 0;
    paper ??= createPaper();
    if (style !== styleOnPaper) Object.assign(paper.style, style);
    styleOnPaper = style;
    paper.textContent = text;
    // Safari leaves out of a part what runs the other way, such as the blank behind a Hebrew word.
    const isWhole = start === 0 && end === text.length;
    if (!isWhole) return paper.getSubStringLength(start, end - start);
    const length = paper.getComputedTextLength();
    const spacing = Number.parseFloat(style.letterSpacing);
    return spacing === 0 || countsSpacing() ? length : length + spacing * [...text].length;
  },

  /** The space after a text's last letter, where the browser leaves that out as it finds the middle. */
  uncountedSpace({ letterSpacing }: LetterStyle): number {
    const spacing = Number.parseFloat(letterSpacing);
    return spacing === 0 || countsSpacing() ? 0 : spacing;
  },
};

let paper: SVGTextElement | undefined;
let styleOnPaper: LetterStyle | undefined;

/** Safari leaves the space between letters out of a text's length. */
function countsSpacing(): boolean {
  if (isSpacingCounted === undefined && paper) {
    styleOnPaper = undefined;
    paper.style.letterSpacing = '500px';
    paper.textContent = '.';
    isSpacingCounted = paper.getComputedTextLength() >= 500;
  }
  return isSpacingCounted ?? true;
}

let isSpacingCounted: boolean | undefined;

function createPaper(): SVGTextElement {
  const svg = createSvgNode(0, 0);
  svg.setAttribute('aria-hidden', 'true');
  Object.assign(svg.style, { position: 'fixed', top: 0, left: 0, visibility: 'hidden' });
  const text = createElement('text');
  text.setAttribute('class', 'rich-text-letters');
  svg.append(text);
  document.body.append(svg);
  return text;
}
