/*
 * Opens slides in a browser and checks rich text by where its letters are drawn. The checks on
 * lines go through one helper, which turns a text into its lines with their outer edges; the
 * others read link areas and boxes straight from the page. These readings are taken once, without
 * a retry, so a wait or a mouse action has to come first and bring the page to the state in
 * question.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';

/** Of the text that has these words: its lines, with the edges of what is seen, in slide pixels. */
const linesOf = (page: Page, words: string) =>
  page
    .locator('.rich-text')
    .filter({ hasText: words })
    .locator('xpath=*[1]/*')
    .evaluateAll((lines) =>
      lines.map((line) => {
        // Blanks are left out, because one that hangs over the end of a line would move the edge.
        // The index starts again in each `text` element, as getExtentOfChar counts within its own
        // element.
        const places = [...line.querySelectorAll('text')].flatMap((part) =>
          [...(part.textContent ?? '')].flatMap((letter, index) =>
            letter === ' ' ? [] : part.getExtentOfChar(index),
          ),
        );
        return {
          text: line.textContent ?? '',
          left: Math.min(...places.map(({ x }) => x)),
          right: Math.max(...places.map(({ x, width }) => x + width)),
        };
      }),
    );

it('keeps the lines of a paragraph flush while its words change', async () => {
  const page = await openCourse({ slide: 'voyage', viewport: { width: 900, height: 600 } });
  const board = page.getByRole('button', { name: 'A school class boards' });
  await board.waitFor();
  for (const passengers of [12, 40, 68]) {
    await page.locator('.rich-text', { hasText: `${passengers} passengers` }).waitFor();
    const lines = await linesOf(page, 'Cast off');
    // Without a match this is -1, and `lines[-1]?.right` below is undefined, which fails
    // toBeLessThan.
    const last = lines.findIndex(({ text }) => text.includes('our horn'));
    for (const { text, left, right } of lines.slice(0, last)) {
      expect(left, text).toBeCloseTo(0, 0);
      // A precision of 0 allows less than half a pixel: 639.6 passes, 639.4 does not. The last
      // line is not stretched, so it is left out here and has to end well before the edge.
      expect(right, text).toBeCloseTo(640, 0);
    }
    expect(lines[last]?.right).toBeLessThan(600);
    await board.click();
  }
});

it('lights the one of two neighbouring links that the mouse is on, and follows it', async () => {
  const page = await openCourse({ slide: 'notices' });
  const glove = page.locator('.link-hit-area').first();
  await glove.hover();
  const lit = () =>
    page
      .locator('.link-highlight-area')
      .evaluateAll((areas) => areas.map((area) => area.getAttribute('opacity')));
  expect(await lit()).toEqual(['1', '0']);
  await glove.click();
  await page.getByText('It is for a left hand').waitFor();
  // The click also moves the mouse to the last area, so the light has to pass from one link to the
  // other.
  await page.locator('.link-hit-area').last().click();
  await page.getByText('It says that it belongs to nobody').waitFor();
  expect(await lit()).toEqual(['0', '1']);
  await page.mouse.move(5, 5);
  expect(await lit()).toEqual(['0', '0']);
});

it('sets lists, two directions, and a text that is too long for its sheet', async () => {
  const page = await openCourse({ slide: 'notices' });
  await page.locator('.rich-text').first().waitFor();
  const drill = await linesOf(page, 'life jacket');
  const marked = drill.filter(({ text }) => /^\d/.test(text)).map(({ text }) => text.slice(0, 3));
  expect(marked).toEqual(['1.P', '2.W', '3.S']);
  expect(drill[2]?.text).toContain('There is time');

  const pieces = await page
    .locator('.rich-text text', { hasText: /שמי|Leila|ואני/ })
    .evaluateAll((all) => all.map((piece) => piece.getBoundingClientRect().x));
  // Read from right to left.
  expect(pieces).toEqual([...pieces].sort((a, b) => b - a));
  expect(pieces).toHaveLength(3);

  // The blank at the line's end hangs over its left edge, and leaves no hole behind the name.
  const letter = (word: string) =>
    page.locator('.rich-text text', { hasText: word }).evaluate((part: SVGTextElement, start) => {
      const { x, width } = part.getExtentOfChar(part.textContent?.indexOf(start) ?? 0);
      return { x, width };
    }, word);
  const next = await letter('ואני');
  // The name stands to the right of the next word, so the gap runs from that word's right edge to
  // the name's left edge: 100 - 60 - 35 would leave 5.
  const hole = (await letter('Leila')).x - next.x - next.width;
  expect(hole).toBeGreaterThan(4);
  expect(hole).toBeLessThan(7);

  const rules = page.locator('.rich-text', { hasText: 'too small for its text' });
  const sheet = (await rules.locator('xpath=ancestor::*[name()="svg"]').boundingBox())?.height ?? 0;
  const height = (await rules.boundingBox())?.height ?? 0;
  expect(height).toBeGreaterThan(sheet * 0.8);
  expect(height).toBeLessThan(sheet + 2);
});
