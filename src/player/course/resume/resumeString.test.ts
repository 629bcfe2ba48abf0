// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { VariableRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { dice } from '../../testing/dice.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { playAtRandom, randomSlide, randomVariables } from '../../testing/randomCourse.ts';
import type { SlideSketch } from '../../testing/records.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { windowManager } from '../windows/windowManager.ts';
import { resumer } from './resumer.ts';

/**
 * The spy is set once for the whole file. `warnings` keeps the first argument of each call, which
 * holds the message; later tests search those texts.
 */
const warn = vi.spyOn(console, 'warn');
const warnings = () => warn.mock.calls.map(([words]) => String(words));

// The reset drops the recorded calls as well as the silent implementation, so the latter has to be
// put back each time. Without it, counts such as the one in the cut-off test would include the
// calls of earlier tests.
beforeEach(() => {
  localStorage.clear();
  warn.mockReset().mockImplementation(() => {});
});

/**
 * The `id` is the key in `localStorage`: the tests below put their texts under "course" before
 * they open anything.
 */
const record = { resume: { id: 'course', flashresume: true } as never };
const variable = (name: string, type: VariableRecord['type'], value: VariableRecord['value']) =>
  ({ kind: 'variable', name, type, value }) as VariableRecord;

/**
 * Two named states and a drag setting give the stored text something to restore beyond position: a
 * state that is not the first, and a place on a drop target.
 */
const boat = {
  id: 'boat',
  record: {
    resume: true,
    states: ['red', 'blue'].map((name) => ({ kind: 'state', name, data: {} })),
    dragdrop: { dragenabled: true },
  } as never,
};
const berth = {
  id: 'berth',
  record: { resume: true, variables: [variable('name', 'string', '')] } as never,
};
const map = {
  id: 'map',
  record: { resume: true },
  objects: [{ id: 'cross', record: { resume: true } }],
};
/**
 * This slide keeps its state and `sea` does not, which is why the scene's record in `STORED` holds
 * just one slide. Adding an object, a layer or a variable here changes what the text has to match.
 */
const quay = {
  id: 'quay',
  slide: { resume: true, trackViews: true },
  record: { resume: true },
  variables: [variable('shells', 'number', 0)],
  objects: [boat, berth],
  layers: [map],
};
const sea = { id: 'sea', slide: { trackViews: true } };
/**
 * Later tests spread this sketch and replace single keys, so each of their cases differs from the
 * stored course in one respect.
 */
const harbour = {
  slides: [quay, sea],
  variables: [variable('captain', 'string', 'Ada'), variable('hasKey', 'boolean', false)],
  windows: ['LightboxWnd'],
  record,
};

/**
 * Texts like this one lie in LMSs. If a change to the player makes this test fail, the change is
 * wrong, and not the text.
 */
// biome-ignore format: one thing a line
const STORED = [
  '202', // 128 characters follow.
  '41020', // The slides numbered 1 and 2 have been viewed.
  'x', // Two windows:
  'i10', '01110', 'a0101001110', // the main one with "sea", and before it "quay";
  'd11', '01010', '501010', // the first other one with "quay".
  '4', '11', '1^', // The course: `hasKey` is true, `captain` is as it was.
  '~2e1', '~2a1', // The scene's record, and in it that of "quay":
  '3210', // no layer has played to its end;
  '2Mn', // 1520 ms of the base layer have been played;
  'z', // its objects:
  'i', 't00', '10', '102', '9905V$_$E0', // "boat": on stage, blue, third on "berth", at 320, -7, 40 %;
  'f600', '0', 'a^DNr^7 7^E', // "berth": on stage, with a name;
  'l', 'k288', 'ed', 'g00', '950000_$Zb', '00', // "map" after 520 ms: "cross" off stage, turned by 765°;
  '210', // the first layer is open;
  '0', // no sounds;
  '4', '0', '2s_', // `shells` is -100.
  '0', '0', // Neither questions nor opened links.
].join('');

// The text must be in place before the course opens, as that is when it is read. Getting the same
// text back is not enough by itself: it would also succeed if a value were misread and written
// back by the same mistake. The remaining assertions therefore pin down what the values mean.
it('means the same for ever', () => {
  localStorage.setItem('course', STORED);
  const course = openCourse(harbour);
  expect(Chunk.packData(resumer.collectResumeData())).toBe(STORED);
  expect([course.variable('captain'), course.variable('hasKey')]).toEqual(['Ada', true]);

  // The same slide stands in two places, in the past of the main window and open in the other one.
  // The list of unique slides still names "quay" once.
  const [main, lightbox] = windowManager.getWindows();
  expect(main?.getHistory().map(({ id }) => id)).toEqual(['quay', 'sea']);
  expect(lightbox?.getCurrentSlide()?.id).toBe('quay');
  expect(resumer.getUniqueTotalSlides().map(({ id }) => id)).toEqual(['quay', 'sea']);

  const held = course.object('berth');
  // These values are the ones noted beside the record of "boat" in `STORED`. The third place on
  // the target is `DropIndex` 2, because the index counts from 0.
  const place = { RawXPos: 320, RawYPos: -7, Alpha: 40, ObjectState: 'blue', OnStage: true };
  const dropped = { DropTargetId: 'berth', DropIndex: 2 };
  expect(course.object('boat').getPlayerPropsRaw()).toMatchObject({ ...place, ...dropped });
  // The restored link must lead to the very object of this course, not merely to one with equal
  // values. Comparing first and expecting `true` keeps a failure report down to a boolean.
  expect(course.object('boat').prop('DragConnected') === held).toBe(true);
  expect(held.variables().get('name')?.value()).toBe('“Nr, 7”');
  expect(course.slide().variables().get('shells')?.value()).toBe(-100);
  expect(
    course
      .slide()
      .slideLayers()
      .activeLayers.map(({ id }) => id),
  ).toEqual(['map']);
  // The angle comes back unreduced: 765 is two full turns and 45 degrees, and a reader that
  // normalised it would give 45.
  const turned = { Rotation: 765, OnStage: false };
  expect(course.object('map.cross').getPlayerPropsRaw()).toMatchObject(turned);
});

/** A course with questions: texts like this one lie in LMSs too. */
// biome-ignore format: one thing a line
const WITH_QUESTIONS = [
  '2N1', // 113 characters follow.
  '42030', // "ask" and "exam" have been viewed.
  'e', 'd10', '01210', '501210', // The main window with "exam".
  '~271', '3015', // The scene, whose variable is 5.
  'i', 'h41110', 'b10100', '1a1a10', // "ask": one attempt, correct, 10 points, the first answer.
  'n', 'f210', 'b000110', '42010', '18', '0', '0', '0', '0', '0', // "exam": an answer not yet given.
  'n42000', '0', // A draw: the third slide of its bank, not seen yet, then the first:
  'g', 'f210', 'b10102', '101011', // one attempt, incorrect, no points, the second answer.
  '210', // The quiz has been evaluated.
  '418e1', '40000', // The first timer has run for 5 seconds.
  '40020', // The first and the third link of the menu have been opened.
].join('');

/**
 * Builds the course to which `WITH_QUESTIONS` belongs. `start` sets the record of the first slide,
 * so that a test can open the same course with one more slide that keeps its state. The variable
 * begins at 3, whereas the text says 5, so a value that was not restored shows up when the text is
 * written again.
 */
function openWithQuestions(start: SlideSketch['slide'] = {}) {
  const draw = { id: 'draw', sliderefs: ['x', 'y', 'z'].map((id) => ({ id })) };
  // A draw refers to slides by id, and the bank holds the slides themselves. Both lists come from
  // the same ids, so they cannot drift apart.
  const bank = draw.sliderefs.map(({ id }) => ({ ...questionSlide(id).slide, id }));
  return openQuiz({
    slides: [
      { id: 'start', slide: start },
      questionSlide('ask', 10),
      questionSlide('exam', 10, {}, { resume: true }),
    ],
    scene: { variables: [variable('lives', 'number', 3)], slidedraws: [draw] },
    record: {
      ...record,
      slideBank: { slides: bank as never },
      timers: ['first', 'second'].map((id) => ({ id, duration: 9000 })),
      actionlinks: ['a', 'b', 'c'].map((id) => ({ id, actions: [] })),
    },
  });
}

it('brings back what the learner has answered', () => {
  localStorage.setItem('course', WITH_QUESTIONS);
  const course = openWithQuestions();
  expect(Chunk.packData(resumer.collectResumeData())).toBe(WITH_QUESTIONS);
  // Two of the three slides were drawn, in the order z, x. A new draw could give another selection
  // or order, so this also shows that the stored one is used.
  const drawn = course.presentation.scenes().first()?.slidedraws().first()?.slides();
  expect(drawn?.map(({ id }) => id)).toEqual(['z', 'x']);
  expect(drawn?.last()?.getInteractionStatus()).toBe('incorrect');
  expect(course.question('ask').getPlayerPropsRaw()).toMatchObject({
    Status: 'correct',
    Score: 10,
  });
  // The answer to "exam" is back although it was not handed in, and so the score below is still
  // the 10 points of "ask".
  expect(course.question('exam').responses).toEqual(['choices.wrong']);
  expect(course.quiz().getPlayerPropsRaw()).toMatchObject({ Score: 10, Evaluated: true });

  // Restored points and new ones add up: 10 for "ask" from the text and 10 for "exam" now make 20.
  // The wrong answer on the drawn slide adds nothing.
  course.answer('exam', 'right');
  expect(course.quiz().prop('Score')).toBe(20);
});

// The save between the two openings is what counts. The second course also keeps the state of
// `start`, so its slides with records are no longer those of the old text, and the 10 points have
// to be found through what the save wrote.
it('says from the next time on whose records these are, for a course that keeps others', () => {
  localStorage.setItem('course', WITH_QUESTIONS);
  openWithQuestions();
  resumer.savePresentationData();
  expect(openWithQuestions({ resume: true }).quiz().prop('Score')).toBe(10);
});

it('is refused whole when it was cut off anywhere', () => {
  // Tries each proper beginning of the text. `STORED` has 131 characters, 3 for the length and the
  // 128 it announces, so there are 130 cuts, from 1 to 130 characters.
  for (let length = 1; length < STORED.length; length += 1) {
    localStorage.setItem('course', STORED.slice(0, length));
    openCourse(harbour);
    // The second argument names the cut in a failure report, since all of them run within one
    // test.
    expect(resumer.resumeDfd.state(), `${length} characters`).toBe('rejected');
  }
  // One warning for each opening: a text that is refused must not go on to be read in part, which
  // could add warnings of its own.
  expect(warn).toHaveBeenCalledTimes(STORED.length - 1);
  expect(warnings()[0]).toContain('the data is the incorrect length, resume not attempted');
});

describe('from another version of the course', () => {
  const crate = { id: 'crate', record: { resume: true } };
  // Each row gives the change, the slide that is open afterwards, `shells` and the state of "boat"
  // on "quay", and a part of the warnings. While the lightbox exists it lies in front with "quay";
  // without it the main window shows its own last slide, "sea". A new object or a lost layer costs
  // "quay" its state, so `shells` is 0 instead of -100.
  it.each([
    ['the slide is gone', { slides: [quay] }, 'quay', -100, 'blue', ''],
    [
      'a slide that is kept is new',
      { slides: [quay, sea, { ...sea, id: 'bay', slide: { resume: true } }] },
      'quay',
      -100,
      'blue',
      '`scene` has other slides',
    ],
    ['the window is gone', { windows: [] }, 'sea', -100, 'blue', ''],
    [
      'an object is new',
      { slides: [{ ...quay, objects: [crate, boat, berth] }, sea] },
      'quay',
      0,
      '_default',
      '`_player.scene.quay` starts afresh',
    ],
    [
      'the layer is gone',
      { slides: [{ ...quay, layers: [] }, sea] },
      'quay',
      0,
      '_default',
      '`_player.scene.quay` starts afresh',
    ],
    ['the course has no variables', { variables: [] }, 'quay', -100, 'blue', ''],
    ['it is another course', { slides: [sea, { id: 'island' }] }, 'sea', undefined, undefined, ''],
  ])('keeps what still makes sense when %s', (_, changes, slideId, shells, state, warning) => {
    localStorage.setItem('course', STORED);
    const course = openCourse({ ...harbour, ...changes });
    expect(course.slide().id).toBe(slideId);
    // In some rows another slide is in front, so "quay" is asked for before its state is checked.
    // The last row has no such slide, hence the optional calls and the expected `undefined`.
    course.goTo('quay');
    expect(course.slide().variables().get('shells')?.value()).toBe(shells);
    expect(course.object('boat')?.prop('ObjectState')).toBe(state);
    expect(warnings().join()).toContain(warning);
  });

  const timer = (id: string) => ({ id, duration: 9000 });
  // The course as it is in both openings unless a row says otherwise. Rows replace whole keys, so
  // a row that adds a quiz or timer has to repeat the ones that are here.
  const exam = {
    quizzes: [{}, { id: 'practice', sliderefs: [] }],
    timers: [timer('limit'), timer('break')],
    moreScenes: [] as object[],
    variables: [] as VariableRecord[],
    sceneVariables: [] as VariableRecord[],
    draws: ['draw'],
    /** The slides that ask nothing keep their state. */
    isKept: false,
    controls: {},
  };
  const island = { id: 'island', slides: [{ id: 'bay' }] };
  const note = variable('note', 'string', '');
  // Turns the options into a course with two slides in the scene and two in the bank. The first
  // quiz asks "ask" directly and "more" through the draw, so its score depends on records at two
  // depths of the scene.
  const openExam = ({ quizzes, timers, variables, controls, ...rest }: typeof exam) => {
    const plain = (id: string) => ({ id, slide: { resume: rest.isKept } });
    const slides = [plain('pier'), questionSlide('ask'), plain('tip'), questionSlide('more')];
    const stubs = slides.map(({ id, slide }) => ({ ...slide, id, html5url: id }));
    // `splice` also shortens `stubs`: "pier" and "ask" stay there for the scene, while "tip" and
    // "more" move to the bank.
    const bank = stubs.splice(2);
    const sliderefs = bank.map(({ id }) => ({ id }));
    const scene = {
      ...{ id: 'scene', slides: stubs, variables: rest.sceneVariables },
      slidedraws: rest.draws.map((id) => ({ id, sliderefs })),
    };
    // The first quiz receives its slides here, and the others are passed on as the row gives them.
    const [first, ...others] = quizzes;
    const asked = [{ id: 'scene.ask' }, { id: 'scene.draw', type: 'slidedraw' }];
    return openQuiz({
      slides,
      quizzes: [{ ...first, sliderefs: asked as never }, ...others],
      variables,
      frame: { controlOptions: { controls } } as never,
      record: {
        ...{ ...record, timers, slideBank: { slides: bank } },
        scenes: [scene, ...rest.moreScenes],
      } as never,
    });
  };
  // `changes` describes the course that reads the text, `before` the one that writes it. Both are
  // laid over `exam` separately, so a row with only `before` tests something that has since been
  // removed.
  it.each<[what: string, changes: Partial<typeof exam>, before?: Partial<typeof exam>]>([
    ['a quiz more', { quizzes: [...exam.quizzes, { id: 'last', sliderefs: [] }] }],
    ['a quiz less', { quizzes: [{}] }],
    ['a timer more', { timers: [...exam.timers, timer('last')] }],
    ['a timer less', { timers: [timer('limit')] }],
    ['its first variable', { variables: [variable('crew', 'number', 3)] }],
    ['a scene more', { moreScenes: [island] }],
    // What the learner has written looks like a list of records.
    [
      'a scene more, and a number in a text',
      { variables: [note], moreScenes: [island] },
      { variables: [note] },
    ],
    ['no variable any more', {}, { variables: [note] }],
    ['slides that keep their state now', { isKept: true }],
    ['slides that no longer keep it', {}, { isKept: true }],
    ['a seek bar that is free after the first visit', { controls: { readonlyOnce: true } }],
    ['the first variable of a scene', { sceneVariables: [note] }],
    ['a draw more', { draws: ['draw', 'another'] }],
  ])('keeps the points, the result and the time when it has %s', (_, changes, before) => {
    const course = openExam({ ...exam, ...before });
    // Has an effect just in the rows whose first course has variables. The value is the text that
    // the comment in the table speaks of.
    for (const each of course.presentation.variables()) each.changeValue('100');
    course.do('resetquiz');
    course.answer('ask', 'right');
    course.goTo('draw.more');
    course.answer('more', 'right');
    course.do('setquizcomplete');
    course.quiz().onResultTaken();
    // A fixed time spares the test from waiting. "18e1" has the form by which `readResumeString`
    // knows timers at the end: 0 or 1, then at least three more characters. The quiz's "013" is
    // too short for that, so the search for timers stops there.
    course.presentation.timers().first()?.setResumeData('18e1');
    dispatchEvent(new Event('pagehide'));

    const { quiz, presentation } = openExam({ ...exam, ...changes });
    // One point for "ask" and one for the drawn "more" make 2. If the records were assigned one
    // place off, the points, the result or the time below would be lost.
    expect([quiz().prop('Score'), quiz().getResumeData()]).toEqual([2, '013']);
    expect(quiz().getAttempts()).toBe(1);
    expect(presentation.timers().first()?.getResumeData()).toBe('18e1');
  });
});

// A text without variables leaves three records for two scenes and a quiz, a surplus of 0,
// although the course now has a variable. `hadVariables` must then judge by the first record.
// Taking that of the first scene for the variables would leave the scenes one short.
it('keeps the points of a course that has its first variable, and begins with a draw', () => {
  // By a build that did not say whose records they are. Only the second scene holds any.
  const stored = '1P230ji1001011a0101001011542000hgf210b101001111102000';
  localStorage.setItem('course', stored);
  // Both slides become stubs, but they go to different places: "x" to the bank for the draw of the
  // first scene, "ask" into the second scene, where the quiz looks for it.
  const [drawn, ask] = ['x', 'ask'].map((id) => ({ ...questionSlide(id).slide, id, html5url: id }));
  const draw = { id: 'draw', sliderefs: [{ id: 'x' }] };
  const course = openQuiz({
    slides: [questionSlide('x'), questionSlide('ask')],
    quizzes: [{ sliderefs: [{ id: 'exam.ask' }] }],
    variables: [variable('note', 'string', '')],
    record: {
      ...{ ...record, slideBank: { slides: [drawn] } },
      scenes: [
        { id: 'scene', slides: [], slidedraws: [draw] },
        { id: 'exam', slides: [ask] },
      ],
    } as never,
  });
  expect(course.quiz().prop('Score')).toBe(1);
});

// Passing means opening and walking through the course; what is restored does not matter here, and
// neither do warnings.
it('starts the course whatever the text says', () => {
  // Repeated characters come up more often: of the 40 here, six are "0", six are "1" and four are
  // "2". So more of the text resembles short lengths and flags, and reading gets further than with
  // evenly spread characters.
  const letters = '0000001111112222~~3456789abcdefghijk_$^é';
  for (let seed = 1; seed <= 100; seed += 1) {
    const chance = dice(seed);
    const text = Array.from({ length: 300 }, () => chance.among([...letters])).join('');
    // `packData` puts the right length in front. Without it the text would be refused at once, as
    // in the cut-off test, and the readers behind that check would see nothing of it.
    localStorage.setItem('course', Chunk.packData(text));
    const slides = ['a', 'b'].map((id) => randomSlide(chance, id));
    const course = openCourse({ slides, variables: randomVariables, record });
    // The return to "a" matters: by then the slide has been left once, and what was read for it
    // has met what was collected from it.
    for (const id of ['a', 'b', 'a']) {
      course.goTo(id);
      expect(course.slide().id).toBe(id);
    }
  }
});

const SEEDS = Array.from({ length: 20 }, (_, index) => index + 1);

// The same sketch is opened twice, and the second course must produce what the first one did,
// first as a whole and then slide by slide.
it.each(SEEDS)('writes what it has read, word for word, with seed %i', (seed) => {
  const chance = dice(seed);
  const slides = ['a', 'b', 'c', 'd'].map((id) => randomSlide(chance, id));
  const sketch = { slides, variables: randomVariables, record };
  const course = openCourse(sketch);
  // The slides are played before they are left, and "b" and "c" are entered twice, so some records
  // come from a slide that had itself been restored. The walk ends on "c", which is open when the
  // text is collected.
  for (const id of ['b', 'c', 'd', 'b', 'a', 'c']) {
    playAtRandom(chance, course);
    course.goTo(id);
  }
  const written = resumer.collectResumeData();
  // Taken now, in the flat order of the course, so that the loop below can compare by place.
  const records = course.presentation.getFlatSlides().map((slide) => slide.getResumeData());

  // No slide has been visited again at this point. Equal texts therefore do not yet show that the
  // records of the other slides were understood, which is what the loop checks.
  const again = openCourse(sketch);
  expect(resumer.collectResumeData()).toBe(written);
  const present = again.slide();
  again.presentation.getFlatSlides().forEach((slide, place) => {
    // The open slide has already taken up its state on opening, and the comparison of the whole
    // text covers it.
    if (slide === present) return;
    // Before the next display frame: from then on its timelines play.
    pubSub.trigger(events.request.NEXT_SLIDE, slide.absoluteId as string);
    slide.prepareResumeData({ retainState: true });
    again.frames.next();
    expect(slide.getResumeData(), slide.id).toBe(records[place]);
  });
  // Equal records could also come from slides that had started afresh in both courses; a warning
  // would give that away.
  expect(warn).not.toHaveBeenCalled();
});
