import { join } from 'node:path';
import { vi } from 'vitest';
import { compileScripts } from '../../../lms/testing/compileScripts.ts';
import { WRAPPER_SCRIPTS } from '../scripts.ts';

const SOURCE = join(import.meta.dirname, '..');

const wrapper = await compileScripts(SOURCE, WRAPPER_SCRIPTS['vesk_content/vesk']);
const glue = await compileScripts(SOURCE, WRAPPER_SCRIPTS['lms/lms']);

interface HostPage {
  /** The launch query, with its "?". */
  query?: string;
  /** Settings that differ from the page's own. */
  settings?: Record<string, unknown>;
}

interface TestBrowser {
  settings: { enableIframePageLoading: boolean; fetch: { interceptor: unknown } };
  setURL(url: string): void;
}

/** Opens a host page of the older player. What the wrapper declares is then the test's own globals. */
export function openHostPage({ query = '', settings = {} }: HostPage = {}): void {
  const { happyDOM } = window as unknown as { happyDOM: TestBrowser };
  // Whatever a frame loads is an empty page.
  happyDOM.settings.enableIframePageLoading = true;
  happyDOM.settings.fetch.interceptor = { beforeAsyncRequest: async () => new Response('') };
  happyDOM.setURL(`http://course.test/older/page.html${query}`);
  document.body.innerHTML = '<div id="divWebObjects"></div><div id="divEmail"></div>';
  const host = {
    g_bLMS: false,
    g_bTinCan: false,
    g_bZelSupport: false,
    g_strContentFolder: 'content',
    g_nWidth: 800,
    g_nHeight: 600,
    g_strScale: 'noscale',
    g_strResizeType: '',
    g_strThemeName: 'dusk',
    g_strPreloaderColor: '0x123456',
    g_bWarnOnCommitFail: false,
    origin: location.origin,
    open: vi.fn(),
    confirm: vi.fn(),
    ...settings,
  };
  Object.assign(globalThis, host);
  // The page reads the scripts that the wrapper writes right after it.
  const write = vi.spyOn(document, 'write').mockReturnValue();
  wrapper.runInThisContext();
  if (write.mock.calls.join().includes('lms/lms.js')) glue.runInThisContext();
  write.mockRestore();
}

/** Places the plug-in, and hangs these functions on it as the real one does. */
export function placePlugIn(
  functions: Record<string, unknown> = {},
  { captureRc = false, windowMode = 'window', flashVars = '' } = {},
): HTMLObjectElement {
  const look = ['noscale', 'center', 'high', '#FFFFFF'] as const;
  WriteSwfObject('course.swf', 800, 600, ...look, captureRc, windowMode, flashVars);
  return Object.assign(document.getElementById('player') as HTMLObjectElement, functions);
}

/** As the plug-in says it. */
export function command(name: string, ...fields: unknown[]): void {
  onZubbEvent(`ZUBB_${name}`, escape(fields.join('|~|')));
}

declare function WriteSwfObject(...args: unknown[]): void;
declare function onZubbEvent(command: string, args: string): void;
