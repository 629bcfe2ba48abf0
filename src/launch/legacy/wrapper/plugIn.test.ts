// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { command, openHostPage, placePlugIn } from '../testing/openHostPage.ts';

// The scripts set timers, among them the glue's ten-minute commit. Fake ones fire only when a test
// moves the clock, so none goes off in a later test.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.restoreAllMocks());

/**
 * Reads from the document what the plug-in was given; undefined when there is no such parameter.
 */
const parameter = (name: string) =>
  document.querySelector(`#player param[name=${name}]`)?.getAttribute('value');

it('tells the plug-in how it starts, in order', () => {
  // The escaped "&" in kelcommid has to stay escaped, or it would split the value in two. The
  // unknown "other" must not be passed on.
  openHostPage({ query: '?kelvolume=30&kelcommid=a%26b&other=1', settings: { g_bTinCan: true } });
  placePlugIn({}, { flashVars: 'own=1&vInterfaceObject=theApp=x' });
  // The author's own variables come first and keep their inner "=". Those from the launch query
  // come last.
  expect(parameter('flashvars')?.split('&')).toEqual([
    'own=1',
    'vInterfaceObject=theApp=x',
    'vHtmlContainer=true',
    'TinCan=true',
    'vBrenn=false',
    'vLMSPresent=false',
    'vZelSupport=false',
    'vPublishWidth=800',
    'vPublishHeight=600',
    'vThemeName=dusk',
    'vPreloaderColor=0x123456',
    'InitVolume=30',
    'vCommId=a%26b',
  ]);
  expect(parameter('wmode')).toBe('opaque');
});

// Capturing is asked for in each case. Only the second one tells the plug-in so: not Chrome, and a
// window mode of "window", which is turned into "opaque".
it.each([
  { isChrome: true, windowMode: 'window', mode: 'opaque', isCaptured: false },
  { isChrome: false, windowMode: 'window', mode: 'opaque', isCaptured: true },
  { isChrome: true, windowMode: 'transparent', mode: 'transparent', isCaptured: false },
])('captures the right button where the plug-in cannot: %o', (browser) => {
  openHostPage();
  // Set after the page is opened, because the wrapper works out isChrome from the user agent as it
  // runs.
  Object.assign(globalThis, { isChrome: browser.isChrome });
  placePlugIn({}, { captureRc: true, windowMode: browser.windowMode });
  expect(parameter('wmode')).toBe(browser.mode);
  expect(parameter('flashvars')?.includes('vCaptureRC=true')).toBe(browser.isCaptured);
});

it('never reads what it is given as markup', () => {
  openHostPage();
  placePlugIn({}, { flashVars: '"><img src=x onerror=alert(1)>' });
  // The id and the address of a web object come from the plug-in, so they are tried with markup as
  // well.
  command('OpenWebObject', '"><img src=x>', 'about:blank?"><img src=x>', 0, 0, 10, 10, 0, 0);
  expect(document.querySelector('img')).toBe(null);
});

it('keeps the right button from the page when the plug-in takes it', () => {
  openHostPage();
  const player = placePlugIn({ NotifyRightMouseDown: () => true }, { captureRc: true });
  // dispatchEvent returns false when a listener has prevented the default, which shows whether the
  // page was kept from the press.
  const press = (button: number) =>
    player.dispatchEvent(
      new MouseEvent('mousedown', { button, bubbles: true, cancelable: true, composed: true }),
    );
  // Button 2 is the right one and is taken. Button 0, the left one, passes through although the
  // plug-in would answer true.
  expect([press(2), press(0)]).toEqual([false, true]);
});

it('lets the plug-in grow with the window, and shrink only where it fits exactly', () => {
  openHostPage({ settings: { g_strResizeType: 'fit' } });
  const UpdateSize = vi.fn();
  Object.assign(globalThis, { isChrome: true });
  WriteSwfObject(
    ...['course.swf', 800, 600, 'noscale', '', '', '', false, 'window', '', document.body, true],
  );
  const player = Object.assign(document.getElementById('player') as HTMLElement, { UpdateSize });
  const block = document.getElementById('divSwf') as HTMLElement;
  const resize = (clientWidth: number) => {
    // The test browser does no layout, so the width is set by hand. It must be configurable to be
    // set again at the next resize.
    Object.defineProperty(block, 'clientWidth', { value: clientWidth, configurable: true });
    dispatchEvent(new Event('resize'));
    return player.style.width;
  };
  // Before InitJSResize, the plug-in follows the window both ways.
  expect([resize(900), resize(700)]).toEqual(['900px', '700px']);
  expect(InitJSResize()).toBe(true);
  // Afterwards it grows to 1000 and keeps that width when the window shrinks to 700.
  expect([resize(1000), resize(700), resize(700)]).toEqual(['1000px', '1000px', '1000px']);
  // The plug-in is still told of the 700 that its element did not take. The second 700 changes
  // nothing, so there is no fifth call.
  expect(UpdateSize.mock.calls.map(([width]) => width)).toEqual([900, 700, 1000, 700]);
});

it('pauses the plug-in while nobody sees it', () => {
  openHostPage();
  const told: string[] = [];
  placePlugIn({
    TriggerPause: () => told.push('pause'),
    TriggerPlay: () => told.push('play'),
  });
  for (const hidden of [true, false]) {
    // Ends with false, so the document counts as visible again for the tests that follow.
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }
  // The pages of the tests before are still listening.
  expect([...new Set(told)]).toEqual(['pause', 'play']);
});

describe('a command', () => {
  const lms_DoFSCommand = vi.fn();
  const open = () => {
    openHostPage({ settings: { g_bLMS: true } });
    // Replaces the function only after the page is opened, because the glue declares its own
    // lms_DoFSCommand when it runs.
    Object.assign(globalThis, { lms_DoFSCommand });
    // One mock serves all tests of this group, so the calls of the test before are dropped.
    lms_DoFSCommand.mockClear();
  };

  // The wrapper has no handler for the first and third. ExecuteJavascript throws, as the page has
  // no ExecuteScript, and ClosePlayer returns at once under an LMS.
  it.each(['Unknown', 'ExecuteJavascript', 'toString', 'ClosePlayer'])(
    'reaches the glue whatever the wrapper makes of it: %s',
    (name) => {
      open();
      vi.spyOn(console, 'warn').mockReturnValue();
      command(name, 'Ä ✓', 'b');
      // command() escapes the text, so this also shows that both letters come back whole.
      expect(lms_DoFSCommand.mock.calls).toEqual([[`ZUBB_${name}`, 'Ä ✓|~|b']]);
    },
  );

  it('may lack its arguments, or have too many', () => {
    open();
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    Object.assign(globalThis, { ExecuteScript: vi.fn(), TinCanConfigError: vi.fn() });
    for (const name of COMMANDS.keys()) {
      onZubbEvent(name);
      // Gives 31 fields, the last one empty, which is more than the 17 of the longest command.
      onZubbEvent(name, 'x|~|'.repeat(30));
      // As a key of a plain object, this id would reach Object.prototype instead of an entry.
      onZubbEvent(name, '__proto__|~|__proto__');
    }
    // No quiz has these ids, and the console says so.
    expect(warn.mock.calls.every(([text]) => /^No results of quiz/.test(text))).toBe(true);
    expect({}).toEqual(Object.create(Object.prototype));
    // Three calls for each command, so the glue heard even those whose arguments were of no use.
    expect(lms_DoFSCommand).toHaveBeenCalledTimes(3 * COMMANDS.size);
  });
});

it('ends once, whatever fails', () => {
  openHostPage({ settings: { g_bLMS: true, g_bZelSupport: true } });
  const steps: string[] = [];
  vi.spyOn(console, 'warn').mockReturnValue();
  // Put in place after opening, over the glue's own LMSUnload. It notes its step before it throws,
  // so the list shows that it ran and that the service was still told.
  Object.assign(globalThis, {
    LMSUnload: () => {
      steps.push('LMS');
      throw new Error('gone');
    },
    DoZelOnUnload: () => steps.push('service'),
  });
  DoOnClose();
  // Returns at once, since the first call has set g_bCloseExecuted.
  DoOnClose();
  expect(steps).toEqual(['LMS', 'service']);
});
