/*
 * Lets a script take over the course and checks two things: that a slide stands still until frames
 * are asked for, and that the HTML captured from a slide can be shown on its own. `film` plants
 * listeners in the page before its own scripts run; they fill the page's global `calls`, which
 * `heard` reads back. `drive` runs a function against the player inside the page.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { automationPlayer } from '../src/player/hosts/automationPlayer.ts';
import { idOf } from '../tools/course/ids.ts';
import { allowSound, openCourse } from './browser.ts';

allowSound();

type Player = ReturnType<typeof automationPlayer>;
type Call = [name: string, ...args: unknown[]];

declare global {
  var calls: Call[];
}

/** A program that films the course: it listens, and says when a frame is due. */
function film(options: { slide?: string; query?: string } = {}): Promise<Page> {
  // The options come last, so a test's own `query` replaces the default one whole: with only
  // `automation=1`, the second test drops the clock override.
  return openCourse({
    query: 'automation=1&overrideclock=1&frametimems=40',
    firstScript: () => {
      globalThis.calls = [];
      const names =
        'AutomationReady,OnSlideStarted,OnNextSlideRequesting,OnPlayerClicked,OnVideoEvent';
      for (const name of names.split(',')) {
        Object.assign(window, { [name]: (...args: unknown[]) => calls.push([name, ...args]) });
      }
    },
    ...options,
  });
}

/**
 * The step travels as source text, so it can use its parameter and the page's globals, but no
 * variable of the test around it.
 */
const drive = <T>(page: Page, step: (player: Player) => T): Promise<T> =>
  page.evaluate(`(${step})(GetPlayer())`) as Promise<T>;

const heard = (page: Page, name: string): Promise<Call[]> =>
  page.evaluate((wanted) => calls.filter(([call]) => call === wanted), name);

it('lets a program move the course frame by frame, and tells it what happens', async () => {
  const page = await film({ slide: 'motion' });
  await expect.poll(() => heard(page, 'OnSlideStarted')).toHaveLength(1);
  const [[, first] = []] = await heard(page, 'OnSlideStarted');
  expect(first).toContain(idOf('motion'));
  const look = () => page.locator('.slide').last().screenshot();
  const before = await look();
  await page.waitForTimeout(300);
  expect(before.equals(await look())).toBe(true);
  await drive(page, (player) => {
    for (let frame = 0; frame < 25; frame += 1) player.AdvanceFrame();
  });
  expect(before.equals(await look())).toBe(false);
});

it('shows a slide that a program has taken a picture of, in a page of any size', async () => {
  const page = await film({ slide: 'films', query: 'automation=1' });
  // The ferry has cast off.
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0.1);
  const { html } = await drive(page, (player) => player.CaptureSlideImage());

  const picture = await page.context().newPage();
  await picture.route('**/picture.html', (route) =>
    route.fulfill({ body: html ?? '', contentType: 'text/html' }),
  );
  await picture.goto(new URL('picture.html', page.url()).href);
  const slide = picture.locator('.slide-thumb');
  // The smaller fit decides the width. At 2000 by 360 the height does: 360 × 16 / 9 = 640.
  for (const [width, height, drawn] of [
    [640, 800, 640],
    [2000, 360, 640],
    [1920, 1080, 1920],
  ] as const) {
    await picture.setViewportSize({ width, height });
    await expect.poll(async () => (await slide.boundingBox())?.width).toBeCloseTo(drawn);
  }
  expect(await slide.locator('video').count()).toBe(0);
  expect(await slide.locator('img[src^="data:image/jpeg"]').count()).toBeGreaterThan(0);
});
