// @vitest-environment happy-dom
import { beforeEach, describe, expect, it } from 'vitest';
import type { QuizRecord, SlideDrawEntry } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { startOver } from '../../testing/records.ts';
import { windowManager } from '../windows/windowManager.ts';
import { chooseSlides } from './chooseSlides.ts';

// Calls `chooseSlides` directly, with banks written as short texts, so that each rule of the
// choice shows in one row.
describe('a draw', () => {
  /** "a-b" belong together, "!c" is always drawn, "-" at an end locks to it. */
  const bank = (text: string): SlideDrawEntry[] =>
    text.split(' ').flatMap((chain) =>
      chain.split(/(?<=.)-(?=.)/).map((name, place, all) => ({
        id: name.replace(/\W/g, ''),
        linkprev: place > 0 || name.startsWith('-'),
        linknext: place < all.length - 1 || name.endsWith('-'),
        shuffleinclude: name.includes('!'),
      })),
    );
  // `used` is a string of one-letter ids, which `Set` splits into characters. A count of 0 stands
  // for a draw that does not shuffle.
  const draw = (text: string, shufflecount: number, used = '') => {
    const entries = { sliderefs: bank(text), shuffle: shufflecount > 0, shufflecount };
    return chooseSlides(entries, new Set(used))
      .map(({ id }) => id)
      .join('');
  };

  // In the first row a and h are locked and take two of the four places, which leaves two for b to
  // g. A chain is never cut, so `a-b c-d` gives two slides for a count of 1. With a count of 0, c
  // still comes first because it is always included, and the others keep the order of the bank. In
  // the last row the only chain is locked at both ends and is taken once, as the top.
  it.each([
    ['-a b c d e f g h-', 4, '', /^a([b-g])(?!\1)[b-g]h$/],
    ['a b c d', 2, 'ac', /^(bd|db)$/],
    ['a b c d', 3, 'acd', /^(?=.*b)[abcd]{3}$/],
    ['a-b c-d', 1, '', /^(ab|cd)$/],
    ['-a-b c d-e-', 5, '', /^abcde$/],
    ['a !b-c d', 2, '', /^bc$/],
    ['a b c', 9, '', /^(?=.*a)(?=.*b)[abc]{3}$/],
    ['a b !c d', 0, 'a', /^cabd$/],
    ['-a-', 4, '', /^a$/],
  ])('from %s, of %i, with "%s" known, is like %s', (text, count, used, expected) => {
    // The choice is random, so one matching result could be luck.
    for (let times = 0; times < 20; times += 1) expect(draw(text, count, used)).toMatch(expected);
  });
});

describe('the drawn slides', () => {
  const names = ['a', 'b', 'c', 'd'];
  const bank = names.map((id) => ({ ...questionSlide(id).slide, id, html5url: id }));
  // Opens the course anew with a bank of four questions. A second call within a test stands for a
  // learner who comes back.
  const open = (shufflecount = 2, quiz: Partial<QuizRecord> = {}) =>
    openQuiz({
      slides: [{ id: 'start' }, { id: 'end' }, ...names.map((id) => questionSlide(id))],
      scene: {
        slides: ['start', 'end'].map((id) => ({ id, html5url: id })),
        slidedraws: [
          {
            id: 'draw',
            shuffle: true,
            shufflecount,
            sliderefs: names.map((id) => ({ id })),
            exitaction: {
              kind: 'gotoplay',
              objRef: { type: 'string', value: '_player.scene.end' },
            },
          },
        ],
      },
      quizzes: [{ sliderefs: [{ id: 'scene.draw', type: 'slidedraw' }], passPercent: 50, ...quiz }],
      record: {
        slideBank: { slides: bank as never },
        resume: { id: 'course', flashresume: true } as never,
      },
    });
  // Looks the slides up afresh on each call, since a new draw replaces the whole collection.
  const drawn = ({ presentation }: ReturnType<typeof open>) =>
    presentation.scenes().first()?.slidedraws().first()?.slides().toArray() ?? [];

  // What one test has stored would otherwise be resumed by the next, with its draw and its score.
  beforeEach(() => localStorage.clear());

  it.each(['start over', 'try again'])('are new to learners who %s on one of them', (wish) => {
    // Drawing the whole bank makes sure that a is among the drawn slides before and after the new
    // draw.
    const course = open(names.length);
    course.goTo('draw.a');
    if (wish === 'start over') course.run(startOver('draw.a'));
    else {
      course.do('resetquiz');
      course.goTo('draw.a');
    }
    course.frames.next();
    // The slide on show must be one of the new models, not a discarded one with the same id.
    expect(drawn(course)).toContain(course.slide());
    course.answer('a', 'right');
    expect(course.quiz().prop('Score')).toBe(1);
  });

  it('are those of the learner until they try again, and then others', () => {
    const course = open();
    const [first, second] = drawn(course);
    course.goTo('draw');
    expect(course.slide()).toBe(first);
    course.answer(first?.id as string, 'right');
    pubSub.trigger(events.request.NEXT_DRAW_SLIDE);
    course.frames.next();
    expect(course.slide()).toBe(second);
    // The second slide is the last one drawn, so this request leads to the exit action, which goes
    // to `end`.
    pubSub.trigger(events.request.NEXT_DRAW_SLIDE);
    course.frames.next();
    expect(course.slide().id).toBe('end');
    // One right answer out of two drawn questions; the second was left unanswered.
    expect(course.quiz().prop('PercentScore')).toBe(50);

    const again = open();
    const ids = drawn(again).map(({ id }) => id);
    expect(ids).toEqual([first?.id, second?.id]);
    expect(again.quiz().prop('PercentScore')).toBe(50);

    again.do('resetquiz');
    // After a draw of two, the bank of four still holds two that the learner has not had, and
    // those are preferred.
    expect(drawn(again).map(({ id }) => id)).not.toEqual(expect.arrayContaining(ids));
    // Two and not four: the questions of the former draw no longer belong to the quiz.
    expect(again.quiz().flatInteractions).toHaveLength(2);
    const wayBack = () =>
      windowManager
        .getCurrentWindow()
        ?.getHistory()
        .map(({ id }) => id);
    // The drawn slides that were visited have gone from the history along with their models.
    expect(wayBack()).toEqual(['start', 'end']);

    // Now from a drawn slide, which stays until it is left.
    again.goTo('draw');
    again.do('resetquiz');
    expect(wayBack()).toHaveLength(3);
    again.goTo('start');
    // The drawn slide was the third entry while it was on show. Once left, it leaves no trace
    // between `end` and `start`.
    expect(wayBack()).toEqual(['start', 'end', 'start']);
  });

  it('stay, with what was right, when the learner tries again what was wrong', () => {
    // With this kind of reset a new draw would throw away the question that was answered rightly,
    // so the same two slides have to remain.
    const course = open(2, { resettype: 'incorrectonly' });
    const ids = () => drawn(course).map(({ id }) => id as string);
    const [first = '', second] = ids();
    course.goTo('draw');
    course.answer(first, 'right');
    course.do('resetquiz');
    expect(ids()).toEqual([first, second]);
    expect(course.quiz().prop('Score')).toBe(1);
  });

  it('keep at their end what was chosen and not handed in', () => {
    const course = open();
    course.goTo('draw');
    for (const { id } of drawn(course)) {
      // Only chooses and does not submit, so nothing has been scored when the learner reaches
      // `end`.
      course.choose(id as string, 'right');
      pubSub.trigger(events.request.NEXT_DRAW_SLIDE);
      course.frames.next();
    }
    expect(course.slide().id).toBe('end');
    // Evaluates both questions although their slides have been left, hence 100 percent.
    course.do('eval_all_unanswered');
    expect(course.quiz().prop('PercentScore')).toBe(100);
  });
});
