/*
 * Builds a slide whose one paragraph runs to nearly 5,000 letters with a variable in the middle,
 * and times how long scripts take when that variable changes. The slide has to be open in the tab
 * before changeNumber runs, since the loop sets the variable through the page's own player.
 */
import { colours, type } from '../../course/look.ts';
import { button, margin, stage } from '../../course/parts.ts';
import { goTo } from '../course/actions.ts';
import { richText } from '../course/richText.ts';
import type { Slide } from '../course/slide.ts';
import { median } from './figures.ts';
import type { Tab } from './tab.ts';

const SENTENCE = 'The ferry has left the quay and sails along the coast to the old lighthouse. ';
const LENGTH = 5000;

/**
 * 2500 / 77 is about 32.5, and repeat drops the fraction: 32 whole sentences, 2,464 letters on
 * each side of the number.
 */
const half = SENTENCE.repeat(LENGTH / 2 / SENTENCE.length);

/** A long paragraph with a number in its middle. */
export const letter: Slide = {
  name: 'letter',
  title: 'A long letter',
  background: colours.paper,
  objects: [
    richText({
      name: 'words',
      x: margin,
      y: 40,
      width: stage.width - 2 * margin,
      height: 600,
      style: { ...type.body, size: 13, lineHeight: 1.3 },
      paragraphs: [{ text: `${half}There are %@passengers% people aboard. ${half}` }],
    }),
    button({ name: 'back', x: 20, y: 664, text: 'Back', onRelease: [goTo('chart')] }),
  ],
};

/** What scripts take for a change of the number. Milliseconds. */
export async function changeNumber(tab: Tab): Promise<number> {
  // Each of the 50 values, 10 to 59, has two digits and differs from the one before. Waiting for a
  // frame first keeps the changes in separate frames; the clock covers only the SetVar call, not
  // the painting after it.
  const times = await tab.evaluate<number[]>(`(async () => {
    const times = [];
    for (let number = 10; number < 60; number += 1) {
      await new Promise(requestAnimationFrame);
      const start = performance.now();
      GetPlayer().SetVar('passengers', number);
      times.push(performance.now() - start);
    }
    return times;
  })()`);
  return median(times);
}
