import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type Held, held } from '../tools/bench/memory.ts';
import { openCourse } from './browser.ts';

const ROUNDS = 10;

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** To a slide and back. */
async function goRound(page: Page): Promise<void> {
  // From its start: the slide that is being left has a button "Through the gate".
  await press(page, /^The gate/);
  await press(page, 'Take the ticket');
  await press(page, 'Through the gate');
}

async function afterRounds(page: Page, count: number): Promise<Held> {
  for (let round = 0; round < count; round += 1) await goRound(page);
  await page.getByText('Where to?').waitFor();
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
  expect(after.nodes - before.nodes).toBeLessThan(ROUNDS);
  // The browser goes on compiling for a while. A slide that is kept takes 180 KB.
  expect(after.memory - before.memory).toBeLessThan(ROUNDS * 90_000);
});
