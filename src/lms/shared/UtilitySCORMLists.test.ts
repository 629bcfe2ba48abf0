// @vitest-environment happy-dom
import { afterEach, describe, expect, it, vi } from 'vitest';
import { launch, offerLMS } from '../testing/launch.ts';
import { loadLayer } from '../testing/loadLayer.ts';

afterEach(() => vi.unstubAllGlobals());

describe.each(['SCORM', 'SCORM2004'] as const)('an LMS of %s', (standard) => {
  const begin = (elements: Record<string, string> = {}) => {
    const lms = offerLMS(standard, { elements });
    launch({ settings: { strLMSStandard: standard } });
    return lms;
  };
  const answer = (...ids: string[]) => {
    for (const id of ids) RecordFillInInteraction(id, `about ${id}`, true);
  };
  const write = standard === 'SCORM' ? 'LMSSetValue' : 'SetValue';
  /** The ids of a list that the LMS has taken, with their places. */
  const taken = ({ calls }: { calls: string[] }, list: string) =>
    calls.flatMap((call) => new RegExp(`${list}\\.(\\d+\\.id, \\w+)`).exec(call)?.[1] ?? []);

  // Neither count helps after the first record: an empty one parses to NaN and becomes 0.
  // CountRecords then goes by the names noted in this session.
  it.each([
    ['does not count', ''],
    ['counts only at the start', '0'],
  ])('that %s keeps every answer and objective at a place of its own', (_, count) => {
    const lms = begin({ 'cmi.interactions._count': count, 'cmi.objectives._count': count });
    answer('a');
    // An answer without an id has no place, whatever else the LMS takes of it.
    lms.refused.push('b');
    // NoteWrite keeps no name for the refused id of b, so place 1 stays free and c gets it. The
    // log holds refused calls too, which is why b shows up below.
    answer('b', 'c');
    // The second x is found among the noted names at place 0, so it makes no new record.
    for (const id of ['x', 'y', 'x']) SetObjectiveStatus(id, 1);
    expect(taken(lms, 'interactions')).toEqual(['0.id, a', '1.id, b', '1.id, c']);
    expect(taken(lms, 'objectives')).toEqual(['0.id, x', '1.id, y', '0.id, x']);
  });

  it('that keeps to an old count gets new answers behind the last', () => {
    const lms = begin();
    answer('a', 'b');
    // With the count held at 2, c goes to max(2, 2) = 2 and d to max(2, 3) = 3.
    lms.elements['cmi.interactions._count'] = '2';
    answer('c', 'd');
    expect(taken(lms, 'interactions')).toEqual(['0.id, a', '1.id, b', '2.id, c', '3.id, d']);
  });

  it('that takes nothing for a while gets every answer later, in their order', () => {
    const lms = begin();
    lms.refused.push(write);
    answer('a', 'b');
    // Two refusals in a row end the pass and leave both answers in the queue.
    CommitData();
    lms.refused.splice(0);
    lms.calls.splice(0);
    CommitData();
    // A taken answer has left the queue, so this second commit must not send it again.
    CommitData();
    answer('c');
    expect(taken(lms, 'interactions')).toEqual(['0.id, a', '1.id, b', '2.id, c']);
  });

  it('that takes nothing until the learner leaves gets every answer before the goodbye', () => {
    const lms = begin();
    lms.refused.push(write);
    answer('a', 'b');
    lms.refused.splice(0);
    lms.calls.splice(0);
    // CloseSession writes what waits before it finishes the session; the other way round, the
    // answers would come too late.
    Suspend();
    expect(taken(lms, 'interactions')).toEqual(['0.id, a', '1.id, b']);
    expect(lms.calls.at(-1)).toMatch(/Finish|Terminate/);
  });
});

// NoteWrite notes names ending in "comment" as well as "id", so the second comment finds a count
// of 1.
it('keeps every comment, too, where SCORM 2004 does not count them', () => {
  const lms = offerLMS('SCORM2004', { elements: { 'cmi.comments_from_learner._count': '' } });
  launch({ settings: { strLMSStandard: 'SCORM2004' } });
  for (const comment of ['a', 'b']) WriteComment(comment);
  expect(lms.calls.join()).toContain('comments_from_learner.1.comment, b');
});

it('gives up an answer when the LMS takes a later one, but none of it', () => {
  loadLayer();
  // Code 301 lies outside 400 to 409, so a refusal counts as passing and the answer stays queued.
  const lists = OpenSCORMLists(
    () => '',
    () => '301',
  );
  const tried: string[] = [];
  const add = (name: string, isTaken: () => boolean) =>
    lists.AddAnswer(() => {
      tried.push(name);
      lists.NoteWrite('cmi.interactions.0.id', name, isTaken());
      return isTaken();
    });
  let isOpen = false;
  add('never', () => false);
  for (const name of ['b', 'c']) add(name, () => isOpen);
  tried.splice(0);
  isOpen = true;
  // In the first pass "never" is refused, but then b is taken, which drops both from the queue,
  // and c follows. The second pass finds nothing left to try.
  for (let commit = 0; commit < 2; commit++) lists.WriteWaiting();
  expect(tried).toEqual(['never', 'b', 'c']);
});
