import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, inject, it as plainIt, vi } from 'vitest';
import { packagePath } from '../tools/lms/packagePath.ts';
import type { Call } from '../tools/lms/page/callLog.ts';

/** In place of the player: starts the layer, and has something left to say when the page goes. */
const PLAYER = `
  addEventListener('load', () => {
    Start();
    addEventListener('pagehide', () => {
      SetDataChunk(GetDataChunk() + ', and the end');
      CommitData();
      ConcedeControl();
      Unload();
    });
  });`;

/** Answers are looked for often, and missed after three seconds. */
const BY_FRAME = {
  AICC_COMM_DISABLE_XMLHTTP: true,
  AICC_RE_CHECK_LOADED_INTERVAL: 20,
  AICC_RE_CHECK_ATTEMPTS_BEFORE_TIMEOUT: 150,
};
/** On a busy machine, a page of another host takes its time. */
const BY_PATIENT_FRAME = { ...BY_FRAME, AICC_RE_CHECK_ATTEMPTS_BEFORE_TIMEOUT: 1000 };
const BLIND = { ...BY_FRAME, AICC_COMM_DISABLE_IFRAME: true };

interface LaunchOptions {
  /** Settings of the LMS layer. */
  settings?: Record<string, unknown>;
  /** What is wrong with the LMS, as its address says it. */
  trouble?: string;
  /** The LMS is on another host than the course. */
  isForeign?: boolean;
  isPopup?: boolean;
}

/** One learner with a record at the LMS, and a browser of their own. */
class Learner {
  readonly #context: BrowserContext;
  readonly #session = crypto.randomUUID();
  /** What the layer told the learner. */
  readonly messages: string[] = [];

  constructor(context: BrowserContext) {
    this.#context = context;
    context.on('dialog', (dialog) => {
      this.messages.push(dialog.message());
      return dialog.dismiss();
    });
  }

  async launch(options: LaunchOptions = {}): Promise<Page> {
    // For one load only: a browser whose requests are watched sends the last ones out of order.
    const asPlayer = { times: 1 };
    await this.#context.route(
      '**/app.min.js',
      (route) => route.fulfill({ body: PLAYER }),
      asPlayer,
    );
    const page = await this.#context.newPage();
    const address = this.#address(options);
    if (!options.isPopup) {
      await page.goto(address);
      return page;
    }
    await page.goto('/package/vesk_content/blank.html');
    const popup = page.waitForEvent('popup');
    await page.evaluate((url) => void window.open(url, 'course', 'popup'), address);
    return popup;
  }

  /** A launch that succeeds. */
  async open(options?: LaunchOptions): Promise<Page> {
    const course = await this.launch(options);
    await course.waitForFunction('window.IsLoaded?.()');
    return course;
  }

  /** As when the learner closes the tab. A new launch must not meet a page that is still closing. */
  async closeTab(course: Page): Promise<void> {
    const isClosed = course.waitForEvent('close');
    await course.close({ runBeforeUnload: true });
    await isClosed;
  }

  #address({ settings, trouble = '', isForeign }: LaunchOptions): string {
    const lms = new URL('/aicc', inject('serverUrl'));
    lms.searchParams.set('trouble', trouble);
    if (isForeign) lms.hostname = '127.0.0.1';
    const query = new URLSearchParams({ AICC_URL: lms.href, AICC_SID: this.#session });
    const path = packagePath({ lms: { strLMSStandard: 'AICC', ...settings } });
    return `${path}index_lms_html5.html?${query}`;
  }

  /** All that reached the LMS. */
  async calls(): Promise<Call[]> {
    const answer = await fetch(`${inject('serverUrl')}/aicc/calls?session=${this.#session}`);
    return answer.json();
  }

  async latest(command: string): Promise<string | undefined> {
    return (await this.calls()).filter(({ name }) => name === command).pop()?.arguments[0];
  }

  /** What came after the start, once the course has said goodbye. */
  async reports(): Promise<string[]> {
    const commands = async () => (await this.calls()).map(({ name }) => name);
    await eventually(async () => expect(await commands()).toContain('EXITAU'));
    return (await commands()).filter((name) => name !== 'GETPARAM');
  }
}

let browser: Browser;
beforeAll(async () => {
  browser = await chromium.launch(inject('browser'));
});
afterAll(() => browser.close());

const it = plainIt.extend<{ learner: Learner }>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the pattern.
  learner: async ({}, use) => {
    const context = await browser.newContext({ baseURL: inject('serverUrl') });
    await use(new Learner(context));
    await context.close();
  },
});

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 20_000 });

/** As a page goes, record and journal leave together, and either may arrive first. */
const DATA = expect.stringMatching(/^PUT/);
const LAST_WORDS = [DATA, DATA, 'EXITAU'];

const answerQuestion = (course: Page) =>
  course.evaluate(
    `RecordMultipleChoiceInteraction('q1', 'Blue sky', true, 'Blue sky', '', 1, 5000, '')`,
  );

describe.concurrent('an LMS that is asked', () => {
  it.for([
    ['by blocking request', {}],
    ['by frame', BY_FRAME],
  ] as const)('%s brings the learner back to their place', async ([, settings], { learner }) => {
    const course = await learner.open({ settings });
    await course.evaluate(`SetDataChunk('a+b=100%25 & <ä>')`);
    await course.evaluate('SetScore(80, 100, 0)');
    await course.evaluate('SetPassed()');
    await answerQuestion(course);
    await learner.closeTab(course);
    expect(await learner.reports()).toEqual(LAST_WORDS);

    const next = await learner.open({ settings });
    expect(await next.evaluate('GetDataChunk()')).toBe('a+b=100%25 & <ä>, and the end');
    expect(await next.evaluate('[GetStatus(), GetScore()]')).toEqual([1, 80]);
  });

  // How the browser shows these troubles to the page. What follows from them has unit tests.
  it.for([
    ['by blocking request', 'breaks off', {}],
    ['by frame', 'breaks off', BY_FRAME],
    ['by frame', 'HTTP 500', BY_FRAME],
    ['by frame', 'never answers', BY_FRAME],
  ] as const)(
    '%s gets no more after a start that %s',
    async ([, trouble, settings], { learner }) => {
      const course = await learner.launch({ settings, trouble });
      await eventually(() => expect(learner.messages).toHaveLength(1));
      expect(await course.evaluate('IsLoaded()')).toBe(false);
      await learner.closeTab(course);
      expect(new Set((await learner.calls()).map(({ name }) => name))).toEqual(
        new Set(['GETPARAM']),
      );
    },
  );
});

describe.concurrent('by frame', () => {
  const settings = BY_FRAME;

  it.for([
    ['is lost', 'breaks off'],
    ['meets a login page', 'shows its login page'],
  ])('sends a record again that %s', async ([, trouble], { learner }) => {
    const course = await learner.open({ settings, trouble: `${trouble}: PUTPARAM: 1` });
    // There is no answer yet, and it may never be yes.
    expect(await course.evaluate('CommitData()')).toBe(false);
    await course.waitForFunction('IsThereDirtyAICCData()');
    await course.evaluate('Suspend()');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'PUTPARAM', 'EXITAU']);
  });

  it('sends short answers before the goodbye when the LMS refuses long ones', async ({
    learner,
  }) => {
    const course = await learner.open({ settings, trouble: 'refuses long responses' });
    await answerQuestion(course);
    await course.evaluate('Suspend()');
    const journals = ['PUTINTERACTIONS', 'PUTINTERACTIONS'];
    expect(await learner.reports()).toEqual(['PUTPARAM', ...journals, 'EXITAU']);
  });
});

describe.concurrent('without an answer to read', () => {
  it.for([
    ['an LMS of another host', { isForeign: true }],
    ['an LMS of another host, by frame', { isForeign: true, settings: BY_PATIENT_FRAME }],
    ['blind posts only', { settings: BLIND }],
  ] as const)('only reports: %s', async ([, options], { learner }) => {
    const course = await learner.open(options);
    expect(await course.evaluate('GetStudentName()')).toBe('');
    await answerQuestion(course);
    await course.evaluate('Suspend()');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'PUTINTERACTIONS', 'EXITAU']);
  });
});

it('shows the exit page in a tab that the browser does not close', async ({ learner }) => {
  const course = await learner.open();
  await course.evaluate('setTimeout(ConcedeControl)');
  await course.getByText('The content has ended. You may close this window.').waitFor();
  expect(await learner.reports()).toEqual(['PUTPARAM', 'EXITAU']);
  // Behind the course, not to it: its session is over.
  await course.goBack();
  expect(course.url()).toBe('about:blank');
});

describe.concurrent('a window that closes itself', () => {
  it('sends even more than browsers let a page send that is gone', async ({ learner }) => {
    const course = await learner.open({ isPopup: true });
    await course.evaluate(`SetDataChunk('x'.repeat(100_000))`);
    await course.evaluate('setTimeout(() => window.close())');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'EXITAU']);
    expect(await learner.latest('PUTPARAM')).toMatch(/x{100000}, and the end$/);
  });

  it('sends again what was under way', async ({ learner }) => {
    const course = await learner.open({ settings: BY_FRAME, isPopup: true });
    await answerQuestion(course);
    await course.evaluate('setTimeout(() => { Suspend(); window.close(); })');
    expect((await learner.reports()).slice(-3)).toEqual(LAST_WORDS);
  });
});
