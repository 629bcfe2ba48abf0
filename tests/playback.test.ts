/*
 * Plays slides in a browser and checks what moves them: the seek bar under mouse, finger, keys and
 * screen reader, the volume, lightboxes, captions, the full screen and a return to the course.
 * Most tests compare the bar's value before and after an action, waiting for "Pause" or "Play"
 * where it matters whether the slide runs. Devices are imitated by a script handed to openCourse,
 * by the query or by the size of the window, and touches go through fingersOn.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { media } from '../course/media.ts';
import { openCourse } from './browser.ts';
import { changedSlide } from './changedFiles.ts';
import { fingersOn, type Point } from './touch.ts';

const onSlide = (page: Page, text: string) => page.locator('.slide').getByText(text).first();
/**
 * waitFor wants an element to be visible unless told otherwise; this asks only that it be in the
 * document.
 */
const attached = { state: 'attached' } as const;
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * The bar counts from 0 to 1 and not in seconds, so 0.5 is the middle of a slide of whatever
 * length.
 */
const progress = async (page: Page) => Number(await page.getByLabel('Seekbar').inputValue());

it('lets the learner drag the slide to any moment, and goes on from there', async () => {
  const page = await openCourse({ slide: 'chart' });
  await button(page, 'Pause').waitFor();
  const box = await page.getByLabel('Seekbar').boundingBox();
  const at = (share: number) => (box?.x ?? 0) + (box?.width ?? 0) * share;
  const height = (box?.y ?? 0) + 20;
  await page.mouse.move(at(0.2), height);
  await page.mouse.down();
  await page.mouse.move(at(0.5), height, { steps: 3 });
  await button(page, 'Play').waitFor();
  // With one digit the value may be off by less than 0.05. The slide has paused under the mouse,
  // so it doesn't run away meanwhile.
  expect(await progress(page)).toBeCloseTo(0.5, 1);
  // Let go somewhere else on the page.
  await page.mouse.move(at(0.5), 100);
  await page.mouse.up();
  await button(page, 'Pause').waitFor();
  // The slide lasts five seconds, as long as a key takes it back; and the learner stays on it.
  await page.keyboard.press('ArrowLeft');
  // Five seconds back from the middle end at the start. The 0.2 leaves the slide one second to
  // play on before it is read.
  expect(await progress(page)).toBeLessThan(0.2);
  await onSlide(page, 'Where to?').waitFor();
});

it('lets a finger move the slide beside a resting thumb, until a call takes the finger away', async () => {
  const viewport = { width: 820, height: 700 };
  const page = await openCourse({ slide: 'motion', viewport, query: 'deviceType=tablet' });
  await page.locator('.play-icon').click();
  // A trial click waits until the button could be pressed but doesn't press it, so the slide goes
  // on playing.
  await button(page, 'Pause').click({ trial: true });
  const { x, y, width, height } = (await page.getByLabel('Seekbar').boundingBox()) ?? new DOMRect();
  const at = (share: number): Point => [x + width * share, y + height / 2];
  const fingers = await fingersOn(page);
  const thumb: Point = [400, 200];
  const playsOn = () => expect.poll(() => progress(page)).toBeGreaterThan(0.4);
  await playsOn();
  await fingers.down(thumb, at(0.5));
  // The thumb keeps its place while the finger goes from 0.5 to 0.1. The player has to follow the
  // right one of two touches, and a value below 0.3 shows that it did.
  await fingers.move([thumb, at(0.5)], [thumb, at(0.1)]);
  expect(await progress(page)).toBeLessThan(0.3);
  // A cancelled touch never sends its end. The slide must still play on, from about 0.1 past 0.4
  // again, which is some two of its seven seconds.
  await fingers.cancel();
  await playsOn();
});

it('lets a finger move the volume on a laptop', async () => {
  const page = await openCourse({
    // Makes the browser report a touch screen although nothing else about it looks like a phone or
    // tablet.
    firstScript: () => Object.defineProperty(navigator, 'maxTouchPoints', { value: 10 }),
  });
  await button(page, 'Volume').click();
  const slider = page.getByRole('slider', { name: 'Volume' });
  const { x, y, width, height } = (await slider.boundingBox()) ?? new DOMRect();
  // The slider stands upright with the loud end at the top: 0.7 of the way down leaves a volume of
  // about 0.3.
  const at = (share: number): Point => [x + width / 2, y + height * share];
  const fingers = await fingersOn(page);
  await fingers.down(at(0.2));
  await fingers.move([at(0.2)], [at(0.7)]);
  await fingers.up();
  expect(Number(await slider.inputValue())).toBeLessThan(0.5);
});

it('keeps the bar of an iPhone in the window, whose page is longer', async () => {
  const page = await openCourse({
    globals: { themeName: 'classic' },
    viewport: { width: 390, height: 664 },
    firstScript: () => {
      const userAgent =
        'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) Version/17.5 Safari';
      Object.defineProperty(navigator, 'userAgent', { value: userAgent });
    },
  });
  await page.locator('.play-icon').click();
  // The page must have grown beyond the window's 664 pixels, or the next check would prove
  // nothing.
  await expect.poll(() => page.evaluate(() => document.body.clientHeight)).toBeGreaterThan(700);
  const { y = 0, height = 0 } = (await page.locator('.option-pane').first().boundingBox()) ?? {};
  // The bar has to end exactly at the window's lower edge. If it had no box, the sum would be 0
  // and fail.
  expect(y + height).toBe(664);
});

it('tells screen readers the time once a second while the slide plays', async () => {
  const page = await openCourse({ slide: 'chart' });
  await button(page, 'Pause').waitFor();
  const told = await page.getByLabel('Seekbar').evaluate(async (bar: HTMLInputElement) => {
    const values = new Set<string>();
    const end = performance.now() + 2000;
    while (performance.now() < end) {
      // Looks once per frame, which would catch a value that changes with each of them.
      await new Promise(requestAnimationFrame);
      // Value and spoken time are joined, so a change in either makes a new member of the set. Two
      // seconds at one change a second stay below five.
      values.add(`${bar.value} ${bar.getAttribute('aria-valuetext')}`);
    }
    return [...values];
  });
  expect(told.length).toBeLessThan(5);
  // The slide lasts five seconds.
  expect(told).toContain('0.2 00:01');
});

it('lets screen readers move the slide, which know no other step than the smallest', async () => {
  const page = await openCourse({ slide: 'motion' });
  await button(page, 'Pause').click();
  const bar = page.getByLabel('Seekbar');
  const before = await progress(page);
  await bar.evaluate((input: HTMLInputElement) => {
    input.stepUp();
    // stepUp changes the value without telling anyone, so the event that a screen reader's step
    // would cause is sent by hand. Five of seven seconds are about 0.71, well over the half asked
    // for below.
    input.dispatchEvent(new Event('input', { bubbles: true }));
  });
  // Five of the slide's seven seconds.
  expect(await progress(page)).toBeGreaterThan(before + 0.5);
});

it('leafs through a lightbox by its own keys, and leaves the course below as it is', async () => {
  const page = await openCourse({ slide: 'windows' });
  await page.getByRole('button', { name: 'Open: An album' }).click();
  await page.getByRole('dialog', { name: 'The compass' }).waitFor(attached);
  await page.keyboard.press('ArrowRight');
  await page.getByRole('dialog', { name: 'The ferry' }).waitFor(attached);
  await page.keyboard.press('Space');
  // Space belongs to the lightbox while that is open, so it must not set the slide below playing.
  expect(await page.locator('body.timeline-playing').count()).toBe(0);
  await page.locator('.lightbox').getByRole('button', { name: 'Previous' }).click();
  await page.getByRole('dialog', { name: 'The compass' }).waitFor(attached);
  await page.getByRole('button', { name: 'Close' }).click();
  await onSlide(page, 'Above the slide').waitFor();
});

it('lets a clock of the course run on after a return', async () => {
  const page = await openCourse({ globals: { lmsPresent: false }, slide: 'helm' });
  await button(page, 'Start').click();
  // The clock runs down. Having been seen at 01:28, it must show less after the return, and the
  // pattern below accepts 01:23 to 01:27.
  await page.getByText('01:28', { exact: true }).waitFor();
  await button(page, 'Next').click();
  // A slide is stored as it leaves, once the next one is there.
  await onSlide(page, 'Ring the bells').waitFor();
  // The old slide leaves the document only after the new one has come, and a reload before that
  // would lose the clock's state.
  await onSlide(page, 'You are at the helm').waitFor({ state: 'detached' });
  await page.reload();
  await button(page, 'Resume').click();
  await page.getByText(/^01:2[3-7]$/).waitFor();
});

it('makes room in a lightbox for the button that turns captions on', async () => {
  const guide = { kind: 'audio', id: 'guide', assetId: media.asset('quay-guide.mp3').id } as const;
  const files = changedSlide('postcard', ({ slideLayers: [layer] }) => {
    // The postcard gets a sound from the course's media, which gives the lightbox something to
    // caption.
    Object.assign(layer ?? {}, { audiolib: [guide] });
  });
  const page = await openCourse({
    slide: 'windows',
    files,
    viewport: { width: 1280, height: 720 },
  });
  await page.getByRole('button', { name: 'Open: A lightbox' }).click();
  const captions = page.locator('.lightbox .caption-btn');
  await expect
    .poll(async () => {
      // The button must end within the window's 720 pixels. Without a box y is 0, which the first
      // condition turns down.
      const { y = 0, height = 0 } = (await captions.boundingBox()) ?? {};
      return y > 0 && y + height <= 720;
    })
    .toBe(true);
});

it('gives up the seek bar of a phone when captions come and leave it no room', async () => {
  const viewport = { width: 320, height: 568 };
  const page = await openCourse({ slide: 'sounds', query: 'forcemobile=1', viewport });
  await page.locator('.play-icon').click();
  // The captions button comes first, as it is what uses up the room in a window of 320 pixels.
  await page.locator('.caption-btn').waitFor();
  await page.locator('.progress-bar').waitFor({ state: 'hidden' });
});

it('asks the app around it for the whole screen of a tablet, and gives it back', async () => {
  const page = await openCourse({
    firstScript: () => {
      const userAgent = 'Mozilla/5.0 (iPad; CPU OS 12_2 like Mac OS X) AppleWebKit/605.1.15 Safari';
      Object.defineProperty(navigator, 'userAgent', { value: userAgent });
      const asked: string[] = [];
      const vInterfaceObject = {
        OnEnterFullscreen: () => asked.push('enter'),
        OnExitFullscreen: () => asked.push('leave'),
      };
      // Put on the global object, where the player can find the app's interface and where
      // evaluate('asked') reads the list of calls.
      Object.assign(globalThis, { autoGreblin: true, vInterfaceObject, asked });
    },
  });
  const fingers = await fingersOn(page);
  const tap = async (control: string) => {
    await page.locator(control).waitFor();
    const { x, y } = (await page.locator(control).boundingBox()) ?? { x: 0, y: 0 };
    // Five pixels inside the corner, so that the touch lands on the control and not on its edge.
    await fingers.down([x + 5, y + 5]);
    await fingers.up();
  };
  const asked = () => page.evaluate('asked');
  await page.locator('.play-icon').click();
  await tap('.enterFullScreen-oxby');
  expect(await asked()).toEqual(['enter']);
  await tap('.exitFullScreen-oxby');
  await expect.poll(asked).toEqual(['enter', 'leave']);
  // The control offers the full screen again, so the player has noticed that it was given back.
  await page.locator('.enterFullScreen-oxby').waitFor();
});
