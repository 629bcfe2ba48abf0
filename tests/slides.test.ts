/*
 * Checks where slides are drawn in windows of several sizes, and how layers, lightboxes and
 * messages stand above the course and give it back. Changed slide files and player settings go in
 * through openCourse, so a test can try a tall or a damaged slide without another course.
 * Positions are compared in window pixels, after a wait for something on the slide, since there is
 * no box before it is drawn.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { idOf } from '../tools/course/ids.ts';
import { openCourse, takeErrors } from './browser.ts';
import { changedSlide, fileOf } from './changedFiles.ts';

/**
 * A lightbox puts a second slide on the page, after the one of the course. The last is the one on
 * top, or the course's own when nothing is open.
 */
const slideBox = async (page: Page) => page.locator('.slide').last().boundingBox();

const SIDES = ['x', 'y', 'width', 'height'] as const;

async function expectSlideAt(page: Page, drawn: Record<(typeof SIDES)[number], number>) {
  // The precision of -0.5 allows a difference of about 1.58 pixels, half the root of 10. Without a
  // box the sides are undefined, and the check fails.
  const box = await slideBox(page);
  for (const side of SIDES) expect(box?.[side], side).toBeCloseTo(drawn[side], -0.5);
}

/** Whether a press on the middle of the element reaches it. */
function isWhatIsPressed(element: Element): boolean {
  // This runs in the page, handed over by evaluate, so it can use nothing else from this module. A
  // hit on a child counts as well, because the topmost element is often a text or shape inside the
  // button.
  const { x, y, width, height } = element.getBoundingClientRect();
  return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}

// The sizes all keep 16 to 9. At 600 the width sets the limit: 568 leaves 16 on either side, and
// 568 * 9 / 16 is 319.5. At 2560 it is the height: 868 * 16 / 9 is about 1543.1.
it.each([
  { width: 600, height: 900, drawn: { x: 16, y: 284.25, width: 568, height: 319.5 } },
  { width: 1280, height: 720, drawn: { x: 344, y: 98, width: 912, height: 513 } },
  { width: 2560, height: 1000, drawn: { x: 828.5, y: 60, width: 1543.1, height: 868 } },
])(
  'fits the slide into the room that the frame leaves in a window of $width x $height',
  async ({ drawn, ...viewport }) => {
    const page = await openCourse({ viewport });
    await page.getByRole('button', { name: 'Start the tour' }).waitFor();
    await expectSlideAt(page, drawn);
  },
);

it('follows the window to another size', async () => {
  const page = await openCourse({ viewport: { width: 1280, height: 720 } });
  const start = page.getByRole('button', { name: 'Start the tour' });
  await start.waitFor();
  await page.setViewportSize({ width: 640, height: 360 });
  await expect.poll(async () => (await slideBox(page))?.height).toBe(228);
  await start.click();
  await page.locator('.slide').getByText('Where to?').waitFor();
});

it('keeps everything below a modal layer out of reach', async () => {
  const page = await openCourse({ slide: 'layers' });
  // A modal layer may hide what is below it from the accessibility tree, and a search by role
  // would then miss the button. With includeHidden it is found all the same, and its place can be
  // tested.
  const drill = page.getByRole('button', { name: 'Safety drill', includeHidden: true });
  await drill.click();
  const close = page.getByRole('button', { name: 'Got it' });
  await close.waitFor();
  expect(await drill.evaluate(isWhatIsPressed)).toBe(false);
  await close.click();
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
  // A trial goes through the checks before a click, such as whether anything covers the button,
  // but does not press. It shows that the course can be reached again.
  await page.getByRole('button', { name: 'Open: A lightbox' }).click({ trial: true });
});

it.each(['unified', 'classic'])(
  'shows all of a tall slide in a lightbox: %s',
  async (themeName) => {
    const page = await openCourse({
      slide: 'windows',
      files: changedSlide('postcard', (slide) =>
        Object.assign(slide, { width: 720, height: 1280 }),
      ),
      globals: { themeName },
      viewport: { width: 1280, height: 720 },
    });
    await page.getByRole('button', { name: 'Open: A lightbox' }).click();
    await page.getByText('Greetings from').waitFor();
    // The height of 632 is the limit, and 632 * 720 / 1280 gives the width of 355.5. Centred in
    // 1280 that starts at about 462.
    await expectSlideAt(page, { x: 462, y: 52, width: 355.5, height: 632 });
  },
);

it('keeps the buttons of a lightbox on the page in the classic theme', async () => {
  const page = await openCourse({
    slide: 'windows',
    globals: { themeName: 'classic' },
    viewport: { width: 1000, height: 700 },
  });
  await page.getByRole('button', { name: 'Open: An album' }).click();
  const next = page.locator('.lightbox').getByRole('button', { name: 'Next' });
  await next.waitFor();
  // The right edge is compared with the window's width of 1000. A missing box stays null, and that
  // fails the comparison.
  const box = await next.boundingBox();
  expect(box && box.x + box.width).toBeLessThanOrEqual(1000);
});

it('starts on a phone with the learner’s first touch', async () => {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ query: 'deviceType=phone', viewport });
  await page.locator('.play-icon').click();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  expect((await slideBox(page))?.width).toBe(390);
});

it('keeps what opens above the course within a small page', async () => {
  const viewport = { width: 500, height: 600 };
  const globals = { themeName: 'classic' };
  const page = await openCourse({ slide: 'windows', viewport, globals });
  await page.getByRole('button', { name: 'Open: A lightbox' }).click();
  await page.getByText('Greetings from').waitFor();
  const postcard = await slideBox(page);
  expect(postcard?.x).toBeGreaterThan(0);
  expect(postcard?.width).toBeLessThan(500);
  await page.getByRole('button', { name: 'Back to the tour' }).click();

  await page.getByRole('button', { name: 'Open: A message' }).click();
  const answer = page.getByRole('button', { name: 'It is' });
  await answer.waitFor();
  await page.keyboard.press('Tab');
  // The frame around the focus is an element of its own, apart from the button. It has to lie
  // within 6 pixels of the button on both axes, also where the window is small.
  const frame = await page.locator('.message-window .tab-focus-box').boundingBox();
  const framed = await answer.boundingBox();
  expect(Math.abs((frame?.x ?? 0) - (framed?.x ?? 0))).toBeLessThan(6);
  expect(Math.abs((frame?.y ?? 0) - (framed?.y ?? 0))).toBeLessThan(6);
});

it('draws what it can of a damaged slide, and stays where it is when one is missing', async () => {
  // Three kinds of damage on one slide: an object of an unknown kind, a drawing that refers to a
  // library entry, and a background that names its type without the details.
  const damaged = changedSlide('states', (slide) => {
    const [title, lead] = slide.slideLayers?.[0]?.objects ?? [];
    Object.assign(title ?? {}, { kind: 'hologram' });
    Object.assign(lead ?? {}, { data: { vectorData: { pr: { l: 'Lib', i: 9999 } } } });
    Object.assign(slide, { background: { type: 'fill' } });
  });
  const files = { ...damaged, [fileOf('layers')]: '' };

  const page = await openCourse({ slide: 'chart', files });
  await page.getByRole('treeitem', { name: /^A look at the ferry/ }).click();
  await page.getByRole('button', { name: 'On board' }).click();
  await page.getByRole('button', { name: 'Book it' }).waitFor();
  await page.getByText('hologram').waitFor();
  const faults = [idOf('layers'), 'LinearBackgroundGradient', '`hologram`', '`commandset-9999`'];
  // The list has to match in length and order, so one more message, or one reported twice, fails
  // as well.
  expect(takeErrors()).toEqual(faults.map((fault) => expect.stringContaining(fault)));
});
