// @vitest-environment happy-dom
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { launch, offerLMS, type TestLMS } from '../testing/launch.ts';

/**
 * All rows share this one session. That works because a refused operation leaves nothing behind at
 * the LMS, and each operation clears the error of the one before.
 */
let lms: TestLMS;
beforeAll(() => {
  lms = offerLMS('SCORM');
  launch();
  // Drops the calls that the launch itself made, so that an empty list later proves that the
  // refused operation sent nothing.
  lms.calls.splice(0);
});
afterAll(() => vi.unstubAllGlobals());

const FORMAT = 'The response is not in the correct format';

// Each row gives the operation, its arguments, the error code and the exact text. Several rows fix
// the order of the checks: SetScore with (1, "x", -1) complains of "x" and not of -1, because all
// three scores must be decimals before any range is looked at. SetAudioPreference with ("1", 0)
// gets past the play preference, so text is accepted there, and fails at the volume.
// CreateDataBucket with ("b", 0, 0) shows that a least size of 0 is allowed but a greatest size of
// 0 is not.
it.each([
  [
    'SetScore',
    [101, 100, 0],
    3,
    'Invalid Score passed to SetScore (must be between 0-100), intScore=101',
  ],
  [
    'SetScore',
    [1, 'x', -1],
    3,
    'Invalid Max Score passed to SetScore (not a valid decimal), intMaxScore=x',
  ],
  [
    'SetPointBasedScore',
    [150, 200, 0],
    3,
    'Invalid Score passed to SetScore (must be between 0-100), intScore=150',
  ],
  [
    'SetAudioPreference',
    [0, 50],
    2,
    'Invalid PlayPreference passed to SetAudioPreference, PlayPreference=0',
  ],
  [
    'SetAudioPreference',
    ['1', 0],
    3,
    'Invalid PercentOfMaxVolume passed to SetAudioPreference (must be between 1 and 100), intPercentOfMaxVolume=0',
  ],
  [
    'SetSpeedPreference',
    ['-'],
    3,
    'Invalid PercentOfMaxSpeed passed to SetSpeedPreference (not an integer), intPercentOfMax=-',
  ],
  ['SetTextPreference', [2], 2, 'Invalid Preference passed to SetTextPreference, intPreference=2'],
  [
    'SetSessionTime',
    [-5],
    3,
    'Invalid intMilliseconds passed to SetSessionTime (must be greater than 0), intMilliseconds=-5',
  ],
  [
    'SetObjectiveScore',
    ['o', '8o', 100, 0],
    3,
    'Invalid Score passed to SetObjectiveScore (not a valid decimal), intScore=8o',
  ],
  [
    'SetObjectiveStatus',
    ['o', 7],
    5,
    'Invalid status passed to SetObjectiveStatus, Lesson_Status=7',
  ],
  [
    'SetObjectiveDescription',
    [' ', 'x'],
    4,
    'Invalid ObjectiveID passed to SetObjectiveDescription (must have a value), strObjectiveID= ',
  ],
  [
    'CreateDataBucket',
    ['', 1, 1],
    4,
    'Invalid strBucketId passed to CreateDataBucket (must have a value), strBucketId=',
  ],
  [
    'CreateDataBucket',
    ['b', '1.5', 1],
    3,
    'Invalid intMinSize passed to CreateDataBucket (not an integer), intMinSize=1.5',
  ],
  [
    'CreateDataBucket',
    ['b', -1, 0],
    3,
    'Invalid Min Size passed to CreateDataBucket (must be greater than or equal to 0), intMinSize=-1',
  ],
  [
    'CreateDataBucket',
    ['b', 0, 0],
    3,
    'Invalid Max Size passed to CreateDataBucket (must be greater than 0), intMaxSize=0',
  ],
  [
    'RecordTrueFalseInteraction',
    ['q', 'true', true],
    8,
    'The Response parameter must be a valid boolean value.',
  ],
  [
    'RecordTrueFalseInteraction',
    ['q', 1, true, 'no'],
    8,
    'The Correct Response parameter must be a valid boolean value or null.',
  ],
  ['RecordMultipleChoiceInteraction', ['q', 3, true, 3], 8, FORMAT],
  [
    'RecordMultipleChoiceInteraction',
    ['q', 'a', true, 3],
    8,
    'The correct response is not in the correct format',
  ],
  ['RecordMatchingInteraction', ['q', 'a', true], 8, FORMAT],
  ['RecordMatchingInteraction', ['q', [], true, ''], 8, FORMAT],
  ['RecordLikertInteraction', ['q', null, true], 8, FORMAT],
  [
    'RecordNumericInteraction',
    ['q', -2.5, true, ''],
    3,
    'Invalid Correct Response passed to RecordNumericInteraction (not a valid decimal), strCorrectResponse=',
  ],
])('%s%o is refused with code %i', (name, args, code, description) => {
  // Keeps console output of the operations out of the test report.
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // toBe is strict: a refusal must be false itself, not null or undefined, since courses may
  // compare the answer.
  expect(globalThis[name](...args)).toBe(false);
  // Code and text are compared together, so a right code with the message of another check still
  // fails.
  expect([GetLastError(), GetLastErrorDesc()]).toEqual([code, description]);
  // The refusal has to happen in the facade, before the set gets to write even one value.
  expect(lms.calls).toEqual([]);
});
