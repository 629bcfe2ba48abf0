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

/** Nothing where the learner has left a gap. */
type Option = QuestionOption | undefined;

/** Parts texts that stand in one field. */
const DELIMITER = '|#|';

const RESULTS: Record<string, keyof LmsLayer> = {
  C: 'INTERACTION_RESULT_CORRECT',
  I: 'INTERACTION_RESULT_WRONG',
  W: 'INTERACTION_RESULT_WRONG',
  U: 'INTERACTION_RESULT_UNANTICIPATED',
  N: 'INTERACTION_RESULT_NEUTRAL',
};

/**
 * Gives the call that tells the LMS what the learner has answered just now, whenever it is made. The
 * latency is in milliseconds.
 */
export function recordOf(
  api: LmsLayer,
  quiz: Quiz,
  question: Interaction,
  latency: number,
): () => unknown {
  const method = findMethod(question);
  if (!method) {
    return () =>
      report('no answers to questions of type', backtick(question.type()), 'reach the LMS');
  }
  const { recorder, write, writeCorrect = write } = method;
  const status = question.prop('Status');
  const result = RESULTS[status.charAt(0).toUpperCase()];
  const record = [
    interactionId(quiz, question),
    write(question.getResponseValues(), api, question),
    result ? api[result] : status,
    writeCorrect(question.getCorrectValues(), api, question),
    question.get('lmstext'),
    quiz.prop('Weight'),
    latency,
    quiz.get('lmstext'),
  ] as const;
  return () => api[recorder](...record);
}

const report = warn('lmsInteractionMethods')('recordOf');

/** Each answer has a record of its own: after a retry, and after another attempt. */
function interactionId(quiz: Quiz, question: Interaction): string {
  const path: unknown[] = [];
  question.forEachAncestor((model) => {
    if (model.get('lmsId')) path.unshift(model.get('lmsId'));
  }, true);
  return [...path, quiz.getAttempts(), question.prop('AttemptCount') - 1].join('_');
}

/** Nothing for a type that no LMS takes. */
function findMethod(question: Interaction): Method | undefined {
  const isInOtherWords =
    question.isType('truefalse') &&
    !question.choices()?.some((option) => ['true', 'false'].includes(wordOf(option)));
  return isInOtherWords ? choices : methods[question.type()];
}

const choices: Method = {
  recorder: 'RecordMultipleChoiceInteraction',
  write: (values, api, question) => (values as Option[]).map(identifiers(api, question.choices())),
};
const words: Method = {
  recorder: 'RecordFillInInteraction',
  write: (values) => values.map(textOf).join(','),
};

const methods: Record<QuestionType, Method> = {
  truefalse: {
    recorder: 'RecordTrueFalseInteraction',
    write: ([value], _api, question) => {
      const hasTrue = question.choices()?.some((option) => wordOf(option) === 'true');
      return hasTrue ? wordOf(value) === 'true' : !['false', ''].includes(wordOf(value));
    },
  },
  multiplechoice: choices,
  multipleresponse: choices,
  wordbank: choices,
  hotspot: choices,
  sequence: {
    recorder: 'RecordSequencingInteraction',
    write: (values, api, question) =>
      writePairs(values, identifiers(api, question.statements()), stepIdentifiers(api, question)),
  },
  matching: {
    recorder: 'RecordMatchingInteraction',
    write: (values, api, question) => {
      const nameOfStatement = names(api, question.statements());
      const choiceId = identifiers(api, question.choices());
      return (values as PairValue[]).map(({ statement, choice }, place) => {
        const source = api.CreateResponseIdentifier(String(place), nameOfStatement(statement));
        return new api.MatchingResponse(source, choiceId(choice));
      });
    },
  },
  likert: {
    recorder: 'RecordLikertInteraction',
    write: (values, api, question) => {
      const nameOfStatement = names(api, question.statements());
      const texts = writePairs(values, nameOfStatement, names(api, question.choices()));
      return identifier(api, texts.join(DELIMITER));
    },
    writeCorrect: () => '',
  },
  numeric: words,
  essay: words,
  // Any of several texts may be right.
  fillin: { ...words, writeCorrect: (values) => values.map(textOf).join(DELIMITER) },
};

/** Of each pair the statement, and then the choice. */
function writePairs<T>(
  values: readonly ResponseValue[],
  writeStatement: (option: Option) => T,
  writeChoice: (option: Option) => T,
): T[] {
  return (values as PairValue[]).flatMap(({ statement, choice }) => [
    writeStatement(statement),
    writeChoice(choice),
  ]);
}

function textOf(value: ResponseValue): string {
  if (value === undefined || typeof value === 'string') return value ?? '';
  return ('lmstext' in value ? value.lmstext : value.choice?.lmstext) ?? '';
}

const wordOf = (value: ResponseValue): string => textOf(value).trim().toLowerCase();

/** What an LMS gets for an option. One that takes single characters gets places where two are alike. */
function identifiers(api: LmsLayer, options: readonly QuestionOption[] = []) {
  const nameOf = names(api, options);
  const write = (option: Option) => identifier(api, nameOf(option));
  const areTold = new Set(options.map((option) => write(option).Short)).size === options.length;
  return (option: Option): ResponseIdentifier => {
    const place = placeOf(option, options);
    return areTold || place === 0 ? write(option) : { ...write(option), Short: place.toString(36) };
  };
}

/**
 * Places and steps stand in one list, and strict LMSs take no name twice in the right answer. Where
 * that calls a step like a place, all steps have their number in front, but for LMSs that take single
 * characters.
 */
function stepIdentifiers(api: LmsLayer, question: Interaction) {
  const steps = question.choices();
  const write = identifiers(api, steps);
  const writePlace = identifiers(api, question.statements());
  const right = question.getCorrectValues() as PairValue[];
  const places = right.map(({ statement }) => writePlace(statement).Long);
  if (!right.some(({ choice }) => places.includes(write(choice).Long))) return write;
  return (step: Option): ResponseIdentifier => {
    const { Short, Long } = write(step);
    return { Short, Long: step ? `${placeOf(step, steps)}_${Long}` : Long };
  };
}

/**
 * What an LMS calls the options of a question: by their texts. Its identifiers know the letters of
 * English, and strict LMSs take no signs in them. Where that leaves an option blank, or two alike, all
 * have their number in front.
 */
function names(api: LmsLayer, options: readonly QuestionOption[] = []): (option: Option) => string {
  const written = options.map((option) =>
    identifier(api, textOf(option)).Long.replace(/[\W_]+/g, '_'),
  );
  const areTold =
    new Set(written).size === written.length && written.every((text) => /[a-z\d]/i.test(text));
  return (option) => {
    const place = placeOf(option, options);
    const text = textOf(option);
    return areTold || place === 0 ? text : `${place} ${inEnglish(text)}`.trim();
  };
}

/** From 1; 0 for a gap. */
const placeOf = (option: Option, options: readonly QuestionOption[] = []): number =>
  options.findIndex(({ id }) => id === option?.id) + 1;

const inEnglish = (text: string): string => text.replace(/[^ -~]/g, '').trim();

const identifier = (api: LmsLayer, text: string): ResponseIdentifier =>
  api.CreateResponseIdentifier(text.charAt(0), text);
