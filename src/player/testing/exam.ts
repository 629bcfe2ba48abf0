/*
 * Plays a whole quiz for a passing or a failing learner and turns the traffic into a readable
 * transcript. openExam builds a slide for each entry of `questions` and puts the answers for the
 * chosen outcome into its record; takeExam then visits the slides in order, submits, lets time
 * pass and hands in. After each step, its helper `after` empties the shared `wire` array into the
 * text.
 */
import { vi } from 'vitest';
import type { ActionRecord, AnswerStatement, InteractionRecord } from '../../course-data/index.ts';
import { openQuiz, questionSlide } from './quizCourse.ts';

export type Outcome = 'passed' | 'failed';

interface Question extends Partial<InteractionRecord> {
  right: AnswerStatement[];
  /** Brings half of the points, and is wrong all the same. */
  halfRight?: AnswerStatement[];
  /** What the learner answers in each of the two exams. */
  given: Partial<Record<Outcome, ActionRecord[]>>;
}

const say = (value: string) =>
  ({ kind: 'addchoiceresponse', interactionId: 'question', type: 'string', value }) as const;
const choose = (id: string) => say(`choices.${id}`);
const match = (statement: string, id: string) =>
  ({
    kind: 'addpairresponse',
    interactionId: 'question',
    valuea: `statements.${statement}`,
    valueb: `choices.${id}`,
  }) as const;

const choice = (id: string) => ({ choiceid: `choices.${id}` });
const pair = (statement: string, id: string) =>
  ({ kind: 'pair', statementid: `statements.${statement}`, ...choice(id) }) as AnswerStatement;
const options = (texts: Record<string, string>) =>
  Object.entries(texts).map(([id, lmstext]) => ({ id, lmstext }));

/**
 * At 10 points a question, the passing learner gets 10 + 5 + 10 + 10 = 35 of 40, which is 87.5
 * percent and above the passPercent of 80, although the second answer is only half right. The
 * failing learner gets just those 5. A change to the answers or points must keep the two on their
 * sides of 80.
 */
const questions: Question[] = [
  {
    type: 'multiplechoice',
    lmstext: 'Who brings the ship in?',
    choices: options({ pilot: 'The pilot', cook: 'The cook' }),
    right: [choice('pilot')],
    given: { passed: [choose('pilot')], failed: [choose('cook')] },
  },
  {
    type: 'multipleresponse',
    lmstext: 'What keeps you afloat?',
    choices: options({ vest: 'A life vest', raft: 'A raft', anchor: 'An anchor' }),
    right: [choice('vest'), choice('raft')],
    halfRight: [choice('vest')],
    given: { passed: [choose('vest')], failed: [choose('vest')] },
  },
  {
    type: 'matching',
    lmstext: 'Which light is where?',
    statements: options({ port: 'Port', starboard: 'Starboard' }),
    choices: options({ red: 'Red', green: 'Green' }),
    right: [pair('port', 'red'), pair('starboard', 'green')],
    given: {
      passed: [match('port', 'red'), match('starboard', 'green')],
      failed: [match('port', 'green'), match('starboard', 'red')],
    },
  },
  {
    type: 'fillin',
    lmstext: 'Whose ship is it?',
    choices: options({ name: 'Åse & Sons' }),
    right: [choice('name')],
    // The other learner hands in without an answer.
    given: { passed: [say('Åse & Sons')] },
  },
];

/**
 * The learner takes an exam, from the launch to the closed tab. Gives a text for people to read: each
 * step, and below it what went over the wire, which the test adds to `wire`. Time must be held.
 */
export async function takeExam(outcome: Outcome, wire: string[]): Promise<string> {
  // Time moves first, so that what the timers send still lands under this step. splice(0) then
  // empties the caller's own array, heading included, so the next step starts with nothing; the
  // test must keep adding to that same array.
  const after = async (step: string, seconds = 10) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    wire.unshift(`# ${step}`);
    return wire.splice(0).join('\n');
  };
  const course = openExam(outcome);
  const story = [await after('The course starts')];
  course.frames.next();
  for (const [place, { lmstext, given }] of questions.entries()) {
    course.goTo(`slide${place}`);
    // The answer passed here only sets the slide's variable, which these questions do not read:
    // openExam replaces their responseDefinition with the given actions, and submitting runs on
    // those. Where nothing is given, the question is left unsubmitted.
    if (given[outcome]) course.answer(`slide${place}`, '');
    story.push(await after(`${lmstext}`));
    // Only the failing learner submits again, and only the first question, so the transcript also
    // shows a repeated answer.
    if (place > 0 || outcome === 'passed') continue;
    course.answer(`slide${place}`, '');
    story.push(await after(`${lmstext} The same once more`));
  }
  for (const step of ['A minute goes by', 'And another one']) story.push(await after(step, 60));
  // Questions left unsubmitted, such as the failing learner's last one, are evaluated before the
  // quiz is completed.
  course.do('eval_all_unanswered');
  course.do('setquizcomplete');
  story.push(await after('The learner hands in'));
  for (const event of ['beforeunload', 'pagehide']) dispatchEvent(new Event(event));
  story.push(await after('They close the tab'));
  return `${story.join('\n\n')}\n`;
}

function openExam(outcome: Outcome) {
  const points = 10;
  const slides = questions.map(({ right, halfRight, given, ...record }, place) => {
    // The pattern for half the points exists only where halfRight is given; elsewhere its
    // statements are undefined and the filter drops it, which leaves two answers.
    const answers = [
      { status: 'correct', points, evaluate: { statements: right } },
      { status: 'incorrect', points: points / 2, evaluate: { statements: halfRight } },
      { status: 'incorrect', points: 0, evaluate: { statements: [{ kind: 'other' }] } },
    ].filter(({ evaluate }) => evaluate.statements) as InteractionRecord['answers'];
    const responseDefinition = { actions: given[outcome] ?? [] };
    const question = { ...record, lmsId: `Q${place + 1}`, answers, responseDefinition };
    return questionSlide(`slide${place}`, points, question);
  });
  return openQuiz({
    slides,
    scene: { lmsId: 'Harbour' } as object,
    quizzes: [{ lmstext: 'Final test', passPercent: 80 }],
    scoring: { lmstext: 'Harbour tour', description: 'All about ships' },
    record: { resume: { id: 'tour', lmsresume: true } } as never,
  });
}
