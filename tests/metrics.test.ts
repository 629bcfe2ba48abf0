/*
 * Starts a course that reports to a metrics service, then reads back from that service what has
 * arrived. The test server plays the service under its numeric address, so that the browser treats
 * the report as going to another site. Each run makes up its own `cid`, which keeps its reports
 * apart from those of other tests on the same server.
 */
import { expect, inject, it } from 'vitest';
import { openCourse } from './browser.ts';

/** Another site than the one of the course, as the browser sees it. */
const metricsService = inject('serverUrl').replace('localhost', '127.0.0.1');

interface Import {
  sentAt: string;
  batch: { timestamp: string; userId: string; properties: Record<string, unknown> }[];
}

/** What has come for one course. */
async function received(cid: string): Promise<Import[]> {
  const all: Import[] = await (await fetch(`${metricsService}/v1/import`)).json();
  // The first event decides which course an import belongs to; an import with an empty batch is
  // dropped.
  return all.filter(({ batch }) => batch[0]?.properties.cid === cid);
}

it('tells the makers once how the course has started, and cleans up', async () => {
  const cid = crypto.randomUUID();
  const page = await openCourse({ metricsService, globals: { cid, aid: 'an author' } });
  await page.getByRole('button', { name: 'Start the tour' }).click();
  await page.getByRole('button', { name: 'Start the tour' }).waitFor({ state: 'detached' });
  // The frame has to be gone again before the reports are read.
  await expect.poll(() => page.locator('#analytics-frame').count()).toBe(0);
  const [sent, ...others] = await received(cid);
  // A second import for the same `cid` would land here.
  expect(others).toEqual([]);
  const [event] = sent?.batch ?? [];
  expect(event).toMatchObject({
    event: 'player_course_load',
    type: 'track',
    userId: 'an author',
    timestamp: sent?.sentAt,
    properties: {
      browser: expect.stringMatching(/^Chrome \d/),
      playerType: 'HTML5',
      protocol: 'http',
      resumePrompt: false,
      canDownloadFonts: expect.any(Boolean),
    },
  });
  expect(event?.properties.timeToLoad).toBeGreaterThan(0);
});
