/*
 * Keeps what one learner's course has reported, and turns it into the text for a launch and the
 * summary for display. A course's data is merged into the record by readRecord, which changes it
 * in place. At the next launch writeRecord moves the time of the last one into the total and
 * writes everything out again. The summary changes nothing, so it can be asked for at any moment.
 */
import type { RecordSummary } from './page/peers/peer.ts';
import { readSeconds } from './page/time.ts';

/** What the LMS keeps of a learner, by the headings and names of the AICC guidelines. */
export interface LearnerRecord {
  core: Record<string, string>;
  preferences: Record<string, string>;
  objectives: Record<string, string>;
  /** The course's own text, which brings the learner back to their place. */
  lesson: string;
  /** Seconds of the launches before this one. */
  earlierTime: number;
  interactions: Record<string, string>[];
}

/**
 * Makes new objects on each call, since readRecord writes into them and learners must not share
 * them.
 */
export function newRecord(): LearnerRecord {
  return {
    core: {},
    preferences: {},
    objectives: {},
    lesson: '',
    earlierTime: 0,
    interactions: [],
  };
}

/** The record as a course gets it at its launch. */
export function writeRecord(record: LearnerRecord, mode: string): string {
  const { core, preferences, objectives, lesson } = record;
  // The last launch's time moves into the total and is then cleared, so that it is not added
  // again. With 100 seconds before and 60 now, the total becomes 160.
  record.earlierTime += readSeconds(core.Time);
  core.Time = '';
  return [
    '[Core]',
    'Student_ID=ana.rivera',
    'Student_Name=Rivera, Ana',
    `Lesson_Location=${core.Lesson_Location ?? ''}`,
    'Credit=C',
    `Lesson_Status=${core.Lesson_Status ? `${core.Lesson_Status},R` : 'N,A'}`,
    `Score=${core.Score ?? ''}`,
    `Time=${timeSpan(record.earlierTime)}`,
    `Lesson_Mode=${mode}`,
    '[Core_Lesson]',
    lesson,
    '[Core_Vendor]',
    '[Evaluation]',
    'Course_ID=demonstration',
    '[Objectives_Status]',
    ...pairs(objectives),
    '[Student_Preferences]',
    ...pairs(preferences),
  ].join('\r\n');
}

/** Takes in what a course sends: lines under headings, of which the last is the course's own text. */
export function readRecord(data: string, record: LearnerRecord): void {
  const groups: Record<string, string[]> = {};
  // Lines before the first heading gather here and are dropped, as this list is in no group.
  let group: string[] = [];
  for (const line of data.split('\r\n')) {
    const heading = /^\[(\w+)\]$/.exec(line)?.[1];
    if (heading) {
      group = [];
      groups[heading.toLowerCase()] = group;
    } else group.push(line);
  }
  // Splits at the first "=" only, so "a=b=c" gives a the value "b=c". Lines without one are passed
  // over.
  const values = (name: string) =>
    Object.fromEntries(
      (groups[name] ?? [])
        .filter((line) => line.includes('='))
        .map((line) => [line.slice(0, line.indexOf('=')), line.slice(line.indexOf('=') + 1)]),
    );
  // Names that this request leaves out keep their earlier values, unlike the lesson text, which is
  // replaced as a whole.
  Object.assign(record.core, values('core'));
  Object.assign(record.preferences, values('student_preferences'));
  Object.assign(record.objectives, values('objectives_status'));
  record.lesson = (groups.core_lesson ?? []).join('\r\n');
}

const STATUSES: Record<string, string> = {
  P: 'passed',
  C: 'completed',
  F: 'failed',
  I: 'incomplete',
  B: 'browsed',
  N: 'not attempted',
};

const RESULTS: Record<string, string> = {
  C: 'correct',
  W: 'wrong',
  U: 'unanticipated',
  N: 'neutral',
};

export function summarise({
  core,
  lesson,
  earlierTime,
  interactions,
}: LearnerRecord): RecordSummary {
  const { Lesson_Status = 'N', Score = '', Time, Lesson_Location = '' } = core;
  // Only the first letter of the status counts, in either case: "completed" and "C" both give
  // "completed". An unknown one is shown as it came.
  return {
    status: STATUSES[Lesson_Status.charAt(0).toUpperCase()] ?? Lesson_Status,
    score: Score,
    time: earlierTime + readSeconds(Time),
    place: Lesson_Location,
    resumeText: lesson,
    answers: interactions.map(({ interaction_id = '', student_response = '', result = '' }) => ({
      question: interaction_id,
      response: student_response,
      result: RESULTS[result] ?? result,
    })),
  };
}

const pairs = (values: Record<string, string>) =>
  Object.entries(values).map(([name, value]) => `${name}=${value}`);

/**
 * Hours, minutes and seconds, with fractions dropped: 3725 gives "01:02:05". From 100 hours on,
 * the first part grows longer.
 */
function timeSpan(total: number): string {
  const parts = [total / 3600, (total / 60) % 60, total % 60];
  return parts.map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');
}
