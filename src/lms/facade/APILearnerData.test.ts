// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { launch, offerLMS } from '../testing/launch.ts';

afterEach(() => vi.unstubAllGlobals());

it.each(['SCORM', 'SCORM2004'] as const)('%s gives comments with bars back whole', (standard) => {
  const lms = offerLMS(standard);
  launch({ settings: { strLMSStandard: standard } });
  // An empty record gives an empty list, not a list with one empty comment.
  expect(GetComments()).toEqual([]);
  WriteComment('a | b');
  // The SCORM 1.2 data model of this LMS keeps the last text only; an LMS must add it.
  if (standard === 'SCORM') lms.elements['cmi.comments'] = 'a || b';
  WriteComment('c|d');
  // The record is now "a || b | c||d". Only the single bar between blanks separates, and the
  // doubled ones become single again.
  if (standard === 'SCORM') lms.elements['cmi.comments'] += ' | c||d';
  expect(GetComments()).toEqual(['a | b', 'c|d']);
  Suspend();
  // Null tells an ended session apart from a record without comments.
  expect(GetComments()).toBeNull();
});

it('keeps pairs in the suspend data', () => {
  const lms = offerLMS('SCORM');
  launch();
  expect(SetDataChunkValue('a', 1)).toBe(true);
  SetDataChunkValue('b', 2);
  SetDataChunkValue('a', 9);
  // The new value of "a" takes the old one's place, so the order stays. Ids are matched by case,
  // hence nothing for "A".
  expect(GetDataChunk()).toBe('a$$9###b$$2');
  expect(['a', 'b', 'A'].map(GetValueFromDataChunk)).toEqual(['9', '2', '']);
  lms.refused.push('cmi.suspend_data');
  expect(SetDataChunkValue('a', 1)).toBe(false);
});

it('keeps the best score, when the settings say so', () => {
  const lms = offerLMS('SCORM');
  launch({ settings: { SCORE_CAN_ONLY_IMPROVE: true } });
  // GetScore is reached only when SetScore gives true, so the lower 80 has to count as written
  // although 90 stays.
  const scores = [90, 80, 95].map((score) => SetScore(score, 100, 0) && GetScore());
  expect(scores).toEqual(['90', '90', '95']);
});

it('reports no answers when the settings forbid it', () => {
  const lms = offerLMS('SCORM');
  launch({ settings: { DO_NOT_REPORT_INTERACTIONS: true } });
  // Drops the calls made by the launch, so that any left at the end come from the recorder.
  lms.calls.splice(0);
  expect(RecordFillInInteraction('q', 'x', true)).toBe(true);
  expect(lms.calls).toEqual([]);
});
