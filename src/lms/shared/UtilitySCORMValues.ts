/** What the values of both SCORM versions mean to the course. */

/** Judges the value of an element. `Reject` notes that it makes no sense, and answers null. */
type SCORMConverter<Value> = (strValue: string, Reject: SCORMReject) => Value | null;
type SCORMReject = (complaint: keyof typeof SCORM_COMPLAINTS, value: unknown) => null;

var SCORM_OBJECTIVE_COMPLAINT =
  'Invalid objective status received from LMS or initial status not yet recorded for objective';

/** What an error says of a value that makes no sense: a code, a text, and what the value is. */
var SCORM_COMPLAINTS = {
  audio: ['-1', 'Invalid audio preference received from LMS', 'intTempPreference'],
  text: ['-1', 'Invalid text preference received from LMS', 'intTempPreference'],
  status: ['-2', 'Invalid lesson status received from LMS', 'strStatus'],
  completion: ['-2', 'Invalid lesson status received from LMS', 'strCompletionStatus'],
  objectiveStatus: ['-2', SCORM_OBJECTIVE_COMPLAINT, 'strStatus'],
  objectiveCompletion: ['-2', SCORM_OBJECTIVE_COMPLAINT, 'strCompletionStatus'],
  speed: ['-3', 'Invalid speed preference received from LMS - out of range', 'intSCORMSpeed'],
  speedText: ['-3', 'Invalid speed preference received from LMS - not an integer', 'intSCORMSpeed'],
  time: ['-4', 'Invalid timespan received from LMS', 'strTime'],
  maxTime: ['-4', 'Invalid timespan received from LMS', 'strIso8601Time'],
  timeLimitAction: ['-5', 'Invalid time limit action received from LMS', 'strTLA'],
  passingScore: ['-6', 'Invalid mastery score received from LMS', 'fltScore'],
  credit: ['-7', 'Invalid credit vocab received from LMS', 'strCredit'],
  lessonMode: ['-8', 'Invalid lesson_mode vocab received from LMS', 'strLessonMode'],
  entry: ['-9', 'Invalid entry vocab received from LMS', 'strEntry'],
} as const;

var ToEntryMode = FromWords('entry', {
  'ab-initio': ENTRY_FIRST_TIME,
  resume: ENTRY_RESUME,
  '': ENTRY_REVIEW,
});

var ToLessonMode = FromWords('lessonMode', {
  normal: MODE_NORMAL,
  browse: MODE_BROWSE,
  review: MODE_REVIEW,
});

var ToTakingForCredit = FromWords('credit', { credit: true, 'no-credit': false });

var ToDisplayMessageOnTimeout = FromWords('timeLimitAction', {
  'exit,message': true,
  'exit,no message': false,
  'continue,message': true,
  'continue,no message': false,
  '': false,
});

var ToExitOnTimeout = FromWords('timeLimitAction', {
  'exit,message': true,
  'exit,no message': true,
  'continue,message': false,
  'continue,no message': false,
  '': false,
});

function FromWords<Value>(
  complaint: keyof typeof SCORM_COMPLAINTS,
  words: Record<string, Value>,
): SCORMConverter<Value> {
  const meanings = new Map(Object.entries(words));
  return (strWord, Reject) => meanings.get(strWord.toLowerCase()) ?? Reject(complaint, strWord);
}

/** A preference is a number: below 0 off, above 0 on. The versions differ about 0. */
function ToPreference(name: 'audio' | 'text', intWhenZero: number): SCORMConverter<number> {
  return (strPreference, Reject) => {
    const intPreference = Number.parseInt(strPreference || '0', 10);
    if (intPreference > 0) return PREFERENCE_ON;
    if (intPreference < 0) return PREFERENCE_OFF;
    return intPreference === 0 ? intWhenZero : Reject(name, intPreference);
  };
}

/** The volume stands in the audio preference, where 0 and less say nothing about it. */
function ToAudioVolume(strPreference: string, Reject: SCORMReject): number | null {
  const intVolume = Number.parseInt(strPreference || '100', 10);
  if (intVolume <= 0) return 100;
  return intVolume <= 100 ? intVolume : Reject('audio', intVolume);
}

/** Milliseconds of a span in the version's own form. */
function ToMilliseconds(
  IsValid: (strSpan: string) => boolean,
  Convert: (strSpan: string) => number,
  strWhenEmpty = '',
  complaint: 'time' | 'maxTime' = 'time',
): SCORMConverter<number> {
  return (strValue, Reject) => {
    const strTime = strValue || strWhenEmpty;
    return IsValid(strTime) ? Convert(strTime) : Reject(complaint, strTime);
  };
}

/** The learner passes at this score; in 2004 on a scale from -1 to 1. */
function ToPassingScore(intScale: number): SCORMConverter<number> {
  return (strScore, Reject) =>
    IsValidDecimal(strScore || 0) ? Number(strScore) * intScale : Reject('passingScore', strScore);
}
