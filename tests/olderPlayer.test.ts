/*
 * Runs the host page of an older course inside a page with the LMS layer, and plays the part of
 * the plug-in by pressing buttons on the host page. What comes out is checked at the far end: in
 * the records of the LMS, in frames and windows that open, or at a small HTTP server that stands
 * for a record store. `openOlderCourse` sets the scene for every test, and `press` and
 * `eventually` do the acting and the waiting.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import type { Frame, Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { launchFromLms, lmsCalls } from './browser.ts';

/**
 * Runs the check again and again until it no longer throws, so assertions belong inside it. It
 * gives up after 20 seconds.
 */
const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 20_000 });

/** The host page of an older course, in a frame of the page that has the LMS layer. */
const FILES = {
  'app.min.js': `
    addEventListener('load', () => {
      Start();
      const frame = document.createElement('iframe');
      frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0';
      frame.src = 'olderPlayer.html' + location.search;
      document.body.append(frame);
    });`,
};

async function openOlderCourse(): Promise<{ lms: Page; host: Frame }> {
  const { lms, course } = await launchFromLms({}, FILES);
  const frame = await (await course.waitForSelector('iframe[src^=olderPlayer]')).contentFrame();
  // Attached is enough: the element for the plug-in need not be visible.
  await frame?.waitForSelector('#player', { state: 'attached' });
  return { lms, host: frame as Frame };
}

const press = async (host: Frame, ...labels: string[]) => {
  // One after the other, since the order of the reports matters.
  for (const name of labels) await host.getByRole('button', { name, exact: true }).click();
};

it('tells the LMS what the plug-in reports, and brings the learner back', async () => {
  const { lms, host } = await openOlderCourse();
  await press(host, 'Begin', 'Answer', 'Pass');
  await lms.locator('.record', { hasText: 'passed' }).getByText('80', { exact: true }).waitFor();
  expect(await lms.locator('.answers .wrong').count()).toBe(1);
  await press(host, 'Keep the place');
  // At once, so that the text still waits to be written.
  await lms.close({ runBeforeUnload: true });
  // With `runBeforeUnload`, `close` does not wait for the page to go, so the last call has to be
  // waited for. Once the LMS has been told of the end, the place must be on record too, and the
  // next check needs no waiting.
  await eventually(async () => expect(await lmsCalls()).toContain('LMSFinish()'));
  expect(await lmsCalls()).toContain('LMSSetValue(cmi.suspend_data, slide 3)');

  const next = await openOlderCourse();
  const start = next.host.locator('#player param[name=flashvars]');
  // A new launch hands the saved text to the plug-in in its flashvars, encoded as part of a query:
  // "slide 3" becomes "slide%203".
  expect(await start.getAttribute('value')).toContain('vResumeData=slide%203');
});

it('lays pages over the plug-in, and loads them once', async () => {
  const { lms, host } = await openOlderCourse();
  await press(host, 'Show a page', 'Show another');
  const frame = host.locator('#divweb');
  const page = await (await frame.elementHandle())?.contentFrame();
  await page?.waitForURL('**/blank.html?1');
  // A mark that would be lost if the frame loaded its page again.
  await page?.evaluate(`document.body.textContent = 'changed'`);
  await press(host, 'Show a page');
  expect(await page?.locator('body').innerText()).toBe('changed');
  const order = await host
    .locator('#divWebObjects iframe')
    .evaluateAll((all) => all.map(({ id }) => id));
  // `divweb` was asked for first, yet stands last after it has been shown again. A browser reloads
  // a frame that is moved within the document, which is why the order and the mark are checked
  // together.
  expect(order).toEqual(['divother', 'divweb']);

  await lms.setViewportSize({ width: 1500, height: 900 });
  await eventually(async () => {
    const [block, player] = [
      await frame.boundingBox(),
      await host.locator('#divSwf').boundingBox(),
    ];
    // After the window has changed, the page must still lie 100 to the right of the plug-in's
    // corner and 50 below it. A missing box gives undefined, which fails and is tried again.
    expect(block?.x).toBe((player?.x ?? 0) + 100);
    expect(block?.y).toBe((player?.y ?? 0) + 50);
  });
});

it('opens a window of the size that the plug-in wants', async () => {
  const { lms, host } = await openOlderCourse();
  // The listening starts before the click, or the window could open unnoticed.
  const opened = lms.waitForEvent('popup');
  await press(host, 'Open a window');
  const popup = await opened;
  await popup.waitForURL('**/blank.html?a=1');
  expect(await popup.evaluate('[innerWidth, innerHeight]')).toEqual([300, 200]);
});

it('prints the results on the page that the present player uses', async () => {
  const { lms, host } = await openOlderCourse();
  await press(host, 'Answer');
  const opened = lms.waitForEvent('popup');
  await press(host, 'Print');
  const report = await opened;
  await report.getByText('Where to?').waitFor();
  await report.getByText('Your answer: south').waitFor();
});

it('brings all statements to the record store in order, also as the page goes', async () => {
  const received: string[] = [];
  const store = createServer(async (request, response) => {
    // The store has another origin than the course, so the browser first asks with an OPTIONS
    // request whether it may send. That one gets these headers too, but only a POST is recorded.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*');
    if (request.method === 'POST') received.push(await text(request));
    response.end();
  }).listen(0, '127.0.0.1');
  try {
    const { lms, host } = await openOlderCourse();
    // The function runs in the page and sees nothing of this test, so the address and the
    // statements travel as one list, the address first.
    const send = (...statements: string[]) =>
      host.evaluate(
        ([url = '', ...all]) => {
          const headers = [{ name: 'Content-Type', value: 'application/json' }];
          const page = window as unknown as { SendTinCanStatement(...args: unknown[]): void };
          for (const data of all) page.SendTinCanStatement(3, 'POST', data, url, headers);
        },
        [`http://127.0.0.1:${(store.address() as AddressInfo).port}/`, ...statements],
      );
    await send('1', '2', '3');
    await eventually(() => expect(received).toEqual(['1', '2', '3']));
    // A browser whose requests are watched loses the last ones.
    await lms.unrouteAll();
    await send('4', '5', '6');
    await lms.close({ runBeforeUnload: true });
    // Requests that leave with the page may overtake each other, so a sorted copy is compared: it
    // shows that none is missing and none came twice.
    await eventually(() => expect([...received].sort()).toEqual(['1', '2', '3', '4', '5', '6']));
  } finally {
    // Connections that the browser keeps open would otherwise hold up the closing of the server.
    store.closeAllConnections();
    store.close();
  }
});
