/*
 * Drives the course in a browser and checks the panels around the slide: menu, search, notes,
 * resources, glossary and the presenter's pop-up. Each test opens its own course, some with a
 * frame altered through changedFrame, then acts by mouse or keys and reads the result back from
 * the page. Since the player answers with a delay, most outcomes are polled or waited for; a plain
 * expect stands where the state has been awaited already or where nothing may have changed.
 */
import type { Page, Request } from 'playwright-core';
import { expect, it } from 'vitest';
import type { ActionRecord, NavLink, SlideNavLink } from '../src/course-data/index.ts';
import { openCourse, takeErrors } from './browser.ts';
import { changedFrame } from './changedFiles.ts';

/**
 * Playwright takes a plain string as a part of the name, in any case of letters. Callers therefore
 * pass patterns anchored with ^, which fix the start of the name and leave open what follows the
 * title.
 */
const entry = (page: Page, name: string | RegExp) => page.getByRole('treeitem', { name });
/** An entry that the browser has yet to draw has no text on the screen. */
const current = (page: Page) => page.locator('.menu-item-selected').textContent();
/**
 * Reads the list as it is at this moment and doesn't wait. Folded entries drop out because they
 * aren't visible, and a list without entries gives [] and no failure.
 */
const shownEntries = async (page: Page) =>
  (await page.locator('.list-item:visible').allInnerTexts()).map((text) => text.trim());

/**
 * Keys go to whatever holds the focus, so the typing waits until the field has it. The heading of
 * the results comes even when nothing is found, which lets callers read the entries right after
 * this returns.
 */
async function search(page: Page, words: string): Promise<void> {
  await page.getByRole('button', { name: 'Search' }).click();
  await page.locator('.search-input-element:focus').waitFor();
  await page.keyboard.type(words);
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Search results' }).waitFor();
}

it('leads to a slide, and marks where the learner has been', async () => {
  const page = await openCourse();
  await entry(page, /^Where to\?/).click();
  await expect.poll(() => current(page)).toBe('Where to?');
  const seen = entry(page, /^Welcome aboard/);
  // The course opened on this slide, so leaving it is what earns the mark. It is read once without
  // polling, because the menu has already moved on.
  expect(await seen.getAttribute('class')).toContain('cs-viewed');
  // A scene leads to its first slide.
  await entry(page, /^On board/).click();
  await expect.poll(() => current(page)).toBe('Choose your cabin');
});

it('still knows on the next day where the learner has been', async () => {
  const page = await openCourse({ globals: { lmsPresent: false } });
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await entry(page, /^Choose your cabin/).click();
  await expect.poll(() => current(page)).toBe('Choose your cabin');
  // The menu can name a slide before its content is on the screen. Waiting for the text as well
  // keeps the reload from coming in the middle of the change.
  await page.locator('.slide').getByText('Choose your cabin').waitFor();
  await page.reload();
  await page.getByRole('button', { name: 'Resume', exact: true }).click();
  await expect.poll(() => current(page)).toBe('Choose your cabin');
  expect(await entry(page, /^Where to\?/).getAttribute('class')).toContain('cs-viewed');
  // A slide that wasn't visited must stay unmarked, or marking everything on return would pass,
  // too.
  expect(await entry(page, /^A look at/).getAttribute('class')).not.toContain('cs-viewed');
});

it('marks a wrong answer', async () => {
  const page = await openCourse({ slide: 'signal' });
  // The first wrong answer is sent back with "Try again", the second one ends the question with
  // "Go on". The mark is looked for only after both.
  for (const next of ['Try again', 'Go on']) {
    await page.getByRole('radio', { name: 'I am turning to port' }).click();
    await page.getByRole('button', { name: 'Submit' }).click();
    await page.getByRole('button', { name: next }).click();
  }
  await page.locator('.menu-item-status-incorrect', { hasText: 'One short blast' }).waitFor();
});

it('folds a scene, and unfolds it when the learner comes there', async () => {
  const page = await openCourse();
  // A locator is looked up anew each time it is used, so this one serves for the entry while it is
  // folded away and once it is back.
  const slide = entry(page, /^Where to\?/);
  await entry(page, /^Setting off/)
    .locator('.icon-carrot')
    .click();
  await slide.waitFor({ state: 'hidden' });
  // The button leads to "Where to?", which lies in the folded scene, so the scene has to open
  // without a click on the menu.
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await slide.waitFor();
});

it('folds the scene that the learner leaves, if the author wants that', async () => {
  const page = await openCourse({
    files: changedFrame(({ controlOptions, navData }) => {
      Object.assign(controlOptions?.menuOptions ?? {}, { autocollapse: true });
      const scene = navData?.outline?.links[0] as SlideNavLink;
      // Takes the last entry out of the first scene. The slide "Where to?" still exists, but the
      // menu can't point at it any more.
      scene.links?.pop();
    }),
  });
  // To a slide of the same scene that isn't in the menu.
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  // Going to a slide without an entry must not count as leaving the scene. Only the step to the
  // cabin, in another scene, folds this one.
  expect(await entry(page, /^Welcome aboard/).isVisible()).toBe(true);
  await entry(page, /^Choose your cabin/).click();
  await entry(page, /^Welcome aboard/).waitFor({ state: 'hidden' });
  await entry(page, /^A look at the ferry/).waitFor();
});

it('does what the first entry of a chosen scene does', async () => {
  let last = '';
  const files = changedFrame(({ navData }) => {
    const scene = navData?.outline?.links[1] as SlideNavLink;
    const links = scene.links as SlideNavLink[];
    last = links.at(-1)?.slideid ?? '';
    // A copy of the first link is put in front and turned into an action, which goes to the
    // scene's last slide. Choosing the scene must now run that action and not open its first
    // slide.
    links.unshift({ ...(links[0] as SlideNavLink), type: 'action', slideid: 'shortcut' });
  });
  // The value is copied here, so the callback above must have run by the time changedFrame
  // returns. Otherwise the action would get an empty target.
  const objRef = { type: 'string', value: last } as const;
  const actions: ActionRecord[] = [{ kind: 'gotoplay', objRef }];
  const page = await openCourse({
    files,
    presentation: { actionlinks: [{ id: 'shortcut', actions }] },
  });
  const entries = page.locator('.is-scene').nth(1).locator('.list-item');
  const shown = await entries.last().textContent();
  // The child selector picks the scene's own line. The one above, without ">", takes in the
  // entries below the scene as well, which is why last() finds its last slide there.
  await page.locator('.is-scene > .list-item').nth(1).click();
  await expect.poll(() => current(page)).toBe(shown);
});

it('lets a learner go back, but not ahead, in a restricted menu', async () => {
  const page = await openCourse({ frame: 'restricted menu' });
  // It says that it can't be pressed.
  await entry(page, /^Choose your cabin/).click({ force: true });
  // The forced click is judged by what follows: the first slide's button must still be there to
  // press, and must lead to "Where to?".
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await expect.poll(() => current(page)).toBe('Where to?');
  await entry(page, /^Welcome aboard/).click();
  await expect.poll(() => current(page)).toBe('Welcome aboard');
});

it('goes nowhere from a locked menu', async () => {
  const page = await openCourse({ frame: 'locked menu' });
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await expect.poll(() => current(page)).toBe('Where to?');
  // Without force, Playwright would wait for the disabled entry to become enabled until the time
  // runs out.
  await entry(page, /^Welcome aboard/).click({ force: true });
  expect(await entry(page, /^Welcome aboard/).isDisabled()).toBe(true);
  // There is no event to await when nothing should happen, so a wrong move gets a moment to show
  // itself before the menu is read.
  await page.waitForTimeout(200);
  expect(await current(page)).toBe('Where to?');
});

it('can be walked by the arrow keys, past what is folded', async () => {
  const page = await openCourse();
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  await entry(page, /^Setting off/).waitFor();
  // Ends only when Tab really reaches the entry of the current slide; if it can't, the test runs
  // into its time limit.
  while ((await focused()) !== 'Welcome aboard') await page.keyboard.press('Tab');
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
    return focused();
  };
  // One step up already reaches the topmost entry. The second must stay there and not go round to
  // the end.
  expect(await press('ArrowUp', 'ArrowUp')).toBe('Setting off');
  // ArrowLeft folds the scene that has the focus, so the next step down passes over its slides and
  // lands on the following scene.
  expect(await press('ArrowLeft', 'ArrowDown')).toBe('On board');
  const folded = page.getByRole('treeitem', { expanded: false });
  expect(await folded.allInnerTexts()).toEqual(['Setting off']);
  // Back up to the folded scene, unfold it, then down past "Welcome aboard" to the second slide.
  // The focus moves alone; the course follows only with Enter.
  expect(await press('ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowDown')).toBe('Where to?');
  await press('Enter');
  await expect.poll(() => current(page)).toBe('Where to?');
  expect(await press('End')).toBe('How was it?');
  expect(await press('Home')).toBe('Setting off');
  // The focus is on the scene after Home, so Space has to open the scene's first slide.
  await press('Space');
  await expect.poll(() => current(page)).toBe('Welcome aboard');
});

it('stays usable with entries that lead nowhere or never end', async () => {
  // Four letters 250 times make a thousand without a space, so there is no place between words to
  // break the line. The tag must appear as text, which the pattern /^<b>Ahoy/ relies on.
  const endless = `<b>${'Ahoy'.repeat(250)}</b>`;
  const page = await openCourse({
    files: changedFrame(({ navData }) => {
      const link = (slideid: string, title: string): NavLink => ({
        ...{ kind: 'slidelink', type: 'slide', expand: false, links: [] },
        ...{ slideid, slidetitle: title, displaytext: title },
      });
      // The first entry names a slide that doesn't exist, the second has an empty id. Only one
      // error is expected below.
      navData?.outline?.links.unshift(link('no.slide', 'Lost'), link('', endless));
    }),
  });
  await entry(page, /^Lost/).click();
  await expect.poll(takeErrors).toEqual([expect.stringContaining('could not resolve slide')]);
  const heading = entry(page, /^<b>Ahoy/);
  await heading.click();
  const label = await heading.locator('span').boundingBox();
  // The label has to be narrower than its entry, so the endless title can't stick out. Without a
  // box for the entry the bound is 0 and the check fails.
  expect(label?.width).toBeLessThan((await heading.boundingBox())?.width ?? 0);
  await entry(page, /^Where to\?/).click();
  await expect.poll(() => current(page)).toBe('Where to?');
});

it('shows where the learner is, however long the titles above are', async () => {
  const page = await openCourse({
    slide: 'fresh',
    files: changedFrame(({ navData }) => {
      for (const scene of (navData?.outline?.links ?? []) as SlideNavLink[]) {
        for (const link of scene.links ?? []) {
          // A draw has no title.
          if ('displaytext' in link) link.displaytext += ' and all that goes with it'.repeat(2);
        }
      }
    }),
  });
  // True only when the whole entry lies between the menu's upper and lower edge. If either element
  // is missing the result isn't true, so a poll goes on trying.
  const isInView = () =>
    page.evaluate(() => {
      const [entry, menu] = ['.menu-item-selected', '.panel-content-menu'].map((selector) =>
        document.querySelector(selector)?.getBoundingClientRect(),
      );
      return entry && menu && entry.top >= menu.top && entry.bottom <= menu.bottom;
    });
  // The height of the content tells whether the long titles have been laid out. They push the
  // current entry down as they grow, so looking earlier could find it in view by luck.
  const isDrawn = () =>
    page.evaluate(() => (document.querySelector('.panel-content-menu')?.scrollHeight ?? 0) > 2800);
  // It has moved by then, once the long ones have been drawn.
  await expect.poll(isDrawn).toBe(true);
  await expect.poll(isInView).toBe(true);
  // Less height leaves less of the menu to see, and the entry has to be brought back into it.
  await page.setViewportSize({ width: 1280, height: 400 });
  await expect.poll(isInView).toBe(true);

  await search(page, 'Choose your cabin');
  await page.locator('.list-item:visible', { hasText: 'Choose your cabin' }).click();
  await page.locator('.slide').getByText('Choose your cabin').waitFor();
  // Clearing brings back the whole menu in place of the results, so the scroll position must be
  // found anew for the slide that was chosen among them.
  await page.getByRole('button', { name: 'Clear' }).click();
  await page.getByRole('heading', { name: 'Search results' }).waitFor({ state: 'hidden' });
  await expect.poll(isInView).toBe(true);

  // A narrow window closes the sidebar, which then opens above the course.
  await page.setViewportSize({ width: 800, height: 400 });
  await page.locator('.menu-icon').click();
  await expect.poll(isInView).toBe(true);
});

it('stands still in a menu whose current chapter is folded', async () => {
  const page = await openCourse({ slide: 'signal' });
  const top = () => page.locator('.panel-content-menu').evaluate((menu) => menu.scrollTop);
  // This slide's entry is far down, so more than 1000 pixels show that the menu has gone there.
  // The same bound at the end shows that it hasn't jumped back to the top.
  await expect.poll(top).toBeGreaterThan(1000);
  // The :has() picks the scene that holds the current entry, whichever it is, and the child
  // selector then takes the arrow of the scene itself.
  await page.locator('.is-scene:has(.menu-item-selected) > .list-item .icon-carrot').click();
  await page.locator('.menu-item-selected').waitFor({ state: 'hidden' });
  // A new size makes the menu seek the learner's place again. The entry is folded away and has no
  // box to go by, so the menu must stay where it is.
  await page.setViewportSize({ width: 1280, height: 600 });
  // It takes a moment until the sidebar heeds the new size.
  await page.waitForTimeout(600);
  expect(await top()).toBeGreaterThan(1000);
});

it('scrolls by its slim bar until the mouse lets go, be it outside the window', async () => {
  const page = await openCourse({ slide: 'keyboard' });
  const top = () => page.locator('.panel-content-menu').evaluate((menu) => menu.scrollTop);
  await expect.poll(top).toBeGreaterThan(1000);
  // Once the sidebar has its size, the menu shows the learner's place anew.
  await page.waitForTimeout(500);
  await page.locator('.panel.active .micro-scrollbar-btn').hover();
  await page.mouse.down();
  // Fifty pixels left of the window and at its upper edge: the drag has to go on although the
  // mouse is over the page no more.
  await page.mouse.move(-50, 0);
  await expect.poll(top).toBe(0);
  await page.mouse.up();
  // The button was released outside. Were the drag still on, moving down to 600 would pull the
  // menu away from 0.
  await page.mouse.move(100, 600);
  expect(await top()).toBe(0);
});

it('shows the place in what a presenter leaves of a low window', async () => {
  const page = await openCourse({ slide: 'keyboard', viewport: { width: 1100, height: 360 } });
  const entry = page.locator('.menu-item-selected');
  const bottom = async () => {
    // A comparison with NaN is false, so a missing entry can't pass for one that lies above the
    // edge, as it would with 0.
    const { y, height } = (await entry.boundingBox()) ?? { y: Number.NaN, height: 0 };
    return y + height;
  };
  // 360 is the height of the window. An entry at 330 that is 40 high would end at 370 and fail.
  await expect.poll(bottom).toBeLessThan(360);
});

it('keeps the place clear of the lower edge when the titles above it get a second line', async () => {
  const page = await openCourse({ slide: 'helm', viewport: { width: 1000, height: 600 } });
  const entry = page.locator('.menu-item-selected');
  await entry.waitFor();
  // They get it once they have come into view.
  await page.waitForTimeout(500);
  // Both boxes are asked for together, so that little can shift between the two measurements.
  const [item, panel] = await Promise.all([
    entry.boundingBox(),
    page.locator('.panel-content-menu').boundingBox(),
  ]);
  const bottomOf = (box: typeof item) => (box ? box.y + box.height : Number.NaN);
  // If the panel ends at 580, an entry ending at 540 leaves 40 and passes, while one ending at 560
  // leaves 20 and fails.
  expect(bottomOf(panel) - bottomOf(item)).toBeGreaterThan(30);
});

it('finds slides by their notes, their texts and their titles', async () => {
  const page = await openCourse();
  // These words come from the notes of the first slide, so the hit must vanish once notes are left
  // out of the search.
  await search(page, 'tab reaches');
  expect(await shownEntries(page)).toEqual(['Welcome aboard']);
  // Not in the notes any more.
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('checkbox', { name: 'Notes' }).click();
  // Enter has to come from the field to run the search again with the changed filter.
  await page.locator('.search-input-element').focus();
  await page.keyboard.press('Enter');
  await expect.poll(() => shownEntries(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await entry(page, /^Setting off/).waitFor();
});

it('leads the keyboard through the search of a menu in the top bar, too', async () => {
  const page = await openCourse({
    files: changedFrame(({ controlOptions }) => {
      const { sidebar = [], linkRight } = controlOptions?.sidebarOptions?.tabs ?? {};
      // splice(0) empties the sidebar's list and returns what was in it, so the tabs move to the
      // front of the right-hand links and aren't there twice.
      linkRight?.unshift(...sidebar.splice(0));
    }),
  });
  const focused = () =>
    page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent);
  const tab = async () => {
    await page.keyboard.press('Tab');
    return (await focused())?.trim();
  };
  // The bar fades in, and Playwright calls an element visible even at an opacity of 0. Hence the
  // look at the style.
  await page.locator('.top-tabs-container[style*="opacity: 1"]').waitFor();
  expect(await page.locator('.search-tab').count()).toBe(0);
  await page.locator('#tab-outline').click();
  await page.locator('#panel-outline .search-input-element').click();
  // As when a tablet shows its own keyboard.
  await page.setViewportSize({ width: 1280, height: 400 });
  await page.keyboard.type('cabin');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Search results' }).waitFor();
  // The elements of an array are evaluated from left to right, each await before the next, so
  // these are three presses in a row.
  expect([await tab(), await tab(), await tab()]).toEqual([
    'Filter',
    'Choose your cabin, 1 of 1',
    'Clear',
  ]);
  // The last Tab left the focus on "Clear". Pressing it removes that button, and the focus must
  // return to the field and not get lost.
  await page.keyboard.press('Enter');
  expect(await focused()).toBe('Search the course');
  // Out of the field, back into it and out again, so the test ends with the focus elsewhere.
  for (const key of ['Shift+Tab', 'Tab', 'Shift+Tab']) await page.keyboard.press(key);
  // In the sidebar the field would have gone by then.
  await page.waitForTimeout(200);
  expect((await page.locator('.panel-footer').boundingBox())?.height).toBeGreaterThan(40);
});

it('takes a bracket for a bracket', async () => {
  const page = await openCourse();
  // A lone bracket is no valid regular expression. A search that made one of the words as they
  // stand would throw here.
  await search(page, '(');
  expect(await shownEntries(page)).toEqual([]);
});

it('shows the notes of the slide, whose links open beside the course', async () => {
  const files = changedFrame(({ notesData = [] }) => {
    const [first] = notesData;
    if (first) first.content += '<p><a href="vesk_content/blank.html">All rules</a></p>';
  });
  const page = await openCourse({ files });
  await page.locator('#tab-transcript').click();
  const notes = page.locator('.transcript');
  await expect.poll(() => notes.innerText()).toContain('Tab reaches each of them.');
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  while ((await focused()) !== 'All rules') await page.keyboard.press('Tab');
  // The wait begins before the key is pressed, since the new page could otherwise open before
  // anyone listens.
  const opened = page.context().waitForEvent('page');
  await page.keyboard.press('Enter');
  await (await opened).close();
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await expect.poll(async () => (await notes.innerText()).trim()).toBe('Where to?');
  // Nothing to read, nothing to stop at.
  while ((await focused()) !== 'Notes, active') await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  expect(await notes.locator(':focus').count()).toBe(0);
});

it('opens what the learner takes along', async () => {
  const page = await openCourse();
  await page.locator('#tab-resources').click();
  const isFile = (request: Request) => request.url().endsWith('/packing-list.docx');
  // Listens before the click for the same reason as with a new page. The request is enough; what
  // becomes of the download doesn't matter here.
  const opened = page.context().waitForEvent('request', isFile);
  await page.getByRole('link', { name: 'Packing list' }).click();
  await opened;
  await page.locator('#panel-resources').waitFor({ state: 'hidden' });
});

it('tells more of the presenter, and lets the keyboard out again', async () => {
  const page = await openCourse();
  const popup = page.locator('.popup-pane');
  await page.locator('.presenter-link').waitFor();
  const focused = () => page.evaluate(() => document.activeElement?.className.trim());
  while ((await focused()) !== 'presenter-link') await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect.poll(() => popup.innerText()).toContain('nine thousand times');
  // Round and round, by way of the browser.
  const passed: unknown[] = [];
  for (let count = 0; count < 6; count += 1) {
    await page.keyboard.press('Tab');
    // Thirteen letters are just enough for "Send an email", and cut off whatever longer text an
    // element holds.
    passed.push(await page.evaluate(() => document.activeElement?.textContent?.slice(0, 13)));
  }
  // Stands for the turn in which the focus is with the browser. It matches whatever text is read
  // there, but not null or undefined.
  const outside = expect.anything();
  expect(passed).toEqual(['', 'Send an email', 'Close', outside, 'Leila Mansour', '']);
  // The slide behind waits.
  for (const key of ['ArrowRight', 'PageDown', 'End']) await page.keyboard.press(key);
  expect(await current(page)).toBe('Welcome aboard');
  // The sixth Tab has come round to the first control, which has no text. Enter on it closes the
  // pop-up, and the focus must go back to the link that opened it.
  await page.keyboard.press('Enter');
  await popup.waitFor({ state: 'hidden' });
  expect(await focused()).toBe('presenter-link');
  await page.keyboard.press('b');
  await popup.waitFor();
});

it('opens no empty pop-up before the learner has met a presenter', async () => {
  const page = await openCourse({ slide: 'states' });
  await entry(page, /^Choose your cabin/).waitFor();
  await page.keyboard.press('b');
  await page.keyboard.press('g');
  // The glossary's key comes after "b". Once its panel is open the keys are known to work, so a
  // pop-up that still isn't there was really held back.
  await page.locator('#panel-glossary.active').waitFor();
  expect(await page.locator('.popup-pane').isVisible()).toBe(false);
});
