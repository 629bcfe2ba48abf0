/*
 * Plays a random but repeatable visit for each keeper of progress, closes the course again and
 * again, and checks that the slide after 'Resume' reads as it did before. The test draws steps and
 * closings from a seeded generator, `Learner` carries them out, and `ways` holds the closings.
 * `Learner` keeps the current page and course frame, which must be renewed after each closing. The
 * slide is read only after a pause of at least `GRACE`, because later changes may be lost.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout } from 'node:timers/promises';
import {
  type Browser,
  type BrowserContext,
  chromium,
  type Frame,
  type Page,
} from 'playwright-core';
import { afterAll, beforeAll, expect, inject, it, vi } from 'vitest';
import { packagePath } from '../tools/lms/packagePath.ts';
import { lmsPath } from '../tools/lms/page/launchOptions.ts';

/** Another number plays other closings. A failure names the steps that led to it. */
const SEED = Number(process.env.SEED ?? 14);
const CLOSINGS = 8;
/** Milliseconds. What happened within them before the end may be lost. */
const GRACE = 100;
/** Milliseconds that a slide may take on a busy machine. */
const PATIENCE = 20_000;

/** Where the learner's progress is kept. */
const KEEPERS = ['SCORM 1.2', 'SCORM 2004', 'AICC', 'the browser'];

const CROSS = 'To the other bay';
const STEPS = ['Sail on', 'A shell', 'Open the log', 'Close', CROSS];

let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch(inject('browser'));
});
afterAll(() => browser.close());

/** A learner who takes the course, and leaves it in every way there is. */
class Learner {
  private page!: Page;
  private course!: Page | Frame;

  constructor(
    private readonly context: BrowserContext,
    private readonly keeper: string,
  ) {}

  private get isAlone(): boolean {
    return this.keeper === 'the browser';
  }

  /**
   * Each launch is a new page in the same context, so it finds the browser storage that the closed
   * page left behind.
   */
  async launch(): Promise<void> {
    this.page = await this.context.newPage();
    await this.page.goto(
      this.isAlone
        ? `${packagePath({ globals: { lmsPresent: false } })}index_lms_html5.html`
        : lmsPath({ standard: this.keeper }),
    );
    await this.findCourse();
  }

  /**
   * Looks every 20 milliseconds and sets no limit of its own; the timeout of the test is what
   * reports a course that fails to appear.
   */
  private async findCourse(): Promise<void> {
    for (;;) {
      const frame = this.page.frames().find((each) => each.url().includes('index_lms_html5'));
      if (frame) {
        this.course = frame;
        return;
      }
      await setTimeout(20);
    }
  }

  async press(name: string | RegExp): Promise<void> {
    await this.course.getByRole('button', { name }).first().click();
  }

  /** Presses what is there to press. */
  async tryTo(name: string): Promise<void> {
    const target = this.course.getByLabel(name, { exact: true }).last();
    // Steps are drawn blindly, so one that the present slide does not offer counts as done.
    if (!(await target.isVisible())) return;
    const bay = await this.title();
    await target.click();
    if (name !== CROSS) return;
    // Without this wait the next step could still act on the slide that is being left. It relies
    // on the two bays having different titles.
    await vi.waitFor(async () => expect(await this.title()).not.toBe(bay), PATIENCE);
  }

  private async title(): Promise<string> {
    const [title = ''] = (await this.text()).split('\n');
    return title;
  }

  /** Texts on slides hold blanks of several kinds. */
  private async text(): Promise<string> {
    const text = await this.course.locator('.slide').last().innerText();
    // Turns all white space but line breaks into plain blanks. The breaks must stay, as `title`
    // takes the first line.
    return text.replace(/[^\S\n]/g, ' ');
  }

  /** The slide as the learner sees it; of one that starts afresh each time, only which it is. */
  async slide(): Promise<string> {
    const slide = this.course.locator('.slide').last();
    const title = await this.title();
    if (title !== 'The bay that remembers') return title;
    const boat = await slide.getByLabel('A boat').boundingBox();
    const shell = await slide.getByLabel('A shell').isChecked();
    return `${await this.text()}\nboat at ${Math.round(boat?.x ?? 0)}, shell ${shell}`;
  }

  async leave(way: keyof typeof ways): Promise<void> {
    await ways[way](this.page, this.course, () => this.prepareLogOut());
    // A reload keeps the page, so only the frame has to be found again. The other ways end with a
    // closed page and need a new launch.
    if (way === 'reload') await this.findCourse();
    else await this.launch();
  }

  /** How the LMS ends the session by itself: it hears nothing more of it. */
  private async prepareLogOut(): Promise<() => unknown> {
    if (this.keeper === 'AICC') {
      // Read while the page is still open. The request itself is sent later from the test's
      // process, so it does not depend on the page.
      const session = await this.page.evaluate(() => localStorage.getItem('test-lms:aicc-session'));
      const body = new URLSearchParams({ command: 'EXITAU', session_id: session ?? '' });
      return () => fetch(`${inject('serverUrl')}/aicc`, { method: 'POST', body });
    }
    await this.page.evaluate(() => {
      const page = window as unknown as Record<string, Record<string, () => string>>;
      const api = page.API ?? page.API_1484_11 ?? {};
      const end = () => {
        for (const name of Object.keys(api)) api[name] = () => 'false';
      };
      // The timer lets the handlers of `beforeunload` finish first: calls made in them still get
      // through, and later ones are answered with 'false'. Where the window has neither API, there
      // is nothing to replace.
      addEventListener('beforeunload', () => window.setTimeout(end));
    });
    // Holds back the next page long enough for that timer to fire in the old one.
    return () => setTimeout(GRACE);
  }
}

type Way = (
  page: Page,
  course: Page | Frame,
  prepareLogOut: () => Promise<() => unknown>,
) => Promise<unknown>;

const ways = {
  async reload(_page, course) {
    // Put off by a timer, so that `evaluate` can return before its page goes away.
    await course.evaluate(() => void window.setTimeout(() => location.reload()));
    // The new page has its own memory.
    await course.waitForFunction(() => !('wasThere' in window));
  },
  async 'tab closed'(page) {
    // Listens before closing, because `close` with `runBeforeUnload` does not wait until the page
    // is gone.
    const isClosed = page.waitForEvent('close');
    await page.close({ runBeforeUnload: true });
    await isClosed;
  },
  async 'page left'(page) {
    await page.goto('/package/lms/goodbye.html');
    await page.close();
  },
  async 'hidden and killed'(page, course) {
    // Without an LMS the main frame is the course itself. The set then holds it once, and it is
    // hidden only once.
    for (const each of new Set([page.mainFrame(), course])) {
      await each.evaluate(() => {
        Object.defineProperty(document, 'hidden', { value: true });
        document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
      });
    }
    await setTimeout(GRACE);
    // The crash makes the navigation fail, which is expected here.
    await page.goto('chrome://crash').catch(() => {});
    await page.close();
  },
  async 'log out'(page, _course, prepareLogOut) {
    const logOut = await prepareLogOut();
    // Which the LMS does before it answers with its next page.
    const server = createServer(async (_request, response) => {
      await logOut();
      response.end('Goodbye');
    });
    // Port 0 lets the system choose a free one, so tests running side by side do not collide.
    await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
    await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`);
    await page.close();
    server.close();
    server.closeAllConnections();
  },
} satisfies Record<string, Way>;

/** Numbers from 0 up to 1, the same ones for a seed. */
function randomFrom(seed: number): () => number {
  // Must not start at 0, which would stay 0. From 14 the first state is 14 × 48271 = 675794, and
  // the first number about 0.0003.
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

const NAME = 'brings back all that the learner had done: %s';

it.concurrent.each(KEEPERS)(NAME, { timeout: 240_000 }, async (keeper) => {
  const context = await browser.newContext({ baseURL: inject('serverUrl') });
  context.setDefaultTimeout(PATIENCE);
  // Each keeper has its own generator, so the order in which concurrent tests run does not change
  // what any of them plays.
  const random = randomFrom(SEED + KEEPERS.indexOf(keeper));
  const pick = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)] as T;
  const story: string[] = [];
  const learner = new Learner(context, keeper);
  await learner.launch();
  await learner.press('Start the tour');
  await learner.press(/^Back home/);
  await vi.waitFor(
    async () => expect(await learner.slide()).toContain('The bay that remembers'),
    PATIENCE,
  );

  for (let closing = 0; closing < CLOSINGS; closing++) {
    // Makes two to five steps: a start of 3.4 runs at 3.4, 2.4, 1.4 and 0.4, which is four.
    for (let steps = 1 + random() * 4; steps > 0; steps--) {
      const step = pick(STEPS);
      story.push(step);
      await learner.tryTo(step);
    }
    await setTimeout(GRACE + random() * 400);
    const before = await learner.slide();
    const way = pick(Object.keys(ways) as (keyof typeof ways)[]);
    // Noted before it happens, so that a failure names this closing too.
    story.push(way);
    await learner.leave(way);
    await learner.press('Resume');
    await vi.waitFor(
      async () => expect(await learner.slide(), story.join(', ')).toBe(before),
      PATIENCE,
    );
  }
  await context.close();
});
