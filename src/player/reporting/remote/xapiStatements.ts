/*
 * Words events of a course, its slides, quizzes and questions as xAPI statements. The public
 * methods of `StatementWriter` choose a verb, the parts of an activity id, a description and a
 * result, and the private `write` gives them their common shape and a new id. For questions,
 * `kinds` and `detailsOf` supply the definition, while the helpers below write responses and right
 * answers in matching notation. Nothing is sent from here: the caller gets the statements back.
 */
import type { QuestionOption, QuestionType } from '../../../course-data/index.ts';
import { randomId } from '../../base/randomId.ts';
import { clamp, stripChoice, stripStatement } from '../../base/utils.ts';
import type { Interaction } from '../../course/questions/Interaction.ts';
import type { Quiz } from '../../course/questions/Quiz.ts';
import { isPair, type ResponseItem, type ResponseValue } from '../../course/questions/responses.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import type { Slide } from '../../course/slide/Slide.ts';

/** What the learner has done, as a record store takes it. */
export interface Statement {
  id: string;
  verb: { id: string; display: LanguageMap };
  object: Activity;
  context: { contextActivities: { grouping: Activity[]; parent: Activity[] } };
  /**
   * Undefined where there is nothing to tell, and JSON then leaves the member out.
   */
  result?: object;
}

type LanguageMap = Record<string, string>;
type Verb = 'attempted' | 'experienced' | 'answered' | 'passed' | 'failed' | 'completed';

interface Activity {
  id: string;
  objectType: 'Activity';
  definition?: object;
}

interface Described {
  type: 'course' | 'module' | 'objective' | 'cmi.interaction';
  name?: string;
  description?: string;
  /** Members of the definition that only questions have. */
  details?: object;
}

/**
 * What the definition of a question needs by its type. The lack of `lists` also tells
 * `writeResponse` to pass on the response as it is.
 */
interface Kind {
  interactionType?: string;
  hasPattern?: boolean;
  /** The lists of the definition, by their names there. */
  lists?: Record<string, 'choices' | 'statements'>;
}

const VOCABULARY = 'http://adlnet.gov/expapi/';
/** Parts the items of a response, and the two sides of a pair. */
const NEXT_ITEM = '[,]';
const NEXT_SIDE = '[.]';

const choice: Kind = { interactionType: 'choice', hasPattern: true, lists: { choices: 'choices' } };
/**
 * `correctResponsesPattern` goes out only for types with `hasPattern`, so likert, numeric, fill-in
 * and essay questions reveal no right answer. An essay has no `interactionType` either.
 */
const kinds: Record<QuestionType, Kind> = {
  truefalse: choice,
  multiplechoice: choice,
  multipleresponse: choice,
  hotspot: choice,
  wordbank: choice,
  sequence: { ...choice, interactionType: 'sequencing' },
  matching: {
    interactionType: 'matching',
    hasPattern: true,
    lists: { target: 'choices', source: 'statements' },
  },
  likert: { interactionType: 'likert', lists: { scale: 'choices' } },
  numeric: { interactionType: 'numeric' },
  fillin: { interactionType: 'fill-in' },
  essay: {},
};

/** Words what happens in one course. Its activities stand below the address of the launch. */
export class StatementWriter {
  constructor(
    private readonly base: string,
    private readonly scoring: Scoring,
    /** Old courses join the parts of an id otherwise, and their records go on under those ids. */
    private readonly delimiter: '/' | '.',
  ) {}

  courseStarted(isResumed: boolean): Statement {
    // Only a fresh start says that the course is not complete. A resumed one makes no claim about
    // it.
    const result = isResumed ? undefined : { completion: false };
    // Without parts the id is the bare base, which stands for the course itself.
    return this.write('attempted', [], this.describeCourse(this.scoring), result);
  }

  slideViewed(slide: Slide): Statement {
    const title = slide.get('title');
    const described: Described = { type: 'module', name: title, description: title };
    return this.write('experienced', [slide.id], described);
  }

  quizComplete(quiz: Quiz): Statement {
    const name = quiz.get('lmstext');
    const { maxPoints: max } = quiz;
    // Both scores are kept within their range: a percentage of 120 gives 1.2 and is sent as 1, and
    // a raw score of -5 is sent as 0.
    const scaled = toScaled(quiz.prop('PercentScore') / 100);
    const score = { scaled, raw: clamp(0, max, quiz.prop('Score')), min: 0, max };
    const result = quiz.issurvey() ? undefined : { score, success: quiz.isPassed() };
    const described: Described = { type: 'objective', name, description: name };
    return this.write(this.verdict(quiz), [quiz.id], described, result);
  }

  courseComplete(scoring: Scoring, courseTime: number): Statement {
    // Where this is false, the spread below adds nothing, and the result holds just duration and
    // completion.
    const hasScore = !scoring.isSurvey() && !scoring.isAction();
    return this.write(this.verdict(scoring), [], this.describeCourse(scoring), {
      duration: toDuration(courseTime),
      completion: true,
      ...(hasScore && {
        score: { scaled: toScaled(scoring.getPercentScore()) },
        success: scoring.isPassed(),
      }),
    });
  }

  viewedComplete(scoring: Scoring, courseTime: number): Statement {
    return this.write('completed', [], this.describeCourse(scoring), {
      completion: true,
      duration: toDuration(courseTime),
      extensions: { [this.idOf(['viewcount'])]: scoring.viewedSlides },
    });
  }

  /** One, and for a likert question one for each of its statements. */
  interactionAnswered(quiz: Quiz, question: Interaction): Statement[] {
    // Without a response the list is empty, and the caller has nothing to send.
    if (!question.hasResponses()) return [];
    const { responses } = question;
    const path = [question.getSlide().id, question.id];
    // The quiz is named as the parent and is not part of the id, which consists of slide, question
    // and, for likert, the statement.
    const write = (parts: unknown[], name: string | undefined, result: object) => {
      const details = detailsOf(question);
      const described: Described = { type: 'cmi.interaction', name, description: name, details };
      return this.write('answered', parts, described, result, [quiz.id]);
    };
    if (question.isType('likert')) {
      // The responses are taken to stand in the order of the question's statements, since `place`
      // finds the name. Three responses give three xAPI statements, whose ids end in the id of the
      // statement rated.
      return responses.map((item, place) => {
        const [statement, response] = sidesOf(item);
        const name = question.statements()?.[place]?.lmstext;
        return write([...path, statement], name, { response });
      });
    }
    // Several choices share one response, such as `a[,]c`. A survey question leaves out success
    // and score.
    return [
      write(path, question.get('lmstext'), {
        response: responses.map((item) => writeResponse(question, item)).join(NEXT_ITEM),
        ...(!question.issurvey() && {
          success: question.isPassing(),
          score: { raw: question.prop('Score') },
        }),
      }),
    ];
  }

  /**
   * Called with no parts, it describes the course itself, and without a parent the course is named
   * as the parent too. The grouping is the course in either case. Texts stand under `und`, the tag
   * for an undetermined language.
   */
  private write(
    verb: Verb,
    parts: unknown[],
    { type, name = '', description = '', details }: Described,
    result?: object,
    parent: unknown[] = [],
  ): Statement {
    return {
      id: randomId(),
      verb: { id: `${VOCABULARY}verbs/${verb}`, display: { 'en-US': verb } },
      object: {
        ...this.activity(parts),
        definition: {
          name: { und: name },
          description: { und: description },
          type: `${VOCABULARY}activities/${type}`,
          ...details,
        },
      },
      context: {
        contextActivities: { grouping: [this.activity([])], parent: [this.activity(parent)] },
      },
      result,
    };
  }

  private activity(parts: unknown[]): Activity {
    return { id: this.idOf(parts), objectType: 'Activity' };
  }

  private idOf(parts: unknown[]): string {
    return [this.base, ...parts.filter(Boolean)].join(this.delimiter);
  }

  /** In a course that is a survey, nothing is passed or failed. */
  private verdict(judged: { isPassed(): boolean }): Verb {
    // The scoring of the writer decides, not the one judged: a quiz within a survey course is
    // `completed`, whatever its own points say.
    if (this.scoring.isSurvey()) return 'completed';
    return judged.isPassed() ? 'passed' : 'failed';
  }

  private describeCourse(scoring: Scoring): Described {
    const description = scoring.get('description');
    return { type: 'course', name: scoring.get('lmstext'), description };
  }
}

function detailsOf(question: Interaction): object {
  // A type that the table lacks gets an empty kind, and so a definition without lists, pattern or
  // interaction type.
  const { interactionType, hasPattern, lists = {} } = kinds[question.type()] ?? {};
  // The elements of `correctResponsesPattern` are alternatives in xAPI. Choices that are right
  // only together therefore become one text, such as `a[,]c`, and not two elements.
  const pattern = question
    .getCorrectValues()
    .map((value) => writeCorrect(question, value))
    .join(NEXT_ITEM);
  return {
    interactionType,
    ...(hasPattern && { correctResponsesPattern: [pattern] }),
    ...Object.fromEntries(
      Object.entries(lists).map(([name, list]) => [name, question[list]()?.map(component) ?? []]),
    ),
  };
}

const component = ({ id, lmstext }: QuestionOption) => ({ id, description: { und: lmstext } });

function writeResponse(question: Interaction, item: ResponseItem): string {
  // The learner's own words, whatever they look like.
  if (!kinds[question.type()]?.lists) return String(item ?? '');
  // A matching response keeps both sides, such as `s1[.]c2`. For the other types with lists the
  // choice says it all.
  const [statement, choice] = sidesOf(item);
  return question.isType('matching') ? `${statement}${NEXT_SIDE}${choice}` : choice;
}

/**
 * A right answer comes as a text, as an option with an id, or as a pair of statement and choice.
 * The outcome has to be in the notation of `writeResponse`, or a store could not compare the two.
 */
function writeCorrect(question: Interaction, value: ResponseValue): string {
  if (typeof value === 'string' || value === undefined) return value ?? '';
  if ('id' in value) return value.id;
  const choice = value.choice?.id ?? '';
  // In a sequence the order of the items tells the place, so the statement side is dropped.
  return question.isType('sequence') ? choice : `${value.statement?.id ?? ''}${NEXT_SIDE}${choice}`;
}

/** The ids behind the paths of a response. */
function sidesOf(item: ResponseItem): [statement: string, choice: string] {
  // What is no pair counts as a choice without a statement. `idOf` later drops the empty
  // statement.
  if (!isPair(item)) return ['', stripChoice(String(item ?? ''))];
  const { statementResponse = '', choiceResponse = '' } = item;
  return [stripStatement(statementResponse), stripChoice(choiceResponse)];
}

/** Wrong answers may cost points, and some bring more than the maximum. Stores refuse such a score. */
const toScaled = (fraction: number): number => clamp(0, 1, fraction);

/** `PT1H2M3.5S` */
function toDuration(milliseconds: number): string {
  // 3,723,500 milliseconds are 1 hour, 62 % 60 = 2 minutes and 3500 / 1000 = 3.5 seconds. Hours
  // are not wrapped into days.
  const hours = Math.floor(milliseconds / 3_600_000);
  const minutes = Math.floor(milliseconds / 60_000) % 60;
  const seconds = (milliseconds % 60_000) / 1000;
  // The seconds are written even when they are zero, because `PT` alone is no duration: 0 gives
  // `PT0S`, and a full hour gives `PT1H0S`.
  return `PT${hours > 0 ? `${hours}H` : ''}${minutes > 0 ? `${minutes}M` : ''}${seconds}S`;
}
