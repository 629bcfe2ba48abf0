import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type LaunchOptions } from 'playwright-core';
import type { TestProject } from 'vitest/node';
import { ensureChromium } from '../tools/chromium.ts';
import { startServer } from '../tools/lms/server.ts';
import { ROOT } from '../tools/package/files.ts';

declare module 'vitest' {
  export interface ProvidedContext {
    serverUrl: string;
    /** How each test file starts its browser. All in one would wait for its only window manager. */
    browser: LaunchOptions;
  }
}

/** One server with the built package for all test files. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const server = await startServer(join(ROOT, 'dist'));
  const crashReports = await mkdtemp(join(tmpdir(), 'course-player-crashes-'));
  project.provide('serverUrl', server.url);
  project.provide('browser', await browserOptions(crashReports));
  return async () => {
    server.close();
    await rm(crashReports, { recursive: true, force: true });
  };
}

/** For the address bar of every new profile Chromium loads pages of its own, as large as a course. */
const ADDRESS_BAR = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup'];

async function browserOptions(crashReports: string): Promise<LaunchOptions> {
  const executablePath = ensureChromium();
  // Else each page that a test kills leaves a report in the developer's home.
  const env = { ...process.env, BREAKPAD_DUMP_LOCATION: crashReports };
  // Playwright turns off other features, and Chromium heeds only the last such list.
  const first = await chromium.launchServer({ executablePath, env });
  const list = first.process().spawnargs.find((arg) => arg.startsWith('--disable-features='));
  await first.close();
  return { executablePath, env, args: [[list, ...ADDRESS_BAR].join()] };
}
