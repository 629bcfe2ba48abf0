// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { dice } from '../../testing/dice.ts';
import { type Answer, openQuiz, questionRecord } from '../../testing/quizCourse.ts';
import { type SlideSketch, startOver } from '../../testing/records.ts';
import type { Variable } from '../variables/Variable.ts';

beforeEach(() => {
  // What one seed has stored must not reach the next.
  localStorage.clear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/** A question, as somebody with paper and pencil keeps it. */
interface Entry {
  slide: string;
  id: string;
  /** The slide shows the choice again when the learner comes back. */
  isKept: boolean;
  /** What is chosen on the slide. */
  choice: Answer;
  /** Chosen when the learner left, and not handed in. */
  left: Answer;
  /** Handed in. */
  result: Answer;
  /** Handed in since the learner came: what they choose afterwards, they would have to submit. */
  isDone: boolean;
}

const blank = { choice: '', left: '', result: '', isDone: false } as const;
const entry = (slide: string, id: string, isKept = false): Entry => ({
  ...{ slide, id, isKept },
  ...blank,
});

const handIn: ActionRecord = {
  kind: 'eval_all_unanswered',
  quizRef: { type: 'string', value: '_player.quiz' },
};
/** They hand in the quiz as they come in, at one moment or another. */
const results: SlideSketch[] = [
  { id: 'before it shows', on: { onbeforeslidein: [handIn] } },
  { id: 'as it comes', on: { ontransitionin: [handIn] } },
  { id: 'at its first cue', cues: [{ time: 0, actions: [handIn] }] },
];
const isResult = (slide: string) => results.some(({ id }) => id === slide);

function openCourse(entries: readonly Entry[], resettype: 'all' | 'incorrectonly') {
  const ids = [...new Set(entries.map(({ slide }) => slide))];
  const questionSlides = ids.map((id): SlideSketch => {
    const own = entries.filter(({ slide }) => slide === id);
    const interactions = own.map((question) => questionRecord(question.id, `${question.id}Choice`));
    // A slide resumes only if all its questions are kept ones, so entries of one slide should
    // agree in this.
    const resume = own.every(({ isKept }) => isKept);
    return {
      id,
      slide: { trackViews: true, resume, interactions },
      variables: own.map((question) => ({
        ...{ kind: 'variable', type: 'string', value: '' },
        name: `${question.id}Choice`,
      })),
    };
  });
  // The slides that hand in the quiz have no questions and are not among its references.
  const course = openQuiz({
    slides: [{ id: 'start' }, ...questionSlides, ...results],
    quizzes: [{ resettype, sliderefs: ids.map((id) => ({ id: `scene.${id}` })) }],
    windows: ['LightboxWnd'],
    record: { resume: { id: 'course', flashresume: true } as never },
  });
  course.frames.next();
  return course;
}

/**
 * Learners look back, look into a lightbox, hand in early, try again, start slides anew, and close the
 * tab anywhere.
 */
it.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10])('has the score of a plain count, with seed %i', (seed) => {
  const roll = dice(seed);
  const resettype = roll.among(['all', 'incorrectonly'] as const);
  const entries = [entry('a', 'one'), entry('a', 'two'), entry('kept', 'one', true)];
  const places = ['start', 'a', 'kept'];
  let course = openCourse(entries, resettype);
  let isHandedIn = false;
  /** The slides in the windows, the one on top first. */
  const open = ['start'];
  const story: string[] = [];

  const on = (slide?: string) => entries.filter((each) => each.slide === slide);
  // Notes what is chosen but not submitted. On a slide that isn't kept, a blank choice leaves an
  // earlier one standing: with 'right' left before and nothing chosen now, 'right' stays. On a
  // kept slide a blank replaces it, but once there is a result, nothing is noted any more.
  function collect(each: Entry): void {
    if (each.isDone) return;
    if (!each.isKept) each.left = each.choice || each.left;
    else if (!each.result) each.left = each.choice;
  }
  function leave(slide?: string): void {
    for (const each of on(slide)) {
      // Must come before isDone is cleared, or choices made after submitting would be noted too.
      collect(each);
      each.isDone = false;
      if (!each.isKept) each.choice = '';
    }
  }
  function arrive(slide: string): void {
    if (isResult(slide)) countAll();
  }
  // Choices on the open slides are collected first, so that they count, also those beneath a
  // lightbox. A result with nothing newer left stands; 'wrong' with 'right' left becomes 'right';
  // a question with neither becomes 'wrong'. A second hand-in changes no result, as the loop then
  // has no entries.
  function countAll(): void {
    for (const slide of open) on(slide).forEach(collect);
    for (const each of isHandedIn ? [] : entries) {
      if (each.result && !each.left) continue;
      each.result = each.left || 'wrong';
      each.left = '';
      each.isDone = open.includes(each.slide);
    }
    isHandedIn = true;
  }

  const steps = {
    go(slide = roll.among(places)) {
      // A slide that lies open beneath the lightbox is not opened on top as well.
      if (open.slice(1).includes(slide)) return;
      story.push(`go to ${slide}`);
      leave(open[0]);
      // The new slide has to be in place before arriving, because a hand-in there reads which
      // slides are open.
      open[0] = slide;
      arrive(slide);
      course.goTo(slide);
    },
    look() {
      const slide = roll.among(places);
      // One lightbox at a time, and not with the slide that is already showing.
      if (open.length > 1 || open.includes(slide)) return;
      story.push(`look at ${slide} in a lightbox`);
      open.unshift(slide);
      arrive(slide);
      course.goTo(slide, 'LightboxWnd');
    },
    close() {
      if (open.length === 1) return;
      story.push('close the lightbox');
      leave(open.shift());
      pubSub.trigger(events.window.CLOSING);
    },
    choose() {
      const each = roll.among(on(open[0]));
      // Slides such as 'start' have no questions to choose from.
      if (!each) return;
      each.choice = roll.among(['right', 'right', 'wrong', '']);
      story.push(`choose "${each.choice}" for ${each.id}`);
      // An empty choice stays an empty text, while 'right' becomes 'choices.right'.
      const value = each.choice && `choices.${each.choice}`;
      course.slide().resolvePath<Variable>(`#${each.id}Choice`)?.changeValue(value);
    },
    submit() {
      const each = roll.among(on(open[0]));
      if (!each?.choice) return;
      story.push(`submit ${each.id}`);
      // Nothing is left over, so a later hand-in keeps this result.
      Object.assign(each, { result: each.choice, left: '', isDone: true });
      course.run({ kind: 'eval_interaction', interactionId: each.id });
    },
    finish() {
      steps.go(roll.among(results).id);
    },
    tryAgain() {
      story.push(`try again, ${resettype}`);
      for (const each of entries) {
        if (resettype === 'incorrectonly' && each.result === 'right') continue;
        // The choice is wiped only on slides that aren't open, and with 'incorrectonly' only if
        // the question had a result. Otherwise it stays visible, though what was left and handed
        // in is forgotten.
        const isBlank = !open.includes(each.slide) && (each.result || resettype === 'all');
        Object.assign(each, blank, isBlank ? {} : { choice: each.choice });
      }
      isHandedIn = false;
      course.do('resetquiz');
    },
    resetSlide() {
      story.push('reset this slide');
      // Results and what was left earlier survive; only the slide's own state goes.
      for (const each of on(open[0])) Object.assign(each, { choice: '', isDone: false });
      arrive(open[0] as string);
      course.run({ kind: 'resetslide' });
    },
    beginAnew(slide = 'start') {
      story.push(`start over at ${slide}`);
      // Has to precede arriving: on a slide that hands in at once, blank entries all become
      // 'wrong' and the score is 0.
      for (const each of entries) Object.assign(each, blank);
      isHandedIn = false;
      open.splice(0, open.length, slide);
      arrive(slide);
      course.run(startOver(slide));
      course.frames.next();
    },
    beginAnewHere() {
      steps.beginAnew(open[0]);
    },
    relaunch() {
      story.push('close the tab and come back');
      // The entries are not blanked and the same slides stay open, so the reopened course has to
      // bring back results and windows by itself.
      open.forEach(leave);
      open.forEach(arrive);
      dispatchEvent(new Event('pagehide'));
      course = openCourse(entries, resettype);
    },
  };
  const { go, look, close, choose, submit, finish, tryAgain, beginAnew, relaunch } = steps;
  const inPlace = [steps.resetSlide, steps.beginAnewHere];
  const moves = [go, look, look, close, choose, choose, choose, submit];
  // Repeating a step makes it likelier: 'choose' fills 6 of these 23 places, 'relaunch' one.
  const onTheWay = [...moves, ...moves, finish, finish, tryAgain, beginAnew, relaunch, ...inPlace];
  // Once the quiz is handed in, choosing, submitting and relaunching are left out until a new try
  // or a fresh start.
  const afterwards = [go, tryAgain, tryAgain, beginAnew, ...inPlace];
  for (let count = 0; count < 100; count += 1) {
    // Called without arguments, so 'go' rolls its slide and 'beginAnew' takes 'start'.
    roll.among<() => void>(isHandedIn ? afterwards : onTheWay)();
    const score = entries.filter(({ result }) => result === 'right').length;
    // Compared after each step, with the seed and the story so far in the message, so a failure
    // shows the steps that led to it.
    expect(course.quiz().prop('Score'), `seed ${seed}: ${story.join(', ')}`).toBe(score);
  }
});
