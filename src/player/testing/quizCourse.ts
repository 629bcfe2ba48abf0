import type {
  ActionRecord,
  InteractionRecord,
  PresentationRecord,
  QuizRecord,
  ScoringRecord,
} from '../../course-data/index.ts';
import { resolver } from '../base/resolver.ts';
import { actionManager } from '../course/actions/actionManager.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { type CourseSketch, type OpenCourse, openCourse } from './openCourse.ts';
import type { SlideSketch } from './records.ts';

type Answer = 'right' | 'wrong' | '';

/** A slide with one question, which has a right and a wrong choice and counts as much as its points. */
export function questionSlide(
  id: string,
  points = 1,
  record: Partial<InteractionRecord> = {},
  slide: SlideSketch['slide'] = {},
): SlideSketch {
  const choice = (name: string) => ({ choiceid: `choices.${name}` });
  const question: InteractionRecord = {
    id: 'question',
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
        { kind: 'addchoiceresponse', interactionId: 'question', type: 'var', value: '#choice' },
      ],
    },
    ...record,
  };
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

/** A course whose slides, unless the test says otherwise, are those of one quiz that decides. */
export function openQuiz({
  quizzes,
  scoring,
  record,
  ...sketch
}: CourseSketch & {
  quizzes?: Partial<QuizRecord>[];
  scoring?: Partial<ScoringRecord>;
}): QuizCourse {
  const sliderefs = sketch.slides.map(({ id }) => ({ id: `scene.${id}` }));
  const course = openCourse({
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
  const run = (action: ActionRecord) =>
    actionManager.executeActions([action], { context: course.slide() });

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
      run({ kind: 'eval_interaction', interactionId: 'question' });
    },
    do(kind, quizId = 'quiz') {
      run({ kind, quizRef: { type: 'string', value: `_player.${quizId}` } });
    },
  };
}
