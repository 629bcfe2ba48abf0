/*
 * Plays slides with sound and film in a browser and checks that they keep to the time of the
 * slide, fall silent when they should and leave no elements behind. Where a course is opened with
 * `growEars`, `heard` tells what sounds at the moment, with position and volume; elsewhere the
 * audio and video elements are read directly. Most waiting goes through `until`, which asks again
 * until the answer fits. Where a late answer would spoil a measurement, the measuring is done by a
 * script inside the page.
 */
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { media } from '../course/media.ts';
import { ROOT } from '../tools/package/files.ts';
import { allowSound, openCourse, takeErrors } from './browser.ts';
import { growEars, type Heard, heard, look, until } from './heard.ts';

allowSound();

/**
 * Playwright refuses to click when several elements match, hence `first`; `exact` keeps longer
 * names that contain this one from matching.
 */
const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).first().click();

/**
 * Where the sounds are in the very frame in which the slide shows a text. A page that stands still
 * draws late, and they play on: `standstill` is the longest that it has measured, in seconds.
 */
const soundsWhen = (page: Page, text: string) =>
  look<{ positions: number[]; standstill: number }>(
    page,
    `new Promise((tell) => {
      const isShown = () => document.querySelector('.slide-object.shown[aria-label^=${JSON.stringify(text)}]');
      let [last, standstill] = [performance.now(), 0];
      const wait = () => {
        const now = performance.now();
        standstill = Math.max(standstill, (now - last) / 1000);
        last = now;
        if (isShown()) tell({ positions: heard().map(({ position }) => position), standstill });
        else requestAnimationFrame(wait);
      };
      wait();
    })`,
  );

/**
 * In document order, which the tests rely on when they take the films by their place: first the
 * crossing, then the lighthouse.
 */
const films = (page: Page) =>
  look<{ time: number; isPaused: boolean }[]>(
    page,
    `[...document.querySelectorAll('.video-player video')]
      .map(({ currentTime, paused }) => ({ time: currentTime, isPaused: paused }))`,
  );

it('keeps sounds in step with the slide, and ends them with it', async () => {
  const page = await openCourse({ slide: 'sounds', firstScript: growEars });
  // Both sounds are measured at the moment when the bell's text appears. By then the water has to
  // be at 8 seconds and the guide, which began later, at 6.
  const expectInStep = async () => {
    const { positions, standstill } = await soundsWhen(page, 'There goes the bell');
    const [water = 0, guide = 0] = positions;
    // A quarter of a second is allowed, plus the longest gap between two frames: if the page stood
    // still for 0.3 seconds, the water may be off by up to 0.55.
    expect(Math.abs(water - 8)).toBeLessThan(0.25 + standstill);
    expect(Math.abs(guide - 6)).toBeLessThan(0.25 + standstill);
  };
  await until(
    () => heard(page),
    (sounds) => sounds.length === 2,
  );
  await page.getByRole('button', { name: 'Pause', exact: true }).last().click();
  // A paused sound does not count as heard, so the list is empty and not merely unchanged.
  expect(await heard(page)).toEqual([]);
  await press(page, 'Go on');
  await expectInStep();

  // Back, so that the bell has yet to ring, and then into the middle of both.
  await press(page, 'To the guide');
  // The watch for the text starts together with the click. If it began only after the click had
  // been answered, the text might have been there for a while, and the positions would be too
  // late.
  await Promise.all([expectInStep(), press(page, 'To the bell')]);

  await press(page, 'All stops');
  await until(
    () => heard(page),
    (sounds) => sounds.length === 0,
  );
});

it('plays sounds through elements in a course that is opened from a file', async () => {
  const page = await openCourse();
  // The course is loaded anew from the disk, in the page that `openCourse` has set up.
  await page.goto(`${pathToFileURL(join(ROOT, 'dist/index_lms_html5.html'))}?StandAlone=true`);
  await press(page, 'Start the tour');
  await page.getByRole('button', { name: /^Sound and film/ }).click();
  const times = () =>
    look<number[]>(page, "[...document.querySelectorAll('audio')].map((el) => el.currentTime)");
  // The guide begins after the water, so once it is half a second in, both are playing.
  await until(times, ([, guide]) => (guide ?? 0) > 0.5);
  const [water = 0, guide = 0] = await times();
  // The same distance as in the test above, where 8 and 6 seconds belong together. Both times come
  // from one look at the page, so that its delay does not count.
  expect(Math.abs(water - guide - 2)).toBeLessThan(0.5);
  await press(page, 'All stops');
  await until(times, (all) => all.length === 0);
});

it('is silent in a hidden tab, and as loud as before afterwards', async () => {
  const page = await openCourse({ slide: 'sounds', firstScript: growEars });
  // The water has to be playing already, or there would be no volume and position to compare with
  // later.
  await until(
    () => heard(page),
    ([water]) => (water?.position ?? 0) > 0.3,
  );
  // All at once in the page: a busy machine answers late, and the sound goes on meanwhile.
  const [before, hidden, after] = await look<Heard[][]>(
    page,
    `new Promise((tell) => {
      const hide = (isHidden) => {
        Object.defineProperty(document, 'hidden', { configurable: true, value: isHidden });
        document.dispatchEvent(new Event('visibilitychange'));
      };
      const before = heard();
      hide(true);
      const hidden = heard();
      hide(false);
      const wait = () => (heard().length ? tell([before, hidden, heard()]) : setTimeout(wait));
      wait();
    })`,
  );
  expect(hidden).toEqual([]);
  expect(after?.[0]?.volume).toBe(before?.[0]?.volume);
  // The sound may have moved on by a little, but must not have skipped ahead while the tab was
  // hidden.
  expect(after?.[0]?.position).toBeLessThan((before?.[0]?.position ?? 0) + 0.5);
});

it('shows what is being said', async () => {
  const page = await openCourse({ slide: 'sounds' });
  await press(page, 'Closed captions');
  await press(page, 'To the guide');
  const caption = page.locator('.caption');
  await caption.getByText('Anna: Good morning & welcome to the quay.').waitFor();
  await caption.getByText('Anna: The ferry leaves').waitFor();
  await press(page, 'Closed captions');
  expect(await caption.textContent()).toBe('');
});

it('plays films by time and by hand, and gives their elements back', async () => {
  const page = await openCourse({ slide: 'films' });
  await until(
    () => films(page),
    ([crossing]) => (crossing?.time ?? 0) > 0.2,
  );
  // Noted in the page: a busy machine answers late, and the film plays on meanwhile.
  await look(
    page,
    `document.querySelector('.video-player video')
      .addEventListener('seeked', ({ target }) => { window.sought = target.currentTime; })`,
  );
  await press(page, 'Half-way over');
  // `window.sought` is undefined until the film has finished a seek, and undefined is not greater
  // than 5, so this goes on asking until then.
  const sought = await until(
    () => look<number>(page, 'window.sought'),
    (time) => time > 5,
  );
  expect(Math.abs(sought - 6)).toBeLessThan(0.5);
  await press(page, 'Cast off again');
  // Starting over is seen in two steps: the film first stands at exactly 0, and only then runs
  // again. The second wait alone could be met by the film still playing on from the middle.
  await until(
    () => films(page),
    ([crossing]) => crossing?.time === 0 && crossing.isPaused,
  );
  await until(
    () => films(page),
    ([crossing]) => (crossing?.time ?? 0) > 0.2,
  );

  // The second film waits for this click, while the first one started by itself.
  await press(page, 'Light the lamp');
  await until(
    () => films(page),
    ([, lighthouse]) => (lighthouse?.time ?? 0) > 0.2,
  );
  await press(page, 'All stops');
  const inPen = () => look<number>(page, "document.querySelectorAll('#video-pen video').length");
  // The elements outlive the slide: all four are back in the pen, ready for another film.
  await until(inPen, (count) => count === 4);
});

it('plays one tune on over two slides, and then makes room for others', async () => {
  const page = await openCourse({ slide: 'band', firstScript: growEars });
  await until(
    () => heard(page),
    ([tune]) => (tune?.position ?? 0) > 1,
  );
  await press(page, 'Take a stroll');
  await page.getByRole('button', { name: 'To the concert' }).waitFor();
  const [tune, ...others] = await heard(page);
  // The tune was past one second when the slide changed. Had the new slide started it afresh, it
  // would most likely be heard from near its beginning, and had it been started a second time,
  // `others` would not be empty.
  expect(tune?.position).toBeGreaterThan(1);
  expect(others).toEqual([]);
  await press(page, 'To the concert');
  // The concert plays at 60 percent of the learner's volume.
  const isConcert = (volume = 0) => Math.abs(volume - 0.48) < 0.001;
  // 0.48 is 60 percent of a volume of 0.8. The wait also lasts until the earlier tune has gone,
  // since exactly one may be left.
  await until(
    () => heard(page),
    (tunes) => tunes.length === 1 && isConcert(tunes[0]?.volume),
  );
});

it('shows a slide whose sound is broken, and plays it on', async () => {
  // The guide's file is replaced in the package by one that cannot be played, while the water
  // stays whole.
  const guide = media.asset('quay-guide.mp3').url ?? '';
  const page = await openCourse({ slide: 'sounds', files: { [guide]: '' }, firstScript: growEars });
  const { positions } = await soundsWhen(page, 'There goes the bell');
  // One entry only: the water, within half a second of 8. The broken guide neither appears in the
  // list nor holds up the slide.
  expect(positions).toEqual([expect.closeTo(8, 0)]);
  expect(takeErrors()).toEqual([expect.stringContaining(`could not load "/package/${guide}"`)]);
});

it('enlarges a picture over the slide, and follows the window', async () => {
  const page = await openCourse({ slide: 'map' });
  await page.locator('.zoom').first().click();
  const large = page.locator('.zoom-image img');
  // Measures the picture's four margins within the slide. In a slide 700 wide, a picture 600 wide
  // that begins at 50 leaves 50 on the right as well, and it is wide enough, since 600 is more
  // than 560.
  const isInside = async () => {
    const [picture, slide] = await Promise.all(
      [large, page.locator('.slide-container')].map((each) => each.boundingBox()),
    );
    // An element that is not drawn has no box. Answering false makes `until` ask again.
    if (!picture || !slide) return false;
    const [left, top] = [picture.x - slide.x, picture.y - slide.y];
    const [right, bottom] = [
      slide.width - left - picture.width,
      slide.height - top - picture.height,
    ];
    return picture.width > slide.width * 0.8 && Math.min(left, top, right, bottom) >= 4.9;
  };
  await until(isInside, Boolean);
  await page.setViewportSize({ width: 700, height: 500 });
  await until(isInside, Boolean);
  // A click while the picture still grows is the second one of a double click.
  await page.waitForTimeout(500);
  // The way back lies below, and the closing click must not reach it.
  await page.mouse.click(650, 80);
  await large.waitFor({ state: 'hidden' });
  await page.getByText('The harbour map').first().waitFor();
});
