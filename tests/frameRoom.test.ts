/*
 * Checks how the frame shares out its room: when the sidebar opens, covers the slide or goes away,
 * which tabs stand in the top bar or in its list, and how a phone's menu behaves. Each test opens
 * a course at a chosen window size, often with altered frame data, then resizes, clicks or types.
 * Since the frame settles with a delay, results are mostly polled, and a fixed pause stands where
 * nothing should happen.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { changedFrame } from './changedFiles.ts';

/**
 * These locators look the element up anew at each use, so they stay good when the frame replaces
 * or moves it.
 */
const sidebar = (page: Page) => page.locator('.area-secondary-wrapper');
const menuControl = (page: Page) => page.locator('.menu-icon-wrapper');
const tab = (page: Page, name: string) => page.locator(`#tab-${name}`);
const dots = (page: Page) => page.locator('.top-tabs-drop-icon');
/** The bar shows once it is known which tabs have room in it. */
const settledBar = (page: Page) => page.locator('.top-tabs-container[style*="opacity: 1"]');

/** Its panel is open, and the line stands under it. */
const selectedTab = (page: Page, name: string) =>
  page.locator(`.tab-${name}.active .selected-animation-done`);

/**
 * A sidebar without a box counts as 0 wide, the same as one folded to nothing.
 */
const sidebarWidth = async (page: Page) =>
  Math.round((await sidebar(page).boundingBox())?.width ?? 0);
const resize = (page: Page, width: number) => page.setViewportSize({ width, height: 720 });

it('closes the sidebar in a narrow window and opens it again in a wide one', async () => {
  // 899 and 900 lie on either side of the width at which the sidebar opens by itself.
  const page = await openCourse({ viewport: { width: 899, height: 720 } });
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  expect(await sidebarWidth(page)).toBe(0);
  await resize(page, 900);
  await expect.poll(() => sidebarWidth(page)).toBe(245);

  // One that the learner has closed stays so.
  await menuControl(page).click();
  await expect.poll(() => sidebarWidth(page)).toBe(0);
  await resize(page, 1200);
  // There is no change to wait for here, so the pause gives a sidebar that wrongly opens the time
  // to show.
  await page.waitForTimeout(400);
  expect(await sidebarWidth(page)).toBe(0);
});

it('opens no sidebar by itself that the author wants closed', async () => {
  // It starts narrow because widening the window is what opens the sidebar in the test above. Only
  // the author's flag differs.
  const page = await openCourse({
    viewport: { width: 899, height: 720 },
    files: changedFrame(({ controlOptions }) => {
      Object.assign(controlOptions?.sidebarOptions ?? {}, { closed: true });
    }),
  });
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  await resize(page, 1200);
  await page.waitForTimeout(400);
  expect(await sidebarWidth(page)).toBe(0);
});

it('lays an open sidebar over the slide of a narrow window', async () => {
  const page = await openCourse({ viewport: { width: 700, height: 720 } });
  const start = page.getByRole('button', { name: 'Start the tour' });
  await start.waitFor();
  // Measured before the sidebar opens. The same box afterwards shows that the sidebar covers the
  // slide and does not push or shrink it.
  const place = await start.boundingBox();
  await menuControl(page).click();
  await expect.poll(() => sidebarWidth(page)).toBe(245);
  expect(await start.boundingBox()).toEqual(place);
  await page.locator('.sidebar-overlay').click({ position: { x: 600, y: 300 } });
  await expect.poll(() => sidebarWidth(page)).toBe(0);
  // Playwright clicks only when the button itself would receive it, so this also proves that the
  // overlay is gone.
  await start.click();
});

it('opens no sidebar beside the slide of a large phone held across', async () => {
  const page = await openCourse({
    query: 'deviceType=phone',
    viewport: { width: 932, height: 430 },
  });
  await page.locator('.play-icon').click();
  await page.getByRole('button', { name: 'Start the tour' }).click();
  const heading = page.locator('.slide').getByText('Where to?');
  await heading.waitFor();
  // The browser's bars come.
  await page.setViewportSize({ width: 932, height: 380 });
  await page.waitForTimeout(400);
  expect(await sidebarWidth(page)).toBe(0);
  // Taken after the window has shrunk, so that only the sidebar could still move the heading.
  const place = await heading.boundingBox();
  await menuControl(page).click();
  await page.locator('.floating-sidebar').waitFor();
  await expect.poll(() => sidebarWidth(page)).toBeGreaterThan(300);
  expect(await heading.boundingBox()).toEqual(place);
});

it('has Next at the end of the bar, also where nothing else is in it', async () => {
  const page = await openCourse({
    files: changedFrame(({ controlLayouts }) => {
      const none = { volume: false, seekbar: false, pauseplay: false, replay: false };
      Object.assign(controlLayouts.first ?? {}, none);
    }),
  });
  // Adds left edge and width to get the right edge of each part. Rounding keeps fractions of a
  // pixel from telling them apart.
  const ends = ['.slide-control-button-next', '#main-window .slide'].map(async (part) => {
    const { x, width } = (await page.locator(part).boundingBox()) ?? { x: 0, width: 0 };
    return Math.round(x + width);
  });
  const [button, slide] = await Promise.all(ends);
  expect(button).toBe(slide);
});

it('keeps the slide of a phone clear of the buttons below it, else in the middle', async () => {
  const viewport = { width: 375, height: 450 };
  const page = await openCourse({ slide: 'chart', query: 'deviceType=phone', viewport });
  await page.locator('.play-icon').click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  const edges = async (selector: string) => {
    const { y, height } = (await page.locator(selector).boundingBox()) ?? { y: 0, height: 0 };
    return { top: y, bottom: y + height };
  };
  const slide = () => edges('#main-window .slide-container');
  // The buttons are measured once, while the slide is polled until its lower edge has come to lie
  // above them.
  const { top } = await edges('.slide-control-button-previous');
  await expect.poll(async () => (await slide()).bottom).toBeLessThan(top);
  await page.setViewportSize({ width: 375, height: 667 });
  const space = await edges('.main-window-slide-container');
  // The gap above the slide less the gap below it. With a space from 100 to 500 and a slide from
  // 200 to 401 the gaps are 100 and 99, so it is 1 off, which still passes.
  const offCentre = async () => {
    const { top, bottom } = await slide();
    return Math.abs(top - space.top - (space.bottom - bottom));
  };
  await expect.poll(offCentre).toBeLessThan(2);
});

it('shows the panels that the layout of the slide offers', async () => {
  const page = await openCourse({
    slide: 'welcome',
    files: changedFrame(({ controlLayouts }) => {
      // The two layouts differ in both directions: the step from the first slide to the tour has
      // to bring the transcript and take the glossary away.
      Object.assign(controlLayouts.first ?? {}, { transcript: false });
      Object.assign(controlLayouts.tour ?? {}, {
        outline: { enabled: false, search: false },
        glossary: false,
      });
    }),
  });
  // Opens the very panel that the next layout lacks. The frame then has to select another without
  // a click, and the transcript is the one left.
  await tab(page, 'glossary').click();
  expect(await tab(page, 'transcript').isVisible()).toBe(false);
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await selectedTab(page, 'transcript').waitFor();
  expect(await tab(page, 'glossary').isVisible()).toBe(false);
});

it('shows the whole title of a tab that cuts it', async () => {
  const title = 'Words that every sailor ought to know by heart';
  const page = await openCourse({
    files: changedFrame(({ stringTables }) => {
      Object.assign(stringTables.english?.string ?? {}, { glossary: title });
    }),
  });
  await expect.poll(() => tab(page, 'glossary').getAttribute('title')).toBe(title);
  // A tab that shows its title in full may have an empty attribute or none at all.
  expect(await tab(page, 'outline').getAttribute('title')).toBeFalsy();
});

it('runs a trigger of the course for a link of the author, wherever it stands', async () => {
  const page = await openCourse({
    files: changedFrame(({ controlOptions }) => {
      const { tabs = {} } = controlOptions?.sidebarOptions ?? {};
      // Takes the second entry out of the right side of the top bar and puts it first in the
      // sidebar, so that it stands only there.
      tabs.sidebar?.unshift(...(tabs.linkRight?.splice(1, 1) ?? []));
    }),
  });
  await page.locator('.area-secondary').getByText('All stops').click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  // The link has done its work without becoming the selected tab, as a panel's tab would.
  expect(await page.locator('.tab.active').innerText()).toContain('Menu');
});

/**
 * Resources are left out on purpose: their tab stands in the top bar, and that is what the two
 * cases below differ in.
 */
const noPanels = { outline: { enabled: false }, glossary: false, transcript: false };

it.each([
  ['nothing', { ...noPanels, resources: false }],
  ['only what stands in the top bar', noPanels],
])('takes the sidebar away when a layout offers %s', async (_, flags) => {
  const page = await openCourse({
    files: changedFrame(({ controlLayouts }) => {
      Object.assign(controlLayouts.tour ?? {}, flags);
    }),
  });
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await expect.poll(() => sidebar(page).isVisible()).toBe(false);
  expect(await menuControl(page).isVisible()).toBe(false);
});

it.each([320, 380])('has a list for tabs that a slide brings, %d pixels wide', async (width) => {
  const page = await openCourse({
    viewport: { width, height: 600 },
    files: changedFrame(({ controlLayouts, controlOptions }) => {
      // The first slide offers no panels, so its bar has nothing for a list. The sidebar's tabs
      // become the only ones of the top bar, and the next slide's layout brings them in.
      Object.assign(controlLayouts.first ?? {}, noPanels);
      const options = controlOptions?.sidebarOptions;
      if (options) options.tabs = { linkRight: options.tabs?.sidebar };
    }),
  });
  // Until the bar has come to rest.
  await page.waitForTimeout(1500);
  expect(await dots(page).isVisible()).toBe(false);
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await dots(page).waitFor();
});

it('keeps the links that find no room in a list', async () => {
  const page = await openCourse({ viewport: { width: 1280, height: 720 } });
  await tab(page, 'news').waitFor();
  await expect.poll(() => dots(page).count()).toBe(0);
  await resize(page, 560);
  await dots(page).waitFor();
  // Room runs out in steps: at 560 pixels the news has gone to the list while the resources still
  // stand in the bar, and at 360 both are in the list.
  await expect.poll(() => tab(page, 'resources').evaluate(isInList)).toBe(false);
  await expect.poll(() => tab(page, 'news').evaluate(isInList)).toBe(true);

  await resize(page, 360);
  await expect.poll(() => tab(page, 'resources').evaluate(isInList)).toBe(true);
  // Until the window has come to rest, the list closes again.
  await page.waitForTimeout(400);
  await dots(page).click();
  await tab(page, 'resources').click();
  // Being in the document is enough here, as the class on the item already tells that it is open.
  await page.locator('.topmenu-item.active #panel-resources').waitFor({ state: 'attached' });
  expect(await tab(page, 'news').isVisible()).toBe(false);
  // From the panel the dots lead back to the list.
  await dots(page).click();
  await tab(page, 'news').click();
  await page.locator('.message-window-text', { hasText: 'The ferry is on time.' }).waitFor();
  // The closed list stays in the document and only gains a class. The usual wait is for something
  // visible and would not suit an element that is hidden.
  await page.locator('.top-tabs-drop.invisible').waitFor({ state: 'attached' });
});

it('lets chapters fold in a menu that stands in that list', async () => {
  const page = await openCourse({
    viewport: { width: 360, height: 640 },
    query: 'deviceType=phone',
    files: changedFrame(({ controlOptions }) => {
      const { tabs = {} } = controlOptions?.sidebarOptions ?? {};
      // Moves the first tab of the sidebar to the front of the top bar, where a window this narrow
      // puts it in the list.
      tabs.linkRight?.unshift(...(tabs.sidebar?.splice(0, 1) ?? []));
    }),
  });
  await page.getByRole('button', { name: 'Play' }).click();
  await dots(page).click();
  await tab(page, 'outline').click();
  const slide = page.getByRole('treeitem', { name: /^Where to\?/ });
  await slide.waitFor();
  const arrow = page.locator('.is-scene .icon-carrot').first();
  await arrow.click();
  await slide.waitFor({ state: 'hidden' });
  await arrow.click();
  // The click waits until the entry is visible, so it passes only if the second press on the arrow
  // has unfolded the chapter again.
  await slide.click();
  await page.locator('.slide').getByText('Where to?').waitFor();
});

it('keeps the focus on a link that moves into the list and back', async () => {
  const page = await openCourse({ viewport: { width: 1280, height: 720 } });
  await settledBar(page).waitFor();
  // The link is looked up afresh each time, so it counts as focused also if the frame has made a
  // new element for it.
  const isFocused = () => tab(page, 'news').evaluate((link) => link === document.activeElement);
  while (!(await isFocused())) await page.keyboard.press('Tab');
  // There and back: the link goes into the list at 560 pixels and returns to the bar at 1280. A
  // focused element that is taken out of the document loses the focus, so each move is followed by
  // its own check.
  for (const [width, inList] of [
    [560, true],
    [1280, false],
  ] as const) {
    await resize(page, width);
    await expect.poll(() => tab(page, 'news').evaluate(isInList)).toBe(inList);
    await expect.poll(isFocused).toBe(true);
  }
});

it('opens a panel by its key also where the bar has no room for the tab', async () => {
  const page = await openCourse({ viewport: { width: 360, height: 720 } });
  await settledBar(page).waitFor();
  const link = page.getByRole('link', { name: 'Packing list' });
  await page.keyboard.press('r');
  await link.waitFor();
  await page.keyboard.press('Escape');
  await link.waitFor({ state: 'hidden' });
});

/**
 * Playwright runs this inside the page, so it may use nothing else from this module. The tests
 * above can name it before its declaration because their bodies run once the module has loaded.
 */
const isInList = (element: Element) => element.closest('.top-tabs-drop') !== null;

it('opens for the keyboard what is out of sight, and makes room again', async () => {
  const page = await openCourse({ viewport: { width: 360, height: 720 } });
  await settledBar(page).waitFor();
  const tabTo = async (text: string) => {
    // Reads the text of whatever has the focus. Comparing only its beginning lets an element hold
    // more text after the name.
    const focused = () => page.evaluate(() => document.activeElement?.textContent ?? '');
    while (!(await focused()).startsWith(text)) await page.keyboard.press('Tab');
  };
  await tabTo('Glossary');
  // Reaching a tab in the closed sidebar opens it, and moving on to the top bar closes it again,
  // both without a key other than Tab.
  await expect.poll(() => sidebarWidth(page)).toBe(245);
  await tabTo('Resources');
  await expect.poll(() => sidebarWidth(page)).toBe(0);
  await page.keyboard.press('Enter');
  await page.locator('a:focus', { hasText: 'Boarding card' }).waitFor();
  // Past the last of the four.
  for (let count = 0; count < 4; count += 1) await page.keyboard.press('Tab');
  // The first link already has the focus, so three presses reach the last and the fourth leaves
  // the panel, which closes the list.
  await page.locator('.top-tabs-drop.invisible').waitFor({ state: 'attached' });
});

it('opens panels by keys', async () => {
  const page = await openCourse();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor();
  await page.keyboard.press('g');
  await selectedTab(page, 'glossary').waitFor();
  await page.keyboard.press('o');
  await selectedTab(page, 'outline').waitFor();
  const resources = page.locator('.topmenu-item.active', { has: tab(page, 'resources') });
  await page.keyboard.press('r');
  await resources.waitFor();
  await page.keyboard.press('r');
  // The locator asks for the active class, so it finds nothing as soon as the item closes, though
  // the tab itself stays in the bar.
  await resources.waitFor({ state: 'detached' });
});

it('takes turns between list and panel on a phone held upright', async () => {
  const viewport = { width: 390, height: 844 };
  const page = await openCourse({ query: 'forcemobile=1', viewport });
  const list = page.locator('.content-menu');
  const panel = page.locator('.content-tabs');
  // List first, panel second. Comparing them as a pair catches a moment when both or neither are
  // shown.
  const shown = async () => [await list.isVisible(), await panel.isVisible()];
  await page.locator('.hamburger-btn').click();
  await expect.poll(shown).toEqual([true, false]);
  await page.locator('.content-menu .glossary button').click();
  await expect.poll(shown).toEqual([false, true]);

  // Turned with the panel open, the phone has room for both, so the list comes back beside it.
  // Closing the tab then closes the two together.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(shown).toEqual([true, true]);
  await page.locator('.tab-close').click();
  await expect.poll(shown).toEqual([false, false]);
});

it('offers the search with the menu of a phone held across', async () => {
  const viewport = { width: 844, height: 390 };
  const page = await openCourse({ query: 'forcemobile=1', viewport });
  const search = page.locator('.mobile-search-button');
  await page.locator('.hamburger-btn').click();
  await search.click();
  await page.locator('.content-tabs > .panel-footer input').waitFor();
  await page.locator('.hamburger-btn').click();
  // The same button closes the menu, and the search has to go with it.
  await search.waitFor({ state: 'hidden' });
});

it("keeps the menu of a phone for the author's own links", async () => {
  const page = await openCourse({
    query: 'forcemobile=1',
    viewport: { width: 390, height: 844 },
    files: changedFrame((frame) => {
      // Clears the presenters and switches the panels and resources off in each layout, so that
      // the author's links are what is left to keep the menu for.
      frame.presenters = [];
      for (const layout of Object.values(frame.controlLayouts)) {
        Object.assign(layout, noPanels, { resources: false });
      }
    }),
  });
  await page.locator('.hamburger-btn').click();
  await page.locator('.content-menu').getByText('All stops').click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  // The menu is out of the way.
  expect(await page.locator('.option-pane.active').count()).toBe(0);
});
