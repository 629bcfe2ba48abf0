/*
 * Uses the mouse on shapes drawn on a slide and checks that they answer where they are seen. Hits
 * are told by the course's own count, looks by the fill of a drawing's first path.
 */
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';

it('presses turned and scaled objects where they are drawn', async () => {
  const page = await openCourse({ slide: 'turned', viewport: { width: 900, height: 600 } });
  const names = ['Upright', 'Tilted', 'Tall', 'Both', 'Buoy 1', 'Buoy 2', 'Buoy 3'];
  for (const name of names) await page.getByRole('button', { name, exact: true }).click();
  // Each of the seven presses must hit its object, or the count stays below 7.
  await expect.poll(() => page.getByLabel('7 of 7 found').isVisible()).toBe(true);
});

it('lights what the mouse is on, keeps what it picks, and leaves a spent button quiet', async () => {
  const page = await openCourse({ slide: 'states' });
  const fillOf = (name: string) =>
    page.getByLabel(name).locator('path').first().getAttribute('fill');
  const [quiet, spent] = [await fillOf('Sunrise.'), await fillOf('Book it')];
  // Between the porthole and the mark, which lie on the card.
  await page.getByLabel('Sunrise.').hover({ position: { x: 200, y: 40 } });
  const lit = await fillOf('Sunrise.');
  await page.mouse.down();
  await page.mouse.up();
  await page.mouse.move(5, 5);
  // A set drops duplicates, so a size of 3 means that resting, lit and picked each have a fill of
  // their own.
  expect(new Set([quiet, lit, await fillOf('Sunrise.')]).size).toBe(3);

  await page.getByLabel('Book it').click();
  await page.mouse.move(5, 5);
  expect(await fillOf('Book it')).toBe(spent);
  await expect.poll(() => page.getByLabel('You have Sunrise, and the key').isVisible()).toBe(true);
});
