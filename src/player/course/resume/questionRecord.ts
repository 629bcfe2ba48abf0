/*
 * Turns the state of a quiz question into resume text and sets it again from that text. A record
 * opens with two digits of attempts, then one each for Answered and Unanswered. Above 0 attempts,
 * the status, scores and answer index of the result follow; at 0, the responses entered so far.
 * The readers take fields off a RecordReader that moves on with each read, so they must keep the
 * order in which the writers join them.
 */
import type { QuestionOption } from '../../../course-data/index.ts';
import { PATH_DELIMITER, refs } from '../../base/constants.ts';
import { backtick, warn } from '../../base/errorManager.ts';
import { statuses } from '../constants.ts';
import type { Interaction } from '../questions/Interaction.ts';
import { isPair, isValid, type ResponseItem } from '../questions/responses.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { unsignedField } from '../resumeText/fields.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';

/** By their digit. */
const STATUSES: readonly string[] = [
  statuses.CORRECT,
  statuses.INCOMPLETE,
  statuses.INCORRECT,
  statuses.NEUTRAL,
];

/**
 * Bits of an item's first digit: 3 is a valid pair, 2 a valid single response. An invalid item is
 * 0 or 1 with nothing behind it.
 */
const PAIR = 1;
const VALID = 2;

const IN_LIST = '0';
const AS_TEXT = '1';

/** Of a question that was handed in. */
export function writeResult(question: Interaction): string {
  // A status outside the list gives -1, which would take two characters and shift all that
  // follows. It is written as INCOMPLETE, digit 1, instead.
  const status = STATUSES.indexOf(question.prop('Status'));
  const numbers = (['Score', 'LastScore', 'AnswerIndex'] as const).map((name) =>
    Chunk.create(Chunk.contentOfNumber(question.prop(name))),
  );
  return [
    writeState(question, question.prop('AttemptCount')),
    status < 0 ? STATUSES.indexOf(statuses.INCOMPLETE) : status,
    ...numbers,
  ].join('');
}

/** What the learner has entered, and not handed in. */
export const writeAnswer = (question: Interaction, responses: readonly ResponseItem[]): string =>
  writeState(question, 0) + writeResponses(question, responses);

/** Where a record says whether the question is `Unanswered`. Earlier builds take other digits for "no". */
const NOTE_PLACE = 3;

/**
 * These replace the plain 1 or 0 of Unanswered: readQuestion takes 3 as true and 2 as false.
 */
export const notes = {
  /** The learner need not answer it again. */
  STAYS: '2',
  /** It was handed in with the rest. */
  UNSEEN: '3',
};

/**
 * Swaps a single character, so the fields behind it keep their places: 1011 with UNSEEN becomes
 * 1013.
 */
export const addNote = (record: string, note: string): string =>
  record.slice(0, NOTE_PLACE) + note + record.slice(NOTE_PLACE + 1);

export const hasNote = (record: string, note: string): boolean => record[NOTE_PLACE] === note;

/** Gives what stands behind the record. */
export function readQuestion(question: Interaction, text: string): string {
  const reader = new RecordReader(text);
  const attempts = reader.unsigned(2);
  question.prop({
    AttemptCount: attempts,
    Answered: reader.characters(1) === '1',
    Unanswered: ['1', notes.UNSEEN].includes(reader.characters(1)),
  });
  if (attempts > 0) readResult(question, reader);
  else readResponses(question, reader);
  return reader.rest;
}

const writeState = (question: Interaction, attempts: number): string =>
  [
    unsignedField(attempts),
    question.prop('Answered') ? '1' : '0',
    question.prop('Unanswered') ? '1' : '0',
  ].join('');

function readResult(question: Interaction, reader: RecordReader): void {
  const Status = STATUSES[reader.unsigned(1)] ?? statuses.INCOMPLETE;
  const Score = reader.value();
  const LastScore = reader.value();
  const AnswerIndex = reader.value();
  question.prop({ Status, Score, LastScore, AnswerIndex });
  // The record holds only the index. The answer comes from the present question, and is undefined
  // if the index lies past its list.
  question.curAnswer = question.getAnswers()[AnswerIndex];
}

export function writeResponses(question: Interaction, responses: readonly ResponseItem[]): string {
  const items = responses.map((item) => Chunk.create(writeItem(question, item)));
  return unsignedField(items.length) + items.join('');
}

function writeItem(question: Interaction, item: ResponseItem): string {
  const flags = (isValid(item) ? VALID : 0) + (isPair(item) ? PAIR : 0);
  if (!isValid(item)) return String(flags);
  if (!isPair(item)) return flags + writePath(item, refs.CHOICES, question.choices());
  const { choiceResponse, statementResponse } = item;
  return (
    flags +
    writePath(choiceResponse, refs.CHOICES, question.choices()) +
    writePath(statementResponse, refs.STMTS, question.statements())
  );
}

function readResponses(question: Interaction, reader: RecordReader): void {
  const count = reader.unsigned(2);
  for (let place = 0; place < count; place += 1) {
    // Each item gets a reader of its own, so one that is skipped or read in part leaves the outer
    // reader at the next item.
    const item = new RecordReader(reader.chunk());
    const flags = item.unsigned(1);
    if (!(flags & VALID)) continue;
    const choiceResponse = readPath(item, refs.CHOICES, question.choices());
    if (!(flags & PAIR)) question.addResponse(choiceResponse);
    else {
      const statementResponse = readPath(item, refs.STMTS, question.statements());
      question.addResponse({ statementResponse, choiceResponse });
    }
  }
  question.updateValue();
}

/** By its place in the list, or as it stands: the learner's own words name no choice. */
function writePath(path: unknown, list: string, options: readonly QuestionOption[] = []): string {
  const text = String(path);
  const place = options.findIndex(({ id }) => text === list + PATH_DELIMITER + id);
  // The third option gives 020. A typed 7 that matches no option gives 117: the mark, the length,
  // the text.
  return place < 0 ? AS_TEXT + Chunk.create(text) : IN_LIST + unsignedField(place);
}

/** Nothing where another version of the question had an option more. */
function readPath(
  reader: RecordReader,
  list: string,
  options: readonly QuestionOption[] = [],
): string | undefined {
  if (reader.characters(1) === AS_TEXT) return reader.chunk();
  // The two digits are used up even if no option has that place, so the statement of a pair is
  // still read from where it starts.
  const option = options[reader.unsigned(2)];
  if (option) return list + PATH_DELIMITER + option.id;
  report('the learner has chosen what is gone from', backtick(list));
  return undefined;
}

const report = warn('questionRecord')('readPath');
