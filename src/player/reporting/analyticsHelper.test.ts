// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { PageSettings } from '../device/pageSettings.ts';

/**
 * A page where the event may go out and has all that it needs. The tests below each spoil
 * something about it. The two settings missing here come out as undefined, which toEqual passes
 * over.
 */
const settings: Partial<PageSettings> = {
  suppressAnalytics: false,
  lmsPresent: true,
  productChannel: 'stable',
  publishSource: 'desktop',
  aid: 'an author',
  cid: 'a course',
  playerVersion: '1.2.3',
};

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** What the hidden page is given to send, once the first slide shows. */
async function launch(globals: Partial<PageSettings>): Promise<unknown[]> {
  vi.stubGlobal('globals', globals);
  // Rounded to whole milliseconds this gives the 1235 expected below.
  vi.spyOn(performance, 'now').mockReturnValue(1234.5);
  const hiddenPage = { postMessage: vi.fn() };
  // The frame never gets into the document, so nothing is loaded. Its window is the object above,
  // which the helper compares with the source of each message.
  const append = vi.spyOn(document.body, 'append').mockImplementation((frame) => {
    Object.defineProperty(frame, 'contentWindow', { value: hiddenPage });
  });
  // The settings are read as the files load.
  vi.resetModules();
  const { events } = await import('../base/events.ts');
  const { pubSub } = await import('../base/pubSub.ts');
  const { displayFrames } = await import('../time/displayFrames.ts');
  const { analyticsHelper } = await import('./analyticsHelper.ts');
  displayFrames.request = (callback) => callback();
  analyticsHelper.initialize();
  pubSub.trigger(events.slide.HAS_MOUNTED, {} as never, { isMessageSlide: () => false } as never);
  pubSub.trigger(events.slide.STARTED, 'a');
  await new Promise((resolve) => setTimeout(resolve));

  // Where no frame was opened, both stay undefined, and the message below finds nobody to answer
  // it.
  const [frame] = append.mock.calls[0] ?? [];
  const id = (frame as HTMLIFrameElement | undefined)?.src.split('#')[1];
  const data = { id, message: 'loaded' };
  dispatchEvent(new MessageEvent('message', { data, source: hiddenPage as never }));
  // The id is random. What counts is that it is the one from the frame's address, so it becomes
  // true or false.
  return hiddenPage.postMessage.mock.calls.map(([message]) => ({
    ...message,
    id: message.id === id,
  }));
}

it('tells the makers what the course runs on, and nothing of the learner', async () => {
  expect(await launch(settings)).toEqual([
    {
      id: true,
      event: 'player_course_load',
      aid: 'an author',
      properties: {
        os: expect.any(String),
        browser: expect.any(String),
        playerVersion: '1.2.3',
        playerType: 'HTML5',
        lmsPresent: true,
        protocol: 'http',
        productChannel: 'stable',
        publishSource: 'desktop',
        cid: 'a course',
        timeToLoad: 1235,
        resumePrompt: false,
        canDownloadFonts: false,
      },
    },
  ]);
});

it.each([
  ['the author wants none', { suppressAnalytics: true }],
  ['nobody has said that it may', { suppressAnalytics: undefined }],
  ['the page does not say which course it is', { cid: undefined }],
])('sends nothing when %s', async (_, change) => {
  // A missing course id does not keep the frame from being opened, but nothing is posted to it.
  // The other two cases open none.
  expect(await launch({ ...settings, ...change })).toEqual([]);
});

it('sends nothing for a course that is opened from a file', async () => {
  // This has to come before the launch, since the helper looks at the protocol once, as it loads.
  vi.stubGlobal('location', { protocol: 'file:' });
  expect(await launch(settings)).toEqual([]);
});
