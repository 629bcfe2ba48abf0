import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';

async function openOnPhone(slide: string): Promise<Page> {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ slide, viewport, query: 'deviceType=phone' });
  await page.locator('.play-icon').click();
  return page;
}

/** One finger rests, and another one moves away from it and lifts first. */
async function zoom(page: Page, rest: Point, from: Point, to: Point): Promise<void> {
  const fingers = await fingersOn(page);
  await fingers.down(rest, from);
  await fingers.move([rest, from], [rest, to]);
  await fingers.up(1);
  await fingers.up();
}

async function middleOf(page: Page, name: string): Promise<Point> {
  const box = await page.getByLabel(name, { exact: true }).first().boundingBox();
  if (!box) throw new Error(`${name} is not on the page`);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

/** How much wider the slide on top is than the window, and whether it shows in the middle of that. */
const slideOn = (page: Page) =>
  page.evaluate(() => {
    const slide = [...document.querySelectorAll('.slide')].at(-1);
    const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
    const width = (slide?.getBoundingClientRect().width ?? 0) / innerWidth;
    return { isZoomed: width > 1, isInSight: slide?.contains(middle) };
  });

it.each([
  ['slide', 'Open: An album'],
  ['lightbox', 'Turn the page'],
])('zooms a %s until the phone is turned', async (place, button) => {
  const page = await openOnPhone('windows');
  if (place === 'lightbox') await page.getByRole('button', { name: 'Open: An album' }).click();
  await page.getByRole('button', { name: button }).click({ trial: true });
  await zoom(page, [120, 400], [160, 420], [360, 520]);
  // A keyboard on the screen.
  await page.setViewportSize({ width: 390, height: 340 });
  await expect.poll(() => slideOn(page)).toEqual({ isZoomed: true, isInSight: true });
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(() => slideOn(page)).toEqual({ isZoomed: false, isInSight: true });
});

it('presses nothing by a zoom, and all the same with a second finger that only touches', async () => {
  const page = await openOnPhone('turned');
  const rest = async (name: string, by: number) => {
    const [x, y] = await middleOf(page, name);
    await zoom(page, [x, y], [x, y + 60], [x, y + 60 + by]);
  };
  await page.getByRole('button', { name: 'Upright' }).click({ trial: true });
  await rest('Upright', 3);
  await rest('Tilted', 60);
  await rest('Tall', 0);
  const fingers = await fingersOn(page);
  await fingers.down([200, 120], await middleOf(page, 'Tilted'));
  await fingers.up(1);
  const found = page.getByLabel(/ of 7 found/);
  await expect.poll(() => found.getAttribute('aria-label')).toBe('3 of 7 found');
  await fingers.up();
});

it('hears one hand in the frame and in fields while the thumb of the other rests', async () => {
  const page = await openOnPhone('logbook');
  const fingers = await fingersOn(page);
  const field = page.getByRole('textbox', { name: 'Who had the wheel?' });
  const tap = async (thing: Locator) => {
    await thing.click({ trial: true });
    const { x, y, width, height } = (await thing.boundingBox()) ?? new DOMRect();
    await fingers.down([200, 120], [x + width / 2, y + height / 2]);
    await fingers.up(1);
    await fingers.up();
  };
  await tap(field);
  await page.keyboard.type('Ann');
  expect(await field.inputValue()).toBe('Ann');
  await tap(page.getByRole('button', { name: 'Pause' }));
  await page.getByRole('button', { name: 'Play', exact: true }).waitFor();
  await tap(page.getByRole('button', { name: 'Next' }));
  await page.getByText('On the radio').first().waitFor();
});

it('holds what a finger drags while the phone is turned and another finger zooms', async () => {
  const page = await openOnPhone('wordbank');
  await page.getByRole('button', { name: 'That is my answer' }).click({ trial: true });
  const fingers = await fingersOn(page);
  const held = () => middleOf(page, 'a parrot');
  const item = await held();
  await fingers.down(item);
  const [finger, second, apart]: [Point, Point, Point] = [
    [200, 200],
    [240, 200],
    [260, 200],
  ];
  await fingers.move([item], [finger]);
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(held).toEqual(finger.map((place) => expect.closeTo(place, -0.5)));
  await fingers.down(finger, second);
  await fingers.move([finger, second], [finger, apart]);
  await fingers.up(1);
  const gap = await middleOf(page, 'First gap');
  await fingers.move([finger], [gap]);
  await fingers.up();
  await expect.poll(held).toEqual(gap.map((place) => expect.closeTo(place, -0.5)));
});
