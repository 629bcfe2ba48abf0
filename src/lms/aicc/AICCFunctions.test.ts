// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

/** What the transport page was asked to send. */
let sent: string[];

// No stub answers, so nothing here ever runs the code that follows an accepted or a refused
// request.
beforeEach(() => {
  loadLayer();
  sent = [];
  // A command and its data become one string. The goodbye carries no data, so it shows up as the
  // bare word "EXITAU".
  const send = (command: string) => (data: string) => sent.push(command + (data ?? ''));
  // With `blnCanUseXMLHTTP` true, `KillTime` has no blank pages to fetch. These stubs don't offer
  // `GetBlankHtmlPage`.
  Object.assign(window, {
    AICCComm: {
      blnCanUseXMLHTTP: true,
      MakeGetParamRequest: send('GETPARAM'),
      MakePutParamRequest: send('PUTPARAM'),
      MakePutInteractionsRequest: send('PUTINTERACTIONS'),
      MakeExitAURequest: send('EXITAU'),
    },
  });
});

// The first commit clears the dirty marks before it sends, so the second finds nothing to do.
it('sends a record once', () => {
  AICC_SetBookmark('slide 5');
  AICC_CommitData();
  AICC_CommitData();
  // Passing false would mark the record again here, and it would go out a second time.
  AICC_Finish(EXIT_TYPE_SUSPEND, true);
  expect(sent).toEqual([expect.stringContaining('Lesson_Location=slide 5'), 'EXITAU']);
});

it.each([
  ['incomplete', 'FINISH', false, 'C'],
  ['passed', 'SUSPEND', false, 'P'],
  ['not attempted', 'SUSPEND', false, 'I'],
  ['browsed', 'SUSPEND', false, 'I'],
  ['passed', 'SUSPEND', true, 'P'],
])(
  '%s before, after %s, status set by the course: %s, reports %s',
  (before, exitType, wasSet, letter) => {
    ParseGetParamData(`lesson_status=${before}`);
    // When the course has set the status, `AICC_Finish` marks nothing itself. In the last row the
    // time is what gives the record a reason to go.
    AICC_SaveTime(1000);
    AICC_Finish(exitType, wasSet);
    expect(sent).toEqual([expect.stringContaining(`Lesson_Status=${letter}\r\n`), 'EXITAU']);
  },
);

it('keeps "passed" when a later launch completes the course', () => {
  ParseGetParamData('lesson_status=passed');
  AICC_SetCompleted();
  AICC_Finish(EXIT_TYPE_FINISH, false);
  expect(sent[0]).toContain('Lesson_Status=P\r\n');
});

// The bookmark changes locally, but `AICC_SendRecord` returns before it looks for changes.
it('only says goodbye after a review', () => {
  ParseGetParamData('lesson_mode=review');
  AICC_SetBookmark('slide 5');
  // True although nothing was sent: in a review the read-only flag stands in for the LMS's
  // acceptance.
  expect(AICC_CommitData()).toBe(true);
  AICC_Finish(EXIT_TYPE_FINISH, false);
  expect(AICC_GetBookmark()).toBe('slide 5');
  expect(sent).toEqual(['EXITAU']);
});

it.each([
  ['', '', 'Lesson_Status=B\r\nScore=\r\n'],
  ['N,A', '', 'Lesson_Status=B\r\nScore=\r\n'],
  ['I,R', '40.5,100,0', 'Lesson_Status=I\r\nScore=40.5,100,0\r\n'],
])('gives back what a preview of status "%s" and score "%s" came with', (status, score, given) => {
  // In a preview `AICC_Finish` neither picks a status nor marks the record, so it is the calls in
  // between that get it sent.
  ParseGetParamData(`lesson_status=${status}\nscore=${score}\nlesson_mode=browse`);
  AICC_SetScore(100, 100, 0);
  AICC_SetPassed();
  AICC_SetDataChunk('place');
  AICC_Finish(EXIT_TYPE_FINISH, false);
  expect(sent).toEqual([expect.stringContaining(given), 'EXITAU']);
});

// Time and a reset status are not worth overwriting an unknown record for, a completion is.
// `AICC_SendRecord` holds everything back as long as `blnRecordIsUnread` stands.
it('replaces a record that it could not read only once there is something to tell', () => {
  blnRecordIsUnread = true;
  const leave = () => AICC_Finish(EXIT_TYPE_SUSPEND, false);
  AICC_SaveTime(1000);
  AICC_ResetStatus();
  AICC_CommitData();
  leave();
  expect(sent).toEqual(['EXITAU']);
  AICC_SetCompleted();
  leave();
  expect(sent).toEqual(['EXITAU', expect.stringContaining('Lesson_Status=C'), 'EXITAU']);
});

// Undefined means that the page has not chosen yet, false that it has chosen another way. A plain
// test for falsy would wait for ever in the second case.
it('waits for the transport page before it asks for the record', () => {
  AICCComm.blnCanUseXMLHTTP = undefined;
  AICC_Initialize();
  expect(sent).toEqual([]);
  AICCComm.blnCanUseXMLHTTP = false;
  AICC_Initialize();
  expect(sent).toEqual(['GETPARAM']);
});

// Names match in either case and with spaces around the equals sign. The code 0 clears the error
// instead of storing "0".
it("keeps the LMS's own error", () => {
  AICC_SetErrorInfo('error = 3', 'error_text=Invalid session ID');
  expect([AICC_GetLastError(), AICC_GetLastErrorDesc()]).toEqual(['3', 'Invalid session ID']);
  AICC_SetErrorInfo('Error = 0', '');
  expect(AICC_GetLastError()).toBe(NO_ERROR);
});
