/*
 * Sends OPEN_EXTERNAL through pubSub and reads from a stubbed global open which address, target
 * and feature string reach the browser. The preview case listens on pubSub as well, since there a
 * notification has to come in place of the window.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { type OpeningAction, windowOpen } from './windowOpen.ts';

let isPreview: boolean;
const open = vi.fn();

beforeEach(() => {
  isPreview = false;
  open.mockClear();
  vi.stubGlobal('open', open);
  vi.stubGlobal('screen', { availWidth: 1920, availHeight: 1040 });
  // The setup subscribes anew for each test, so the earlier subscription goes first; two of them
  // would break the exactly-once checks.
  pubSub.off(events.window.OPEN_EXTERNAL);
  windowOpen.initialize({ isPreview: () => isPreview } as never);
});
afterEach(() => void vi.unstubAllGlobals());

const run = (action: object) =>
  pubSub.trigger(events.window.OPEN_EXTERNAL, action as OpeningAction, {} as never);

const plain = 'status=0, toolbar=0, location=0, menubar=0, scrollbars=0, resizable=0';

// Custom without a size leaves width and height out but still writes the controls as 0. Default
// ignores even the toolbar it is given.
it.each([
  [{ windowsize: 'custom', width: 640, height: 480 }, `width=640, height=480, ${plain}`],
  [{ windowsize: 'custom' }, plain],
  [{ windowsize: 'fullscreen', usedefaultcontrols: true }, 'width=1920, height=1040'],
  [{ windowsize: 'default', toolbar: true }, ''],
])('opens a window as %j says', (size, features) => {
  run({ kind: 'open_url', url: 'https://example.org', ...size });
  expect(open).toHaveBeenCalledExactlyOnceWith('https://example.org', '_blank', features);
});

it('only tells the authoring preview', () => {
  isPreview = true;
  const told = vi.fn();
  pubSub.on(events.preview.NOTIFY, told);
  run({ kind: 'open_video', url: 'ferry.mp4', windowsize: 'custom' });
  pubSub.off(events.preview.NOTIFY, told);
  expect(told).toHaveBeenCalledExactlyOnceWith('PREVIEW_OPEN_VIDEO');
  expect(open).not.toHaveBeenCalled();
});
