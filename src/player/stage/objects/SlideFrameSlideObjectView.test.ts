// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { TimelineCue } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { actionManager } from '../../course/triggers/actionManager.ts';
import { openQuiz, questionRecord, questionSlide } from '../../testing/quizCourse.ts';
import { hide, show } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { animationClock } from '../../time/animationClock.ts';

/**
 * Each test puts what it opens here for the hook below to close. A test that opens a second screen
 * has to close the first itself, since the hook knows only the latest.
 */
let screen: Screen;

afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

// The frame locks the clock while it loads. A load that fails ends in release(), which unlocks it;
// without that the timeline around the frame would never move on.
it('lets time go on when the slide inside does not come', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const frame = { kind: 'slideframe', startingslide: '_player.scene.nowhere' } as const;
  const slides = [{ id: 'a', objects: [{ id: 'frame', record: frame }] }, { id: 'nowhere' }];
  screen = openScreen({ slides, missing: ['nowhere'] });
  expect(animationClock.locked).toBe(false);
  const timeline = screen.slide().currentTimeline();
  const before = timeline.elapsedTime();
  screen.frames.play(400);
  expect(timeline.elapsedTime()).toBeGreaterThan(before);
});

// The slow slide comes only with arrive(), so the frame keeps its lock through the first 400
// milliseconds and even the outer timeline stays at exactly 0.
it('holds the time of the whole player until the slide inside has come in', () => {
  const frame = { kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const slides = [{ id: 'a', objects: [{ id: 'frame', record: frame }] }, { id: 'sea' }];
  screen = openScreen({ slides, slow: ['sea'] });
  const timeline = screen.slide().currentTimeline();
  screen.frames.play(400);
  expect(timeline.elapsedTime()).toBe(0);
  screen.arrive('sea');
  screen.frames.play(400);
  // The lock goes only when the inner slide reports its start; the bound of 300 leaves room for
  // that.
  expect(timeline.elapsedTime()).toBeGreaterThan(300);
  expect(screen.page.querySelectorAll('.slideframe .slide')).toHaveLength(1);
});

it('has the frame’s controls for as long as it shows', () => {
  const frame = { kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const porthole = { id: 'porthole', record: frame, isShown: false };
  const objects = [porthole, { id: 'open', on: { onpress: [show('_parent.porthole')] } }];
  const close = { id: 'close', on: { onpress: [hide('_parent.porthole')] } };
  screen = openScreen({ slides: [{ id: 'a', objects: [...objects, close] }, { id: 'sea' }] });
  let controlled: Timeline | undefined;
  // Added once the screen is open, this hears only later announcements: the inner timeline at the
  // show, the outer one at the hide.
  pubSub.on(events.timeline.CURRENT_TIMELINE, (timeline) => {
    controlled = timeline;
  });
  const slide = screen.slide();
  screen.press('open');
  screen.frames.play(100);
  const inner = controlled;
  expect(inner).not.toBe(slide.currentTimeline());
  expect(inner?.isPlaying()).toBe(true);
  screen.press('close');
  expect(controlled).toBe(slide.currentTimeline());
  expect(inner?.isPlaying()).toBe(false);
});

// On the way back the frame is visible from its kept state, without a show, so onVisibilityChanged
// has to start the slide. The record says isShown: false, so a frame that had forgotten would hold
// no slide.
it('is there again when the learner had opened it', () => {
  const kept = { resume: true };
  const frame = { ...kept, kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const porthole = { id: 'porthole', record: frame, isShown: false };
  const slides = [
    { id: 'a', slide: kept, record: kept, objects: [porthole] },
    { id: 'b' },
    { id: 'sea' },
  ];
  screen = openScreen({ slides });
  const target = { type: 'string', value: 'porthole' } as const;
  actionManager.executeActions([{ kind: 'show', objRef: target }], { context: screen.slide() });
  for (const id of ['b', 'a']) {
    screen.frames.play(100);
    screen.goTo(id);
  }
  screen.frames.play(100);
  expect(screen.page.querySelectorAll('.slideframe .slide')).toHaveLength(1);
});

it('lets go of the slide inside when the learner goes there, and plays it again afterwards', () => {
  const kept = { resume: true };
  const frame = { kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const whale = { id: 'whale', isShown: false, record: kept };
  // The cue tells whether time is carried over: 1000 milliseconds in the frame and 1000 in the
  // window make 2000, before the cue; 1200 more make 3200, past it. Had the slide begun again in
  // the window, it would stand at 2200 with the whale still hidden.
  const cues = [{ time: 3000, actions: [show('whale')] }];
  const sea = { id: 'sea', slide: kept, record: kept, objects: [whale], cues };
  const slides = [{ id: 'a', objects: [{ id: 'frame', record: frame }] }, sea];
  screen = openScreen({ slides, windows: ['LightboxWnd'] });
  // Exactly one view of the slide may be on the page, in the place given. The result is undefined
  // when the whale is not drawn, so an expected false also demands that it is there.
  const seaIn = (place: string) => {
    const views = screen.page.querySelectorAll('.cs-sea');
    expect(views).toHaveLength(1);
    expect(views[0]?.matches(place)).toBe(true);
    return views[0]?.querySelector('[data-model-id="whale"]')?.classList.contains('shown');
  };
  screen.frames.play(1000);
  screen.goTo('sea');
  screen.frames.play(1000);
  expect(seaIn(':not(.slideframe *)')).toBe(false);
  // It has gone on from where it was in its frame.
  screen.frames.play(1200);
  expect(seaIn(':not(.slideframe *)')).toBe(true);
  screen.goTo('a');
  screen.frames.play(100);
  // This is 100 milliseconds after the return, long before a timeline begun at zero would reach
  // the cue, so the whale is shown from its kept state.
  expect(seaIn('.slideframe *')).toBe(true);
  screen.goTo('sea', 'LightboxWnd');
  screen.frames.play(100);
  expect(seaIn(':not(.slideframe *)')).toBe(true);
  // onSlideGone has cleared what was started, so once the window has closed, onSlideFreed can load
  // the slide into the frame anew.
  pubSub.trigger(events.window.CLOSING);
  screen.frames.play(100);
  expect(seaIn('.slideframe *')).toBe(true);
});

it('shows the slide that the slide before had in its frame, too', () => {
  const record = { kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const framing = (id: string) => ({ id, objects: [{ id: 'frame', record }] });
  const sea = { id: 'sea', objects: [{ id: 'whale' }] };
  screen = openScreen({ slides: [framing('a'), framing('b'), sea] });
  // While one slide replaces the other, the inner slide may still be in the old frame, and onShow
  // then returns without loading. The 'started' event of the slide around the new frame gives it
  // another chance.
  for (const id of ['b', 'a']) {
    screen.frames.play(100);
    screen.goTo(id);
    screen.frames.play(100);
    expect(screen.page.querySelector('.slideframe [data-model-id="whale"].shown')).not.toBeNull();
  }
});

it('takes another size instead of stretching the slide inside, when its author wants that', () => {
  const half = { startx: 100, starty: 100, endx: 50, endy: 50 };
  const scale = { duration: 400, easing: 'linear', easingdir: 'none', path: [half] } as const;
  // With scalecontents false the animation's scale becomes state of the frame's view, which
  // multiplies its own size by it: 100 pixels at 50 percent give 50.
  const record = {
    kind: 'slideframe',
    startingslide: '_player.scene.sea',
    scalecontents: false,
    animations: [{ id: 'Shrink', duration: 400, tweens: [{ time: 0, scale }] }],
  } as object;
  const objRef = { type: 'string', value: 'frame' } as const;
  const shrink: TimelineCue = {
    time: 100,
    actions: [{ kind: 'exe_animation', id: 'Shrink', objRef }],
  };
  const slides = [{ id: 'a', objects: [{ id: 'frame', record }], cues: [shrink] }, { id: 'sea' }];
  screen = openScreen({ slides });
  screen.frames.play(1000);
  // Inline widths are read, which a stretch by transform would leave alone. Both carry the
  // window's scale, so it cancels out: 50 / 1280 is about 0.039, against 0.078 for a frame that
  // has not shrunk.
  const widthOf = (selector: string) =>
    Number.parseFloat((screen.page.querySelector(selector) as HTMLElement).style.width);
  // The frame is 100 pixels wide, the slide in it 1280.
  expect(widthOf('.slideframe') / widthOf('.slideframe .slide')).toBeCloseTo(50 / 1280);
});

it('waits with the slide around it while a window lies over that', () => {
  const frame = { kind: 'slideframe', startingslide: '_player.scene.sea' } as const;
  const slides = [{ id: 'a', objects: [{ id: 'frame', record: frame }] }, { id: 'sea' }];
  screen = openScreen({ slides: [...slides, { id: 'map' }], windows: ['LightboxWnd'] });
  screen.frames.play(100);
  const inner = screen.presentation.resolvePath<Slide>('_player.scene.sea')?.currentTimeline();
  screen.goTo('map', 'LightboxWnd');
  // No frame plays before this check, so the inner timeline has to stop at once, through onHeld.
  expect(inner?.isPlaying()).toBe(false);
  pubSub.trigger(events.window.CLOSING);
  expect(inner?.isPlaying()).toBe(true);
});

// In the submitted case only 'question' is evaluated early and 'other' is left to
// eval_all_unanswered. The score has to be 2 in each case, so nothing is lost or counted twice.
it.each([
  ['chosen, and they go on', false, false],
  ['chosen, and they close the tab', false, true],
  ['submitted, and they close the tab', true, true],
])('counts what the learner has answered inside: %s', (_, isSubmitted, closesTab) => {
  localStorage.clear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const frame = { kind: 'slideframe', startingslide: '_player.scene.sea' } as object;
  const interactions = ['question', 'other'].map((id) => questionRecord(id, 'choice'));
  const sketch = {
    slides: [
      { id: 'a', objects: [{ id: 'frame', record: frame }] },
      { id: 'b' },
      questionSlide('sea', 1, {}, { interactions }),
    ],
    record: { resume: { id: 'course', flashresume: true } as never },
  };
  let course = openQuiz(sketch, openScreen);
  screen = course;
  course.frames.play(100);
  const slide = course.question('sea').getSlide();
  slide.variables().get('choice')?.changeValue('choices.right');
  const submit = { kind: 'eval_interaction', interactionId: 'question' } as const;
  if (isSubmitted) actionManager.executeActions([submit], { context: slide });
  if (closesTab) {
    dispatchEvent(new Event('pagehide'));
    // What pagehide has stored is held aside and put back, so the second course resumes from it
    // whatever close() does to the storage.
    const stored = localStorage.getItem('course') ?? '';
    course.close();
    localStorage.setItem('course', stored);
    course = openQuiz(sketch, openScreen);
    screen = course;
  } else course.goTo('b');
  course.do('eval_all_unanswered');
  expect(course.quiz().prop('Score')).toBe(2);
});
