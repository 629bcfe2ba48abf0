/*
 * Answers the questions of a course as a learner does, by keyboard, mouse and finger, on a
 * computer and as a phone. A test opens a slide, waits for its elements, answers, and then reads
 * the labels on the slide or the feedback. Several go on to leave the slide or reload the page, to
 * see that the answer was kept. The tables of answers and moves go by position, so their order has
 * to match that of the elements on the slide.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type CourseOptions, openCourse } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';

/** Without an LMS the course keeps the learner's progress in the browser. */
const alone = { globals: { lmsPresent: false } };

/**
 * The phone's viewport and query come after the caller's options and win over them. Play has to be
 * pressed before the slide can be used.
 */
async function openOnPhone(options: CourseOptions): Promise<Page> {
  const viewport = { width: 820, height: 500 };
  const page = await openCourse({ ...options, viewport, query: 'deviceType=phone' });
  await press(page, 'Play');
  return page;
}

/**
 * A plain name matches any part of a button's label, in either case. Where that could hit a second
 * button, a pattern such as /^Next/ is the stricter choice.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** Leaves the slide for the chart, and comes back: by the menu, or without one by a card. */
async function goAndReturn(page: Page, name: RegExp): Promise<void> {
  await press(page, 'All stops');
  await page.getByRole('treeitem', { name }).or(page.getByRole('button', { name })).click();
  await page.getByRole('button', { name: 'All stops' }).waitFor();
}

/** Presses Tab until that element has the focus. */
async function tabTo(page: Page, selector: string): Promise<void> {
  // Looked up before the first Tab, so an element that already has the focus keeps it.
  const isThere = () => page.evaluate((to) => document.activeElement?.matches(to), selector);
  for (let count = 0; !(await isThere()); count += 1) {
    // Gives up after 21 presses, so a selector that matches nothing fails with its name instead of
    // going round the page until the test times out.
    if (count > 20) throw new Error(`Tab does not lead to ${selector}.`);
    await page.keyboard.press('Tab');
  }
}

it('enters what is written, with Enter or on the way to the next field', async () => {
  const page = await openCourse({ slide: 'logbook' });
  await page.getByPlaceholder('Your name').waitFor();
  const entry = page.getByLabel(/^At the wheel/);
  const entered = () => entry.getAttribute('aria-label');
  await tabTo(page, 'input');
  await page.keyboard.type('Ada');
  // Typing alone enters nothing yet. The label follows only after Enter, or when the focus leaves
  // the field.
  expect(await entered()).not.toContain('Ada');
  await page.keyboard.press('Enter');
  expect(await entered()).toContain('Ada');

  await page.keyboard.press('Tab');
  // The field for numbers keeps just the digits: x1y2 is entered as 12.
  await page.keyboard.type('x1y2');
  await page.keyboard.press('Tab');
  // The line break is typed as Enter, which in this field starts a new line. The markup has to
  // come out as plain text and not as an element.
  await page.keyboard.type('Fog.\n<img src=x onerror=alert(1)>');
  await page.keyboard.press('Shift+Tab');
  // The label shows the line break as a space.
  expect(await entered()).toBe('At the wheel: Ada Gulls: 12 Fog. <img src=x onerror=alert(1)>');

  await goAndReturn(page, /^The logbook/);
  // The field itself gives back the line break, also after the slide was left and drawn again.
  expect(await page.getByRole('textbox', { name: 'What happened?' }).inputValue()).toContain(
    'Fog.\n<img',
  );
});

/** By mouse or by finger. */
type Press = (target: Locator) => Promise<void>;

const click: Press = (target) => target.click();

async function fingerOn(page: Page): Promise<Press> {
  const fingers = await fingersOn(page);
  return async (target) => {
    // An element that is not visible has no box but null, which the cast below would hide. Waiting
    // first makes sure that there is one.
    await target.waitFor();
    const { x, y, width, height } = (await target.boundingBox()) as DOMRect;
    // Touches the middle: a box at 100, 40 of 60 by 20 is touched at 130, 50.
    await fingers.down([x + width / 2, y + height / 2]);
    await fingers.up();
  };
}

// Gives a wrong answer first, to see that the field stays open for another try, then the right
// one, which locks it. The reload checks that the answer outlives the page.
it.each(['computer', 'phone'])('takes a written answer on a %s, and keeps it', async (device) => {
  const open = device === 'phone' ? openOnPhone : openCourse;
  const page = await open({ ...alone, slide: 'radio' });
  const touch = device === 'phone' ? await fingerOn(page) : click;
  const field = page.getByRole('textbox');
  const over = page.getByRole('button', { name: 'Over' });
  await touch(field);
  await page.keyboard.type('Elephant');
  await touch(over);
  await page.getByText('Say again?').waitFor();
  // Replaces the wrong word, where typing would add to it.
  await field.fill('echo');
  await touch(over);
  await page.getByText('Loud and clear').waitFor();
  expect(await field.isDisabled()).toBe(true);

  // A slide is stored as it leaves.
  await touch(page.getByRole('button', { name: /^Next/ }));
  await page.locator('.slide').getByText('Flag signals').waitFor();
  // The next slide can show its text while the old one is still on its way out. A reload before
  // the field is gone could come too early for the answer to be stored.
  await field.waitFor({ state: 'detached' });
  await page.reload();
  await press(page, 'Resume');
  await touch(page.getByRole('button', { name: /^Previous/ }));
  expect(await field.inputValue()).toBe('echo');
});

/**
 * One answer for each list, in the order of the lists on the slide. The texts serve both to find
 * an option and as the label that a list has once it is chosen.
 */
const answers = ['I have a pilot on board', 'Man overboard', 'All healthy, let me in'];

/** Whatever each list says now. */
const chosen = (page: Page) =>
  page.getByRole('listbox').evaluateAll((lists) => lists.map((list) => list.ariaLabel));

it('opens a list over the slide, and closes it with the choice', async () => {
  const page = await openCourse({ slide: 'flagSignals', viewport: { width: 960, height: 540 } });
  const lists = page.getByRole('listbox');
  for (const [index, answer] of answers.entries()) {
    await lists.nth(index).waitFor();
    const list = page.locator('.slide-object-droplist').nth(index);
    await list.click({ position: { x: 20, y: 10 } });
    await page.getByRole('option', { name: answer }).click();
    // Options are in the page just while their list is open, so none may be left before the next
    // list has its turn.
    expect(await page.getByRole('option').count()).toBe(0);
  }
  expect(await chosen(page)).toEqual(answers);
  await press(page, 'Signal back');
  await page.getByText('They wave back').waitFor();
  await goAndReturn(page, /^Flag signals/);
  expect(await chosen(page)).toEqual(answers);
});

it('lets the arrow keys choose from a list', async () => {
  const page = await openCourse({ slide: 'flagSignals' });
  await page.getByRole('listbox').first().waitFor();
  for (const answer of answers) {
    // A list is labelled with its question, "What…", until a choice takes that place. A list that
    // is answered no longer matches, and so each round gets to the next one.
    await tabTo(page, '.drop-list[aria-label^="What"]');
    const label = () => page.evaluate(() => document.activeElement?.ariaLabel);
    // The label of the focused element tells which choice the arrows have reached; Enter then
    // takes it.
    while ((await label()) !== answer) await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
  }
  await tabTo(page, '[aria-label="Signal back"]');
  await page.keyboard.press('Enter');
  await page.getByText('They wave back').waitFor();
});

it('gives a phone its own way to choose', async () => {
  const page = await openOnPhone({ slide: 'flagSignals' });
  const pickers = page.getByRole('combobox');
  // Here the lists are the browser's own select elements, which take an option by its label
  // without being opened.
  for (const [index, label] of answers.entries()) await pickers.nth(index).selectOption({ label });
  const touch = await fingerOn(page);
  await touch(page.getByRole('button', { name: 'Signal back' }));
  await page.getByText('They wave back').waitFor();
  expect(await pickers.first().isDisabled()).toBe(true);
});

/** What the instruments of the wheelhouse say. */
const readings = (page: Page) =>
  page
    .locator('[aria-label$=" knots"], [aria-label$=" still out"], [aria-label^="Channel "]')
    .evaluateAll((texts) => texts.map((text) => text.ariaLabel));

/** One window pixel for each of the slide's. */
const viewport = { width: 1280, height: 720 };

/** Where things are on the slide that a finger or the mouse moves, and where they go. */
const moves: [from: Point, to: Point][] = [
  // The thumb is pressed at its edge, and keeps its distance.
  [
    [709, 320],
    [421, 400],
  ],
  [
    [144, 512],
    [432, 512],
  ],
  [
    [1012, 344],
    [1092, 424],
  ],
];
/**
 * The readings after all three moves, starting from 10 knots, 50 m and channel 6.
 */
const moved = ['6 knots', '25 m still out', 'Channel 10'];

it('slides and turns by mouse, and answers with that', async () => {
  const page = await openCourse({ slide: 'wheelhouse', viewport, frame: 'no frame' });
  await page.getByText('Into the harbour').waitFor();
  expect(await readings(page)).toEqual(['10 knots', '50 m still out', 'Channel 6']);
  for (const [from, to] of moves) {
    await page.mouse.move(...from);
    await page.mouse.down();
    // Several steps on the way make this a drag and not a single jump.
    await page.mouse.move(...to, { steps: 5 });
    await page.mouse.up();
  }
  expect(await readings(page)).toEqual(moved);
  await press(page, 'Into the harbour');
  await page.getByText('The swans thank you').waitFor();

  await goAndReturn(page, /^On watch/);
  expect(await readings(page)).toEqual(moved);
  expect(await page.getByRole('slider', { name: 'Speed' }).isDisabled()).toBe(true);
});

// An empty query opens the course as on a computer, where no Play button has to be pressed first.
// Fingers have to work there too.
it.each(['deviceType=phone', ''])('slides and turns by finger: "%s"', async (query) => {
  const page = await openCourse({ slide: 'wheelhouse', viewport, query, frame: 'no frame' });
  if (query) await press(page, 'Play');
  await page.getByText('Into the harbour').waitFor();
  const fingers = await fingersOn(page);
  for (const [from, to] of moves) {
    await fingers.down(from);
    await fingers.move([from], [to]);
    await fingers.up();
  }
  expect(await readings(page)).toEqual(moved);
});

it('slides and turns by the arrow keys', async () => {
  const page = await openCourse({ slide: 'wheelhouse', frame: 'no frame' });
  await page.getByText('Into the harbour').waitFor();
  for (const name of ['Speed', 'Metres', 'Radio']) {
    await tabTo(page, `input[aria-label^="${name}"]`);
    // Right and Up go a step forward, Left a step back. From channel 6 that ends one step on, at
    // 8. The speed starts at 10 knots and ends below it, at 8, which fits a scale that goes no
    // higher than 10.
    for (const key of ['ArrowRight', 'ArrowUp', 'ArrowLeft']) await page.keyboard.press(key);
  }
  expect(await readings(page)).toEqual(['8 knots', '49 m still out', 'Channel 8']);
});
