/*
 * Works through an exam in the page as a learner would. It keeps the set of questions still
 * unanswered, waits until one of them or the closing card shows, clicks the choices that suit the
 * wanted result and submits. The closing card ends the loop, so the number of questions need not
 * be known.
 */
import type { Frame, Locator, Page } from 'playwright-core';
import { exam } from '../course/slides/exam.ts';
import { signal } from '../course/slides/signal.ts';
import type { InteractionRecord } from '../src/course-data/index.ts';

const allQuestions = [signal, ...exam.bank.map(({ slide }) => slide)].flatMap(
  ({ interactions = [] }) => interactions,
);

/**
 * Answers the exam of the demonstration course, from its first question to its result. It draws its
 * questions, and sometimes there is one more.
 */
export async function takeExam(
  course: Page | Frame,
  isRight: (place: number) => boolean = () => true,
): Promise<void> {
  const press = (name: string) => course.getByRole('button', { name, exact: true }).first().click();
  const last = card(course, 'It was just right');
  const open = new Set(allQuestions);
  for (let place = 0; ; place += 1) {
    const question = await Promise.any([
      last.waitFor(),
      ...[...open].map(async (each) => {
        // A question is known by the text of its first choice, whichever of the open ones is
        // drawn.
        await card(course, each.choices?.[0]?.lmstext).waitFor();
        return each;
      }),
    ]);
    // Waiting for the closing card yields undefined, a question's own wait yields the question.
    if (!question) break;
    open.delete(question);
    for (const choice of choicesOf(question, isRight(place))) await card(course, choice).click();
    await press('Submit');
    await press('Go on');
  }
  await last.click();
  await press('Submit all');
  await course.getByRole('button', { name: 'See what was wrong' }).waitFor();
}

const card = (course: Page | Frame, name = ''): Locator =>
  course.getByRole('radio', { name }).or(course.getByRole('checkbox', { name }));

/** The texts of the right choices, or of the others. */
function choicesOf({ answers = [], choices = [] }: InteractionRecord, isRight: boolean): string[] {
  // Statements name a choice as "choices." and its id. Without answers neither side matches, and
  // no choice is clicked.
  const right = answers[0]?.evaluate.statements.map((each) => 'choiceid' in each && each.choiceid);
  return choices
    .filter(({ id }) => right?.includes(`choices.${id}`) === isRight)
    .map(({ lmstext }) => lmstext);
}
