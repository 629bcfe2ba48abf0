import { join } from 'node:path';
import { chromium } from 'playwright-core';
import type { TestProject } from 'vitest/node';
import { ensureChromium } from '../tools/chromium.ts';
import { startServer } from '../tools/lms/server.ts';
import { ROOT } from '../tools/package/files.ts';

declare module 'vitest' {
  export interface ProvidedContext {
    serverUrl: string;
    browserUrl: string;
  }
}

/** One server with the built package and one browser for all test files. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const server = await startServer(join(ROOT, 'dist'));
  const browser = await chromium.launchServer({ executablePath: ensureChromium() });
  project.provide('serverUrl', server.url);
  project.provide('browserUrl', browser.wsEndpoint());

  return async () => {
    await browser.close();
    server.close();
  };
}
