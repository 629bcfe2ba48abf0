import { clamp } from '../base/utils.ts';

/** Pixels that a text may stand out of its box. */
const TOLERANCE = 10;
/** So many single shrinkings are tried at the most. */
const MAX_STEPS = 30;

/** The texts to fit, with the heights of their boxes in pixels. */
const waiting = new Map<HTMLElement, number>();
/** Inline styles as the author wrote them, of elements that have been shrunk. */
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
  const texts = [...waiting].map(([content, height]) => ({ content, height }));
  waiting.clear();
  for (const { content } of texts) {
    for (const element of lettersIn(content)) Object.assign(element.style, authored.get(element));
  }
  let tooHigh = texts
    .filter(isTooHigh)
    .map((text) => ({ ...text, letters: lettersIn(text.content).map(measure), steps: 0 }));
  while (tooHigh.length > 0) {
    for (const text of tooHigh) {
      for (const each of text.letters) shrink(each);
      text.steps += text.letters.length;
    }
    tooHigh = tooHigh.filter(
      (text) =>
        text.steps < MAX_STEPS && text.letters.some(({ size }) => size > 1) && isTooHigh(text),
    );
  }
}

const isTooHigh = ({ content, height }: { content: HTMLElement; height: number }): boolean =>
  content.scrollHeight > height + TOLERANCE;

const lettersIn = (content: HTMLElement): HTMLElement[] => [
  ...content.querySelectorAll<HTMLElement>('font, span'),
];

interface Letters {
  element: HTMLElement;
  /** Pixels. */
  size: number;
  step: number;
  /** A line's height in relation to the letters'. */
  line: number;
}

function measure(element: HTMLElement): Letters {
  const { fontSize, lineHeight } = element.style;
  authored.set(element, { fontSize, lineHeight });
  const computed = getComputedStyle(element);
  const size = Number.parseFloat(computed.fontSize);
  const line = Number.parseFloat(computed.lineHeight) / size || 1.2;
  return { element, size, step: clamp(2, 5, size / 9), line };
}

function shrink(letters: Letters): void {
  letters.size = Math.max(1, letters.size - letters.step);
  const { style } = letters.element;
  style.fontSize = `${letters.size}px`;
  style.lineHeight = `${letters.size * letters.line}px`;
}
