/** What it costs to know whether a moving object touches any of 200 others. */
import { setTimeout } from 'node:timers/promises';
import { type Browser, chromium } from 'playwright-core';
import { colours } from '../../course/look.ts';
import { button, stage } from '../../course/parts.ts';
import { ensureChromium } from '../chromium.ts';
import { goTo } from '../course/actions.ts';
import { animation, comeFrom, evenly } from '../course/animations.ts';
import { ellipse } from '../course/drawing.ts';
import { shape } from '../course/shape.ts';
import type { Slide } from '../course/slide.ts';
import { course, type Road } from './course.ts';
import { median, row } from './figures.ts';
import { openSite } from './site.ts';
import { Visit } from './visit.ts';

const COLUMNS = 20;
const COUNT = 200;
/** Milliseconds. */
const JOURNEY = 20_000;

/**
 * Ten rows of twenty. Pebbles are 44 pixels wide and start 63 apart across and 62 down, so they
 * leave gaps of 19 and 18. Both slides share these objects, and the watching fish names them by
 * their ids.
 */
const pebbles = Array.from({ length: COUNT }, (_, index) =>
  shape({
    name: `pebble${index}`,
    x: 10 + (index % COLUMNS) * 63,
    y: 10 + Math.floor(index / COLUMNS) * 62,
    width: 44,
    height: 44,
    outline: ellipse(44, 44),
    fill: colours.sea,
  }),
);

/** A fish swims between the pebbles, over some of their corners. */
const shoal = (name: string, isWatching: boolean): Slide => ({
  name,
  title: name,
  duration: JOURNEY,
  objects: [
    ...pebbles,
    shape({
      name: 'fish',
      x: stage.width - 100,
      y: 560,
      width: 60,
      height: 60,
      outline: ellipse(60, 60),
      fill: colours.sun,
      extras: {
        animations: [
          animation('Entrance', JOURNEY, { position: { ...comeFrom(-1100, -500), ...evenly } }),
        ],
        events: isWatching
          ? [{ kind: 'oncollisionstart', targets: pebbles.map(({ id }) => `@${id}`), actions: [] }]
          : [],
      },
    }),
    button({ name: 'back', x: 20, y: 664, text: 'Back', onRelease: [goTo('chart')] }),
  ],
});

/**
 * An odd number, so that the median is one of the measured times.
 */
const ROUNDS = 5;

/**
 * One browser serves both measurements. They run one after the other, as each is awaited before
 * the next begins, and so don't slow each other down.
 */
const browser = await chromium.launch({ executablePath: ensureChromium() });
try {
  row(
    'scripts in a frame while one object watches 200',
    await measure(browser, shoal('watched', true)),
    'while it watches none',
    await measure(browser, shoal('unwatched', false)),
  );
} finally {
  await browser.close();
}

async function measure(browser: Browser, slide: Slide): Promise<number> {
  const road: Road = [{ slide, button: 'back' }];
  // Adds the slide to a copy of the first scene; the shared course stays as it is for the next
  // measurement. Without a scene there is nothing to measure, and the figure is NaN.
  const [first, ...scenes] = course.scenes;
  if (!first) return Number.NaN;
  const withSlide = [{ ...first, slides: [...first.slides, slide] }, ...scenes];
  const site = await openSite({ ...course, scenes: withSlide, start: slide.name }, road);
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    // Every round starts a new visit, so the fish sets out anew.
    const visit = await Visit.start(browser, road);
    await visit.open(site.player);
    // Leaves the work of opening out of the figure. The journey takes twenty seconds, so the fish
    // is still on its way after one.
    await setTimeout(1000);
    times.push(await visit.scriptPerFrame());
    await visit.tab.close();
  }
  await site.close();
  // One round that was disturbed hardly shifts the median, as it would a mean.
  return median(times);
}
