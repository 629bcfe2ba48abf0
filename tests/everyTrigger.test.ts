import { devices, type Locator, type Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type CourseOptions, openCourse } from './browser.ts';
import { fingersOn, type Point } from './touch.ts';
import { triggerCourse } from './triggerCourse.ts';

/** What there is on the slide and in the frame, by name, and what the learner does to it. */
const DEEDS = {
  press: 'putDown',
  release: 'press',
  doubleClick: 'pressTwice',
  rollover: 'hover',
  rollout: 'hoverAndGo',
  rightClick: 'pressRight',
  releaseOutside: 'slipOff',
  drag: 'drag',
  locked: 'press',
  marker: 'press',
  info: 'press',
  'link in a text': 'press',
  field: 'pressAndLeave',
  slider: 'slide',
  picture: 'pressAndLeave',
  Next: 'press',
  Submit: 'press',
} as const;

type Deed = (target: Locator) => Promise<unknown>;

/** Not everything can be done with everything. */
type Hand = Partial<Record<(typeof DEEDS)[keyof typeof DEEDS], Deed>> & {
  press: Deed;
  /** What a press has opened. */
  close(): Promise<unknown>;
};

async function middleOf(target: Locator): Promise<Point> {
  const { x, y, width, height } = (await target.boundingBox()) ?? new DOMRect();
  return [x + width / 2, y + height / 2];
}

/** A pointer goes down there, perhaps moves on, and lets go. */
type Press = (from: Point, by?: Point) => Promise<void>;

function pointer(page: Page, pressAt: Press) {
  const press: Deed = async (target) => pressAt(await middleOf(target));
  const drag: Deed = async (target) => pressAt(await middleOf(target), [0, 60]);
  const close = () => press(page.getByLabel('Heard'));
  return {
    press,
    close,
    putDown: press,
    pressTwice: async (target) => {
      await press(target);
      await press(target);
    },
    pressAndLeave: async (target) => {
      await press(target);
      // A picture takes its time to grow, and to shrink.
      await page.waitForTimeout(500);
      await close();
      await page.waitForTimeout(500);
    },
    drag,
    slipOff: drag,
    // A screen reader's slider lies in the corner of the thumb.
    slide: async (target) => {
      const [x, y] = await middleOf(target);
      await pressAt([x + 10, y + 10], [100, 0]);
    },
  } satisfies Hand;
}

function mouseOn(page: Page): Hand {
  const { mouse } = page;
  const hand = pointer(page, async ([x, y], [right, down] = [0, 0]) => {
    await mouse.move(x, y);
    await mouse.down();
    await mouse.move(x + right, y + down, { steps: 5 });
    await mouse.up();
  });
  const hover: Deed = async (target) => mouse.move(...(await middleOf(target)));
  return {
    ...hand,
    hover,
    hoverAndGo: async (target) => {
      await hover(target);
      await mouse.move(1, 1);
    },
    pressRight: async (target) => mouse.click(...(await middleOf(target)), { button: 'right' }),
  };
}

async function fingerOn(page: Page): Promise<Hand> {
  const fingers = await fingersOn(page);
  const hand = pointer(page, async (from, by) => {
    await fingers.down(from);
    if (by) await fingers.move([from], [[from[0] + by[0], from[1] + by[1]]]);
    await fingers.up();
  });
  return { ...hand, hover: hand.press, hoverAndGo: hand.press };
}

function keysOn(page: Page): Hand {
  const { keyboard } = page;
  const press = async (target: Locator, ...keys: string[]) => {
    // A thumb has a slider beside it, of the same name.
    const hasFocus = () =>
      target.evaluate((element) => {
        const { activeElement } = document;
        const name = element.ariaLabel;
        return element.contains(activeElement) || (name && activeElement?.ariaLabel === name);
      });
    while (!(await hasFocus())) await keyboard.press('Tab');
    for (const key of keys) await keyboard.press(key);
  };
  return {
    press: (target) => press(target, 'Enter'),
    slide: (target) => press(target, 'ArrowRight'),
    pressAndLeave: (target) => press(target, 'Enter', 'Escape', 'Tab'),
    close: () => keyboard.press('Escape'),
  };
}

/** There, a finger that moves on something fixed scrolls the page, and no course hears of its end. */
const fingerOnLaptop = async (page: Page): Promise<Hand> => ({
  ...(await fingerOn(page)),
  slipOff: undefined,
});

/** As browsers tell of it on laptops, where they hide `ontouchstart`. */
function addTouchScreen(): void {
  Object.defineProperty(navigator, 'maxTouchPoints', { value: 5 });
}

const HANDS: Record<string, [(page: Page) => Hand | Promise<Hand>, CourseOptions?]> = {
  'the mouse': [mouseOn],
  'a finger on a laptop': [fingerOnLaptop, { firstScript: addTouchScreen }],
  'a finger on a phone': [fingerOn, { device: devices['iPhone 15 landscape'] }],
  keys: [keysOn],
};

it.each(Object.entries(HANDS))('uses everything on a slide by %s', async (_, [handOn, options]) => {
  const page = await openCourse({ files: triggerCourse, ...options });
  if (options?.device) await page.getByRole('button', { name: 'Play' }).click();
  const log = page.getByLabel('Heard');
  await log.waitFor();
  const hand = await handOn(page);
  const popUps = page.getByText('A hint').or(page.getByText('The news'));
  const countPopUps = () => popUps.filter({ visible: true }).count();

  let heard = 'Heard: ';
  for (const [label, deed] of Object.entries(DEEDS)) {
    const named = { name: label, exact: true };
    const target = page.getByRole('button', named).or(page.getByLabel(label, named)).first();
    const act = hand[deed];
    if (!act) continue;
    await act(target);
    if (label === 'locked') continue;
    heard += `${label} `;
    await expect.poll(() => log.getAttribute('aria-label'), { message: label }).toBe(heard);
    // Browsers click a moment after a touch.
    await page.waitForTimeout(50);
    expect(await countPopUps(), `what "${label}" opens`).toBe(1);
    await hand.close();
    await expect.poll(countPopUps, { message: `what "${label}" has opened` }).toBe(0);
  }
});
