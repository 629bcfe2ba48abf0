/*
 * Answers questions by mouse, keyboard and finger, and checks what follows: another try, the
 * feedback, the look back at wrong answers and a fresh beginning. The tests open the course right
 * at a slide; two of them go through `openWithEnter`, which first gives that slide a key event of
 * its own. `takeExam` answers a question rightly where its callback returns true, and all of them
 * when it gets none.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { changedSlide } from './changedFiles.ts';
import { takeExam } from './exam.ts';
import { fingersOn, type Point } from './touch.ts';

it('gives another try where there is one, by keyboard too', async () => {
  const page = await openCourse({ slide: 'signal' });
  await page.getByRole('radio', { name: /port/ }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByText('You have another try.').waitFor();
  await page.getByRole('button', { name: 'Try again' }).click();

  await page.getByRole('radio', { name: /starboard/ }).focus();
  await page.keyboard.press('Space');
  // The words only name the stops on the way: each round presses Tab once, and the sixth has to
  // land on the button that hands in.
  for (const _ of ['port', 'backwards', 'up', 'previous', 'next', 'submit']) {
    await page.keyboard.press('Tab');
  }
  await page.keyboard.press('Enter');
  // What the learner should know is read out to them at once.
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.ariaLabel))
    .toMatch(/^That is right/);
});

/** Opens a question that is handed in by Enter, too. */
function openWithEnter(name: string): Promise<Page> {
  // The slide gets one more event, which evaluates each of its interactions when Enter is pressed
  // with no other key held. Events that it already has stay, so an Enter may be heard in several
  // places.
  const files = changedSlide(name, (slide) => {
    const actions = slide.interactions?.map(({ id }) => ({
      kind: 'eval_interaction' as const,
      interactionId: id,
    }));
    const held = { shift: false, ctrl: false, alt: false };
    slide.events ??= [];
    slide.events.push({ kind: 'onkeypress', keycode: 13, ...held, actions });
  });
  return openCourse({ slide: name, files });
}

it('takes one Enter for one answer, however many hear of it', async () => {
  const page = await openWithEnter('signal');
  const again = page.getByText('You have another try.');
  await page.getByRole('radio', { name: /port/ }).click();
  await page.keyboard.press('Enter');
  await again.waitFor();
  // The text has the focus, and then the button.
  await page.keyboard.press('Enter');
  // This Enter can reach both the focused button and the slide's key event. The steps after it
  // hold only if it closes the message and leaves the question open for the second answer.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await again.waitFor({ state: 'hidden' });
  await page.getByRole('radio', { name: /starboard/ }).click();
  await page.keyboard.press('Enter');
  await page.getByText('That is right').waitFor();
});

it('closes a list by Enter, and hands in by the next one', async () => {
  const page = await openWithEnter('flagSignals');
  const list = page.getByRole('listbox').first();
  await list.click();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  const advice = page.getByText('They shake their heads');
  // Both are read right after the first Enter, without waiting: no options left means that the
  // list has closed, and hidden advice that nothing was handed in by the same press.
  expect([await page.getByRole('option').count(), await advice.isVisible()]).toEqual([0, false]);
  await page.keyboard.press('Enter');
  await advice.waitFor();
  // The Enter that handed in must not have opened the list again, although the list took the one
  // before.
  expect(await list.getAttribute('aria-expanded')).toBe('false');
});

it('shows the learner what was wrong, and then lets them begin anew', async () => {
  const page = await openCourse({ slide: 'signal', viewport: { width: 700, height: 900 } });
  const press = (name: string) => page.getByRole('button', { name }).click();
  const slides = () => page.locator('.slide').allTextContents();
  // Two answers are wrong, at places 1 and 3, so the look back below has two slides.
  await takeExam(page, (place) => place !== 1 && place !== 3);
  await press('See what was wrong');
  for (const _ of ['first', 'second']) {
    await page.getByText('Not this time').waitFor();
    // In the look back the learner's own answer is still marked; after “Try again” the same count
    // has to be 0.
    expect(await page.locator('[aria-checked=true]').count()).toBeGreaterThan(0);
    // Taken before the click, as there is nothing to compare with once the slide has changed. For
    // a moment both slides may be in the page, so the poll ends only when one is left and it lacks
    // the old text.
    const [before = ''] = await slides();
    await press('Go on');
    // The slide before stays until the next one has its pictures.
    await expect.poll(slides).toEqual([expect.not.stringContaining(before)]);
  }
  await press('Try again');
  await page.getByRole('radio', { name: /starboard/ }).waitFor();
  expect(await page.locator('[aria-checked=true]').count()).toBe(0);
  await takeExam(page);
  await page.getByText('100%').waitFor();
});

it('begins anew also when none of its questions was ever opened', async () => {
  const page = await openCourse({ slide: 'opinion' });
  // Names match in part by default, so without `exact` “Submit” would also find “Submit all”.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await press('Submit all');
  // There is nothing to look back on.
  const review = page.getByRole('button', { name: 'See what was wrong' });
  await expect.poll(() => review.isDisabled()).toBe(true);
  await press('Try again');
  await page.getByRole('radio', { name: /starboard/ }).click();
  await press('Submit');
  await page.getByText('That is right').waitFor();
});

it('is handed in by finger on a phone, with buttons that stand in a column above the bar', async () => {
  const viewport = { width: 390, height: 700 };
  const page = await openCourse({ slide: 'opinion', query: 'deviceType=phone', viewport });
  const fingers = await fingersOn(page);
  const middleOf = async (name: string): Promise<Point> => {
    const box = await page.getByRole('button', { name, exact: true }).boundingBox();
    // A button that has no box yet counts as being at 0, 0, which keeps the poll below going
    // instead of breaking it off.
    return box ? [box.x + box.width / 2, box.y + box.height / 2] : [0, 0];
  };
  await page.getByRole('button', { name: 'Play' }).click();
  await page.getByRole('radio', { name: 'seasick' }).waitFor();
  // The window is 700 high, so the wait lasts until the button's middle is in the lowest hundred
  // pixels. Its place is measured only then, for the touch.
  await expect.poll(async () => (await middleOf('Submit all'))[1]).toBeGreaterThan(600);
  const [x, y] = await middleOf('Submit all');
  // The same x and a y that is 50 less put “Previous” straight above “Submit all”: one column, not
  // a row.
  expect(await middleOf('Previous')).toEqual([x, y - 50]);
  await fingers.down([x, y]);
  await fingers.up();
  await page.getByRole('button', { name: 'Finish', exact: true }).waitFor();
});
