import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, inject, it as plainIt, vi } from 'vitest';
import { packagePath } from '../tools/lms/packagePath.ts';
import type { Call } from '../tools/lms/page/callLog.ts';

/** In place of the player: starts the layer, and has something left to say when the page goes. */
const PLAYER = `
  Start();
  addEventListener('pagehide', () => {
    SetDataChunk(GetDataChunk() + ', and the end');
    CommitData();
    ConcedeControl();
    Unload();
  });`;

/** Answers are looked for often, and missed after a second. */
const BY_FRAME = {
  AICC_COMM_DISABLE_XMLHTTP: true,
  AICC_RE_CHECK_LOADED_INTERVAL: 20,
  AICC_RE_CHECK_ATTEMPTS_BEFORE_TIMEOUT: 50,
};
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
  browser = await chromium.connect(inject('browserUrl'));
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

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 10_000 });

const answerQuestion = (course: Page) =>
  course.evaluate(
    `RecordMultipleChoiceInteraction('q1', 'Blue sky', true, 'Blue sky', '', 1, 5000, '')`,
  );

const startTroubles = ['answers with an error', 'HTTP 500', 'breaks off', 'shows its login page'];

describe.concurrent.each([
  ['by blocking request', {}],
  ['by frame', BY_FRAME],
])('%s', (_, settings) => {
  it('brings the learner back to their place', async ({ learner }) => {
    const course = await learner.open({ settings });
    await course.evaluate(`SetDataChunk('a+b=100% & <ä>')`);
    await course.evaluate('SetScore(80, 100, 0)');
    await course.evaluate('SetPassed()');
    await answerQuestion(course);
    await course.evaluate('CommitData()');
    await course.close({ runBeforeUnload: true });
    await learner.reports();

    const next = await learner.open({ settings });
    expect(await next.evaluate('GetDataChunk()')).toBe('a+b=100% & <ä>, and the end');
    expect(await next.evaluate('[GetStatus(), GetScore()]')).toEqual([1, 80]);
  });

  it.for(startTroubles)('sends nothing after a failed start: %s', async (trouble, { learner }) => {
    const course = await learner.launch({ settings, trouble });
    await eventually(() => expect(learner.messages).toHaveLength(1));
    expect(await course.evaluate('IsLoaded()')).toBe(false);
    await course.close({ runBeforeUnload: true });
    expect(await learner.calls()).toHaveLength(1);
  });

  it('sends a lost record again, but no accepted one', async ({ learner }) => {
    const course = await learner.open({ settings, trouble: 'breaks off: PUTPARAM: 1' });
    // A course that keeps its own time changes nothing between the commits.
    await course.evaluate('SetSessionTime(1000)');
    await course.evaluate('CommitData()');
    await course.waitForFunction('IsThereDirtyAICCData()');
    await course.evaluate('CommitData()');
    await course.waitForFunction('lastPostType.PUTPARAM');
    await course.evaluate('SetSessionTime(1000)');
    await course.evaluate('CommitData()');
    await course.evaluate('SetPassed()');
    await course.evaluate('Suspend()');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'PUTPARAM', 'PUTPARAM', 'EXITAU']);
  });

  it('sends short answers at once when the LMS refuses long ones', async ({ learner }) => {
    const course = await learner.open({ settings, trouble: 'refuses long responses' });
    await answerQuestion(course);
    await course.evaluate('Suspend()');
    const journals = ['PUTINTERACTIONS', 'PUTINTERACTIONS'];
    expect(await learner.reports()).toEqual(['PUTPARAM', ...journals, 'EXITAU']);
    expect(await learner.latest('PUTINTERACTIONS')).toContain('"C","b","b","C","1","0000:00:05"');
  });

  it('reads an answer inside an HTML page', async ({ learner }) => {
    const course = await learner.open({ settings, trouble: 'wraps the answer in HTML' });
    expect(await course.evaluate('GetStudentName()')).toBe('Rivera, Ana');
  });

  it('says its last words in order when the tab closes', async ({ learner }) => {
    const course = await learner.open({ settings });
    await answerQuestion(course);
    await course.close({ runBeforeUnload: true });
    expect(await learner.reports()).toEqual(['PUTPARAM', 'PUTINTERACTIONS', 'EXITAU']);
    expect(await learner.latest('PUTPARAM')).toMatch(/, and the end$/);
  });

  it('says its last words when the window closes itself', async ({ learner }) => {
    const course = await learner.open({ settings, isPopup: true });
    // More than browsers let a page send that is gone.
    await course.evaluate(`SetDataChunk('x'.repeat(100_000))`);
    await course.evaluate('setTimeout(() => window.close())');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'EXITAU']);
    expect(await learner.latest('PUTPARAM')).toMatch(/x{100000}, and the end$/);
  });
});

describe.concurrent('without an answer to read', () => {
  it.for([
    ['an LMS of another host', { isForeign: true }],
    ['an LMS of another host, by frame', { isForeign: true, settings: BY_FRAME }],
    ['blind posts only', { settings: BLIND }],
  ] as const)('only reports: %s', async ([, options], { learner }) => {
    const course = await learner.open(options);
    expect(await course.evaluate('GetStudentName()')).toBe('');
    await answerQuestion(course);
    await course.evaluate('Suspend()');
    expect(await learner.reports()).toEqual(['PUTPARAM', 'PUTINTERACTIONS', 'EXITAU']);
  });

  it('sends again what was under way as the window closes', async ({ learner }) => {
    const course = await learner.open({ settings: BY_FRAME, isPopup: true });
    await answerQuestion(course);
    await course.evaluate('setTimeout(() => { Suspend(); window.close(); })');
    const reports = await learner.reports();
    expect(reports.slice(-3)).toEqual(['PUTPARAM', 'PUTINTERACTIONS', 'EXITAU']);
  });
});
