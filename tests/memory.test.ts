import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type Held, held } from '../tools/bench/memory.ts';
import { allowSound, openCourse } from './browser.ts';

allowSound();

const ROUNDS = 10;

/**
 * What the pointer was on last, and the views drawn last, hold on to one slide until another takes
 * its place there: 150 nodes at most. One that is kept in each round makes more than a thousand.
 */
const NODES_OF_ONE_SLIDE = 200;

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** To a slide and back. */
async function goRound(page: Page): Promise<void> {
  await press(page, /^Lend a hand/);
  await press(page, 'All stops');
}

/** Slides with sounds and films, and how each is left. */
const loud = [
  ['On the quay', 'Next'],
  ['Across the harbour', 'Next'],
  ['The band strikes up', 'All stops'],
] as const;

/** Over all of them and back, slowly enough for their media to begin. */
async function listenRound(page: Page): Promise<void> {
  await press(page, /^Sound and film/);
  for (const [title, onward] of loud) {
    await page.locator('.slide').getByText(title).waitFor();
    await page.waitForTimeout(200);
    await press(page, onward);
  }
}

async function afterRounds(page: Page, count: number, round = goRound): Promise<Held> {
  for (let done = 0; done < count; done += 1) await round(page);
  await page.locator('.slide').getByText('Where to?').waitFor();
  return atRest(page);
}

/** The least of several readings: a slide that is still arriving holds more for a moment. */
async function atRest(page: Page): Promise<Held> {
  const client = await page.context().newCDPSession(page);
  const readings: Held[] = [];
  for (let reading = 0; reading < 5; reading += 1) {
    readings.push(await held(client));
    await page.waitForTimeout(100);
  }
  const least = (name: keyof Held) => Math.min(...readings.map((each) => each[name]));
  return { memory: least('memory'), listeners: least('listeners'), nodes: least('nodes') };
}

it('keeps nothing of the slides that the learner has left', async () => {
  const page = await openCourse({ slide: 'chart' });
  const before = await afterRounds(page, 5);
  const after = await afterRounds(page, ROUNDS);
  expect(after.listeners).toBe(before.listeners);
  expect(after.nodes - before.nodes).toBeLessThan(NODES_OF_ONE_SLIDE);
  // The browser goes on compiling for a while. A slide that is kept takes 180 KB.
  expect(after.memory - before.memory).toBeLessThan(ROUNDS * 90_000);
});

it('needs no more players for many slides with media than for a few', async () => {
  const page = await openCourse({ slide: 'chart' });
  const players = () => page.evaluate(() => document.querySelectorAll('audio, video').length);
  const before = await afterRounds(page, 3, listenRound);
  const playersBefore = await players();
  const after = await afterRounds(page, ROUNDS, listenRound);
  expect(await players()).toBe(playersBefore);
  expect(after.listeners - before.listeners).toBeLessThan(ROUNDS);
  expect(after.nodes - before.nodes).toBeLessThan(NODES_OF_ONE_SLIDE);
});
