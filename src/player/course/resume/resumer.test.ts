// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Deferred } from '../../base/vow.ts';
import { assetManager } from '../../media/assetManager.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { goTo, hideLayer, type SlideSketch, showLayer, startOver } from '../../testing/records.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { windowManager } from '../windows/windowManager.ts';
import { courseStateHelper } from './courseStateHelper.ts';
import { resumer } from './resumer.ts';

// The courses here share the id "course", so what one test stores would otherwise be resumed by
// the next.
beforeEach(() => localStorage.clear());

/**
 * Actions name their targets by the full path from the player, while `course.object` in these
 * tests takes one relative to the open slide, such as "log.entry".
 */
const inCourse = (path: string) => `_player.scene.${path}`;

/**
 * `resume` applies to the slide, the boat, both layers and the entry together. The cue at 0 opens
 * "greeting" on a fresh start, so the open layers tell how the slide began: "greeting" alone means
 * afresh, "log" alone means that the state left by `leave` was restored.
 */
const bay = (resume: boolean): SlideSketch => ({
  id: 'bay',
  slide: { resume },
  record: { resume },
  cues: [{ time: 0, actions: [showLayer(inCourse('bay.greeting'))] }],
  objects: [
    { id: 'boat', record: { resume } },
    { id: 'close', on: { onrelease: [hideLayer(inCourse('bay.greeting'))] } },
    { id: 'open', on: { onrelease: [showLayer(inCourse('bay.log'))] } },
    { id: 'reset', on: { onrelease: [{ kind: 'resetslide' }] } },
  ],
  layers: [
    { id: 'greeting', record: { resume } },
    { id: 'log', record: { resume }, objects: [{ id: 'entry', record: { resume } }] },
  ],
});
/**
 * "sea" serves as the place to go to, and its button starts over with "bay".
 */
const courseWith = (slide: SlideSketch) => ({
  slides: [slide, { id: 'sea', objects: [{ id: 'over', on: { onrelease: [startOver('bay')] } }] }],
  record: { resume: { id: 'course', flashresume: true } as never },
});

const openLayers = (course: OpenCourse) =>
  course
    .slide()
    .slideLayers()
    .activeLayers.map(({ id }) => id);

/**
 * Changes everything the tests look at before going away: "greeting" closed, "log" open, the boat
 * at 300 instead of 0. The slide change at the end comes last, because the state is collected as
 * the learner leaves.
 */
function leave(course: OpenCourse): void {
  course.press('close').release();
  course.press('open').release();
  course.object('boat').prop('RawXPos', 300);
  course.goTo('sea');
}

it('brings a slide back as it was left, or fresh, as its author wants it', () => {
  for (const resume of [true, false]) {
    // `beforeEach` runs once for the test and not for each pass, so the text of the first pass has
    // to be removed here.
    localStorage.clear();
    const course = openCourse(courseWith(bay(resume)));
    leave(course);
    course.goTo('bay');
    expect(course.object('boat').prop('RawXPos')).toBe(resume ? 300 : 0);
    expect(openLayers(course)).toEqual([resume ? 'log' : 'greeting']);
  }
});

// The first course is there just to leave its state behind. The second one has "log" open through
// restoring and not through an action, and must still be able to close it like any other layer.
it('can close and open again what was open when the learner came back', () => {
  leave(openCourse(courseWith(bay(true))));
  const course = openCourse(courseWith(bay(true)));
  course.goTo('bay');
  const hidden = vi.fn();
  // The listener is added after the slide has come back, so the single call is the closing of
  // "log" by the reset. The cue at 0 then opens "greeting" again.
  course.slide().slideLayers().on('hidden', hidden);
  course.press('reset').release();
  expect(hidden).toHaveBeenCalledOnce();
  expect(openLayers(course)).toEqual(['greeting']);
});

// A reset discards the stored state of the slide, but must not stop later changes from being
// collected.
it('remembers what the learner does after a reset', () => {
  const course = openCourse(courseWith(bay(true)));
  course.press('reset').release();
  course.object('boat').prop('RawXPos', 300);
  for (const id of ['sea', 'bay']) course.goTo(id);
  expect(course.object('boat').prop('RawXPos')).toBe(300);
});

it('resets what lies on a closed layer, too', () => {
  const course = openCourse(courseWith(bay(true)));
  // A function and not a constant, so that the object is looked up anew after each return to the
  // slide.
  const entry = () => course.object('log.entry');
  const comeBack = () => {
    for (const id of ['sea', 'bay']) course.goTo(id);
  };
  course.press('open').release();
  // The layer is closed before the slide is left, so its entry has to be kept although it is not
  // showing. The first return proves that, which gives the second one its meaning: 300 is really
  // there to be reset.
  entry().prop('RawXPos', 300).getLayer().hide();
  comeBack();
  expect(entry().prop('RawXPos')).toBe(300);
  // "log" is closed at this moment. The trip away and back then shows that its old record does not
  // come in again from what was collected before.
  course.press('reset').release();
  comeBack();
  expect(entry().prop('RawXPos')).toBe(0);
});

it('forgets everything when the learner starts over', () => {
  const course = openCourse(courseWith(bay(true)));
  leave(course);
  course.press('over').release();
  expect(course.object('boat').prop('RawXPos')).toBe(0);
  // Leaving and returning collects the new state. The course opened next reads what is stored, so
  // this checks that the old position is gone from there as well as from memory.
  course.goTo('sea');
  course.goTo('bay');
  expect(
    openCourse(courseWith(bay(true)))
      .object('boat')
      .prop('RawXPos'),
  ).toBe(0);
});

// Whether the first slide was in the main window or in the lightbox makes a difference to what has
// to be left, so both are tried.
it.each(['bay', 'sea'])(
  'begins with "%s" in the main window when the learner starts over in a lightbox',
  (first) => {
    const button = { id: 'anew', on: { onrelease: [startOver(first)] } };
    const slides = [bay(true), { id: 'sea', objects: [button] }];
    const course = openCourse({ ...courseWith(bay(true)), slides, windows: ['LightboxWnd'] });
    const moveBoat = () => course.object('boat').prop('RawXPos', 300);
    const comeBack = () => {
      for (const id of ['sea', 'bay']) course.goTo(id);
      return course.object('boat').prop('RawXPos');
    };
    moveBoat();
    course.goTo('sea', 'LightboxWnd');
    course.press('anew').release();
    // Read before `comeBack`, which changes the slide in the main window. The list has a single
    // entry, so the lightbox is closed as well.
    const shown = windowManager.getWindows().map((window) => window.getCurrentSlide()?.id);
    expect([shown, comeBack()]).toEqual([[first], 0]);
    // Starting over happens once: a change made afterwards is kept again, and the boat returns at
    // 300.
    moveBoat();
    expect(comeBack()).toBe(300);
  },
);

it('forgets other scenes, too', () => {
  const { slides, record } = courseWith(bay(true));
  const stub = (id: string) => ({ id, html5url: id, resume: true });
  // Each slide lies in a scene of its own, so the boat's record belongs to a scene that is not
  // open when the data is cleared.
  const scenes = [
    { id: 'scene', slides: [stub('sea')] },
    { id: 'island', slides: [stub('bay')] },
  ];
  const bayPath = '_player.island.bay';
  const open = () =>
    openCourse({ slides, record: { ...record, entryPoint: bayPath, scenes } as never });
  const boat = (course: OpenCourse) => course.slide().getBaseLayer().objects().get('boat');
  const course = open();
  boat(course)?.prop('RawXPos', 300);
  course.goTo('sea');
  // Clearing happens while "sea" is open. The change and the `pagehide` after it make the course
  // store again, and that new text must not bring the record of the other scene back with it.
  resumer.clearResumeData();
  course.object('over').prop('RawXPos', 300);
  dispatchEvent(new Event('pagehide'));
  const again = open();
  // "bay" is in another scene, so it is asked for by its full path; the change is complete after
  // the next frame.
  pubSub.trigger(events.request.NEXT_SLIDE, bayPath);
  again.frames.next();
  expect(boat(again)?.prop('RawXPos')).toBe(0);
});

// The two rows make the jump fail at different points: one cancels it before the slide is left,
// the other lets the target fail to load.
it.each<[string, ActionRecord[], string[]]>([
  ['the author holds the learner back', [{ kind: 'cancel_event' }], []],
  ['the first slide does not load', [], ['bay']],
])(
  'stays on the slide, fresh, when the learner starts over and %s',
  (_, onbeforeslidejump, missing) => {
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { slides, record } = courseWith(bay(true));
    const sea = { ...slides[1], id: 'sea', on: { onbeforeslidejump } };
    const course = openCourse({ slides: [{ id: 'start' }, bay(true), sea], missing, record });
    course.goTo('sea');
    course.object('over').prop('RawXPos', 300);
    course.press('over').release();
    // Although nobody left the slide, its own state is discarded: the button is back at 0 from
    // 300. The visit must still be in front afterwards, or the slide would be shown without being
    // the active one.
    expect([course.slide().id, course.object('over').prop('RawXPos')]).toEqual(['sea', 0]);
    expect(course.slide().visit?.isInFront).toBe(true);
  },
);

it.each(['bay', 'sea'])(
  'leaves no trace of the slide on which the learner starts over with "%s"',
  (first) => {
    const { objects = [], ...slide } = bay(true);
    const button = { id: 'anew', on: { onrelease: [startOver(first)] } };
    const course = openCourse(courseWith({ ...slide, objects: [...objects, button] }));
    // Going away and back gives both slides a view and an entry in the history, so there is
    // something to forget besides the changes on "bay" itself.
    for (const id of ['sea', 'bay']) course.goTo(id);
    course.press('open').release();
    course.object('boat').prop('RawXPos', 300);
    course.press('anew').release();
    // The slide on which the learner starts over must not be recorded once more as it is left.
    // With "sea" as the target, "bay" would otherwise reappear among the slides viewed or in the
    // history.
    const seen = course.presentation.getFlatSlides().filter((each) => each.prop('Viewed'));
    expect(seen.map(({ id }) => id)).toEqual([first]);
    const history = windowManager.getMainWindow()?.getHistory();
    expect(history?.map(({ id }) => id)).toEqual([first]);
    course.goTo('bay');
    expect([course.object('boat').prop('RawXPos'), ...openLayers(course)]).toEqual([0, 'greeting']);
  },
);

// In none of the three cases is the slide left, so its current state has to be collected on the
// spot.
it.each([
  ['every minute', () => vi.advanceTimersByTime(60_000)],
  ['as the page goes', () => dispatchEvent(new Event('pagehide'))],
  ['as the course closes itself', () => pubSub.trigger(events.player.CLOSING)],
])('stores the open slide in the browser %s', (_, moment) => {
  // The clock is replaced before the course opens, since a timer started earlier would not respond
  // to `advanceTimersByTime`. It is put back before the second course opens.
  vi.useFakeTimers();
  vi.spyOn(window, 'close').mockReturnValue();
  const course = openCourse(courseWith(bay(true)));
  course.object('boat').prop('RawXPos', 300);
  moment();
  vi.useRealTimers();
  expect(
    openCourse(courseWith(bay(true)))
      .object('boat')
      .prop('RawXPos'),
  ).toBe(300);
});

/**
 * The promise stays pending, so a slide waits for its pictures until the test calls `mockRestore`.
 * This affects later loads; a slide that is already waiting goes on waiting.
 */
const holdPicturesBack = () => {
  const pictures = Object.assign(new Deferred().promise(), { dfds: [] });
  return vi.spyOn(assetManager, 'loadAssets').mockReturnValue(pictures);
};

it('shows all of a slide that was still waiting for its pictures when the page went', () => {
  const load = holdPicturesBack();
  openCourse(courseWith(bay(true)));
  dispatchEvent(new Event('pagehide'));
  // Restored before the second opening, as that course would otherwise wait for its pictures too.
  load.mockRestore();
  const again = openCourse(courseWith(bay(true)));
  // The boat was not yet showing when the state was stored. Keeping that literally would leave it
  // off stage for good.
  expect(again.object('boat').prop('OnStage')).toBe(true);
});

it('stores the slide before, too, while the next one waits for its pictures', () => {
  const course = openCourse(courseWith(bay(true)));
  course.object('boat').prop('RawXPos', 300);
  // The pictures are held back after "bay" has opened, so just the change to "sea" gets stuck. At
  // `pagehide` one slide is on its way out and the other not yet there, and the boat's 300 must be
  // stored all the same.
  const load = holdPicturesBack();
  course.goTo('sea');
  dispatchEvent(new Event('pagehide'));
  load.mockRestore();
  const again = openCourse(courseWith(bay(true)));
  again.goTo('bay');
  expect(again.object('boat').prop('RawXPos')).toBe(300);
});

it('knows on another day which slides the learner has seen', () => {
  const slides = [{ id: 'bay', slide: { trackViews: true } }, { id: 'sea' }];
  const sketch = { slides, record: { resume: { id: 'course', flashresume: true } as never } };
  openCourse(sketch).goTo('sea');
  const { presentation } = openCourse(sketch);
  expect(presentation.resolvePath('_player.scene.bay.$Viewed')).toBe(true);
  // Both slides were opened, but `trackViews` is set for "bay", and the count is 1.
  expect(presentation.scoring().viewedSlides).toBe(1);
});

// From slide 2, going back a group skips slide 1, which shares "exam", and ends at 0 in "menu".
// Where all three belong to "exam" there is no earlier group, and the learner stays on 2.
it.each([
  ['0', ['menu', 'exam', 'exam']],
  ['2', ['exam', 'exam', 'exam']],
])('leads back to slide %s through the history groups %j of another day', (found, groups) => {
  const slides = groups.map((historyGroupId, place) => ({
    id: String(place),
    slide: { historyGroupId },
  }));
  const sketch = { slides, record: { resume: { id: 'course', flashresume: true } as never } };
  const course = openCourse(sketch);
  for (const id of ['1', '2']) course.goTo(id);
  // Slides 0 and 1 are known from the stored history but arrive when the test says so, first 1 and
  // then 0. The search has to go on across these waits, and must end on a slide that is loaded.
  const again = openCourse({ ...sketch, slow: ['0', '1'] });
  pubSub.trigger(events.request.PREV_HISTORY_GROUP);
  for (const id of ['1', '0']) again.arrive(id);
  expect([again.slide().id, again.slide().isLoaded()]).toEqual([found, true]);
  expect(again.presentation.prop('CurrentSlideId')).toBe(`scene.${found}`);
});

it('opens no lightbox again that the learner has closed', () => {
  const sketch = { ...courseWith(bay(true)), windows: ['LightboxWnd'] };
  openCourse(sketch).goTo('sea', 'LightboxWnd');
  // This opening has two uses: it shows that an open lightbox does come back, and it is the course
  // in which the lightbox is then closed. The next one must start with "bay" from the main window.
  expect(openCourse(sketch).slide().id).toBe('sea');
  pubSub.trigger(events.window.CLOSING);
  expect(openCourse(sketch).slide().id).toBe('bay');
});

it('hands on what it does not know of the slides viewed, until the learner starts over', () => {
  // Slides 1 and 2 of this course, and 5 of another version of it.
  const stored = Chunk.packData(`${Chunk.create('102050')}0000`);
  localStorage.setItem('course', stored);
  const course = openCourse(courseWith(bay(true)));
  // Unpacks in two steps: the first `Chunk` gets past what `packData` put in front, and the
  // content of the second is the first record, that of the slides viewed.
  const viewedSlides = () => {
    const text = new Chunk(localStorage.getItem('course') ?? '').remainder;
    return new Chunk(text).encodedString;
  };
  course.goTo('sea');
  // The learner has now been on slides 1 and 2, which were already listed, and the 5 is still
  // there although this course has no such slide.
  expect(viewedSlides()).toBe('102050');
  course.press('over').release();
  course.goTo('sea');
  expect(viewedSlides()).not.toContain('50');
});

it('keeps an answer that was not handed in, and does not count it', () => {
  const open = () =>
    openQuiz({
      slides: [questionSlide('a', 1, {}, { resume: true })],
      record: { resume: { id: 'course', flashresume: true } as never },
    }).question('a');
  const question = open();
  // Sets the variable behind the choice directly, which selects an answer without handing it in.
  question.getSlide().variables().get('choice')?.changeValue('choices.right');
  dispatchEvent(new Event('beforeunload'));
  const again = open();
  expect(again.responses).toEqual(['choices.right']);
  // Checked on both sides of the relaunch: collecting the state must not hand the answer in, and
  // restoring it must not count as an attempt.
  for (const each of [question, again]) {
    expect(each.getPlayerPropsRaw()).toMatchObject({ AttemptCount: 0, Answered: false });
  }
});

it('keeps the points of a slide that has other objects on another day', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const open = (...ids: string[]) => {
    const objects = ids.map((id) => ({ id, record: { resume: true } }));
    const asked = {
      ...questionSlide('a', 1, {}, { resume: true }),
      record: { resume: true },
      objects,
    };
    const record = { resume: { id: 'course', flashresume: true } as never };
    return openQuiz({ slides: [asked, { id: 'b' }], record });
  };
  // The first course has one object on the slide and the second has two, so the record of the
  // slide no longer fits. The result of the question is kept apart from that.
  open('boat').answer('a', 'right');
  dispatchEvent(new Event('pagehide'));
  const course = open('boat', 'pier');
  expect(course.slide().variables().get('choice')?.value()).toBe('');
  // The slide is entered, left and entered again. Each time its fresh state could replace the
  // record that holds the point, so the score is checked at each step.
  for (const id of ['a', 'b', 'a']) {
    course.goTo(id);
    expect(course.quiz().prop('Score')).toBe(1);
  }
  // The kept point is no addition to later ones: a new answer to the same question replaces it,
  // and the score falls from 1 to 0.
  course.answer('a', 'wrong');
  expect(course.quiz().prop('Score')).toBe(0);
});

describe('a slide that ends by itself', () => {
  const goOn: ActionRecord = goTo('sea');
  it.each<[string, Partial<SlideSketch>, string?]>([
    ['and leads on', { on: { ontimelinecomplete: [goOn] } }],
    ['at a cue', { cues: [{ time: 400, actions: [goOn] }] }],
    [
      'and closes its window',
      { on: { ontimelinecomplete: [{ kind: 'close_window' }] } },
      'LightboxWnd',
    ],
  ])('plays again when the learner comes back: %s', (_, end, window) => {
    // `end` is spread last, so a row can put a cue in place of the empty list. Emptying it first
    // removes the cue that opens "greeting".
    const film = { ...bay(true), cues: [], duration: 500, ...end };
    const slides = [{ id: 'sea' }, film];
    const course = openCourse({ slides, windows: ['LightboxWnd'] });
    // The film lasts 500 ms. After 300 it is still open, and by 600 it has ended, or passed its
    // cue at 400, and "sea" is in front. The second round must take just as long: if the slide
    // resumed at its end, it would either leave too early or not leave at all.
    for (const _ of ['first', 'second']) {
      course.goTo('bay', window);
      course.frames.play(300);
      expect(course.slide().id).toBe('bay');
      course.frames.play(300);
      expect(course.slide().id).toBe('sea');
    }
  });
});

it('goes on with a slide below a lightbox when that closes, also after a relaunch', () => {
  const slides = [bay(true), { id: 'sea' }];
  const open = () => openCourse({ ...courseWith(bay(true)), slides, windows: ['LightboxWnd'] });
  open().goTo('sea', 'LightboxWnd');
  const course = open();
  const below = windowManager.getMainWindow()?.getCurrentSlide();
  // After the relaunch the lightbox is in front again, and the slide below must wait there.
  // Starting both timelines on opening would let it run unseen.
  expect([course.slide().id, below?.currentTimeline().isPlaying()]).toEqual(['sea', false]);
  pubSub.trigger(events.window.CLOSING);
  expect(below?.currentTimeline().isPlaying()).toBe(true);
});

// Neither the slide nor its objects ask to be kept, yet the state that is handed over holds them.
// "greeting" was not closed before "log" was opened, so both layers are expected.
it('hands its state to a program around it, and goes on from there in another page', async () => {
  const course = openCourse(courseWith(bay(false)));
  course.press('open').release();
  course.object('boat').prop('RawXPos', 300);
  vi.stubGlobal('vRestoreStateData', courseStateHelper.getState());
  // Drops the loaded modules, so that the import below gets new instances of the player's shared
  // objects, as another page would. With the `openCourse` imported at the top, the second course
  // would share its memory with the first. The global is set before this and removed once the
  // course has opened.
  vi.resetModules();
  const otherPage = await import('../../testing/openCourse.ts');
  const again = otherPage.openCourse(courseWith(bay(false)));
  vi.unstubAllGlobals();
  expect(again.object('boat').prop('RawXPos')).toBe(300);
  expect(openLayers(again)).toEqual(['greeting', 'log']);
});

it('brings to the front above what lies there from another day', () => {
  const course = openCourse(courseWith(bay(true)));
  course.object('boat').prop('depth', 1700);
  course.goTo('sea');
  course.goTo('bay');
  course.object('open').bringToFront();
  // One above the restored 1700. A highest depth counted from the objects' original places would
  // put "open" below the boat.
  expect(course.object('open').prop('depth')).toBe(1701);
});

it('stores nothing as long as the learner has not said whether to resume', () => {
  leave(openCourse(courseWith(bay(true))));
  // Remembered before the second course opens, because that one changes slides while the question
  // to the learner is still unanswered. Storing then would replace the old state with a fresh one.
  const stored = localStorage.getItem('course');
  const resume = { id: 'course', flashresume: true, prompt: true };
  const course = openCourse({ ...courseWith(bay(true)), record: { resume: resume as never } });
  course.goTo('bay');
  course.goTo('sea');
  expect(localStorage.getItem('course')).toBe(stored);

  // The consent comes after the learner has already moved about, and the boat's old position must
  // still be found.
  resumer.applyResumeData(true);
  course.goTo('bay');
  expect(course.object('boat').prop('RawXPos')).toBe(300);
});

it('reports to an LMS but starts afresh when the course wants it so', () => {
  // These stand in for the functions that an LMS interface offers as globals. `IsLoaded` answers
  // at once, so there is no wait for the connection.
  const lms = {
    Start: vi.fn(),
    IsLoaded: () => true,
    GetDataChunk: vi.fn(),
    SetDataChunk: vi.fn(),
  };
  vi.stubGlobal('globals', { lmsPresent: true });
  for (const [name, call] of Object.entries(lms)) vi.stubGlobal(name, call);
  const resume = { id: 'course', flashresume: true, lmsresume: false };
  const course = openCourse({ ...courseWith(bay(true)), record: { resume: resume as never } });
  leave(course);
  vi.unstubAllGlobals();
  // The session with the LMS begins although nothing is asked of it about earlier state. The
  // browser's storage stays empty too: it is no substitute here for what the course does not want
  // kept.
  expect(lms.Start).toHaveBeenCalled();
  expect(lms.GetDataChunk).not.toHaveBeenCalled();
  expect(localStorage.getItem('course')).toBe(null);
});
