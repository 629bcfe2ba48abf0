/*
 * Adds a thousand plain slides to the measured course and times a learner's steps in its menu. The
 * steps run one after another in a single tab: each starts a function of the page's script, which
 * times itself there, while this side only asks until a figure has come. Their order matters, as
 * folding needs the open menu and ending a search needs a search.
 */
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { Browser } from 'playwright-core';
import { text } from '../../course/parts.ts';
import type { Course } from '../course/course.ts';
import type { Slide } from '../course/slide.ts';
import { compileScript } from '../package/bundle.ts';
import { course } from './course.ts';
import { openTab, type Tab } from './tab.ts';
import type { Taken } from './visit.ts';

const SCENES = 20;
const SLIDES_IN_SCENE = 50;

/**
 * The x keeps names apart: without it, scene 1 with index 11 and scene 11 with index 1 would both
 * be stop111. Each text has "lighthouse" and none has "ferry", which makes one search common and
 * the other rare.
 */
function plainSlide(scene: number, index: number): Slide {
  const title = `Stop ${index + 1} of leg ${scene + 1}`;
  return {
    name: `stop${scene}x${index}`,
    title,
    notes: `<p>What there is to say about <b>stop ${index + 1}</b>, and where to go next.</p>`,
    objects: [text({ name: 'text', x: 80, y: 80, width: 600, text: `${title}: a lighthouse.` })],
  };
}

/** The course that is measured, with a thousand slides more. */
export const longCourse: Course = {
  ...course,
  scenes: [
    ...course.scenes,
    ...Array.from({ length: SCENES }, (_, scene) => ({
      name: `leg${scene}`,
      title: `Leg ${scene + 1}`,
      slides: Array.from({ length: SLIDES_IN_SCENE }, (_, index) => plainSlide(scene, index)),
    })),
  ],
};

/**
 * Shared with the caller that looks this step up by name; a key that differed would read as 0 ms
 * there.
 */
export const MARKING = 'go to a slide, which it marks';

/** What a learner does in the menu, by the words of the page's own script. */
const STEPS = {
  'open the menu of a thousand slides': 'openPanel()',
  'fold a scene in it': 'fold()',
  [MARKING]: 'choose()',
  'search for a word that stands everywhere': "search('lighthouse')",
  'bring the menu back': 'endSearch()',
  'search for a word that is rare': "search('ferry')",
} as const;

const script = await compileScript(join(import.meta.dirname, 'page/menuWatch.ts'));

/** A learner who wants less motion: nothing fades. All times are in milliseconds. */
export async function useMenu(
  browser: Browser,
  url: string,
  slowed: number,
): Promise<Record<string, Pick<Taken, 'wait'>>> {
  const tab = await openTab(browser);
  await tab.send('Emulation.setEmulatedMedia', {
    features: [{ name: 'prefers-reduced-motion', value: 'reduce' }],
  });
  await tab.send('Page.navigate', { url });
  // A selected entry shows that the player has built its menu; before that the steps would find
  // nothing to click.
  while (!(await tab.evaluate<boolean>("!!document.querySelector('.menu-item-selected')"))) {
    await setTimeout(100);
  }
  await setTimeout(1000);
  await tab.evaluate(script);
  // Slowed only now, so that loading the course does not take several times as long; the steps
  // alone are measured at this rate.
  await tab.send('Emulation.setCPUThrottlingRate', { rate: slowed });
  const times: Record<string, Pick<Taken, 'wait'>> = {};
  for (const [name, step] of Object.entries(STEPS)) {
    // The step sets took back to 0 before this call returns, so result cannot pick up the figure
    // of the step before.
    await tab.evaluate(`menuWatch.${step}`);
    times[name] = { wait: await result(tab) };
    await setTimeout(500);
  }
  await tab.close();
  return times;
}

async function result(tab: Tab): Promise<number> {
  for (;;) {
    // Asking every 50 ms does not blur the figure, because the page has already worked it out by
    // its own clock.
    await setTimeout(50);
    const took = await tab.evaluate<number>('menuWatch.took');
    if (took > 0) return took;
  }
}
