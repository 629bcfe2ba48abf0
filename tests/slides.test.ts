import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';

const slideBox = async (page: Page) => page.locator('.slide').last().boundingBox();

it.each([
  { width: 600, height: 900, drawn: { x: 0, y: 281.25, width: 600, height: 337.5 } },
  { width: 1280, height: 720, drawn: { x: 0, y: 0, width: 1280, height: 720 } },
  { width: 2560, height: 1000, drawn: { x: 391.1, y: 0, width: 1777.8, height: 1000 } },
])('fits the slide into a window of $width x $height', async ({ drawn, ...viewport }) => {
  const page = await openCourse({ viewport });
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  const box = await slideBox(page);
  for (const side of ['x', 'y', 'width', 'height'] as const) {
    expect(box?.[side], side).toBeCloseTo(drawn[side], -0.5);
  }
});

it('follows the window to another size', async () => {
  const page = await openCourse({ viewport: { width: 1280, height: 720 } });
  const start = page.getByRole('button', { name: 'Start the tour' });
  await start.waitFor();
  await page.setViewportSize({ width: 640, height: 360 });
  await expect.poll(async () => (await slideBox(page))?.width).toBe(640);
  await start.click();
  await page.getByText('Where to?').waitFor();
});

it('keeps everything below a modal layer out of reach', async () => {
  const page = await openCourse({ slide: 'layers' });
  const drill = page.getByRole('button', { name: 'Safety drill' });
  await drill.click();
  await expect(drill.click({ timeout: 500 })).rejects.toThrow('intercepts pointer events');
  await page.getByRole('button', { name: 'Got it' }).click();
  await drill.click();
});

it('opens a slide above the course, and goes on with the course afterwards', async () => {
  const page = await openCourse({ slide: 'windows' });
  await page.getByRole('button', { name: 'Open: A lightbox' }).click();
  const postcard = page.locator('.lightbox').getByText('Greetings from');
  await postcard.waitFor();
  await page.locator('.lightbox-close-btn-floating').click();
  await postcard.waitFor({ state: 'detached' });

  await page.getByRole('button', { name: 'Open: A message' }).click();
  await page.locator('.message-window-text', { hasText: 'The ferry is on time.' }).waitFor();
  await page.getByRole('button', { name: 'It is' }).click();
  await page.getByRole('button', { name: 'Open: A lightbox' }).click({ trial: true });
});

it('starts on a phone with the learner’s first touch', async () => {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ query: 'deviceType=phone', viewport });
  await page.locator('.play-icon').click();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  expect((await slideBox(page))?.width).toBe(390);
});
