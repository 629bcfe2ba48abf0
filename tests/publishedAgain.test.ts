/*
 * Serves the built course from `dist` through a handler that is steered by shared variables, and
 * checks which publication reaches a learner who comes back, is midway or loses the connection.
 * Each test visits the course, most of them change a variable before or between requests, and then
 * they look at what the page shows. One server runs for all the tests, so `beforeEach` has to set
 * the variables back.
 */
import { readFileSync } from 'node:fs';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type RunningServer, startServer } from '../tools/lms/server.ts';
import { openPage, takeErrors } from './browser.ts';
import { fileOf } from './changedFiles.ts';

/**
 * The group catches the path below `/package/`, which is also the path below `dist`:
 * `/package/html5/data/js/data.js` gives `html5/data/js/data.js`.
 */
const COURSE = /^\/package\/(html5\/data\/.*|vesk_content\/user\.js)$/;
const WORDS = 'Start the tour';

/** What the newest publication says in place of these. */
let newWords: string;
/** The course's own files that the server was asked for. */
let asked: string[];
/** What the server lets pages do. */
let policy: string;
/**
 * While this is false, the connection is cut for the course's own files alone; other requests are
 * left to the server.
 */
let isReachable: boolean;
/** In place of this file comes a page that asks the learner to sign in. */
let lockedFile: string;
/** The server takes the request for the style sheet, and never answers. */
let keepsStyles: boolean;
let server: RunningServer;

// Like many servers, it says when a file was changed, and nothing about caching.
beforeAll(async () => {
  server = await startServer('dist', 0, [
    (_request, response, { pathname }) => {
      // Set before the path is looked at, so that the policy also goes out with the page itself,
      // where it has to apply.
      response.setHeader('Content-Security-Policy', policy);
      const [, name] = COURSE.exec(pathname) ?? [];
      if (!name) return false;
      if (!isReachable) {
        response.destroy();
        return true;
      }
      asked.push(name);
      // To return true without an answer claims the request and leaves it open, so the browser
      // sees neither a file nor an error.
      if (keepsStyles && name.endsWith('.css')) return true;
      // With no lifetime given and a change date in 1970, a browser may reckon the file fresh for
      // a long time and take it from its cache without asking.
      response.removeHeader('Cache-Control');
      response.setHeader('Last-Modified', new Date(0).toUTCString());
      // The sign-in page comes as a success, so the status does not tell that it is not the file
      // asked for.
      if (name === lockedFile) {
        response.end('<h1>Sign in</h1>');
        return true;
      }
      response.setHeader('Content-Type', name.endsWith('.css') ? 'text/css' : 'text/javascript');
      const text = readFileSync(`dist/${name}`, 'utf8');
      response.end(text.replaceAll(WORDS, newWords));
      return true;
    },
  ]);
});
afterAll(() => server.close());

beforeEach(() => {
  newWords = WORDS;
  asked = [];
  policy = '';
  isReachable = true;
  lockedFile = '';
  keepsStyles = false;
});

const visit = () => openPage(`${server.url}/package/index_lms_html5.html?StandAlone=true`);

it('brings the newest publication, whole, to a learner who comes back', async () => {
  await (await visit()).getByRole('button', { name: WORDS }).waitFor();
  newWords = 'Cast off';
  // Emptied after the first visit, so that the list below proves what the second one asked for
  // anew.
  asked = [];
  await (await visit()).getByRole('button', { name: newWords }).waitFor();
  const data = ['js/data', 'js/frame', 'js/paths'].map((name) => `html5/data/${name}.js`);
  const all = [...data, 'html5/data/css/output.min.css', 'vesk_content/user.js'];
  expect(asked).toEqual(expect.arrayContaining(all));
});

it('keeps its fonts for them where the server forbids styles in the page', async () => {
  policy = "style-src 'self'";
  const countFonts = async () => {
    const page = await visit();
    await page.getByRole('button', { name: WORDS }).waitFor();
    return page.evaluate(() => document.fonts.size);
  };
  const count = await countFonts();
  expect(await countFonts()).toBe(count);
});

it('lets a learner in whose newest style sheet never comes', async () => {
  await (await visit()).getByRole('button', { name: WORDS }).waitFor();
  keepsStyles = true;
  await (await visit()).getByRole('button', { name: WORDS }).waitFor();
});

it('leaves a learner in the publication that they have begun', async () => {
  const page = await visit();
  const start = page.getByRole('button', { name: WORDS });
  await start.waitFor();
  newWords = 'Cast off';
  await start.click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  await page.getByRole('button', { name: /^Previous/ }).click();
  // Either wording ends the wait, and the count after it tells which publication the button is
  // from.
  await page.getByRole('button', { name: /Start the tour|Cast off/ }).waitFor();
  expect(await start.count()).toBe(1);
});

it('lets a learner who comes back go on without a connection', async () => {
  // The first round goes through the slides with a connection; the second loses it just before the
  // start, and has to get equally far.
  for (const isLost of [false, true]) {
    const page = await visit();
    const start = page.getByRole('button', { name: WORDS });
    await start.waitFor();
    isReachable = !isLost;
    await start.click();
    for (const title of ['Where to?', 'Choose your cabin', 'A look at the ferry']) {
      await page.locator('.slide').getByText(title).waitFor();
      await page.getByRole('button', { name: /^Next/ }).click();
    }
    // Without the stored progress the second round begins at the start button again.
    await page.evaluate(() => localStorage.clear());
  }
});

it('has the slide for a learner who had to sign in again', async () => {
  lockedFile = fileOf('chart');
  const page = await visit();
  const start = page.getByRole('button', { name: WORDS });
  await start.click();
  await page.getByRole('alert').filter({ hasText: 'could not be loaded' }).waitFor();
  lockedFile = '';
  await start.click();
  await page.locator('.slide').getByText('Where to?').waitFor();
  takeErrors();
});
