import { clamp } from '../base/utils.ts';

/** Pixels that a text may stand out of its box. */
const TOLERANCE = 10;
/** So many single shrinkings are tried at the most. */
const MAX_STEPS = 30;

/** The texts to fit, with the heights of their boxes in pixels. */
const waiting = new Map<HTMLElement, number>();
/** Inline styles as the author wrote them, of elements whose letters have been sized here. */
const authored = new WeakMap<HTMLElement, { fontSize: string; lineHeight: string }>();

/**
 * Shrinks the letters of a text until it fits its height, before the page is painted. All texts
 * of a slide are measured together: after each change, a look at one has them all laid out anew.
 */
export function fitText(content: HTMLElement, height: number): void {
  if (waiting.size === 0) queueMicrotask(fitAll);
  waiting.set(content, height);
}

function fitAll(): void {
  const boxes = [...waiting];
  waiting.clear();
  for (const [content] of boxes) {
    for (const element of elementsOf(content)) Object.assign(element.style, authored.get(element));
  }
  const texts = boxes.map(([content, height]) => ({ ...measureText(content), height, steps: 0 }));
  for (const text of texts) drawLetters(text);
  let tooHigh = texts.filter(isTooHigh);
  while (tooHigh.length > 0) {
    for (const text of tooHigh) {
      for (const each of text.letters) each.size = Math.max(1, each.size - each.step);
      drawLetters(text);
      text.steps += text.letters.length;
    }
    tooHigh = tooHigh.filter(
      (text) =>
        text.steps < MAX_STEPS && text.letters.some(({ size }) => size > 1) && isTooHigh(text),
    );
  }
}

const elementsOf = (content: HTMLElement): HTMLElement[] => [
  content,
  ...content.querySelectorAll<HTMLElement>('*'),
];

/** An element with letters of its own. */
interface Letters {
  element: HTMLElement;
  /** Pixels. */
  size: number;
  step: number;
  /** A line's height in relation to the letters'. */
  line: number;
}

interface LiveText {
  letters: Letters[];
  /** Elements that hold letters only within others, such as paragraphs. */
  holders: { element: HTMLElement; letters: Letters[] }[];
}

function measureText(content: HTMLElement): LiveText {
  const elements = elementsOf(content);
  const letters = elements.filter(hasLetters).map(measure);
  const holders = elements
    .filter((element) => !hasLetters(element))
    .map((element) => ({
      element,
      letters: letters.filter((each) => element.contains(each.element)),
    }))
    .filter((holder) => holder.letters.length > 0);
  for (const { element } of [...letters, ...holders]) {
    const { fontSize, lineHeight } = element.style;
    authored.set(element, { fontSize, lineHeight });
  }
  return { letters, holders };
}

/** A no-break space counts, too: it keeps the line of an empty paragraph. So does a line break alone. */
const LETTER = /[^ \t\r\n]/;

const hasLetters = (element: HTMLElement): boolean =>
  LETTER.test(element.textContent ?? '')
    ? [...element.childNodes].some(
        (node) => node.nodeType === Node.TEXT_NODE && LETTER.test(node.nodeValue ?? ''),
      )
    : element.querySelector(':scope > br') !== null;

function measure(element: HTMLElement): Letters {
  const computed = getComputedStyle(element);
  const size = Number.parseFloat(computed.fontSize);
  const line = Number.parseFloat(computed.lineHeight) / size || 1.2;
  return { element, size, step: clamp(2, 5, size / 9), line };
}

/** Every line is as high as its letters want it. What holds them would make it higher. */
function drawLetters({ letters, holders }: LiveText): void {
  for (const { element, size, line } of letters) {
    element.style.fontSize = `${size}px`;
    element.style.lineHeight = String(line);
  }
  for (const { element, letters: held } of holders) {
    // Some readers have a style sheet that gives all elements a line height, by their letters.
    element.style.fontSize = `${Math.min(...held.map(({ size }) => size))}px`;
    element.style.lineHeight = '0';
  }
}

const isTooHigh = (text: LiveText & { height: number }): boolean =>
  heightOfLines(text) > text.height + TOLERANCE;

/** Without the space between paragraphs: it may be the reader's own. */
function heightOfLines({ letters }: LiveText): number {
  const blocks = new Set(letters.map(({ element }) => element.closest<HTMLElement>('p, li, div')));
  let height = 0;
  let end = Number.NEGATIVE_INFINITY;
  for (const block of blocks) {
    if (!block) continue;
    // Some lie beside or within each other.
    const start = Math.max(end, block.offsetTop);
    end = Math.max(end, block.offsetTop + block.offsetHeight);
    height += end - start;
  }
  return height;
}
