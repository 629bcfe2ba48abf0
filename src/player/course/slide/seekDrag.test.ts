// @vitest-environment happy-dom
import { describe, expect, it } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { openQuiz, questionSlide } from '../../testing/quizCourse.ts';
import { addTo, goTo, type SlideSketch, setVariable, showLayer } from '../../testing/records.ts';

/**
 * Timeline times are in milliseconds, and this turns them into minutes for cues, durations and the
 * expected places.
 */
const MINUTE = 60_000;

/**
 * The hub lasts three minutes unless the sketch brings its own duration, so 0.5 of the seek bar is
 * 1.5 minutes. The id comes last and can't be overridden.
 */
function open(slide: Omit<SlideSketch, 'id'>): OpenCourse {
  return openCourse({
    slides: [{ duration: 3 * MINUTE, ...slide, id: 'hub' }, { id: 'sea' }, { id: 'tip' }],
    variables: ['score', 'stars'].map((name) => ({
      kind: 'variable',
      name,
      type: 'number',
      value: 0,
    })),
    windows: ['LightboxWnd'],
  });
}

/** Along the seek bar, to these parts of the timeline. */
function drag(course: OpenCourse, ...parts: number[]): void {
  // The timeline is taken once, before the drag, because a cue may change which slide is current
  // by the time the bar is let go.
  const timeline = course.slide().currentTimeline();
  timeline.onSeekStart();
  for (const part of parts) timeline.progress(part);
  timeline.onSeekEnd();
}

const place = (course: OpenCourse) => [
  course.slide().id,
  course.slide().currentTimeline().elapsedTime() / MINUTE,
];

describe('a drag along the seek bar', () => {
  const start = () => {
    const actions = [addTo('_player.score', 1), setVariable('_player.stars', 5), showLayer('note')];
    const cues = [
      { time: MINUTE, actions },
      { time: 2 * MINUTE, actions: [goTo('sea')] },
    ];
    return open({ cues, layers: [{ id: 'note' }] });
  };

  // The cues lie at 1/3 and 2/3 of the bar. The first way passes both and returns to 1.5 minutes,
  // where only the first may count; the second returns to 0.3 minutes, before either; the third
  // ends at 2.4 minutes, beyond the jump.
  it.each([
    [0.4, 0.9, 0.5],
    [0.5, 0.4, 0.1],
    [0.1, 0.5, 0.8],
  ])('by %d and %d to %d ends as one press there', (...parts) => {
    // Each way gets a course of its own, and the press is the same drag with its last part alone.
    // A score added at every move would make the two differ.
    const [dragged, pressed] = [parts, parts.slice(-1)].map((way) => {
      const course = start();
      drag(course, ...way);
      const isNoteOpen = course.slide().slideLayers().get('note')?.isOpen;
      return [...place(course), ...['score', 'stars'].map(course.variable), isNoteOpen];
    });
    expect(dragged).toEqual(pressed);
  });

  it('waits below a window that opens there, and a layer with it', () => {
    const layers = [{ id: 'film', duration: 3 * MINUTE }];
    const cues = [{ time: MINUTE, actions: [goTo('tip', 'LightboxWnd')] }];
    const course = open({ cues, layers });
    const hub = course.slide();
    hub.slideLayers().get('film')?.show();
    // Asks the hub itself, since the current slide is the tip while the window is open. The values
    // are those of the base layer and the film.
    const whatPlays = () => hub.slideLayers().map((layer) => layer.getIsTimelinePlaying());
    drag(course, 0.2, 0.5);
    expect([course.slide().id, ...whatPlays()]).toEqual(['tip', false, false]);
    pubSub.trigger(events.window.CLOSING);
    expect([...place(course), ...whatPlays()]).toEqual(['hub', 1.5, true, true]);
  });

  // The flag is what the timeline did before the drag. The note holds it at 1.5 minutes for a
  // further second of frames, and hiding the note lets it go on only if it was playing before.
  it.each([true, false])('waits below a layer there that pauses the slide: %s', (plays) => {
    const layers = [{ id: 'note', record: { pauseParent: true } }];
    const course = open({ cues: [{ time: MINUTE, actions: [showLayer('note')] }], layers });
    const timeline = course.slide().currentTimeline();
    if (!plays) timeline.pause();
    drag(course, 0.2, 0.5);
    course.frames.play(1000);
    expect(place(course)).toEqual(['hub', 1.5]);
    course.slide().slideLayers().get('note')?.hide();
    expect(timeline.isPlaying()).toBe(plays);
  });

  // The drag makes three moves and one release, so a verdict given at each move would count more
  // than one attempt.
  it('judges a question once whose cue it passes', () => {
    const judge = { kind: 'eval_interaction', interactionId: 'question' } as const;
    const asked = { ...questionSlide('a'), cues: [{ time: 1000, actions: [judge] }] };
    const course = openQuiz({ slides: [asked] });
    course.choose('a', 'right');
    drag(course, 0.3, 0.5, 0.9);
    expect(course.question('a').prop('AttemptCount')).toBe(1);
  });
});
