// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { openHostPage } from '../testing/openHostPage.ts';

/**
 * Looks afresh at each call, so it also shows that the frame has gone.
 */
const findFrame = () => document.querySelector<HTMLIFrameElement>('#analytics-frame');

it('tells the hidden page once what the course runs on', () => {
  openHostPage({ settings: { g_strAID: 'an author', g_strCID: 'a course', g_bTinCan: true } });
  DoOnLoad();
  const frame = findFrame() as HTMLIFrameElement;
  const page = { postMessage: vi.fn() };
  Object.defineProperty(frame, 'contentWindow', { value: page });
  // The id is random for each load, and the page learns it only from the part after "#".
  const id = frame.src.split('#')[1];
  const say = (message: string, from = id) => {
    const data = { id: from, message };
    dispatchEvent(new MessageEvent('message', { data, source: page as never }));
  };
  // The source is right but the id is not, so nothing may be answered.
  say('loaded', 'another');
  expect(page.postMessage).not.toHaveBeenCalled();
  say('loaded');
  const properties = {
    playerType: 'Flash',
    tinCanPresent: true,
    protocol: 'http',
    cid: 'a course',
  };
  expect(page.postMessage.mock.calls).toEqual([
    [
      {
        id,
        event: 'player_course_load',
        aid: 'an author',
        properties: expect.objectContaining(properties),
      },
      '*',
    ],
  ]);
  // Only this message ends the exchange and removes the frame.
  say('xhr sent');
  expect(findFrame()).toBe(null);
});

it('tells nothing when the author wants that not', () => {
  openHostPage({ settings: { g_bSuppressAnalytics: true } });
  DoOnLoad();
  expect(findFrame()).toBe(null);
});
