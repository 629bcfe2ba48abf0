// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, TimelineCue, TriggerRecord } from '../../../course-data/index.ts';
import {
  hide,
  hideLayer,
  type SlideSketch,
  setVariable,
  show,
  showLayer,
  whenEqual,
} from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { waysBack } from '../../testing/waysBack.ts';

/**
 * The screen a test is looking at now. Coming back replaces it, so the clean-up after a test
 * closes the one opened last.
 */
let screen: Screen;

beforeEach(() => {
  // Every sketch resumes under the id "course", so work stored by one test could otherwise be
  // found by the next.
  localStorage.clear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

const HUB = '_player.scene.hub';
/** Seen from anywhere. */
const [boat, note, film] = ['boat', 'note', 'film'].map((id) => `${HUB}.${id}`) as [
  string,
  string,
  string,
];

/**
 * Times are in milliseconds, on the timeline of the slide or layer that has the cue.
 */
const cue = (time: number, ...actions: ActionRecord[]): TimelineCue => ({ time, actions });
const objRef = (value: string) => ({ type: 'string', value }) as const;
const number = (value: number) => ({ type: 'number', value }) as const;
const moveTo = (id: string, x: number): ActionRecord =>
  ({ kind: 'moveto', objRef: objRef(id), xPos: number(x), yPos: number(0) }) as ActionRecord;

/**
 * One tween over the whole second. The kind is also the name of the field that holds the path, so
 * the same shape serves a fade and a movement.
 */
const tween = (kind: 'alpha' | 'position', segment: object) => ({
  duration: 1000,
  tweens: [{ time: 0, duration: 1000, [kind]: { duration: 1000, path: [segment] } }],
});
const line = { type: 'line', anchora: { x: 0, dx: 0, y: 0, dy: 0 } };
/**
 * "Go" takes an object from 0 to 200 in a second, and "Exit" fades it from 100 to 0. The tests
 * below count on these ends.
 */
const record = {
  resume: true,
  animations: [
    { id: 'Go', ...tween('position', { ...line, anchorb: { x: 200, dx: 0, y: 0, dy: 0 } }) },
    { id: 'Exit', ...tween('alpha', { start: 100, dstart: 0, end: 0, dend: 0 }) },
  ],
} as object;
const disable = (id: string): ActionRecord => ({
  kind: 'set_enabled',
  objRef: objRef(id),
  enabled: { type: 'boolean', value: false },
});
const go = (id: string): ActionRecord => ({ kind: 'exe_animation', id: 'Go', objRef: objRef(id) });
/**
 * The object stays on stage until "Exit" has run its second, and only then counts as hidden.
 */
const fadeOut = (id: string) =>
  ({ ...hide(id), transition: 'custom', animationId: 'Exit' }) as ActionRecord;

/** A slide that keeps its state, with two objects and a button for what the learner does. */
const sketchOf = (press: ActionRecord[], more: Partial<SlideSketch>) => ({
  record: { resume: { id: 'course', flashresume: true } as never },
  slides: [
    {
      ...{ id: 'hub', slide: { resume: true }, record: { resume: true }, ...more },
      objects: [
        ...[
          { id: 'boat', record },
          { id: 'note', record },
        ],
        { id: 'button', on: { onrelease: press } },
      ],
    },
    { id: 'sea' },
  ],
});
/**
 * Its cues name objects of the slide by their full path, as the layer has none of its own.
 */
const layer = (...cues: TimelineCue[]) => [{ id: 'film', record: { resume: true }, cues }];

describe.each(waysBack)('a slide that keeps its state, %s', (_way, comeBack) => {
  /** The learner presses the button after a second, waits and comes back. */
  function takeAndComeBack(press: ActionRecord[], more: Partial<SlideSketch>, wait = 0): void {
    const start = () => openScreen(sketchOf(press, more));
    screen = start();
    // Cues up to 1000 have run before the press and one at 1250 has not. With a wait of 400 the
    // learner leaves at 1500, when a cue at 1250 has been moving things for 250 ms.
    screen.frames.play(1100);
    screen.press('button').release();
    screen.frames.play(wait);
    screen = comeBack(screen, start);
  }
  const propsOf = (id: string) => screen.object(id).getPlayerPropsRaw();

  // The film's cue at 0 hid the note, and the press showed it again. Were the closed layer's cues
  // to have the last word on the way back, the note would be gone.
  it('is not changed again by a layer that was closed', () => {
    const cues = [cue(500, showLayer(film))];
    const press = [hideLayer(film), show(note)];
    takeAndComeBack(press, { cues, layers: layer(cue(0, hide(note))) });
    expect(propsOf('note').OnStage).toBe(true);
  });

  it('does not open again what had opened for a change', () => {
    const whenNoteIsDisabled: TriggerRecord = {
      kind: 'onpropchanged',
      objRef: 'note',
      propname: 'Enabled',
      actions: [showLayer(film)],
    };
    // Bringing back Enabled as false is a change of the property too, and must not set off this
    // trigger.
    const slide = { resume: true, events: [whenNoteIsDisabled] };
    takeAndComeBack([hideLayer(film)], {
      cues: [cue(500, disable(note))],
      slide,
      layers: layer(),
    });
    screen.frames.play(100);
    expect(screen.slide().slideLayers().activeLayers).toEqual([]);
  });

  // The layer was never viewed, so its record has no time. It is written only because something on
  // it was touched.
  it('keeps what was changed on a layer that was not opened yet', () => {
    const star = `${film}.star`;
    const objects = [{ id: 'star', record }];
    takeAndComeBack([disable(star)], { layers: [{ id: 'film', record, objects }] });
    expect(propsOf(star)).toMatchObject({ OnStage: false, Enabled: false });
    screen.slide().slideLayers().get('film')?.show();
    expect(propsOf(star)).toMatchObject({ OnStage: true, Enabled: false });
  });

  // Both values equal those at the start, yet they must still win over the cue at 500, which would
  // leave 300 and "many".
  it('is as at its start where the learner has undone what its cues had changed', () => {
    const shells = `${HUB}.shells`;
    takeAndComeBack([moveTo(boat, 0), setVariable(shells, 'none')], {
      cues: [cue(500, moveTo(boat, 300), setVariable(shells, 'many'))],
      variables: [{ kind: 'variable', name: 'shells', type: 'string', value: 'none' }],
    });
    expect(propsOf('boat').RawXPos).toBe(0);
    expect(screen.slide().variables().get('shells')?.value()).toBe('none');
  });

  it.each([
    ['a press', [go(boat), fadeOut(note)], []],
    ['a layer', [showLayer(film)], layer(cue(0, go(boat), fadeOut(note)))],
  ])('has at its end what %s had set moving', (_words, press, layers) => {
    // Both movements are halfway when the learner leaves, 500 of 1000 ms.
    takeAndComeBack(press, { layers }, 500);
    // Looks at once and again a second later, so that a movement started anew would show.
    for (const wait of [0, 1000]) {
      screen.frames.play(wait);
      expect(propsOf('boat')).toMatchObject({ RawXPos: 200, OnStage: true });
      expect(propsOf('note')).toMatchObject({ Alpha: 100, OnStage: false });
    }
  });

  it('goes on with a movement where the learner had put the object', () => {
    takeAndComeBack([moveTo(boat, 300)], { cues: [cue(1250, fadeOut(boat))] }, 400);
    screen.frames.next();
    const { style } = screen.page.querySelector('[data-model-id="boat"]') as HTMLElement;
    expect(style.transform).toBe('matrix(1, 0, 0, 1, 300, 0)');
    // The fade had run 250 of 1000 ms, which leaves 0.75, and the next frame takes a little more.
    // One digit of precision allows for less than 0.05 either way.
    expect(Number(style.opacity)).toBeCloseTo(0.7, 1);
  });

  /** What is drawn, and what the course has. */
  const placeOf = (id: string) => {
    // The page marks an element with the last part of its path: "star" for the star on the film.
    const name = id.split('.').at(-1);
    const { style } = screen.page.querySelector(`[data-model-id="${name}"]`) as HTMLElement;
    // The position is the first number of a translate or the fifth of a matrix, so "matrix(1, 0,
    // 0, 1, 300, 0)" gives 300. Without a match the result is NaN, which fails the comparison.
    const [, drawn] = /(?:translate\(|matrix\((?:[^,]+, ){4})([\d.]+)/.exec(style.transform) ?? [];
    return [Number(drawn), propsOf(id).RawXPos];
  };

  // The choice is made at 1100, before the cue at 1250 asks for it. Judged by the variable's first
  // value, "none", the cue would move the note instead.
  it('moves only what its cue had moved for the choice that the learner had made', () => {
    const choice = `${HUB}.choice`;
    const [forNone, forBoat] = [go(note), go(boat)];
    takeAndComeBack(
      [setVariable(choice, 'boat')],
      {
        variables: [{ kind: 'variable', name: 'choice', type: 'string', value: 'none' }],
        cues: [cue(1250, whenEqual(choice, 'none', forNone), whenEqual(choice, 'boat', forBoat))],
      },
      400,
    );
    for (const wait of [0, 1000]) {
      screen.frames.play(wait);
      expect([placeOf('note'), placeOf('boat')]).toEqual([
        [0, 0],
        [200, 200],
      ]);
    }
  });

  it('moves nothing again that has arrived after the last cue', () => {
    // The boat arrives at 5900 and the learner leaves at 7100. A movement begun again would draw
    // it near 0 in the next frame.
    takeAndComeBack([], { cues: [cue(4900, go(boat))] }, 6000);
    screen.frames.next();
    expect(placeOf('boat')).toEqual([200, 200]);
  });

  it('has at its end what its cues were moving on an open layer', () => {
    const star = `${film}.star`;
    const layers = [{ id: 'film', record, objects: [{ id: 'star', record }] }];
    takeAndComeBack([showLayer(film)], { layers, cues: [cue(1250, go(star))] }, 400);
    screen.frames.play(1000);
    expect(placeOf(star)).toEqual([200, 200]);
  });

  it('goes on with what its own cues had set moving', () => {
    takeAndComeBack([], { cues: [cue(1000, go(boat), fadeOut(note))] }, 400);
    // Halfway through its fade the note is still on stage. The second played next is more than the
    // 500 ms left.
    expect(propsOf('note').OnStage).toBe(true);
    screen.frames.play(1000);
    expect(propsOf('boat')).toMatchObject({ RawXPos: 200, OnStage: true });
    expect(propsOf('note')).toMatchObject({ Alpha: 100, OnStage: false });
  });
});

it('stands still when it starts over below a layer that holds it, until it is to replay', () => {
  const layers = [{ id: 'film', record: { resume: true, pauseParent: true } }];
  screen = openScreen(sketchOf([showLayer(film)], { layers }));
  screen.frames.play(1000);
  screen.press('button').release();
  const time = () => screen.slide().getBaseLayer().timeline().elapsedTime();
  // Read after the press, when the layer already holds the slide.
  const heldAt = time();
  screen.goTo('hub');
  screen.frames.play(1000);
  expect(time()).toBe(heldAt);
  // The learner presses the button for it.
  screen.slide().currentTimeline().reset();
  screen.frames.play(1000);
  // Exactly the second just played: the timeline began at 0 and did not go on from where it was
  // held.
  expect(time()).toBe(1000);
});
