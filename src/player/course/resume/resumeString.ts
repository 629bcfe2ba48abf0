import { warn } from '../../base/errorManager.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import { withoutOwners } from './recordOwners.ts';

/**
 * All that is kept of a course, field by field. Texts in this form lie in LMSs for years: fields
 * are neither moved nor dropped.
 */
export interface ResumeFields {
  viewedSlides: string;
  windows: string;
  /** Of the course's own variables. */
  variables: string;
  /** One record for each, in the order of the course. */
  scenes: readonly string[];
  quizzes: readonly string[];
  timers: readonly string[];
  viewedLinks: string;
}

/** The scenes come in chunks: theirs are long, and are kept from one time to the next. */
export function writeResumeString(
  fields: Pick<ResumeFields, 'viewedSlides' | 'windows' | 'viewedLinks'>,
  sceneChunks: readonly string[],
  presentation: Presentation,
  longestText?: number,
): string {
  const variables = presentation.variables();
  const quizzes = presentation.quizzes().map((quiz) => Chunk.create(quiz.getResumeData()));
  return [
    Chunk.create(fields.viewedSlides),
    Chunk.create(fields.windows),
    variables.length > 0 ? Chunk.create(variables.getResumeDataOrReturn('', longestText)) : '',
    ...sceneChunks,
    ...(quizzes.length > 0 ? quizzes : [Chunk.create('')]),
    ...presentation.timers().map((timer) => Chunk.create(timer.getResumeData())),
    Chunk.create(fields.viewedLinks),
  ].join('');
}

const TIMER = /^[01].{3}/;
const QUIZ = /^[01]{2}[^0]?$/;

/**
 * Takes the text apart from both ends. So a course that has gained or lost a scene, a quiz, a timer or
 * its only variable since still finds all else.
 */
export function readResumeString(text: string, presentation: Presentation): ResumeFields {
  const chunks = new RecordReader(text).chunks();
  const viewedSlides = chunks.shift() ?? '';
  const windows = chunks.shift() ?? '';
  const viewedLinks = chunks.pop() ?? '';
  const timers = takeEnd(chunks, (record) => TIMER.test(record));
  const sceneCount = presentation.scenes().length;
  // One is always there, and empty where there was no quiz.
  const quizCount = Math.max(1, presentation.quizzes().length);
  const surplus = chunks.length - sceneCount - quizCount;
  const variables = hadVariables(chunks, presentation, surplus) ? (chunks.shift() ?? '') : '';
  const quizzes = takeEnd(chunks, (record, taken) => {
    if (taken === 0) return true;
    // A scene where the learner has never been may look the same.
    return QUIZ.test(record) && (taken < quizCount || chunks.length > sceneCount);
  });
  if (chunks.length !== sceneCount) {
    warn('resumer', 'readResumeString', 'the course has other scenes than when it was saved');
  }
  return { viewedSlides, windows, variables, scenes: chunks, quizzes, timers, viewedLinks };
}

/** Their record would stand before those of the scenes. */
function hadVariables(records: readonly string[], presentation: Presentation, surplus: number) {
  const hasSome = presentation.variables().length > 0;
  if (surplus === Number(hasSome)) return hasSome;
  const [first = ''] = records;
  if (hasSome && first === '') return true;
  const untouched = presentation.scenes().first()?.getResumeData() ?? '';
  const isScene = holdsSlides(first) || withoutOwners(first) === withoutOwners(untouched);
  return !isScene && (hasSome || surplus > 0);
}

/** It is that of a scene where the learner has been, or of a draw there. */
const holdsSlides = (record: string, isDraw = false): boolean =>
  chunksOf(record).some((each) => isSlide(each) || (!isDraw && holdsSlides(each, true)));

/** It begins with its results, and they with its layers. What a learner writes hardly ever does. */
const isSlide = (record = '', depth = 3): boolean =>
  depth === 0 || (isList(record) && isSlide(chunksOf(record)[0], depth - 1));

const isList = (text: string): boolean =>
  text.length > 1 && chunksOf(text).map(Chunk.create).join('') === text;

const chunksOf = (text: string): string[] => new RecordReader(text).chunks();

/** Takes records off the end for as long as they belong there. */
function takeEnd(records: string[], belongs: (record: string, taken: number) => boolean): string[] {
  const end: string[] = [];
  for (let last = records.at(-1); last !== undefined; last = records.at(-1)) {
    if (!belongs(last, end.length)) break;
    end.unshift(last);
    records.pop();
  }
  return end;
}
