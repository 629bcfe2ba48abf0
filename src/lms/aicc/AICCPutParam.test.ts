// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

// The record, the journal and the settings live in globals that the tests change, so the layer is
// set up before each test and not once for all.
beforeEach(loadLayer);

/**
 * Months count from zero, so the 2 is March. The month, day, hour, minute and second all have
 * fewer digits than a row needs, or just enough, and show whether zeros are put in front.
 */
const NOON = new Date(2024, 2, 5, 12, 8, 9);

/**
 * The long forms hold the two characters that separate choices and pairs, a comma here and a full
 * stop in the next one, so that the journal shows which of them each kind of answer drops.
 */
const apple = { Short: 'a', Long: 'app,le' };
const banana = { Short: 'b', Long: 'ba.nana' };
const nothing = { Short: '', Long: '' };

it('writes the whole record, empty parts included', () => {
  expect(FormAICCPostData().split('\r\n')).toEqual([
    '[Core]',
    'Lesson_Location=',
    'Lesson_Status=N',
    'Score=',
    'Time=0000:00:00',
    '[Comments]',
    '',
    '[Objectives_Status]',
    '',
    '[Student_Preferences]',
    'Audio=0',
    'Language=',
    'Speed=100',
    'Text=0',
    '[Core_Lesson]',
    '',
  ]);
});

// The first two line breaks become spaces, as a ";" and a "[Core]" follow them; the third stays.
// The chunk is emptied before the record is read back, so the text can only come from the record.
it('keeps a typed text whole that looks like a part of the record', () => {
  AICC_SetDataChunk('one\n; two\n [Core]\nthree');
  const record = FormAICCPostData();
  AICC_Data_Chunk = '';
  ParseGetParamData(record);
  expect(AICC_GetDataChunk()).toBe('one ; two  [Core]\nthree');
});

// Version 2 cuts 85.5 to 85. Of the two objectives read, only "known" is set here, so it goes out
// as number 1 and not 4. The score 0 of "new" is still written, because only the empty text counts
// as no score. Audio that is off gives -1 whatever the volume, and a speed of 50 percent gives 50
// * 2 - 100 = 0.
it('writes what the course has changed', () => {
  ParseGetParamData('version=2\r\n[Objectives_Status]\r\nJ_ID.4=known\r\nJ_ID.5=other');
  AICC_SetBookmark('slide 5');
  AICC_SetDataChunk('a=1&b=2\r\nä');
  AICC_SetScore(85.5, 100, 0);
  AICC_SetPassed();
  AICC_SaveTime(3_723_456);
  AICC_WriteComment('a||b');
  AICC_WriteComment(' | two\r\nlines');
  AICC_SetObjectiveStatus('known', LESSON_STATUS_COMPLETED);
  AICC_SetObjectiveScore('new', 0, 100, 0);
  AICC_SetAudioPreference(PREFERENCE_OFF, 50);
  AICC_SetSpeedPreference(50);
  AICC_SetTextPreference(PREFERENCE_ON);

  expect(AICC_GetComments()).toBe('a||b | two\r\nlines');
  expect(FormAICCPostData().split('\r\n')).toEqual([
    '[Core]',
    'Lesson_Location=slide 5',
    'Lesson_Status=P',
    'Score=85',
    'Time=0001:02:03',
    '[Comments]',
    '<1>a||b<e.1><2>two lines<e.2>',
    '[Objectives_Status]',
    'J_ID.1=known',
    'J_Status.1=C',
    'J_ID.2=new',
    'J_Score.2=0',
    '',
    '[Student_Preferences]',
    'Audio=-1',
    'Language=',
    'Speed=0',
    'Text=1',
    '[Core_Lesson]',
    'a=1&b=2',
    'ä',
  ]);
});

it.each([
  ['2', true, '85'],
  ['3.5', false, '85.5'],
  ['3.5', true, '85.5,100,0'],
])('writes a score for version %s, limits wanted: %s', (version, withLimits, score) => {
  ParseGetParamData(`version=${version}`);
  AICC_REPORT_MIN_MAX_SCORE = withLimits;
  AICC_SetScore(85.5, 100, 0);
  // An objective's score is put into its reported form as it is set, the lesson's score only when
  // the record is written. The version and the setting must therefore be in place before this
  // call.
  AICC_SetObjectiveScore('intro', 85.5, 100, 0);
  expect(FormAICCPostData()).toContain(`\r\nScore=${score}\r\n`);
  expect(FormAICCPostData()).toContain(`\r\nJ_Score.1=${score}\r\n`);
});

/** The columns from the type on, for each row of the journal. */
function journal(): string[] {
  // The heading goes, and so does the empty piece after the last line end.
  const rows = FormAICCInteractionsData().split('\r\n').slice(1, -1);
  // Values hold no quotes of their own, so the pieces at odd places are the values. The first
  // seven columns, up to the objective, are skipped.
  return rows.map((row) =>
    row
      .split('"')
      .filter((_, index) => index % 2)
      .slice(7)
      .join(' '),
  );
}

it('writes a row of the journal', () => {
  ParseGetParamData('course_id=c "1"\r\nstudent_id=ana');
  AICC_RecordFillInInteraction('q "1"', 'one\r\ntwo', true, null, '', 2, 61_000, '', NOON);
  expect(FormAICCInteractionsData()).toBe(
    '"course_id","student_id","lesson_id","date","time","interaction_id","objective_id",' +
      '"type_interaction","correct_response","student_response","result","weighting","latency"\r\n' +
      '"c 1","ana","1","2024/03/05","12:08:09","q 1","",' +
      '"F","","one two","C","2","0000:01:01"\r\n',
  );
});

it('writes each kind of answer in its long form, and in the short one', () => {
  // Description, weighting, latency, objective and time. Neither null nor a latency of 0 fills its
  // column, so the expected rows end in empty values.
  const rest = ['', null, 0, '', NOON] as const;
  AICC_RecordTrueFalseInteraction('q', true, false, false, ...rest);
  AICC_RecordMultipleChoiceInteraction('q', [apple, banana], 'WRONG', [apple], ...rest);
  AICC_RecordSequencingInteraction('q', [banana, apple], 'correct', [], ...rest);
  AICC_RecordMatchingInteraction(
    'q',
    [{ Source: apple, Target: banana }],
    'UNANTICIPATED',
    [
      { Source: apple, Target: banana },
      { Source: nothing, Target: banana },
    ],
    ...rest,
  );
  AICC_RecordLikertInteraction('q', apple, 'NEUTRAL', null, ...rest);
  AICC_RecordNumericInteraction('q', 2.5, 'CORRECT', null, ...rest);
  AICC_RecordPerformanceInteraction('q', 'x'.repeat(300), null, null, ...rest);

  expect(journal()).toEqual([
    'T f t W  ',
    'C apple apple,ba.nana W  ',
    'S  ba.nana,apple   ',
    'M apple.banana, apple.banana U  ',
    'L  app,le N  ',
    'N  2.5 C  ',
    `P  ${'x'.repeat(255)}   `,
  ]);

  // The choice of form is made when the journal is written, so the same rows come out short
  // without being recorded again.
  blnUseLongInteractionResultValues = false;
  expect(journal().slice(1, 5)).toEqual(['C a a,b W  ', 'S  b,a   ', 'M a.b, a.b U  ', 'L  a N  ']);
});
