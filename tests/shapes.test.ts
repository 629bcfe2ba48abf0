/*
 * Checks that touching and hovering go by what is drawn and not by bounding boxes, and that
 * reflections, labels and pointers sit and react as they should. The first test loads the painter
 * into a page by itself and asks it about small drawings; the others work on slides of the running
 * course. There a button, the mouse, a key or a finger sets something off, and the result is
 * mostly polled, because it comes with a movement or a new layout.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { compileScript } from '../tools/package/bundle.ts';
import { openCourse } from './browser.ts';
import type { Painted } from './page/flatPainter.ts';
import { fingersOn } from './touch.ts';

const viewport = { width: 900, height: 500 };

/**
 * The viewBox stays at 100 units whatever the size, so a size of 200 draws each unit two pixels
 * wide while the coordinates in the content keep their meaning.
 */
const svg = (content: string, size = 100) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 100 100">${content}</svg>`;
const filled = (d: string, more = '') => svg(`<path d="${d}" fill="blue" ${more}/>`);

type Points = [x: number, y: number][];

it('paints drawings flat, and only what is hit', async () => {
  const page = await openCourse();
  const code = await compileScript(join(import.meta.dirname, 'page/flatPainter.ts'));
  // Running the compiled script puts `paint` and `paintMask` on the page's global object. The
  // calls below rely on that, so it has to come first.
  await page.evaluate(code);
  // evaluate hands over a single argument, so the three travel as one tuple and are taken apart in
  // the page.
  const paint = (drawing: string, points: Points, winScale?: number): Promise<Painted> =>
    page.evaluate(([a, b, c]) => globalThis.paint(a, b, c), [drawing, points, winScale] as const);
  const hits = async (drawing: string, points: Points) => (await paint(drawing, points)).hits;

  // Arcs from (20, 20) to (60, 60) with a radius of 40: around (60, 20) or around (20, 60).
  const arc = (flags: string) => filled(`M20 20A40 40 0 ${flags} 60 60z`);
  // The chord from (20, 20) to (60, 60) parts the first two points. (35, 45) is about 35.4 from
  // (60, 20), and (45, 35) as far from (20, 60), so each lies within one of the short arcs of
  // radius 40. (80, 30) is about 22.4 from (60, 20), on the far side, and only the long arc takes
  // it in.
  const inside: Points = [
    [35, 45],
    [45, 35],
    [80, 30],
  ];
  expect(await hits(arc('0 0'), inside)).toEqual([true, false, false]);
  expect(await hits(arc('0 1'), inside)).toEqual([false, true, false]);
  expect(await hits(arc('1 1'), inside)).toEqual([false, true, true]);

  // Both lie in the plain rectangle, which starts at (10, 10). With a corner radius of 15 the
  // corner's centre is (25, 25); (11, 11) is about 19.8 away from it and falls outside, while (30,
  // 11) is past the curve.
  const corner: Points = [
    [11, 11],
    [30, 11],
  ];
  const rect = (more: string) => svg(`<rect x="10" y="10" width="60" height="40" ${more}/>`);
  expect(await hits(rect('fill="red" rx="15"'), corner)).toEqual([false, true]);
  expect(await hits(rect('fill="none"'), corner)).toEqual([false, false]);
  expect(await hits(rect('fill="red" filter="url(#blur)"'), corner)).toEqual([false, false]);
  expect(await hits(`<svg`, corner)).toEqual([false, false]);

  // The mask shows x from 0 to 20, so it keeps (11, 11) and drops (30, 11). The clip path further
  // down starts at 20 and gives the opposite answer.
  const masked = `<mask id="m"><rect x="0" y="0" width="20" height="100" fill="white"/></mask>`;
  expect(await hits(svg(`${masked}<g mask="url(#m)">${rect('fill="red"')}</g>`), corner)).toEqual([
    true,
    false,
  ]);
  const clip = `<clipPath id="c"><rect x="20" y="0" width="80" height="100"/></clipPath>`;
  const clipped = `<rect width="100" height="100" fill="red" clip-path="url(#c)"/>`;
  expect(await hits(svg(clip + clipped), corner)).toEqual([false, true]);

  const lines =
    '<path d="M20 50H80" stroke="red" stroke-width="3"/><path d="M20 70H80" stroke="red" stroke-width="5"/>';
  // The drawing is 200 pixels wide at a scale of 2, yet points and bounds are in the units of the
  // viewBox. The bounds follow the lines themselves, 50 to 70, without half their strokes, which
  // would give 48.5 to 72.5. The point at 60 lies between the two lines and hits nothing.
  const scaled = await paint(
    svg(lines, 200),
    [
      [50, 50],
      [50, 60],
    ],
    2,
  );
  expect(scaled).toEqual({
    width: 101,
    height: 101,
    bounds: [20, 50, 80, 70],
    stroke: 5,
    hits: [true, false],
  });

  const masks = await page.evaluate(() => [paintMask('1O1X', 4, 1), paintMask('5X', 0, 3)]);
  expect(masks).toEqual([[false, false, true, true], []]);
});

const news = (page: Page) =>
  page
    .getByText(/^The ring is/)
    .last()
    .textContent();

it('goes by the drawn shapes when objects touch, and when the pointer leaves one', async () => {
  const page = await openCourse({ slide: 'touching', viewport });
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  // The touch may last only a moment while the star moves, so the text is read every 20
  // milliseconds. Two calls in a row check an order: first touched, then clear again.
  const told = (ring: string, star: string) =>
    expect
      .poll(() => news(page), { interval: 20 })
      .toBe(`The ring is ${ring}, the big star is ${star}.`);
  await press('Into the ring');
  await told('touched', 'clear');
  // It is in the hole.
  await told('clear', 'clear');
  await press('To the star');
  await told('touched', 'clear');
  await told('clear', 'clear');
  await press('Into the star');
  await told('clear', 'touched');

  const ring = await page.getByLabel('A life ring').first().boundingBox();
  const hint = page.getByLabel('A life ring').last();
  if (!ring) throw new Error('no ring');
  const middle = ring.y + ring.height / 2;
  // Ten pixels in from the left edge, at half the height, the pointer is on the ring itself. The
  // next move goes to the middle, which is still inside the box but in the hole, and there the
  // hint has to go.
  await page.mouse.move(ring.x + 10, middle);
  await expect.poll(() => hint.isVisible()).toBe(true);
  await page.mouse.move(ring.x + ring.width / 2, middle);
  await expect.poll(() => hint.isVisible()).toBe(false);
});

// Some browsers and extensions see to it that nobody is known by what a page draws.
it.each([
  [
    'other colours',
    () => {
      const { getImageData } = CanvasRenderingContext2D.prototype;
      CanvasRenderingContext2D.prototype.getImageData = function (...place) {
        const pixels = getImageData.apply(this, place);
        pixels.data.forEach((value, index, data) => {
          // Of each four values the first three are colours and the fourth is opacity, which stays
          // as it is. The flip of the lowest bit turns 200 into 201 and 201 into 200.
          if (index % 4 < 3) data[index] = value ^ 1;
        });
        return pixels;
      };
    },
  ],
  [
    'random pixels',
    () => {
      const { getImageData } = CanvasRenderingContext2D.prototype;
      CanvasRenderingContext2D.prototype.getImageData = function (...place) {
        const pixels = getImageData.apply(this, place);
        pixels.data.forEach((_, index, data) => {
          // Here opacity is random too, so neither colour nor coverage can be read back from the
          // canvas.
          data[index] = Math.random() * 256;
        });
        return pixels;
      };
    },
  ],
  [
    'nothing',
    () => {
      CanvasRenderingContext2D.prototype.getImageData = () => {
        throw new DOMException('The operation is insecure.', 'SecurityError');
      };
    },
  ],
])(
  'shows a text as long as the pointer is there, and lets objects touch, where pages read %s',
  async (_, firstScript) => {
    const page = await openCourse({ slide: 'touching', viewport, firstScript });
    const ring = await page.getByLabel('A life ring').first().boundingBox();
    const hint = page.getByLabel('A life ring').last();
    if (!ring) throw new Error('no ring');
    const middle = ring.y + ring.height / 2;
    await page.mouse.move(ring.x + 10, middle);
    await expect.poll(() => hint.isVisible()).toBe(true);
    // Unlike in the test above, the pointer leaves the whole box and does not go into the hole,
    // since the shape cannot be read from these pixels.
    await page.mouse.move(ring.x - 10, middle);
    await expect.poll(() => hint.isVisible()).toBe(false);
    await page.getByRole('button', { name: 'Into the star' }).click();
    await expect.poll(() => news(page)).toBe('The ring is clear, the big star is touched.');
  },
);

it('lets reflections hang from their shapes, however these are turned', async () => {
  const page = await openCourse({ slide: 'shadows', viewport });
  const turned = page.getByLabel('In the water, turned');
  // From the shape's lowest point to the highest of its reflection.
  const gap = () =>
    turned.evaluate((element) => {
      const path = element.querySelector<SVGPathElement>('svg > g > path');
      // Walks the outline in steps of one unit and gives the height of each point on the screen.
      // The reflection is a `use` of the same path, so the same points go through its matrix
      // instead. As y grows downwards, the shape's lowest point is the maximum and the
      // reflection's highest the minimum.
      const heights = (drawn: SVGGraphicsElement | null) =>
        Array.from({ length: path?.getTotalLength() ?? 0 }, (_, length) => {
          const matrix = drawn?.getScreenCTM() ?? undefined;
          return path?.getPointAtLength(length).matrixTransform(matrix).y ?? Number.NaN;
        });
      return Math.min(...heights(element.querySelector('use'))) - Math.max(...heights(path));
    });
  // The author has left 4 pixels of the slide between the two.
  const expected = async () =>
    (4 * ((await page.locator('.slide').boundingBox())?.width ?? 0)) / 1280;
  await turned.waitFor();
  expect(await gap()).toBeCloseTo(await expected(), 0);
  await page.setViewportSize({ width: 450, height: 250 });
  await expect.poll(async () => (await gap()) - (await expected())).toBeCloseTo(0, 0);
});

it('unfolds a label by pointer and by key, and takes it back when the learner moves on', async () => {
  const page = await openCourse({ slide: 'labels', viewport });
  const marker = page.getByRole('button', { name: /^The lighthouse/ });
  const line = page.getByLabel('It can be seen from thirty miles.', { exact: true });
  await marker.hover();
  expect(await line.isVisible()).toBe(false);
  await marker.click();
  await expect.poll(() => line.isVisible()).toBe(true);
  await page.mouse.move(5, 5);
  await expect.poll(() => line.isVisible()).toBe(false);

  await page.getByRole('button', { name: 'All stops' }).focus();
  await expect
    .poll(async () => {
      // Each round of the poll presses Tab once more, so the focus walks on from the button until
      // it reaches the marker, however many stops lie between.
      await page.keyboard.press('Tab');
      return marker.evaluate((element) => element === document.activeElement);
    })
    .toBe(true);
  await page.keyboard.press('Enter');
  await expect.poll(() => line.isVisible()).toBe(true);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect.poll(() => line.isVisible()).toBe(false);
});

it('unfolds a whole label by one tap, on a laptop with a touch screen, too', async () => {
  // Pages that look for `ontouchstart` in window find it, though its value is null. That makes the
  // page take the laptop for one with a touch screen.
  const firstScript = () => Object.assign(window, { ontouchstart: null });
  const page = await openCourse({ slide: 'labels', viewport, firstScript });
  const fingers = await fingersOn(page);
  const marker = page.getByRole('button', { name: /^The lighthouse/ });
  await marker.waitFor();
  const { x, y } = (await marker.boundingBox()) ?? { x: 0, y: 0 };
  const line = page.getByLabel('It can be seen from thirty miles.', { exact: true });
  // The same tap twice: the first has to unfold the label, the second to fold it again.
  for (const isOut of [true, false]) {
    await fingers.down([x + 5, y + 5]);
    await fingers.up();
    await expect.poll(() => line.isVisible()).toBe(isOut);
  }
});

it('points at things with the timeline, and dims all of the slide but what a light shows', async () => {
  const page = await openCourse({ slide: 'pointing', viewport });
  const arrow = page.locator('.annotation-arrow-square');
  await arrow.waitFor();
  const marks = page.locator('.annotation > *:visible');
  await expect.poll(() => marks.count()).toBe(7);
  const slide = await page.locator('.slide').boundingBox();
  const scale = (slide?.width ?? 0) / 1280;
  expect((await arrow.boundingBox())?.width).toBeCloseTo(66 * scale, 0);

  await page.getByRole('button', { name: 'Light on' }).click();
  const border = page.locator('.annotation-border');
  // A precision of -1 allows a difference of less than 5 pixels, wide enough for the border's own
  // line.
  await expect.poll(async () => (await border.boundingBox())?.width).toBeCloseTo(384 * scale, -1);
  const overlay = await page.locator('.annotation-overlay').boundingBox();
  expect(overlay?.x).toBeCloseTo(slide?.x ?? 0, 0);
  expect(overlay?.width).toBeCloseTo(slide?.width ?? 0, 0);
  // It takes no clicks.
  await page.getByRole('button', { name: 'Light off' }).click();
  await expect.poll(() => border.isVisible()).toBe(false);
});
