// @vitest-environment happy-dom
import { beforeEach, describe, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

// `ParseGetParamData` remembers the names it has met beyond the call, so without a fresh layer a
// name read in one test would be ignored in the next.
beforeEach(loadLayer);

/** The answer of an LMS with these lines. */
const read = (...lines: string[]) => ParseGetParamData(lines.join('\r\n'));

it('reads the record that an LMS sends', () => {
  // The line "aicc_data=[Core]" counts as a value called aicc_data, not as a heading. The values
  // after it are found all the same, since they need no group.
  read(
    'error=0',
    'error_text=Successful',
    'version=3.5',
    'aicc_data=[Core]',
    'Student_ID=ana',
    'STUDENT_NAME = Rivera, Ana ',
    'Lesson_Location=slide=5',
    'Credit=credit',
    'Lesson_Status=incomplete,resume',
    'Score=85.5,100,0',
    'Time=0001:02:03.45',
    'Lesson_Mode=Browse',
    '[CORE_LESSON]',
    'first line',
    '; a remark',
    ' ; part of the text',
    'last line',
    '',
    '[Evaluation]',
    'Course_ID=course-1',
  );
  expect(AICC_GetStudentID()).toBe('ana');
  expect(AICC_GetStudentName()).toBe('Rivera, Ana');
  // Only the first equals sign divides a line, so the second one belongs to the bookmark.
  expect(AICC_GetBookmark()).toBe('slide=5');
  expect(AICC_GetTakingForCredit()).toBe(true);
  expect(AICC_GetStatus()).toBe(LESSON_STATUS_INCOMPLETE);
  expect(AICC_GetEntryMode()).toBe(ENTRY_RESUME);
  expect([AICC_GetScore(), AICC_fltScoreMax, AICC_fltScoreMin]).toEqual([85.5, 100, 0]);
  // One hour is 3,600,000 ms, two minutes are 120,000 and 3.45 seconds are 3,450.
  expect(AICC_GetPreviouslyAccumulatedTime()).toBe(3_723_450);
  expect(AICC_GetLessonMode()).toBe(MODE_BROWSE);
  // A remark has its semicolon in the very first column; after a space it is text. Line breaks
  // inside the text stay as sent, those at its end go.
  expect(AICC_GetDataChunk()).toBe('first line\r\n ; part of the text\r\nlast line');
  expect(AICC_CourseID).toBe('course-1');
  expect(AICC_GetLastError()).toBe(NO_ERROR);
});

it('takes the first line of a name, wherever the others stand', () => {
  // [Core_Vendor] is empty here, as a heading follows at once. The second lesson_status is skipped
  // because its name has been met.
  read('[Core]', 'Lesson_Status=I,A', '[Core_Vendor]', '[Core]', 'lesson_status=C,R');
  expect(AICC_GetStatus()).toBe(LESSON_STATUS_INCOMPLETE);
  expect(AICC_GetEntryMode()).toBe(ENTRY_FIRST_TIME);
});

it('looks past a group that comes without its content', () => {
  // An empty line and a remark don't count as content, so the first group does not use up the
  // name.
  read('[Core_Lesson]', '', '; nothing', '[Core_Vendor]', '[Core_Lesson]', 'the place', '[Core]');
  expect(AICC_GetDataChunk()).toBe('the place');
});

describe('reads', () => {
  // Only a volume above 0 changes the volume. The values 0 and -1 just switch the play preference,
  // and 150 changes neither.
  const audio = () => [AICC_GetAudioPlayPreference(), AICC_GetAudioVolumePreference()];
  // The pair "e,e" is reported as wrong and still sets the exit, while a single word sets nothing.
  const atTimeout = () => [AICC_ExitOnTimeout(), AICC_DisplayMessageOnTimeout()];
  // In "passed, resume" the character after the comma is a space, which is no known entry: hence
  // the error, with the entry left at its first value. A bad status, as in "x,r", doesn't keep the
  // entry from being read.
  const status = () => [AICC_GetStatus(), AICC_GetEntryMode()];

  // The status codes are those of the layer: 1 passed, 4 incomplete, 6 not attempted.
  it.each<[line: string, read: () => unknown, value: unknown, error?: string]>([
    ['lesson_status=passed, resume', status, [1, 1], '-9'],
    ['lesson_status=i', status, [4, 1]],
    ['lesson_status=x,r', status, [6, 3], '-2'],
    ['credit=x', () => AICC_GetTakingForCredit(), true, '-7'],
    ['credit=no', () => AICC_GetTakingForCredit(), false],
    ['lesson_mode=x', () => AICC_GetLessonMode(), 1, '-8'],
    ['score=', () => AICC_GetScore(), '', '-6'],
    ['mastery_score=80', () => AICC_GetPassingScore(), 80],
    ['mastery_score=high', () => AICC_GetPassingScore(), 'high', '-6'],
    ['time=an hour', () => AICC_GetPreviouslyAccumulatedTime(), 0, '-4'],
    ['max_time_allowed=01:00:00', () => AICC_GetMaxTimeAllowed(), 3_600_000],
    ['time_limit_action=exit,message', atTimeout, [true, true]],
    ['time_limit_action=continue,exit', atTimeout, [false, true]],
    ['time_limit_action=e,e', atTimeout, [true, true], '-5'],
    ['time_limit_action=exit', atTimeout, [false, true], '-5'],
    ['audio=40', audio, [1, 40]],
    ['audio=0', audio, [0, 100]],
    ['audio=-1', audio, [-1, 100]],
    ['audio=150', audio, [0, 100], '-1'],
    ['speed=-99', () => AICC_GetSpeedPreference(), 0],
    ['speed=1', () => AICC_GetSpeedPreference(), 50],
    ['speed=101', () => AICC_GetSpeedPreference(), 100, '-3'],
    ['speed=-', () => AICC_GetSpeedPreference(), 100, '-3'],
    ['text=', () => AICC_GetTextPreference(), 0],
    ['text=-1', () => AICC_GetTextPreference(), -1],
    ['text=2', () => AICC_GetTextPreference(), 0, '-1'],
  ])('"%s"', (line, readValue, value, error) => {
    read(line);
    expect(readValue()).toEqual(value);
    // Rows without a fourth value also prove that a good line leaves no error behind.
    expect(AICC_GetLastError()).toBe(error ?? NO_ERROR);
  });
});

it('keeps objectives at the numbers that the LMS gave them', () => {
  // Number 1 has a status but no ID, number 0 is missing altogether, and the score of number 2
  // comes before its status. None of this may shift an entry.
  read(
    '[Objectives_Status]',
    'J_Status.1=F',
    'J_ID.2=obj2',
    'J_Score.2=80,100,0;70',
    'J_Status.2=P',
    'J_ID.x=none',
  );
  // The result is the LMS's own number, not a position counted from the first objective found.
  expect(FindObjectiveById('obj2', AICC_aryObjectivesRead)).toBe(2);
  expect(AICC_GetObjectiveScore('obj2')).toBe('80');
  expect(AICC_GetObjectiveStatus('obj2')).toBe(LESSON_STATUS_PASSED);
  // "J_ID.x" has no number to be stored at, so its objective stays unknown and reads as not
  // attempted.
  expect(AICC_GetObjectiveStatus('none')).toBe(LESSON_STATUS_NOT_ATTEMPTED);
});

it('changes nothing at the LMS in a review', () => {
  read('lesson_mode=review');
  expect(AICC_GetLessonMode()).toBe(MODE_REVIEW);
  expect(blnReviewModeSoReadOnly).toBe(true);
});
