/**
 * A course that answers its own questions as it opens: one of each type, with the texts that learners
 * and authors do write.
 */
import {
  type ActionRecord,
  type AnswerStatement,
  type InteractionRecord,
  type PresentationRecord,
  type QuestionOption,
  type SlideRecord,
  writeContainer,
} from '../src/course-data/index.ts';
import { otherCourse } from './otherCourse.ts';

/**
 * Ids follow from the place in the list: options('port', 'bow') gives o0 for port and o1 for bow.
 * The references built below rely on this.
 */
const options = (...texts: string[]): QuestionOption[] =>
  texts.map((lmstext, index) => ({ id: `o${index}`, lmstext }));

/** The learner's answer: a text, places among the choices, or pairs of a statement and a choice. */
type Given = string | number[] | [statement: number, choice: number][];

/**
 * What differs from question to question. Without `right` a question has no correct answer, as
 * with an opinion or an essay.
 */
type Asked = Pick<InteractionRecord, 'type' | 'choices' | 'statements' | 'lmstext'> & {
  given: Given;
  right?: AnswerStatement[];
};

/**
 * Places become references to choices: chosen(1, 0) gives choices.o1 and then choices.o0.
 */
const chosen = (...places: number[]): AnswerStatement[] =>
  places.map((place) => ({ choiceid: `choices.o${place}` }));
/**
 * Each pair names a statement first and a choice second: [0, 1] joins statements.o0 to choices.o1.
 */
const paired = (...pairs: [number, number][]): AnswerStatement[] =>
  pairs.map(([statement, choice]) => ({
    kind: 'pair',
    statementid: `statements.o${statement}`,
    choiceid: `choices.o${choice}`,
  }));

/**
 * 53 characters eight times, 424 in all, which is more than the 255 that SCORM 1.2 allows a short
 * string. It also has commas and ends in a space.
 */
const long = 'The ferry leaves as soon as every seat is taken, and '.repeat(8);

/**
 * Each key becomes the id of its question and part of its title, so keys have to be unique.
 * Numbers in `given` and `right` are places in the lists beside them. Some answers are right and
 * others wrong: truefalse gives 0 where 1 is correct, and matching swaps its pairs. The texts
 * bring in commas, quotes, braces, outer spaces, several scripts, line breaks and an emoji.
 */
const asked: Record<string, Asked> = {
  truefalse: { type: 'truefalse', choices: options('True', 'False'), given: [0], right: chosen(1) },
  multiplechoice: {
    type: 'multiplechoice',
    lmstext: long,
    choices: options('Twenty-one, or so', '100% of them', long),
    given: [2],
    right: chosen(1),
  },
  multipleresponse: {
    type: 'multipleresponse',
    lmstext: 'Что нужно на борту?',
    choices: options('Якорь', 'Вёсла', 'Парус'),
    given: [0, 2],
    right: chosen(0, 1),
  },
  // The second gap is still empty.
  wordbank: {
    type: 'wordbank',
    choices: options('port', 'bow'),
    given: [1, 9],
    right: chosen(1, 0),
  },
  hotspot: {
    type: 'hotspot',
    choices: options('The bow', 'The stern'),
    given: [1],
    right: chosen(1),
  },
  matching: {
    type: 'matching',
    statements: options('港', '船'),
    choices: options('Harbour, old', 'Boat'),
    given: [
      [0, 1],
      [1, 0],
    ],
    right: paired([0, 0], [1, 1]),
  },
  sequence: {
    type: 'sequence',
    statements: options('1', '2'),
    choices: options('Отдать швартовы', 'Поднять парус'),
    given: [
      [0, 0],
      [1, 1],
    ],
    right: paired([0, 0], [1, 1]),
  },
  likert: {
    type: 'likert',
    statements: options(long, 'I was seasick'),
    choices: options('I agree', 'I don’t'),
    given: [
      [0, 0],
      [1, 1],
    ],
  },
  fillin: {
    type: 'fillin',
    choices: options(' knot', 'a knot, of course '),
    given: '{a} "knot"',
    right: chosen(0, 1),
  },
  numeric: {
    type: 'numeric',
    given: '-2.5',
    right: [
      {
        statement: {
          kind: 'compare',
          operator: 'eq',
          typea: 'property',
          valuea: 'numeric.$Value',
          typeb: 'number',
          valueb: 12,
        },
      },
    ],
  },
  essay: { type: 'essay', given: 'Лодка & море;\r\n\tand\n😀'.repeat(400) },
};

/**
 * The record is spread after the default text, so a question with its own `lmstext` keeps that
 * one. A right answer brings 1 point and anything else costs 2, so one mistake outweighs one
 * success. Without `right`, just the answer for everything else remains.
 */
function questionOf(id: string, { given, right, ...record }: Asked): InteractionRecord {
  return {
    id,
    lmsId: `The ${id}`,
    lmstext: `What of the ${id}?`,
    istracked: true,
    maxpoints: 1,
    ...record,
    answers: [
      ...(right
        ? [{ status: 'correct', points: 1, evaluate: { statements: right } } as const]
        : []),
      { status: 'incorrect', points: -2, evaluate: { statements: [{ kind: 'other' }] } },
    ],
    responseDefinition: { actions: answer(id, given) },
  };
}

/**
 * Turns a given answer into the actions that enter it. A string is wrapped, to count as one item;
 * a list makes one action for each entry. So [0, 2] becomes two choices, choices.o0 and
 * choices.o2, while [[0, 1], [1, 0]] becomes two pairs.
 */
function answer(interactionId: string, given: Given): ActionRecord[] {
  const items = typeof given === 'string' ? [given] : given;
  return items.map((item) =>
    Array.isArray(item)
      ? {
          kind: 'addpairresponse',
          interactionId,
          valuea: `statements.o${item[0]}`,
          valueb: `choices.o${item[1]}`,
        }
      : {
          kind: 'addchoiceresponse',
          interactionId,
          type: 'string',
          value: typeof item === 'string' ? item : `choices.o${item}`,
        },
  ) as ActionRecord[];
}

/**
 * The slide and the presentation both use this one list, so their questions cannot differ.
 */
const interactions = Object.entries(asked).map(([id, each]) => questionOf(id, each));

/**
 * As the slide starts, it evaluates every question in the order of `asked`. That is what makes the
 * course answer without a learner.
 */
const slide: SlideRecord = {
  id: 'questions',
  title: 'Questions',
  width: 800,
  height: 600,
  resume: true,
  interactions,
  events: [
    {
      kind: 'onslidestart',
      actions: Object.keys(asked).map((interactionId) => ({
        kind: 'eval_interaction',
        interactionId,
      })),
    },
  ],
  slideLayers: [
    { kind: 'slidelayer', isBaseLayer: true, objects: [], timeline: { events: [], duration: 100 } },
  ],
};

/**
 * The parts find each other by id: `_player.scene.questions` is made of the ids of presentation,
 * scene and slide, and the scoring refers to the quiz `test`. Renaming one means changing its
 * references too. The slide's `html5url` also has to be its path in `askedCourse`.
 */
const presentation: PresentationRecord = {
  id: '_player',
  playervars: [],
  version: '3.31.19951.0',
  entryPoint: '_player.scene',
  display: { width: 800, height: 600, windows: [] },
  slideMap: { queueSize: 0, slideRefs: [{ id: 'scene.questions' }] },
  scenes: [
    {
      id: 'scene',
      startingSlide: '_player.scene.questions',
      slides: [{ id: 'questions', html5url: 'html5/data/js/questions.js', interactions }],
    },
  ],
  quizzes: [
    {
      id: 'test',
      lmstext: 'Final test: шторм',
      passPercent: 80,
      sliderefs: [{ id: 'scene.questions' }],
    },
  ],
  resume: { id: 'asked', prompt: false, lmsresume: true },
  scoring: { type: 'quiz', scoreRefs: [{ ref: 'test' }], passStatus: 'pass', failStatus: 'fail' },
};

/** By their paths in the package. */
export const askedCourse: Record<string, string> = {
  'html5/data/js/frame.js': otherCourse['html5/data/js/frame.js'] ?? '',
  'html5/data/js/data.js': writeContainer('data', presentation),
  'html5/data/js/questions.js': writeContainer('slide', slide),
};
