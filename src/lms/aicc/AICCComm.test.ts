// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  type AICCServer,
  offerAICCServer,
  openTransportPage,
  RECORD,
} from '../testing/aiccServer.ts';
import { launch, messages } from '../testing/launch.ts';

/**
 * Stands for a request that gets no answer. Its name ends up in the error line, as
 * `error=NetworkError`.
 */
const CUT_OFF = new DOMException('', 'NetworkError');

let server: AICCServer;
// A new server per test keeps queued answers and recorded requests from carrying over.
beforeEach(() => {
  server = offerAICCServer();
});
afterEach(() => vi.unstubAllGlobals());

/** A launch whose first request gets this answer. */
function start(...first: AICCServer['answers']): void {
  // The answers must be queued before the transport page opens, because opening it sends the first
  // request.
  server.answers = first;
  launch({
    query: '?AICC_URL=http://course.test/hacp&AICC_SID=1',
    settings: { strLMSStandard: 'AICC' },
  });
  openTransportPage();
}

/**
 * Empties the list while reading it, so a later call gives only the commands sent since.
 */
const commands = () => server.sent.splice(0).map(([command]) => command);

it.each([
  ['plainly', RECORD],
  ['with blanks and capitals', RECORD.replace('error=0', 'Error = 0')],
  ['encoded', encodeURIComponent(RECORD)],
  ['with carriage returns alone', RECORD.replaceAll('\n', '')],
  ['inside an HTML page', `<html><body><pre>${RECORD}</pre></body></html>`],
])('starts with the record that the LMS sends %s', (_, answer) => {
  start(answer);
  expect([IsLoaded(), GetStudentName()]).toEqual([true, 'Rivera, Ana']);
});

it.each([
  ['plainly', (text: string) => text],
  ['encoded', encodeURIComponent],
  ['with each value encoded', (text: string) => text.replace(/[^\r\n]+$/, encodeURIComponent)],
])('gives back what looks encoded in an answer, from a record sent %s', (_, send) => {
  // The blanks show that this text is not encoded as a whole, so its percent signs are protected
  // before decoding: `100%25` becomes `100%2525` and decodes to `100%25` again.
  const text = '3$a4 100%25 %AB, 5%';
  start(send(`${RECORD}\r\n[Core_Lesson]\r\n${text}`));
  expect(GetDataChunk()).toBe(text);
});

it.each([
  ['refuses', 'error=1\r\nerror_text=Invalid command', 'error=1 - error_text=Invalid command'],
  ['breaks down', 500, 'error=500'],
  ['shows its login page', '<html><h1>Please log in</h1></html>', 'error=200'],
])('sends nothing more when the LMS %s at the start', (_, answer, message) => {
  start(answer);
  expect(messages()).toEqual([expect.stringContaining(`LMS returned an error - ${message}`)]);
  // Unload still answers true, though no EXITAU goes out for a session that never started.
  expect([SetBookmark('x'), CommitData(), Unload()]).toEqual([false, false, true]);
  expect(commands()).toEqual(['GETPARAM']);
});

it.each([
  ['then starts', RECORD, []],
  ['no more than that', CUT_OFF, [expect.stringContaining('error=NetworkError')]],
])('asks again when the first request is cut off, %s', (_, answer, told) => {
  start(CUT_OFF, answer);
  expect([commands(), messages()]).toEqual([['GETPARAM', 'GETPARAM'], told]);
  // Only the case without messages is one where the second request brought the record.
  expect(IsLoaded()).toBe(told.length === 0);
});

it.each([
  ['got lost', CUT_OFF],
  ['met a login page', '<html><h1>Please log in</h1></html>'],
])('sends a record again that %s, but no accepted one', (_, answer) => {
  start(RECORD, answer);
  // A course that keeps its own time changes nothing between the commits.
  SetSessionTime(1000);
  // The first commit meets the bad answer, the second sends the record again, and the third finds
  // it unchanged and succeeds without a request.
  expect([CommitData(), CommitData(), CommitData()]).toEqual([false, true, true]);
  // The same time gives the same record, so the commit after it sends nothing. Only the new status
  // leads to the third PUTPARAM.
  SetSessionTime(1000);
  CommitData();
  SetPassed();
  Suspend();
  expect(commands()).toEqual(['GETPARAM', 'PUTPARAM', 'PUTPARAM', 'PUTPARAM', 'EXITAU']);
});

it('sends short answers at once when the LMS refuses long ones', () => {
  // In order, these answer GETPARAM, PUTPARAM and the first journal, so the refusal hits the long
  // answers.
  start(RECORD, 'error=0', 'error=1');
  RecordMultipleChoiceInteraction('q1', 'Blue sky', true, 'Blue sky', '', 1, 5000, '');
  Suspend();
  // The last request is EXITAU, so the one before it is the second journal. There "Blue sky" has
  // shrunk to "b", and 5000 milliseconds are written as `0000:00:05`.
  expect(server.sent.at(-2)?.[1]).toContain('"C","b","b","C","1","0000:00:05"');
  const journals = ['PUTINTERACTIONS', 'PUTINTERACTIONS'];
  expect(commands()).toEqual(['GETPARAM', 'PUTPARAM', ...journals, 'EXITAU']);
});

it('sends the answers again that met a login page', () => {
  start(RECORD, 'error=0', '<html><h1>Please log in</h1></html>');
  SetSessionTime(1000);
  RecordMultipleChoiceInteraction('q1', 'Blue sky', true, 'Blue sky', '', 1, 5000, '');
  CommitData();
  commands();
  // The first round sends the journal again, the second has nothing left to send. The record was
  // accepted before and is not repeated.
  for (let i = 0; i < 2; i++) CommitData();
  expect(commands()).toEqual(['PUTINTERACTIONS']);
});

it('sends a record again after a moment that might have been the last', async () => {
  start(RECORD);
  SetSessionTime(1000);
  dispatchEvent(new Event('beforeunload'));
  CommitData();
  commands();
  // Lets one turn of the event loop pass, after which the page turns out to have stayed. The next
  // commit then repeats the record, and the one after it sends nothing.
  await new Promise((resolve) => setTimeout(resolve));
  CommitData();
  CommitData();
  expect(commands()).toEqual(['PUTPARAM']);
});
