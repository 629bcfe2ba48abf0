// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { launch, offerLMS } from '../testing/launch.ts';

afterEach(() => vi.unstubAllGlobals());

const begin = (elements: Record<string, string> = {}) => {
  const lms = offerLMS('SCORM2004', { elements });
  launch({ settings: { strLMSStandard: 'SCORM2004' } });
  // Drops the calls of the launch, so the tests can compare the whole list.
  lms.calls.splice(0);
  return lms;
};

it('asks an LMS without buckets once', () => {
  const lms = begin();
  lms.refused.push('ssp._count');
  expect([CreateDataBucket('b', 1, 2), PutDataInBucket('b', 'x'), GetDataFromBucket('b')]).toEqual([
    false,
    false,
    '',
  ]);
  // Three operations, one question: the refusal is remembered, and nothing else is sent.
  expect(lms.calls).toEqual(['GetValue(ssp._count)']);
});

it('counts octets for the LMS, and characters for the course', () => {
  const lms = begin({
    'ssp._count': '1',
    'ssp.0.id': 'old',
    'ssp.data.{bucketID=old}': 'notes',
    'ssp.bucket_state.{bucketID=old}': '{used=500}{totalSpace=2001}',
    'ssp.bucket_state.{bucketID=new}': '',
  });
  // A character takes two octets, so 100 and '1000' are sent as 200 and 2000. The next call sends
  // nothing, because "old" exists already.
  CreateDataBucket('new', 100, '1000');
  CreateDataBucket('old', 100, 1000);
  PutDataInBucket('old', ' and more', 1);
  // The number 1 above appends, whereas the text 'true' replaces the content.
  PutDataInBucket('old', 'other', 'true');
  expect(lms.calls.filter((call) => call.startsWith('Set'))).toEqual([
    'SetValue(ssp.allocate, {bucketID=new}{requested=2000}{minimum=200}{reducible=true})',
    'SetValue(ssp.appendData, {bucketID=old} and more)',
    'SetValue(ssp.data, {bucketID=old}other)',
  ]);
  expect(GetDataFromBucket('old')).toBe('notes');
  // Halved on the way back: 2001 octets are 1000.5 characters, and 500 are 250. An empty state
  // gives zeros.
  expect(['old', 'new'].map((id) => String(GetBucketInfo(id)))).toEqual([
    '[SSPBucketSize 1000.5, 250]',
    '[SSPBucketSize 0, 0]',
  ]);
});
