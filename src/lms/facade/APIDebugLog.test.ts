// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { launch, offerLMS } from '../testing/launch.ts';

afterEach(() => vi.unstubAllGlobals());

it('shows every line once, as text', () => {
  const page = document.implementation.createHTMLDocument();
  const listeners: (() => void)[] = [];
  const opened = {
    document: page,
    closed: false,
    close: vi.fn(),
    focus: vi.fn(),
    // Kept rather than run, so that the test decides when the window's page has loaded.
    addEventListener: (_: string, listener: () => void) => listeners.push(listener),
  };
  vi.stubGlobal('open', () => opened);
  launch({ query: '?StandAlone=1&ShowDebug=true' });
  WriteToDebug('<img src=x onerror=alert(1)>');
  // The load handler writes the whole log anew over what was already appended. If it added
  // instead, the numbers checked below would start again from 0.
  for (const listener of listeners) listener();
  // Of an author's script.
  WriteToDebug(5);

  const lines = page.body.textContent.trimEnd().split('\n');
  // Each line begins with its index in the log, which parseInt reads up to the colon.
  expect(lines.map((line) => Number.parseInt(line, 10))).toEqual(lines.map((_, index) => index));
  // The last line but one, because the number 5 was written after it.
  expect(lines.at(-2)).toMatch(/ - <img src=x onerror=alert\(1\)>$/);
  // Only elements count as children, so markup that was parsed would show up here.
  expect(page.body.children).toHaveLength(0);
});

it('keeps secrets out of the log', () => {
  launch({ query: '?StandAlone=1&AICC_SID=S3CRET&auth=Basic%20S3CRET&a=b' });
  // Here the address is encoded within another, so the secret ends at "%26" and "b=c" has to
  // survive.
  WriteToDebug('from https://x.test/?next=%3Fauth%3DS3CRET%26b=c');
  expect(aryDebug.join()).not.toContain('S3CRET');
  expect(aryDebug.join()).toContain('AICC_SID=***&auth=***&a=b');
  expect(aryDebug.at(-1)).toMatch(/auth%3D\*\*\*%26b=c$/);
});

it('masks a session id to its end, whatever it holds', () => {
  // In a plain query "%26" belongs to the id, and only the bare "&" before "a" ends it.
  launch({ query: '?StandAlone=1&AICC_SID=ana%26S3CRET&a=b' });
  expect(aryDebug.join()).toContain('AICC_SID=***&a=b');
});

it('tells only how long the resume text is', () => {
  offerLMS('SCORM');
  launch();
  SetDataChunk('S3CRET');
  GetDataChunk();
  AICC_SetDataChunk('S3CRET\r\nS3CRET');
  // Takes the AICC data through forming and parsing, as both could log the text.
  ParseGetParamData(FormAICCPostData());
  expect(aryDebug.join('\n')).not.toContain('S3CRET');
  expect(aryDebug.join('\n')).toContain('LMSSetValue(cmi.suspend_data, (6 characters)) answered');
});

it('says so when the browser opens no window', () => {
  vi.stubGlobal('open', () => null);
  vi.stubGlobal('alert', vi.fn());
  launch({ query: '?StandAlone=1&ShowDebug=1' });
  expect(alert).toHaveBeenCalledOnce();
  // A blocked debug window must not keep the course from starting.
  expect(IsLoaded()).toBe(true);
});
