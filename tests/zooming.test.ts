/*
 * Plays fingers on the touch screen to check how the player zooms, presses and drags, first alone
 * on a phone and then in the frame of an LMS. Positions are read from the page in window
 * coordinates and handed to the fingers as they are. Any zoom, turn or scroll makes an earlier
 * position stale, so tests measure again or scroll back before they touch.
 */
import type { FrameLocator, Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { idOf } from '../tools/course/ids.ts';
import { packagePath } from '../tools/lms/packagePath.ts';
import { openCourse, openPage } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';

async function openOnPhone(slide: string): Promise<Page> {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ slide, viewport, query: 'deviceType=phone' });
  // The slide can be used once the play icon is gone, so this comes before any touch.
  await page.locator('.play-icon').click();
  return page;
}

/** One finger rests, and another one moves away from it and lifts first. */
async function zoom(page: Page, rest: Point, from: Point, to: Point): Promise<void> {
  // The ratio of the distances makes the zoom. From [120, 400] to [160, 420] it is about 45
  // pixels, and to [360, 520] about 268, six times as much.
  const fingers = await fingersOn(page);
  await fingers.down(rest, from);
  await fingers.move([rest, from], [rest, to]);
  await fingers.up(1);
  await fingers.up();
}

async function middleOf(page: Page | FrameLocator, name: string): Promise<Point> {
  // Playwright measures from the window's corner even for an element inside a frame, so the point
  // suits the fingers in both cases.
  const box = await page.getByLabel(name, { exact: true }).first().boundingBox();
  if (!box) throw new Error(`${name} is not on the page`);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

/** How much wider the slide on top is than the window, and whether it shows in the middle of that. */
const slideOn = (page: Page) =>
  page.evaluate(() => {
    // The slide that comes last in the document is taken for the one on top, as with a lightbox
    // over its slide.
    const slide = [...document.querySelectorAll('.slide')].at(-1);
    const middle = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
    // Without a slide the width is 0 and `isInSight` undefined, which meets none of the
    // expectations.
    const width = (slide?.getBoundingClientRect().width ?? 0) / innerWidth;
    return { isZoomed: width > 1, isInSight: slide?.contains(middle) };
  });

it.each([
  ['slide', 'Open: An album'],
  ['lightbox', 'Turn the page'],
])('zooms a %s until the phone is turned', async (place, button) => {
  const page = await openOnPhone('windows');
  if (place === 'lightbox') await page.getByRole('button', { name: 'Open: An album' }).click();
  // A trial click presses nothing. It waits until the button is visible, at rest and not covered,
  // so that the fingers don't land during a transition.
  await page.getByRole('button', { name: button }).click({ trial: true });
  await zoom(page, [120, 400], [160, 420], [360, 520]);
  // A keyboard on the screen.
  await page.setViewportSize({ width: 390, height: 340 });
  await expect.poll(() => slideOn(page)).toEqual({ isZoomed: true, isInSight: true });
  // Width and height change places here, while the keyboard above took height alone. Just the turn
  // may end the zoom.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(() => slideOn(page)).toEqual({ isZoomed: false, isInSight: true });
});

it('presses nothing by a zoom, and all the same with a second finger that only touches', async () => {
  const page = await openOnPhone('turned');
  const rest = async (name: string, by: number) => {
    // Measured for each button anew, since a zoom before it may have moved the slide.
    const [x, y] = await middleOf(page, name);
    await zoom(page, [x, y], [x, y + 60], [x, y + 60 + by]);
  };
  await page.getByRole('button', { name: 'Upright' }).click({ trial: true });
  // The fingers start 60 pixels apart. They end at 63 for Upright, which still counts as a touch,
  // at 120 for Tilted, which is a zoom, and at 60 for Tall.
  await rest('Upright', 3);
  await rest('Tilted', 60);
  await rest('Tall', 0);
  const fingers = await fingersOn(page);
  // Now the finger that lifts first is the one on the button. With Upright and Tall this makes
  // three.
  await fingers.down([200, 120], await middleOf(page, 'Tilted'));
  await fingers.up(1);
  const found = page.getByLabel(/ of 7 found/);
  // Asked before the resting finger lifts: the press has to count without waiting for it.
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
    // The thumb lies on the slide.
    await fingers.down([200, 330], [x + width / 2, y + height / 2]);
    await fingers.up(1);
    await fingers.up();
  };
  await tap(field);
  // Keys go to whatever has focus, so the name arrives in the field only if the tap has put focus
  // there.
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
  // The second finger goes from 40 to 60 pixels away, a zoom by one and a half.
  const [finger, second, apart]: [Point, Point, Point] = [
    [200, 200],
    [240, 200],
    [260, 200],
  ];
  await fingers.move([item], [finger]);
  await page.setViewportSize({ width: 844, height: 390 });
  // A precision of -0.5 allows a difference of 10 ** 0.5 / 2, about 1.6 pixels.
  await expect.poll(held).toEqual(finger.map((place) => expect.closeTo(place, -0.5)));
  await fingers.down(finger, second);
  await fingers.move([finger, second], [finger, apart]);
  await fingers.up(1);
  // Measured after the zoom, which has moved the gap, and while the first finger still holds the
  // item.
  const gap = await middleOf(page, 'First gap');
  await fingers.move([finger], [gap]);
  await fingers.up();
  await expect.poll(held).toEqual(gap.map((place) => expect.closeTo(place, -0.5)));
});

/** The slide with the buttons in the frame of an LMS, whose page is longer than the window. */
async function openInLms(query: string): Promise<{ page: Page; course: FrameLocator }> {
  // `setContent` keeps the address of this page, so the course in the iframe is loaded from the
  // same site.
  const page = await openPage('/package/lms/blank.html');
  await page.setViewportSize({ width: 800, height: 700 });
  // Has to be registered before the iframe exists, as it runs in each new frame ahead of the
  // frame's own scripts.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'maxTouchPoints', { value: 10 });
  });
  const entryPoint = `_player.${idOf('harbour')}.${idOf('turned')}`;
  const path = packagePath({ presentation: { entryPoint } });
  await page.setContent(`<body style="height: 3000px; margin: 0">
    <iframe src="${path}index_lms_html5.html?StandAlone=true&${query}" width="800" height="600"></iframe>`);
  return { page, course: page.frameLocator('iframe') };
}

const scaleOf = (page: Page) => page.evaluate(() => visualViewport?.scale);

it('hears fingers on a laptop, and leaves the page of the LMS to them', async () => {
  const { page, course } = await openInLms('');
  await course.getByRole('button', { name: 'Upright' }).click({ trial: true });
  // The window offers no touch events of its own here; `maxTouchPoints` is what tells of fingers.
  expect(await page.evaluate(() => 'ontouchstart' in window)).toBe(false);
  const fingers = await fingersOn(page);
  const [x, y] = await middleOf(course, 'Upright');
  await fingers.down([x, y]);
  await fingers.move([[x, y]], [[x, y - 200]], 200);
  await fingers.up();
  await expect.poll(() => page.evaluate(() => scrollY)).toBeGreaterThan(100);
  await page.evaluate(() => scrollTo(0, 0));
  // Whole pixels, so that the scroll position can be compared exactly below.
  const [left, top] = (await middleOf(course, 'Tilted')).map(Math.round) as Point;
  // Its lower half is in sight.
  await page.evaluate((to) => scrollTo(0, to), top);
  await fingers.down([left, 5]);
  await fingers.up();
  // The keyboard goes on from there.
  expect(await course.locator(':focus').getAttribute('aria-label')).toBe('Tilted');
  // Focus alone would let the browser scroll the button fully into view, and the page would jump
  // under the finger.
  expect(await page.evaluate(() => scrollY)).toBe(top);
  // `x` and `y` were measured with the page at its top.
  await page.evaluate(() => scrollTo(0, 0));
  await zoom(page, [x, y], [x + 40, y], [x + 240, y]);
  await expect.poll(() => scaleOf(page)).toBeGreaterThan(1);
  await course.getByLabel('1 of 7 found').waitFor();
});

it('zooms the page of the LMS out again on a phone, and the slide alone in', async () => {
  const { page, course } = await openInLms('deviceType=phone');
  await course.locator('.play-icon').click();
  await course.getByRole('button', { name: 'Upright' }).click({ trial: true });
  // As browsers do by themselves for a small field.
  await zoom(page, [300, 650], [340, 650], [440, 650]);
  await expect.poll(() => scaleOf(page)).toBeGreaterThan(1);
  // From 600 pixels apart to 20, this time on the course.
  await zoom(page, [100, 300], [700, 300], [120, 300]);
  await expect.poll(() => scaleOf(page)).toBe(1);
  const width = async () => (await course.locator('.slide').boundingBox())?.width;
  expect(await width()).toBeLessThanOrEqual(800);
  await zoom(page, [300, 300], [340, 300], [500, 300]);
  expect(await width()).toBeGreaterThan(800);
  expect(await scaleOf(page)).toBe(1);
});
