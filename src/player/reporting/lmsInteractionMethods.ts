import type { QuestionOption, QuestionType } from '../../course-data/index.ts';
import { backtick, warn } from '../base/errorManager.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { PairValue, ResponseValue } from '../course/questions/responses.ts';
import type { LmsLayer, Recorder, ResponseIdentifier } from './lmsLayer.ts';

/** How the layer takes the questions of one type. */
interface Method {
  recorder: Recorder;
  write(values: readonly ResponseValue[], api: LmsLayer, question: Interaction): unknown;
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
    write(question.getResponseValues(), api, question),
    result ? api[result] : status,
    writeCorrect(question.getCorrectValues(), api, question),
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
  write: (values, api, question) => {
    const nameOf = names(question.choices());
    return values.map((value) => identifier(api, nameOf(value)));
  },
};
const words: Method = {
  recorder: 'RecordFillInInteraction',
  write: (values) => values.map(textOf).join(','),
};

const methods: Record<QuestionType, Method> = {
  truefalse: {
    recorder: 'RecordTrueFalseInteraction',
    write: ([value], _api, question) => {
      const texts = (question.choices() ?? []).map((option) => textOf(option).toLowerCase());
      const text = textOf(value).toLowerCase();
      // Courses in other languages have words of their own for it, the one for "true" first.
      const isEnglish = texts.includes('true') || texts.includes('false');
      return text === (isEnglish ? 'true' : texts[0]);
    },
  },
  multiplechoice: choices,
  multipleresponse: choices,
  wordbank: choices,
  hotspot: choices,
  sequence: {
    recorder: 'RecordSequencingInteraction',
    write: (values, api, question) =>
      namesInPairs(values, question).map((name) => identifier(api, name)),
  },
  matching: {
    recorder: 'RecordMatchingInteraction',
    write: (values, api, question) => {
      const nameOfStatement = names(question.statements());
      const nameOfChoice = names(question.choices());
      return (values as PairValue[]).map(({ statement, choice }, place) => {
        const source = api.CreateResponseIdentifier(String(place), nameOfStatement(statement));
        return new api.MatchingResponse(source, identifier(api, nameOfChoice(choice)));
      });
    },
  },
  likert: {
    recorder: 'RecordLikertInteraction',
    write: (values, api, question) =>
      identifier(api, namesInPairs(values, question).join(DELIMITER)),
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

function namesInPairs(values: readonly ResponseValue[], question: Interaction): string[] {
  const nameOfStatement = names(question.statements());
  const nameOfChoice = names(question.choices());
  return (values as PairValue[]).flatMap(({ statement, choice }) => [
    nameOfStatement(statement),
    nameOfChoice(choice),
  ]);
}

/**
 * What an LMS calls the options of a question: by their texts. Its identifiers know only the letters
 * of English. Where these leave an option blank, or two alike, all have their number in front.
 */
function names(options: readonly QuestionOption[] = []): (value: ResponseValue) => string {
  const texts = options.map(({ lmstext }) => lmstext);
  const written = new Set(texts.filter(Boolean));
  const known = new Set([...written].map(inEnglish));
  const areTold = known.size === written.size && [...known].every((text) => /[a-z\d]/i.test(text));
  return (value) => {
    const text = textOf(value);
    const place = texts.indexOf(text);
    return areTold || place < 0 ? text : `${place + 1} ${inEnglish(text)}`.trim();
  };
}

const inEnglish = (text: string): string => text.replace(/[^ -~]/g, '').trim();

const identifier = (api: LmsLayer, text: string): ResponseIdentifier =>
  api.CreateResponseIdentifier(text.charAt(0), text);
