import type { QuestionType } from '../../course-data/index.ts';
import { backtick, warn } from '../base/errorManager.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { PairValue, ResponseValue } from '../course/questions/responses.ts';
import type { LmsLayer, Recorder, ResponseIdentifier } from './lmsLayer.ts';

/** How the layer takes the questions of one type. */
interface Method {
  recorder: Recorder;
  write(values: readonly ResponseValue[], api: LmsLayer): unknown;
  /** Where the right answer is written otherwise. */
  writeCorrect?(values: readonly ResponseValue[]): unknown;
}

/** Parts texts that stand in one field. */
const DELIMITER = '|#|';

const RESULTS: Record<string, keyof LmsLayer> = {
  C: 'INTERACTION_RESULT_CORRECT',
  I: 'INTERACTION_RESULT_WRONG',
  W: 'INTERACTION_RESULT_WRONG',
  U: 'INTERACTION_RESULT_UNANTICIPATED',
  N: 'INTERACTION_RESULT_NEUTRAL',
};

/** Tells the LMS what the learner has answered just now. The latency is in milliseconds. */
export function recordInteraction(
  api: LmsLayer,
  quiz: Quiz,
  question: Interaction,
  latency: number,
): void {
  const method = methods[question.type()] as Method | undefined;
  if (!method) {
    report('no answers to questions of type', backtick(question.type()), 'reach the LMS');
    return;
  }
  const { recorder, write, writeCorrect = write } = method;
  const status = question.prop('Status');
  const result = RESULTS[status.charAt(0).toUpperCase()];
  api[recorder](
    interactionId(quiz, question),
    write(question.getResponseValues(), api),
    result ? api[result] : status,
    writeCorrect(question.getCorrectValues(), api),
    question.get('lmstext'),
    quiz.prop('Weight'),
    latency,
    quiz.get('lmstext'),
  );
}

const report = warn('lmsInteractionMethods')('recordInteraction');

/** Each answer has a record of its own: after a retry, and after another attempt. */
function interactionId(quiz: Quiz, question: Interaction): string {
  const path: unknown[] = [];
  question.forEachAncestor((model) => {
    if (model.get('lmsId')) path.unshift(model.get('lmsId'));
  }, true);
  return [...path, quiz.getAttempts(), question.prop('AttemptCount') - 1].join('_');
}

const choices: Method = {
  recorder: 'RecordMultipleChoiceInteraction',
  write: (values, api) => values.map((value) => identifier(api, textOf(value))),
};
const words: Method = {
  recorder: 'RecordFillInInteraction',
  write: (values) => values.map(textOf).join(','),
};

const methods: Record<QuestionType, Method> = {
  truefalse: {
    recorder: 'RecordTrueFalseInteraction',
    write: ([value]) => textOf(value).toLowerCase() === 'true',
  },
  multiplechoice: choices,
  multipleresponse: choices,
  wordbank: choices,
  hotspot: choices,
  sequence: {
    recorder: 'RecordSequencingInteraction',
    write: (values, api) => textsOfPairs(values).map((text) => identifier(api, text)),
  },
  matching: {
    recorder: 'RecordMatchingInteraction',
    write: (values, api) =>
      (values as PairValue[]).map(({ statement, choice }, place) => {
        const source = api.CreateResponseIdentifier(String(place), statement?.lmstext ?? '');
        return new api.MatchingResponse(source, identifier(api, choice?.lmstext ?? ''));
      }),
  },
  likert: {
    recorder: 'RecordLikertInteraction',
    write: (values, api) => identifier(api, textsOfPairs(values).join(DELIMITER)),
    writeCorrect: () => '',
  },
  numeric: words,
  essay: words,
  // Any of several texts may be right.
  fillin: { ...words, writeCorrect: (values) => values.map(textOf).join(DELIMITER) },
};

function textOf(value: ResponseValue): string {
  if (value === undefined || typeof value === 'string') return value ?? '';
  return ('lmstext' in value ? value.lmstext : value.choice?.lmstext) ?? '';
}

const textsOfPairs = (values: readonly ResponseValue[]): string[] =>
  (values as PairValue[]).flatMap(({ statement, choice }) => [
    statement?.lmstext ?? '',
    choice?.lmstext ?? '',
  ]);

const identifier = (api: LmsLayer, text: string): ResponseIdentifier =>
  api.CreateResponseIdentifier(text.charAt(0), text);
