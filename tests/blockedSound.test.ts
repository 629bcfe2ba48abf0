/*
 * Checks when the course asks for a click before it starts, in a browser that holds sound back
 * until then. `allowSound` must stay out of this file, since its flag would lift the refusal being
 * tested.
 */
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { growEars, heard, look, until } from './heard.ts';

// Chromium as it comes refuses sound until the learner has clicked. Nothing here may look like a
// click by accident.

const overlay = "Boolean(document.querySelector('.mobile-start-overlay.shown'))";
const title = "document.querySelector('#main-window')?.textContent ?? ''";

it('opens with a slide that is silent without asking for a click', async () => {
  const page = await openCourse({ firstScript: growEars });
  await until(
    () => look<string>(page, title),
    (text) => text.includes('Welcome'),
  );
  // Asked only once the title is there; on a page still empty the answer would be false in any
  // case.
  expect(await look(page, overlay)).toBe(false);
});

it.each([['sounds'], ['films']])('asks for a click before %s, and loses nothing', async (slide) => {
  const page = await openCourse({ slide, firstScript: growEars });
  await until(() => look<boolean>(page, overlay), Boolean);
  expect(await heard(page)).toEqual([]);
  await page.locator('.play-icon').click();
  if (slide === 'sounds') {
    const [water] = await until(
      () => heard(page),
      (sounds) => sounds.length > 0,
    );
    // Near its beginning, so the sound did not run on unheard behind the overlay.
    expect(water?.position).toBeLessThan(1);
  } else {
    const time = "document.querySelector('.video-player video')?.currentTime";
    await until(
      () => look<number>(page, time),
      (seconds) => seconds > 0.5,
    );
  }
});

it('asks for a click before a drawn slide, of which it knows no sounds yet', async () => {
  const page = await openCourse({ slide: 'exam' });
  // The click waits for the icon to become visible, so this line fails if no click is asked for.
  await page.locator('.play-icon').click();
  await page.getByRole('button', { name: 'Submit' }).waitFor();
});
