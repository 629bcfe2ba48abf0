import { setTimeout } from 'node:timers/promises';
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Frame,
  type Page,
} from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, inject } from 'vitest';
import { idOf } from '../tools/course/ids.ts';
import { type PackageChanges, packagePath } from '../tools/lms/packagePath.ts';
import type { Call } from '../tools/lms/page/callLog.ts';
import { type LaunchOptions, lmsPath } from '../tools/lms/page/launchOptions.ts';

export interface CourseOptions extends PackageChanges {
  /** The slide that the course opens with, by its name in `course/`. */
  slide?: string;
  /** Laid over the files of the package, by their paths in it. */
  files?: Record<string, string>;
  /** The launch query, such as "deviceType=phone". */
  query?: string;
  viewport?: { width: number; height: number };
  /** What the learner holds in hand; a laptop's or desktop's window when absent. */
  device?: BrowserContextOptions;
  /** Runs in the page before anything else does. */
  firstScript?: () => void;
}

const browserFlags: string[] = [];

/** For a whole test file: the browser plays sound without a click. As it comes it refuses that. */
export function allowSound(): void {
  browserFlags.push('--autoplay-policy=no-user-gesture-required');
}

/** For a whole test file: the browser darkens bright pages on a device that is set dark. */
export function darkenPages(): void {
  browserFlags.push('--enable-features=WebContentsForceDark');
}

let browser: Browser;
let context: BrowserContext | undefined;
const errors: string[] = [];

beforeAll(async () => {
  const { args = [], ...options } = inject('browser');
  browser = await chromium.launch({ ...options, args: [...args, ...browserFlags] });
});

// No test passes while the page reports an error that the test did not expect.
afterEach(async () => {
  await context?.close();
  context = undefined;
  expect(errors.splice(0), 'errors on the page').toEqual([]);
});

afterAll(() => browser.close());

/** Opens the course alone on a page, without an LMS. */
export async function openCourse(options: CourseOptions = {}): Promise<Page> {
  const { slide, files = {}, query = '', viewport, device, firstScript, ...changes } = options;
  const page = await newPage(device);
  if (firstScript) await page.addInitScript(firstScript);
  if (viewport) await page.setViewportSize(viewport);
  if (slide) await openWith(page, slide);
  await layOver(page, files);
  const launchQuery = ['StandAlone=true', query].filter(Boolean).join('&');
  await page.goto(`${packagePath(changes)}index_lms_html5.html?${launchQuery}`);
  return page;
}

async function layOver(page: Page, files: Record<string, string>): Promise<void> {
  for (const [path, body] of Object.entries(files)) {
    // Some are asked for a second time, at another address.
    await page.route(`**/${path}*`, (route) => route.fulfill({ body }));
  }
}

async function openWith(page: Page, slide: string): Promise<void> {
  await page.route('**/html5/data/js/data.js', async (route) => {
    const response = await route.fetch();
    const data = await response.text();
    const [path] = new RegExp(`_player\\.\\w+\\.${idOf(slide)}`).exec(data) ?? [];
    // A course inside the course starts as it does.
    const body = path ? data.replace(/"entryPoint":"[^"]+"/, `"entryPoint":"${path}"`) : data;
    await route.fulfill({ response, body });
  });
}

/** A page of the test server, such as that of an authoring tool. */
export async function openPage(path: string): Promise<Page> {
  const page = await newPage();
  await page.goto(path);
  return page;
}

export interface LmsLaunch {
  /** The LMS's page. */
  lms: Page;
  /** The course, in whichever window or frame it opened. */
  course: Page | Frame;
}

/** Launches the course from the test LMS. A second launch in one test is the learner's return. */
export async function launchFromLms(
  options: Partial<LaunchOptions> = {},
  files: Record<string, string> = {},
): Promise<LmsLaunch> {
  const lms = await newPage();
  await layOver(lms, files);
  await lms.goto(lmsPath(options));
  return { lms, course: await findCourse(lms) };
}

/** Every call that the launches of this test made, in order: "LMSSetValue(cmi.core.exit, suspend)". */
export async function lmsCalls(): Promise<string[]> {
  return (await lmsLog()).map((call) => `${call.name}(${call.arguments.join(', ')})`);
}

/** The same calls with the LMS's answers. */
export async function lmsLog(): Promise<Call[]> {
  const { origins = [] } = (await context?.storageState()) ?? {};
  const stored = origins.flatMap(({ localStorage }) => localStorage);
  const session = stored.find(({ name }) => name.endsWith('-session'));
  const peer = session?.name.replace(/^.*:|-session$/g, '');
  return session
    ? await (await fetch(`${inject('serverUrl')}/${peer}/calls?session=${session.value}`)).json()
    : stored
        .filter(({ name }) => name.startsWith('test-lms:log:'))
        .flatMap(({ value }) => JSON.parse(value));
}

/** For a test that provokes an error: takes out what the page reported so far. */
export function takeErrors(): string[] {
  return errors.splice(0);
}

/** All pages of one test share a browser profile, as one learner's do. */
async function newPage(device?: BrowserContextOptions): Promise<Page> {
  if (!context) {
    context = await browser.newContext({ ...device, baseURL: inject('serverUrl') });
    context.setDefaultTimeout(20_000);
    context.on('weberror', (error) => errors.push(String(error.error())));
    // What fails is only reported, so that the course goes on. A sound one has nothing to report.
    context.on('console', (message) => {
      if (/^\w+::\w+ - /.test(message.text())) errors.push(message.text());
    });
  }
  return context.newPage();
}

async function findCourse(lms: Page): Promise<Page | Frame> {
  for (;;) {
    const places = [...lms.frames(), ...lms.context().pages()];
    const course = places.find((place) => place.url().includes('index_lms_html5.html'));
    if (course) return course;
    await setTimeout(20);
  }
}
