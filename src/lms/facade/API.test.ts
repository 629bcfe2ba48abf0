// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { launch, messages, offerLMS } from '../testing/launch.ts';

// The search for an LMS and the start of the page run on timers, which the tests move on by hand.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.unstubAllGlobals());

const AUTO = { strLMSStandard: 'auto' };

describe('finds its standard', () => {
  // Standing alone wins over an LMS that is there, but "yes" does not ask for it. With "auto",
  // SCORM 2004 goes before SCORM when both are offered.
  it.each([
    { query: '?StandAlone=true', offered: ['SCORM'], standard: 'NONE', isLmsPresent: false },
    { query: '?standalone=1', settings: AUTO, offered: [], standard: 'NONE', isLmsPresent: false },
    { query: '?StandAlone=yes', offered: ['SCORM'], standard: 'SCORM', isLmsPresent: true },
    { settings: AUTO, offered: ['SCORM'], standard: 'SCORM', isLmsPresent: true },
    { settings: AUTO, offered: ['SCORM', 'SCORM2004'], standard: 'SCORM2004', isLmsPresent: true },
    { settings: AUTO, offered: [], standard: 'NONE', isLmsPresent: false },
    { settings: { strLMSStandard: '' }, offered: [], standard: 'NONE', isLmsPresent: true },
  ] as const)('$standard, of $offered', ({ offered, standard, isLmsPresent, ...launched }) => {
    for (const name of offered) offerLMS(name);
    launch(launched);
    expect([objLMS.Standard, IsLoaded(), IsLmsPresent()]).toEqual([standard, true, isLmsPresent]);
    expect(messages()).toEqual([]);
  });

  // The address wins over the SCORM API that is offered too. The session is not loaded yet, since
  // an AICC record has to be requested first.
  it('AICC, when the launch address names its LMS', () => {
    offerLMS('SCORM');
    launch({ query: '?AICC_URL=http://lms.test', settings: AUTO });
    expect([objLMS.Standard, IsLoaded()]).toEqual(['AICC', false]);
  });
});

// The names of standards are case-sensitive: "scorm" is not "SCORM". Without an LMS each operation
// tried here fails, except Unload, which has nothing to end and returns true.
it.each([
  [{ ...AUTO, ALLOW_NONE_STANDARD: false }, 'Neither SCORM nor AICC APIs could be found'],
  [{ strLMSStandard: 'scorm' }, 'The setting strLMSStandard names no standard: "scorm"'],
  [{}, 'Error - unable to acquire LMS API'],
])('tells the learner when it finds none: %o', (settings, message) => {
  launch({ settings });
  expect(messages()).toEqual([expect.stringContaining(message)]);
  expect([IsLoaded(), IsLmsPresent()]).toEqual([false, false]);
  expect([SetDataChunk('x'), GetLastError()]).toEqual([false, ERROR_NOT_LOADED]);
  expect([SetSessionTime(1), DetectSSPSupport(), Unload()]).toEqual([false, false, true]);
});

it.each([{}, AUTO])(
  'waits for an LMS that loads beside the course, with the settings %o',
  (settings) => {
    // A page that is its own parent is the top one, where the climb through the frames ends. Its
    // readyState says that it is still loading, so an API may yet appear and no error is shown
    // after five seconds.
    const around = { document: { readyState: 'interactive' } };
    vi.stubGlobal('parent', Object.assign(around, { parent: around, length: 0 }));
    launch({ settings });
    vi.advanceTimersByTime(5000);
    expect([IsLoaded(), messages()]).toEqual([false, []]);
    offerLMS('SCORM');
    vi.advanceTimersByTime(250);
    expect([IsLoaded(), objLMS.Standard]).toEqual([true, 'SCORM']);
  },
);

it('waits for nothing in a page of another site, which it may never read', () => {
  // A browser throws in this way when a script reaches for the document of another origin. No
  // timer is moved on here, so the message must come during the launch itself.
  const foreign = Object.defineProperty({ length: 0 }, 'document', {
    get() {
      throw new DOMException('Blocked a frame', 'SecurityError');
    },
  });
  vi.stubGlobal('parent', Object.assign(foreign, { parent: foreign }));
  launch();
  expect(messages()).toEqual([expect.stringContaining('unable to acquire LMS API')]);
});

// The callback comes from a timer, so the code that follows the launch in the page runs before
// LoadContent.
it('calls the page back once all has returned', () => {
  launch({ query: '?StandAlone=1' });
  expect(LoadContent).not.toHaveBeenCalled();
  vi.runAllTimers();
  expect(LoadContent).toHaveBeenCalledOnce();
});

it('has every operation in every set', () => {
  launch();
  const sets = ['NONE', 'SCORM', 'SCORM2004', 'AICC'].map(LMSStandardAPI);
  // An operation added to one set must be added to all four, and the number here raised with it.
  expect(sets.map((set) => set && Object.keys(set).length)).toEqual([74, 74, 74, 74]);
});

// Three operations in a row: the LMS refuses the first, and its own code can be read; the score
// "8a" is no number, and this error replaces the one before; the third succeeds and clears both
// number and description.
it('reports an error until the next operation', () => {
  const lms = offerLMS('SCORM');
  launch();
  lms.refused.push('cmi.suspend_data');
  expect(SetDataChunk('x')).toBe(false);
  expect([GetLastError(), GetLastLMSErrorCode()]).toEqual([ERROR_LMS, '301']);
  expect(SetScore('8a', 100, 0)).toBe(false);
  expect([GetLastError(), GetLastErrorDesc()]).toEqual([
    ERROR_INVALID_NUMBER,
    'Invalid Score passed to SetScore (not a valid decimal), intScore=8a',
  ]);
  expect([SetBookmark('x'), GetLastError(), GetLastErrorDesc()]).toEqual([true, NO_ERROR, '']);
});

it('knows when the LMS has ended the session', () => {
  const lms = offerLMS('SCORM2004');
  launch({ settings: { strLMSStandard: 'SCORM2004' } });
  // The question is asked right after each call, so each pair tells what that call made known.
  const tryAll = () =>
    [() => SetDataChunk('x'), CommitData].map((call) => [call(), HasLMSEndedSession()]);
  expect(tryAll()).toEqual([
    [true, false],
    [true, false],
  ]);
  // Ends the session directly at the SCORM layer, without the facade's Unload, so the facade can
  // learn of it only from the calls that fail afterwards.
  objSCORM2004.CallFinish();
  expect(tryAll()).toEqual([
    [false, true],
    [false, true],
  ]);
  // As an LMS that makes ready for the next session.
  Object(window).API_1484_11.reset();
  expect(tryAll()).toEqual([
    [false, true],
    [false, true],
  ]);
  // The number of SCORM 1.2.
  lms.refused.push('Commit');
  // In SCORM 1.2 the code 301 means "not initialized". It is taken for the end of the session here
  // too, though the LMS speaks SCORM 2004.
  expect([CommitData(), GetLastLMSErrorCode(), HasLMSEndedSession()]).toEqual([false, '301', true]);
});

it('takes a refusal for the end of the session when the page that opened the window has gone', () => {
  const lms = offerLMS('SCORM');
  // The opener has to be an event target, because its pagehide event is what tells that it has
  // gone.
  const opener = Object.assign(new EventTarget(), { document, API: window.API });
  vi.stubGlobal('opener', Object.assign(opener, { parent: opener, top: opener, length: 0 }));
  launch();
  lms.broken.push('LMSCommit');
  // While the opener is there, a failed commit is no more than a failure. Once it has gone, the
  // same failure counts as the end, but a call that succeeds still does not.
  expect([CommitData(), HasLMSEndedSession()]).toEqual([false, false]);
  opener.dispatchEvent(new Event('pagehide'));
  expect([SetDataChunk('x'), HasLMSEndedSession()]).toEqual([true, false]);
  expect([CommitData(), HasLMSEndedSession()]).toEqual([false, true]);
});

// Both codes mean that the session is not initialized yet: 301 in SCORM 1.2, 122 for a read in
// SCORM 2004.
it.each([
  ['SCORM', 'LMSGetValue', '301'],
  ['SCORM2004', 'GetValue', '122'],
] as const)('waits for an LMS by %s that answers a moment later', (name, read, refusal) => {
  const lms = offerLMS(name, { refused: [read], refusal });
  const isLoadedAfter = (milliseconds: number) => {
    vi.advanceTimersByTime(milliseconds);
    return IsLoaded();
  };
  const settings = { strLMSStandard: name };
  launch({ settings });
  expect(isLoadedAfter(2000)).toBe(false);
  // Emptied in place, since the LMS keeps looking at this same list.
  lms.refused.splice(0);
  expect(isLoadedAfter(250)).toBe(true);

  offerLMS(name, { refused: [read], refusal });
  launch({ settings });
  // This LMS never begins to answer. The wait has a limit, somewhere between two and four seconds,
  // after which the course starts all the same.
  expect([isLoadedAfter(2000), isLoadedAfter(2000)]).toEqual([false, true]);
});

it.each(['401', ''])(
  'starts at once with an LMS that answers each read with the error "%s"',
  (error) => {
    // Any name looked up on this API gives a function, so it passes for a complete one. Neither
    // error says "not initialized", so there is nothing to wait for and no timer has to run.
    const answer = (_: object, call: string) => () => (call === 'LMSGetLastError' ? error : '');
    vi.stubGlobal('API', new Proxy({}, { get: answer }));
    launch();
    expect(IsLoaded()).toBe(true);
  },
);

it('has the LMS’s page load anew that the browser has kept, once, and before a session begins', () => {
  sessionStorage.clear();
  const { calls } = offerLMS('SCORM');
  const reload = vi.fn();
  const launchFrom = (type: string, transferSize: number) => {
    // A transferSize of 0 says that the page came from the browser's cache, 900 that it came over
    // the network.
    const performance = { getEntriesByType: () => [{ type, transferSize }] };
    const { API, top } = window;
    const page = { document, API, top, length: 0, location: { reload }, performance };
    const around = Object.assign(new EventTarget(), page);
    vi.stubGlobal('parent', Object.assign(around, { parent: around }));
    return launchAgain();
  };
  /** Many LMSs keep their page, and put the course into it anew. */
  const launchAgain = () => {
    // The calls are cleared for each launch, but the reloads add up over the whole test.
    calls.splice(0);
    launch();
    vi.runAllTimers();
    return [calls.includes('LMSInitialize()'), reload.mock.calls.length];
  };
  // With the storage just cleared, even a page from the cache begins a session. After that, a
  // return to a cached page reloads it and leaves LMSInitialize uncalled. The last launch finds
  // the page cached once more and begins the session, so reloading cannot go round in a circle.
  expect(launchFrom('back_forward', 0)).toEqual([true, 0]);
  expect(launchAgain()).toEqual([true, 0]);
  expect(launchFrom('back_forward', 900)).toEqual([true, 0]);
  expect(launchFrom('back_forward', 0)).toEqual([false, 1]);
  expect(launchFrom('back_forward', 0)).toEqual([true, 1]);
});
