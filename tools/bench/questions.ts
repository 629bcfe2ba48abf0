/*
 * Times three jobs of the player's quiz code directly in this process and prints each beside a
 * smaller or simpler job. The helper functions open their course first and return only the work to
 * repeat, so setting up is not timed. Everything runs as the module loads.
 */
import { resumer } from '../../src/player/course/resume/resumer.ts';
import { openQuiz, questionSlide } from '../../src/player/testing/quizCourse.ts';
import { row, time } from './figures.ts';

// What a large quiz costs the learner, beside a small one.

const stored = { getItem: () => null, setItem() {} };
// Has to stand before the first course is opened: nothing is ever found in this storage, and what
// is written to it is dropped.
Object.defineProperty(globalThis, 'localStorage', { value: stored, configurable: true });

function openExam(questions: number) {
  const slides = Array.from({ length: questions }, (_, index) => questionSlide(`q${index}`));
  const resume = { id: 'bench', flashresume: true } as never;
  const course = openQuiz({ slides, record: { resume } });
  course.choose('q0', 'right');
  return course;
}

function submitting(questions: number): () => void {
  const course = openExam(questions);
  const question = course.question('q0');
  return () => {
    for (let times = 0; times < 100; times += 1) question.evaluate();
    // Each run starts without attempts; otherwise those of earlier runs, warm-ups included, would
    // pile up.
    question.attempts = [];
  };
}
// A cost that does not depend on the size of the quiz would show as about 1.0 times.
row('submit 100 answers in a quiz of 500', time(submitting(500)), 'of 10', time(submitting(10)));

function handingIn(questions: number): () => void {
  const course = openExam(questions);
  return () => {
    course.do('eval_all_unanswered');
    // Starts the quiz anew so that the next run again has questions to hand in.
    course.do('resetquiz');
  };
}
const exam = openExam(500);
row(
  'hand in 500 questions, and start anew',
  time(handingIn(500)),
  'store the course twice',
  time(() => {
    for (let times = 0; times < 2; times += 1)
      resumer.savePresentationData(exam.slide().getScene());
  }),
);

function drawing(size: number): () => void {
  const bank = Array.from({ length: size }, (_, index) => {
    const { id, slide } = questionSlide(`q${index}`);
    // The id comes after the spread so that it wins over one in the slide, and the draw's
    // sliderefs find their slides in the bank by it.
    return { ...slide, id };
  });
  const { presentation } = openQuiz({
    slides: [{ id: 'start' }],
    scene: {
      slidedraws: [
        { id: 'draw', sliderefs: bank.map(({ id }) => ({ id })), shuffle: true, shufflecount: 20 },
      ],
    },
    record: { slideBank: { slides: bank as never } },
  });
  const draw = presentation.scenes().first()?.slidedraws().first();
  return () => draw?.generateDraw();
}
// Both draws take 20 slides, so the two differ only in the size of the bank: 1,000 against 20.
row(
  'draw 20 slides from a bank of 1,000',
  time(drawing(1000)),
  'from one of 20',
  time(drawing(20)),
);
