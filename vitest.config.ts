import { defineConfig } from 'vitest/config';

/** Node 25 and later have a `localStorage` of their own, which would stand in for that of the page. */
const NO_STORAGE = '--no-experimental-webstorage';

export default defineConfig({
  test: {
    reporters: ['default', './tools/closingLine.ts'],
    // A browser that closes may still wait for an answer that a test gives in the server's place.
    onUnhandledError: ({ message }) => !/while running route callback/.test(message),
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{src,course,tools}/**/*.test.{ts,tsx}'],
          testTimeout: 20_000,
          execArgv: process.allowedNodeEnvironmentFlags.has(NO_STORAGE) ? [NO_STORAGE] : [],
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          globalSetup: './tests/globalSetup.ts',
          testTimeout: 60_000,
          hookTimeout: 60_000,
          // A busy machine draws a page late.
          expect: { poll: { timeout: 20_000 } },
          // Each file has a browser, which keeps two cores busy. A page that gets none of them in time
          // is closed before it has said its last words to the LMS.
          maxWorkers: '50%',
          // A learner's random walk met a page that was too slow for it once in a dozen runs. What is
          // broken fails twice.
          retry: 1,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
