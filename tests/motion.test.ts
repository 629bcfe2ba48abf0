/*
 * Checks what moves on the stage: transitions between slides, masks, zooming, a slide within a
 * slide, and the gestures of fingers. The tests watch the document while it changes, mostly by
 * polling for a state that lasts only a moment and then for the one that remains. Expected sizes
 * follow from the slide's own width of 1280 and the width of the window.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';

const viewport = { width: 900, height: 500 };

/**
 * During a transition the old and the new slide are both there, and `last` picks the button on the
 * new one.
 */
const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).last().click();

/**
 * An element that is not drawn counts as a box of zeros, so that a poll can go on instead of
 * failing on null.
 */
const boxOf = async (page: Page, label: string) =>
  (await page.getByLabel(label, { exact: true }).last().boundingBox()) ?? { x: 0, y: 0, width: 0 };

/** The titles of all slides that are there, the present one last. */
const slides = (page: Page) =>
  page
    .locator('.slide')
    .evaluateAll((all) => all.map((slide) => slide.querySelector('[aria-label]')?.ariaLabel));

/** Whether any element still wears what an animation has given it. */
const traces = (page: Page) =>
  page.locator('.slide, .slide-layer').evaluateAll((all) =>
    all.flatMap((element) => {
      // Only inline styles are read, so what a stylesheet sets is no trace.
      const { transform, opacity, clipPath } = (element as HTMLElement).style;
      return [transform, opacity, clipPath].filter(Boolean);
    }),
  );

it.each(['Alongside', 'Curtain up', 'Out of the mist'])(
  'brings a slide in, and leaves nothing of the way: %s',
  async (title) => {
    // The course has to open on a slide other than the one under test: Alongside is reached from
    // Curtain up, the other two from Alongside.
    const start = title === 'Alongside' ? 'Curtain up' : 'Alongside';
    const page = await openCourse({
      slide: title === 'Alongside' ? 'curtain' : 'alongside',
      viewport,
    });
    await page.getByRole('button', { name: title }).waitFor();
    await press(page, title);
    // Both slides must be seen together first, which proves that a transition ran, and then the
    // new one alone.
    await expect.poll(() => slides(page)).toEqual([start, title]);
    await expect.poll(() => slides(page)).toEqual([title]);
    expect(await traces(page)).toEqual([]);
  },
);

it('ends a transition for a learner who is in a hurry', async () => {
  const page = await openCourse({ slide: 'curtain', viewport });
  await page.getByRole('button', { name: 'Alongside' }).waitFor();
  await press(page, 'Alongside');
  await expect.poll(() => slides(page)).toEqual(['Curtain up', 'Alongside']);
  // Pressed while the first transition is still under way, since both slides were there a moment
  // ago. The list must then shrink to the third slide, with neither of the others left over.
  await press(page, 'Out of the mist');
  await expect.poll(() => slides(page)).toEqual(['Out of the mist']);
});

it('clips objects at their place, whatever the size of the window', async () => {
  const page = await openCourse({ slide: 'masks', viewport, frame: 'no frame' });
  const masks = () => page.locator('#mask-library clipPath').count();
  // The masks exist only as long as they are needed: 14 while the objects come in, none once they
  // have arrived, and 14 again as they leave.
  await expect.poll(masks).toBe(14);
  await expect.poll(masks).toBe(0);
  await press(page, 'Close them');
  await expect.poll(masks).toBe(14);
  await page.setViewportSize({ width: 450, height: 250 });
  const scales = await page
    .locator('#mask-library clipPath')
    .evaluateAll((all) => all.map((path) => path.getAttribute('transform')));
  expect(new Set(scales).size).toBe(1);
  // `slice(6)` cuts off "scale(", and `parseFloat` reads up to the first sign that is not part of
  // a number. In a window 450 wide the scale is 450 / 1280, about 0.35.
  expect(Number.parseFloat(scales[0]?.slice(6) ?? '')).toBeCloseTo(450 / 1280, 2);
  await expect.poll(masks).toBe(0);
  expect(await page.getByLabel('Circle', { exact: true }).isVisible()).toBe(false);
});

it('looks closer at a part of the slide, also in a window that changes, and steps back', async () => {
  const page = await openCourse({ slide: 'telescope', viewport, frame: 'no frame' });
  const before = await boxOf(page, 'A lighthouse by the sea');
  const stepBack = page.getByRole('button', { name: 'Step back' });
  await stepBack.waitFor();
  // A part 380 wide fills the 1280 of the slide, so all of it appears about 3.37 times as large.
  const zoom = 1280 / 380;
  expect((await boxOf(page, 'A lighthouse by the sea')).width / before.width).toBeCloseTo(zoom, 1);
  // Where a sharper picture of the part would lie.
  const sharper = await page.locator('.zoom-bg-container').boundingBox();
  expect(sharper).toEqual(await page.locator('.slide').boundingBox());
  await page.setViewportSize({ width: 600, height: 400 });
  // The lighthouse begins at 640 and the part at 900, so it lies 260 to the left of the view: -260
  // * 3.37 * 600 / 1280 is about -410. A precision of -1 allows 5 pixels either way. Unzoomed, the
  // same object lies at 640 * 600 / 1280 = 300, as checked below.
  await expect
    .poll(async () => (await boxOf(page, 'A lighthouse by the sea')).x)
    .toBeCloseTo(((640 - 900) * zoom * 600) / 1280, -1);
  await stepBack.click();
  await expect.poll(async () => (await boxOf(page, 'A lighthouse by the sea')).x).toBe(300);
});

it('plays a slide inside another one, from its beginning whenever it shows', async () => {
  const page = await openCourse({ slide: 'porthole', viewport });
  const boat = async () => (await boxOf(page, 'A small boat')).x;
  const inner = page.locator('.slideframe .slide');
  await inner.waitFor();
  expect(await inner.evaluate((slide) => (slide as HTMLElement).offsetTop)).toBe(0);
  await expect.poll(boat).toBeGreaterThan(450);
  await press(page, 'Shut it');
  expect(await inner.isVisible()).toBe(false);
  await press(page, 'Open it');
  await inner.waitFor();
  // The boat had passed 450 before the slide was shut. Had it kept its place or sailed on unseen,
  // it could not be found left of 400 now.
  await expect.poll(boat).toBeLessThan(400);
});

async function openOnPhone(slide: string): Promise<Page> {
  const page = await openCourse({ slide, viewport, query: 'deviceType=phone' });
  await page.locator('.play-icon').click();
  // The start screen fades, and keeps the slide out of reach until it is gone.
  await page.getByRole('button', { name: 'Alongside' }).click({ trial: true });
  return page;
}

it('turns the page by a finger, but not while the learner looks closer', async () => {
  const page = await openOnPhone('mist');
  const fingers = await fingersOn(page);
  const swipe = async (from: Point, to: Point) => {
    await fingers.down(from);
    await fingers.move([from], [to], 100);
    await fingers.up();
  };
  const [left, right]: Point[] = [
    [250, 380],
    [650, 380],
  ];
  // Both points are always there; this only tells the type checker so.
  if (!left || !right) return;
  // Covered by the loader until it has arrived.
  const expectSlide = async (title: string) => {
    await expect.poll(() => slides(page)).toEqual([title]);
    // A trial click waits until the button could be clicked, with nothing lying over it, but does
    // not press it.
    await page.getByRole('button', { name: title }).click({ trial: true });
  };
  await swipe(right, left);
  await expectSlide('Alongside');
  await swipe(left, right);
  await expectSlide('Out of the mist');

  const width = async () => (await page.locator('.slide').boundingBox())?.width ?? 0;
  const whole = await width();
  const apart: Point[] = [
    [300, 250],
    [600, 250],
  ];
  const together: Point[] = [
    [400, 250],
    [500, 250],
  ];
  await fingers.down(...together);
  await fingers.move(together, apart);
  await fingers.up();
  // The fingers go from 100 pixels apart to 300, so the slide becomes three times as wide.
  expect((await width()) / whole).toBeCloseTo(3, 1);
  await swipe(right, left);
  // Nothing is expected to happen, so there is nothing to wait for but time in which a slide could
  // have turned.
  await page.waitForTimeout(500);
  expect(await slides(page)).toEqual(['Out of the mist']);
  // At once, since a slow page answers to each touch late.
  await Promise.all([fingers.down(left), fingers.up(), fingers.down(left), fingers.up()]);
  // Two quick taps undo the zoom.
  await expect.poll(width).toBeCloseTo(whole);
});
