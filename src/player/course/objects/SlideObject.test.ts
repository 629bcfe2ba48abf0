/*
 * Tests how slide objects respond to trigger actions, to animations and to a dragged timeline.
 * Most tests open a small course, run action records through the action manager as a trigger
 * would, and then read the object's properties. Where order matters, triggers append digits to the
 * variable `story`, and a listener notes each event with the story so far. `course` is shared by
 * the helpers, so it must be opened before they are called.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { ActionOf, ActionRecord } from '../../../course-data/index.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { addTo, hide, hideLayer, show, showLayer } from '../../testing/records.ts';
import { actionManager } from '../triggers/actionManager.ts';

const tell = (words: string) => addTo('_player.story', words);
const story = [{ kind: 'variable', name: 'story', type: 'string', value: '' }] as const;

let course: OpenCourse;
/** As a trigger of the slide would. */
const act = (...actions: ActionRecord[]) =>
  actionManager.executeActions(actions, { context: course.slide() });
const isOnStage = (id: string) => course.object(id).prop('OnStage');

describe('shown and hidden by the learner', () => {
  const animated = { transition: 'custom', animationId: 'fade' } as const;
  /** What the view is told, and what the triggers of the object do, in their order. */
  let told: string[];
  // An animation ends only when a test calls its function from here, so a test can act in the
  // middle of an exit.
  let endAnimation: (() => void)[];

  beforeEach(() => {
    course = openCourse({
      slides: [
        {
          id: 'a',
          objects: [
            {
              id: 'hint',
              isShown: false,
              on: {
                ontransitionin: [tell('1')],
                ontransitionincomplete: [tell('2')],
                ontransitionout: [tell('3')],
                ontransitionoutcomplete: [tell('4')],
              },
              record: { animations: [{ id: 'fade' }] as never },
            },
          ],
        },
      ],
      variables: [...story],
    });
    told = [];
    endAnimation = [];
    const hint = course.object('hint');
    hint.on('all', (name: string, ...args: unknown[]) => {
      if (name.startsWith('action:')) return;
      // The story is noted as it stands at that moment: "shown 1" means that the first trigger had
      // run and the second had not.
      told.push(`${name} ${course.variable('story')}`);
      // The last argument of an event for a custom animation is the function that reports its end.
      if (name.endsWith('custom')) endAnimation.push(args.at(-1) as () => void);
    });
  });

  it('tells its view and runs its triggers in order', () => {
    act(show('hint'), show('hint'), hide('hint'), hide('hint'));
    // Each action is given twice, but the second finds nothing to change and neither tells the
    // view nor runs a trigger.
    expect(told).toEqual(['show ', 'shown 1', 'hide 12', 'hidden 123']);
    expect(course.variable('story')).toBe('1234');
  });

  it('stays on stage until its exit has been played', () => {
    act(show('hint'), { ...hide('hint'), ...animated } as ActionRecord);
    // The 3 is there because the exit has begun; the 4 has to wait for its end.
    expect([isOnStage('hint'), course.variable('story')]).toEqual([true, '123']);
    endAnimation[0]?.();
    expect([isOnStage('hint'), course.variable('story')]).toEqual([false, '1234']);
  });

  it('comes back during its exit, whose end means nothing then', () => {
    act(show('hint'), { ...hide('hint'), ...animated } as ActionRecord, show('hint'));
    expect(told).toContain('killAnimations 123');
    endAnimation[0]?.();
    // Showing it again adds 1 and 2 to "123". The late end of the exit must neither add a 4 nor
    // take the object off stage.
    expect([isOnStage('hint'), course.variable('story')]).toEqual([true, '12312']);
  });

  it('does not wait for an animation that it lacks', () => {
    // The object has only the animation "fade". Waiting for this one would leave it on stage for
    // good, as no end would ever be reported.
    const lost = { transition: 'custom', animationId: 'lost' } as const;
    act(show('hint'), { ...hide('hint'), ...lost } as ActionRecord);
    expect(isOnStage('hint')).toBe(false);
  });

  it('has the last word when its own trigger hides it again', () => {
    // This trigger takes the place of those that tell the story, which is why nothing follows
    // "hidden " below.
    course.object('hint').events([{ kind: 'ontransitionin', actions: [hide('_this')] }]);
    act(show('hint'));
    expect([isOnStage('hint'), told.at(-1)]).toEqual([false, 'hidden ']);
  });
});

describe('while the learner drags the timeline', () => {
  // The places are milliseconds, visited in turn within a single drag, so the way to the last one
  // counts too.
  const drag = (...places: number[]) => {
    const timeline = course.slide().currentTimeline();
    timeline.onSeekStart();
    for (const place of places) timeline.seek(place);
    timeline.onSeekEnd();
  };

  // The cues keep "late" on stage from 1000 to 2000. No cue touches "first" or "hint".
  beforeEach(() => {
    course = openCourse({
      slides: [
        {
          id: 'a',
          cues: [
            { time: 1000, actions: [show('late')] },
            { time: 2000, actions: [hide('late')] },
          ],
          objects: [
            { id: 'first' },
            { id: 'late', isShown: false },
            { id: 'hint', isShown: false },
          ],
        },
      ],
    });
  });

  // The third row goes back to exactly 1000, where the cue of that very time must already count.
  it.each([
    { places: [1500], expected: true },
    { places: [1500, 500], expected: false },
    { places: [2500, 1000], expected: true },
    { places: [2500], expected: false },
  ])('is where its cues put it at $places', ({ places, expected }) => {
    drag(...places);
    expect(isOnStage('late')).toBe(expected);
    expect(isOnStage('first')).toBe(true);
  });

  it('leaves alone what a click has shown', () => {
    act(show('hint'));
    drag(3000, 100);
    expect(isOnStage('hint')).toBe(true);
  });

  it('takes back what a click has hidden, once it comes to the cue that shows it', () => {
    course.frames.play(1500);
    act(hide('late'));
    // Going from 1500 back to 1200 does not cross the cue at 1000, so the click still holds. The
    // next drag starts again from 500 and passes that cue.
    drag(1200);
    expect(isOnStage('late')).toBe(false);
    drag(500, 1200);
    expect(isOnStage('late')).toBe(true);
  });

  it('forgets the state that a later cue gave, also when the object has gone since', () => {
    course.frames.play(1500);
    const [late, hint] = [course.object('late'), course.object('hint')];
    for (const object of [late, hint]) object.prop('ObjectState', 'lit');
    // Playing on to 2500 passes the cue that hides "late", so the drag back to 1500 has to bring
    // it on stage again, without the state it had.
    course.frames.play(1000);
    drag(1500);
    expect(late.prop('ObjectState')).toBe('_default');
    // Never on stage: the state is a trigger's.
    expect(hint.prop('ObjectState')).toBe('lit');
  });

  it('keeps what is disabled, and forgets where it was moved', () => {
    const first = course.object('first').prop({ Enabled: false, RawXPos: 300, Rotation: 45 });
    drag(500);
    // Position and rotation go back to 0, while `Enabled` outlives the drag.
    expect(first.getPlayerPropsRaw()).toMatchObject({ Enabled: false, RawXPos: 0, Rotation: 0 });
  });
});

it('catches up with what was asked of it before it had a view', () => {
  course = openCourse({
    slides: [{ id: 'a', layers: [{ id: 'tip', objects: [{ id: 'text' }] }] }],
  });
  act(showLayer('tip'));
  const text = () => course.slide().resolvePath<{ prop(name: string): unknown }>('tip.text');
  expect(text()?.prop('OnStage')).toBe(true);
  // Hiding and showing in one go must not leave the text inside the layer hidden.
  act(hideLayer('tip'), showLayer('tip'));
  expect(text()?.prop('OnStage')).toBe(true);
});

it('answers the other actions', () => {
  course = openCourse({ slides: [{ id: 'a', objects: [{ id: 'box' }, { id: 'other' }] }] });
  const objRef = { type: 'string', value: 'box' } as const;
  const number = (value: number) => ({ type: 'number', value }) as const;
  const box = course.object('box');
  const moves: number[][] = [];
  box.on('moveTo', (...place: number[]) => moves.push(place));
  const move: ActionOf<'moveto'> = {
    ...{ kind: 'moveto', objRef, xPos: number(100), yPos: number(10) },
    ...{ xOffset: number(20), yOffset: number(5), addoffsetx: false, addoffsety: true },
  };
  act(
    move,
    { kind: 'set_enabled', objRef, enabled: { type: 'boolean', value: false } },
    { kind: 'setobjstate', objRef, stateRef: { type: 'string', value: 'nowhere' } },
    { kind: 'bringtofront', objRef },
    { kind: 'bringtofront', objRef: { type: 'string', value: 'other' } },
  );
  // The offset is taken off where its flag is false and added where it is true: 100 - 20 = 80 and
  // 10 + 5 = 15.
  expect(moves).toEqual([[80, 15]]);
  expect(box.getPlayerPropsRaw()).toMatchObject({
    ...{ Enabled: false, ObjectState: 'nowhere', RawXPos: 80, RawYPos: 15 },
  });
  // The object has no state called "nowhere". The name is kept all the same, and the size is still
  // to be had.
  expect(box.getCurrentStateMetrics()).toMatchObject({ width: 100, height: 40 });
  // Both were brought to the front, "other" last, so it lies one above.
  expect(course.object('other').prop('depth')).toBe(box.prop('depth') + 1);
});

it('measures a line so that it can be drawn and hit', () => {
  const html5data = { xPos: 2, yPos: 5, width: 90, height: 0, strokewidth: 0 };
  const record = { data: { html5data } };
  course = openCourse({ slides: [{ id: 'a', objects: [{ id: 'line', record }] }] });
  // A stroke of 0 counts as 1, so the full box is 90 + 1 wide and 0 + 1 high. With a height of 0
  // there would be nothing to hit.
  expect(course.object('line').getBounds()).toMatchObject({
    ...{ strokewidth: 1, fullX: 2, fullY: 5, fullWidth: 91, fullHeight: 1 },
  });
});
