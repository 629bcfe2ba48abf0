import type {
  InteractionRecord,
  PresentationRecord,
  QuizRecord,
  ScoringRecord,
} from '../../course-data/index.ts';
import { resolver } from '../base/resolver.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { type CourseSketch, type OpenCourse, openCourse } from './openCourse.ts';
import type { SlideSketch } from './records.ts';

export type Answer = 'right' | 'wrong' | '';

/** It has a right and a wrong choice, and reads the learner's off a variable of the slide. */
export function questionRecord(id: string, variable: string, points = 1): InteractionRecord {
  const choice = (name: string) => ({ choiceid: `choices.${name}` });
  return {
    id,
    type: 'multiplechoice',
    istracked: true,
    maxpoints: points,
    choices: ['right', 'wrong'].map((name) => ({ id: name, lmstext: name })),
    answers: [
      { status: 'correct', points, evaluate: { statements: [choice('right')] } },
      { status: 'incorrect', points: 0, evaluate: { statements: [{ kind: 'other' }] } },
    ],
    responseDefinition: {
      actions: [
        { kind: 'addchoiceresponse', interactionId: id, type: 'var', value: `#${variable}` },
      ],
    },
  };
}

/** A slide with one question that counts as much as its points. */
export function questionSlide(
  id: string,
  points = 1,
  record: Partial<InteractionRecord> = {},
  slide: SlideSketch['slide'] = {},
): SlideSketch {
  const question = { ...questionRecord('question', 'choice', points), ...record };
  return {
    id,
    variables: [{ kind: 'variable', name: 'choice', type: 'string', value: '' }],
    slide: { trackViews: true, interactions: [question], ...slide },
  };
}

export interface QuizCourse extends OpenCourse {
  quiz(id?: string): Quiz;
  question(slideId: string): Interaction;
  /** The learner goes to the slide, and chooses. */
  choose(slideId: string, answer: Answer): void;
  /** They submit it, too. */
  answer(slideId: string, answer: Answer): void;
  /** An action of the author, for the quiz. */
  do(kind: 'eval_all_unanswered' | 'setquizcomplete' | 'resetquiz', quizId?: string): void;
}

export interface QuizSketch extends CourseSketch {
  quizzes?: Partial<QuizRecord>[];
  scoring?: Partial<ScoringRecord>;
}

/**
 * A course whose slides, unless the test says otherwise, are those of one quiz that decides. Without a
 * page, unless `open` makes one.
 */
export function openQuiz<C extends OpenCourse = OpenCourse>(
  { quizzes, scoring, record, ...sketch }: QuizSketch,
  open: (sketch: CourseSketch) => C = openCourse as never,
): QuizCourse & C {
  const sliderefs = sketch.slides.map(({ id }) => ({ id: `scene.${id}` }));
  const course = open({
    ...sketch,
    record: {
      quizzes: (quizzes ?? [{}]).map((quiz) => ({ id: 'quiz', sliderefs, ...quiz })),
      scoring: {
        type: 'quiz',
        scoreRefs: [{ ref: 'quiz', mustpass: true }],
        passStatus: 'pass',
        failStatus: 'fail',
        ...scoring,
      },
      ...record,
    } as Partial<PresentationRecord>,
  });
  const find = <T>(path: string) => resolver.resolvePath<T>(`_player.${path}`) as T;

  return {
    ...course,
    quiz: (id = 'quiz') => find<Quiz>(id),
    question: (slideId) => find<Interaction>(`scene.${slideId}.question`),
    choose(slideId, answer) {
      if (course.slide().id !== slideId) course.goTo(slideId);
      const path = answer && `choices.${answer}`;
      course.slide().resolvePath<Variable>('#choice')?.changeValue(path);
    },
    answer(slideId, answer) {
      this.choose(slideId, answer);
      course.run({ kind: 'eval_interaction', interactionId: 'question' });
    },
    do(kind, quizId = 'quiz') {
      course.run({ kind, quizRef: { type: 'string', value: `_player.${quizId}` } });
    },
  };
}
