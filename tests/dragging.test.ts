/*
 * Drags things about on four slides, by mouse and by finger, and checks where they come to rest;
 * two further tests scroll and walk through the ordering list. `hands` makes a `Hand` for a page,
 * and `drag` leads it from the middle of one labelled thing to the middle of another. Three of the
 * dragging tests also reload through `comeBack`, and these open the course with `alone`, so that
 * the browser keeps the progress. Positions are measured just before use, since scrolling and
 * dropping shift them.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openCourse } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';

/** Holds something and lets it go. */
interface Hand {
  /**
   * Calls go in the order `take`, `moveTo` as often as needed, `letGo`. Places are in pixels of
   * the viewport.
   */
  take(place: Point): Promise<void>;
  moveTo(place: Point): Promise<void>;
  letGo(): Promise<void>;
}

const hands: Record<'mouse' | 'finger', (page: Page) => Promise<Hand>> = {
  async mouse({ mouse }) {
    return {
      async take([x, y]) {
        await mouse.move(x, y);
        await mouse.down();
      },
      // Five steps give the page moves along the way, not just a jump to the end.
      moveTo: ([x, y]) => mouse.move(x, y, { steps: 5 }),
      letGo: () => mouse.up(),
    };
  },

  async finger(page) {
    const fingers = await fingersOn(page);
    // The fingers need both ends of a move, so the last place is remembered between calls.
    let place: Point = [0, 0];
    return {
      async take(start) {
        place = start;
        await fingers.down(start);
      },
      async moveTo(end) {
        await fingers.move([place], [end]);
        place = end;
      },
      letGo: () => fingers.up(),
    };
  },
};

const middleOf = async (thing: Locator): Promise<Point> => {
  const box = await thing.boundingBox();
  // There is no box for a thing that is not visible; failing here names it, where a made-up point
  // would drag something else.
  if (!box) throw new Error(`${thing} is not on the page`);
  return [box.x + box.width / 2, box.y + box.height / 2];
};

async function drag(page: Page, hand: Hand, item: string, place: string): Promise<void> {
  const [held, target] = [page.getByLabel(item).first(), page.getByLabel(place).first()];
  // Comes before both measurements, as scrolling may move the held item as well as the target.
  await target.scrollIntoViewIfNeeded();
  await hand.take(await middleOf(held));
  await hand.moveTo(await middleOf(target));
  await hand.letGo();
}

/** Without an LMS the course keeps the learner's progress in the browser. */
const alone = { globals: { lmsPresent: false } };

async function comeBack(page: Page): Promise<void> {
  await page.reload();
  // The keys must wait for the question, or they would go to a page that is not ready. What Tab
  // reaches first has to be the choice that resumes, since the tests then look for their earlier
  // work.
  await page.getByText('Start over').waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
}

const answer = (page: Page) => page.getByRole('button', { name: 'That is my answer' }).click();

const bothHands = it.each([
  ['mouse', { width: 1280, height: 720 }],
  ['finger', { width: 800, height: 900 }],
] as const);

bothHands('loads the ferry with the %s', async (kind, viewport) => {
  const page = await openCourse({ ...alone, slide: 'cargo', viewport });
  const hand = await hands[kind](page);
  const placesOf = (...names: string[]) =>
    Promise.all(names.map((name) => middleOf(page.getByLabel(name))));
  await page.getByText('0 of 13').waitFor();

  for (const crate of ['pears', 'tea', 'lamps']) await drag(page, hand, crate, 'The hold');
  await drag(page, hand, 'Orange lifebuoy', 'The hook');
  await drag(page, hand, 'Green parasol', 'The sun deck');
  // It has no business there.
  const [home] = await placesOf('Island mailbag');
  await drag(page, hand, 'Island mailbag', 'The hold');
  expect(await placesOf('Island mailbag')).toEqual([home]);
  await page.getByText('5 of 13').waitFor();
  const [pears, tea, lamps] = await placesOf('pears', 'tea', 'lamps');
  // The crates line up in rows: tea stands level with the pears, and the lamps go into a lower
  // row.
  expect(tea?.[1]).toBe(pears?.[1]);
  expect(lamps?.[1]).toBeGreaterThan(pears?.[1] ?? 0);

  const stowed = ['pears', 'tea', 'lamps', 'Orange lifebuoy', 'Green parasol'];
  const before = await placesOf(...stowed);
  await comeBack(page);
  await page.getByText('5 of 13').waitFor();
  // Whole slide pixels are remembered.
  for (const [index, [x, y]] of (await placesOf(...stowed)).entries()) {
    // A precision of -0.5 allows a difference below 10^0.5 / 2, about 1.6 pixels, which leaves
    // room for rounding to slide pixels at another scale.
    expect(x).toBeCloseTo(before[index]?.[0] ?? 0, -0.5);
    expect(y).toBeCloseTo(before[index]?.[1] ?? 0, -0.5);
  }
  // The hook holds one. The other one is free again.
  const next = await hands[kind](page);
  await drag(page, next, 'Green lifebuoy', 'The hook');
  // Index 3 in `stowed` is the orange lifebuoy, so this is the spot on the hook that it held
  // before the reload.
  expect(await placesOf('Green lifebuoy')).toEqual([before[3]]);
  expect(await placesOf('Orange lifebuoy')).not.toEqual([before[3]]);
});

bothHands('fills the gaps of a sentence with the %s', async (kind, viewport) => {
  const page = await openCourse({ ...alone, slide: 'wordbank', viewport });
  const hand = await hands[kind](page);
  await drag(page, hand, 'a parrot', 'First gap');
  await drag(page, hand, 'a chart', 'Second gap');
  const before = await middleOf(page.getByLabel('a chart'));
  await comeBack(page);
  await page.getByLabel('a chart').waitFor();
  // Polled, because the label can be there before the word is back in its gap.
  await expect.poll(() => middleOf(page.getByLabel('a chart'))).toEqual(before);
  const next = await hands[kind](page);
  // The first gap still holds the parrot from before the reload, and the crew takes its place.
  await drag(page, next, 'a crew', 'First gap');
  await answer(page);
  await page.getByText('That is right').waitFor();
  // What is handed in stays as it is.
  const crew = page.getByLabel('a crew', { exact: true });
  const answered = await middleOf(crew);
  await drag(page, next, 'a mermaid', 'First gap');
  expect(await middleOf(crew)).toEqual(answered);
});

bothHands('puts pairs together in a scroll area with the %s', async (kind, viewport) => {
  const page = await openCourse({ slide: 'signs', viewport });
  const hand = await hands[kind](page);
  const pairs = [
    ['Her port side', 'A red light'],
    // On the wrong one first.
    ['Her starboard side', 'A white light astern'],
    ['Her starboard side', 'A green light'],
    ['She sails away', 'A white light astern'],
    ['She has run aground', 'Three balls'],
    ['She needs help', 'An orange smoke'],
    ['All aboard', 'A yellow flag'],
  ] as const;
  for (const [meaning, sign] of pairs) {
    await page.getByLabel(meaning).scrollIntoViewIfNeeded();
    await drag(page, hand, meaning, sign);
  }
  await answer(page);
  await page.getByText('That is right').waitFor();
  // Seven drags make six pairs, because the starboard side is moved from a wrong sign to the right
  // one. Each pair shows two dots.
  expect(await page.locator('.dragdrop-review-dot-drag-correct').count()).toBe(2 * 6);
});

bothHands('brings a long list into order with the %s', async (kind, viewport) => {
  const page = await openCourse({ ...alone, slide: 'castingOff', viewport });
  const hand = await hands[kind](page);
  const steps = ['Count', 'Raise', 'Start', 'Sound', 'Let go', 'Steer', 'Wave'];
  const places = page.locator('.sequence-ctrl-drop');
  const list = page.locator('.sequence-ctrl-scroll-area');
  const scrolled = () => list.evaluate(({ scrollTop }) => scrollTop);
  await page.locator('.slide-object-sequencectrl.shown').waitFor();

  for (const [place, step] of steps.entries()) {
    const held = page.getByRole('listitem', { name: step });
    // A label starts with the item's present position, so at `place` 0 an item labelled '1.' is
    // already right and is left alone. Places are filled from the top, and the ones done stay put.
    if ((await held.getAttribute('aria-label'))?.startsWith(`${place + 1}.`)) continue;
    await held.scrollIntoViewIfNeeded();
    const [x, y] = await middleOf(held);
    await hand.take([x, y]);
    // Held above the list, it brings down the places that are out of sight.
    await hand.moveTo([x, ((await list.boundingBox())?.y ?? 0) - 5]);
    await expect.poll(scrolled).toBe(0);
    // Measured only after the list has scrolled to its top; an earlier measurement would point to
    // where the place used to be.
    await hand.moveTo([x, (await middleOf(places.nth(place)))[1] - 5]);
    await hand.letGo();
  }
  await comeBack(page);
  await page.getByRole('listitem', { name: '7. Wave' }).waitFor();
  await answer(page);
  await page.getByText('That is right').waitFor();
});

it('lets a finger scroll a long list by its edge, where a phone has no room beside the items', async () => {
  const viewport = { width: 390, height: 700 };
  const page = await openCourse({ slide: 'castingOff', query: 'deviceType=phone', viewport });
  await page.locator('.play-icon').click();
  const list = page.locator('.sequence-ctrl-scroll-area');
  // The start screen fades, and keeps the slide out of reach until it is gone.
  await list.click({ trial: true });
  const [, y] = await middleOf(list);
  const [edge] = await middleOf(page.locator('.sequence-ctrl-finger-room'));
  const fingers = await fingersOn(page);
  await fingers.down([edge, y]);
  // Moving up by 60 pixels pushes the content up, so `scrollTop` grows. The check asks for just
  // over 10, not the full distance.
  await fingers.move([[edge, y]], [[edge, y - 60]], 200);
  await fingers.up();
  await expect.poll(() => list.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(10);
});

it('walks through a list by keyboard, and out of it', async () => {
  const page = await openCourse({ slide: 'castingOff' });
  await page.getByLabel('The steps, in your order').focus();
  // Presses the key `count` times and joins the first two characters of each focused label, so an
  // item labelled '7. Wave' gives '7.'. Focus carries over from one call to the next.
  const walk = async (key: string, count: number) => {
    const names: string[] = [];
    for (let step = 0; step < count; step += 1) {
      await page.keyboard.press(key);
      const name = await page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
      names.push(name?.slice(0, 2) ?? '');
    }
    return names.join(' ');
  };
  expect(await walk('Tab', 2)).toBe('1. 2.');
  // The three walks run one after another: End goes to the last item, Home back to the first, and
  // Tab on from there to the second.
  expect([await walk('End', 1), await walk('Home', 1), await walk('Tab', 1)]).toEqual([
    '7.',
    '1.',
    '2.',
  ]);
  const sides = (selector: string) =>
    page.evaluate((each) => {
      const box = document.querySelector(each)?.getBoundingClientRect();
      return [box?.left, box?.right].map((side) => Math.round(side ?? 0));
    }, selector);
  const [left = 0, right = 0] = await sides('.sequence-ctrl-drag-container');
  // The focus box stands 4 pixels outside the container on either side.
  expect(await sides('.tab-focus-box')).toEqual([left - 4, right + 4]);
  // To the list as a whole, and to what comes before it.
  expect(await walk('Shift+Tab', 3)).toBe('1. Th Al');
  // Focus is now on the stop before the list, so nine Tabs cover the list as a whole, its seven
  // items and one stop after them.
  expect(await walk('Tab', 9)).toBe('Th 1. 2. 3. 4. 5. 6. 7. Th');
});
