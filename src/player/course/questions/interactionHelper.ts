/*
 * Judges a question by going through its answers in their order until one fits the responses. The
 * question's type picks a rule, which rewrites the answer's statements as conditions and has the
 * conditioner evaluate them on the question's slide. Order matters: an answer of kind 'other' fits
 * as soon as it is reached, so those behind it are not tried.
 */
import type {
  AnswerRule,
  AnswerStatement,
  ConditionStatement,
  PairStatement,
  QuestionType,
} from '../../../course-data/index.ts';
import { backtick, warn } from '../../base/errorManager.ts';
import { conditioner } from '../actions/conditioner.ts';
import type { Interaction } from './Interaction.ts';
import type { PairResponse } from './responses.ts';
import { tryQuestion } from './tryQuestion.ts';

type Statements = readonly AnswerStatement[];
type Rule = (question: Interaction, statements: Statements) => boolean;
type ChoiceStatement = Extract<AnswerStatement, { choiceid: string; kind?: undefined }>;
type NumberStatement = Extract<AnswerStatement, { statement: ConditionStatement }>;

/** Finds which of a question's answers the learner has given. */
export const interactionHelper = {
  /** The first whose statements the responses satisfy. */
  findAnswer(question: Interaction): AnswerRule | undefined {
    // The check for 'other' comes before the rules, so it also works for types that have none.
    // Without it, such a type gives false.
    const isGiven = (answer: AnswerRule) => {
      const statements = answer.evaluate?.statements ?? [];
      if (statements[0]?.kind === 'other') return true;
      return rules[question.type()]?.(question, statements) ?? false;
    };
    // Each answer is tried by itself: one that throws yields undefined, counts as not given, and
    // the search goes on to the next.
    const found = question
      .getAnswers()
      .find((answer) => tryQuestion(question, () => isGiven(answer)));
    if (!found) report('no answer found.', backtick(question.absoluteId));
    return found;
  },
};

const report = warn('interactionHelper')('findAnswer');

/** Exactly the answer's choices, in any order. */
const holdsChoices: Rule = (question, statements) => {
  const { responses } = question;
  const tests = (statements as ChoiceStatement[]).map(
    ({ choiceid, ignorecase }): ConditionStatement => ({
      kind: 'compare',
      operator: ignorecase ? 'ichas' : 'has',
      typea: 'object',
      valuea: responses,
      typeb: 'string',
      valueb: choiceid,
    }),
  );
  // The tests alone would let surplus choices pass: with A and B expected and A, B and C chosen,
  // both tests hold, but 3 is not 2.
  return responses.length === statements.length && holds(question, 'and', tests);
};

/** The same pairs in the same places. */
const holdsPairs: Rule = (question, statements) => {
  const { responses } = question;
  // The statement brings the expected pair, and the response in the same place adds the given one.
  // Where a response is missing nothing is added, and the comparison of lengths below turns the
  // answer down.
  const tests = (statements as PairStatement[]).map(
    (statement, place): ConditionStatement => ({
      ...statement,
      ...(responses[place] as PairResponse | undefined),
    }),
  );
  return responses.length === statements.length && holds(question, 'and', tests);
};

/** The tests say themselves where they find the number. */
const holdsNumber: Rule = (question, statements) => {
  const tests = (statements as NumberStatement[]).map(({ statement }) => statement);
  return holds(question, 'and', tests);
};

/** One of the accepted texts. */
const holdsText: Rule = (question, statements) => {
  // Only the first response is compared, as a fill-in has a single text.
  const [text] = question.responses;
  const tests = (statements as ChoiceStatement[]).flatMap(
    ({ choiceid, ignorecase }): ConditionStatement[] => {
      const accepted = question.getChoiceById(choiceid);
      if (!accepted) {
        report('no choice', backtick(choiceid), 'in', backtick(question.absoluteId));
        // An empty list drops just this text; the others can still match.
        return [];
      }
      return [
        {
          kind: 'compare',
          operator: ignorecase ? 'iceq' : 'eq',
          typea: 'string',
          valuea: text,
          typeb: 'string',
          valueb: accepted.lmstext,
        },
      ];
    },
  );
  return holds(question, 'or', tests);
};

/** Essays and opinions have no right answer: only one that takes any response is theirs. */
const rules: Partial<Record<QuestionType, Rule>> = {
  multiplechoice: holdsChoices,
  truefalse: holdsChoices,
  hotspot: holdsChoices,
  wordbank: holdsChoices,
  multipleresponse: holdsChoices,
  matching: holdsPairs,
  sequence: holdsPairs,
  numeric: holdsNumber,
  fillin: holdsText,
};

function holds(
  question: Interaction,
  combiner: 'and' | 'or',
  tests: ConditionStatement[],
): boolean {
  return conditioner.evaluateStatements(combiner, tests, question.getSlide());
}
