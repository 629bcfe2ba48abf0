// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { SlideObjectRecord, TriggerRecord } from '../../../course-data/index.ts';
import { pubSub } from '../../base/pubSub.ts';
import { hide, show } from '../../testing/records.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { collisionHelper } from './collisionHelper.ts';

/** Every object is a box of 100 by 40 that needs no drawing. */
const box = (id: string, xPos: number, more: Partial<SlideObjectRecord> = {}) => ({
  id,
  record: { kind: 'button', xPos, yPos: 100, ...more } as unknown as Partial<SlideObjectRecord>,
});

/**
 * The targets are paths from the slide object's parent, and the action makes `stage.heard()`
 * report the kind.
 */
const watches = (kind: 'start' | 'end', ...targets: string[]): TriggerRecord => ({
  kind: `oncollision${kind}`,
  targets: targets.map((path) => `_parent.${path}`),
  actions: tell(kind),
});

const viewOf = (id: string) => stage.object(id).currView as SlideObjectView;

let stage: Stage;

/** The object is at another place in the next frame. */
function move(id: string, x: number): void {
  stage.object(id).prop('RawXPos', x);
  // This marks the matrix and the collision pairs as stale; the test itself waits for a frame, so
  // nothing is told before the frames run.
  collisionHelper.transformUpdated(viewOf(id));
  for (const _frame of [1, 2, 3]) stage.frames.next();
}

beforeEach(() => {
  const events = [
    watches('start', 'left', 'right'),
    watches('end', 'left', 'right'),
    { kind: 'onoffscreen', actions: tell('off') },
    { kind: 'ononscreen', actions: tell('on') },
  ] as TriggerRecord[];
  // Its position is relative to the group, so it starts at 900 on the slide.
  const member = {
    ...{ kind: 'button', id: 'member', xPos: 0, yPos: 0, width: 100, height: 40 },
    ...{ rotation: 0, rotateXPos: 0, rotateYPos: 0, scaleX: 100, scaleY: 100 },
  };
  stage = openStage({
    cues: [{ time: 0, actions: [show('group.member')] }],
    objects: [
      { ...box('left', 300), on: { onpress: [hide('_this')] } },
      box('right', 380),
      box('group', 900, { kind: 'objgroup', objects: [member] } as never),
      box('mover', 0, { events: [...events, watches('start', 'group.member')] }),
    ],
  });
  // Objects that have just been shown are tested one frame later, so the first `on` needs this
  // frame.
  stage.frames.next();
});

afterEach(() => stage.close());

// `left` covers 300 to 400 and `right` 380 to 480, so the two overlap. The mover is 100 wide: at
// 210 it reaches `left`, at 290 and 390 it touches both, and at 500 it is clear of both.
it('tells the first touch and the last, however many targets there are', () => {
  expect(stage.heard()).toBe('on');
  move('mover', 210);
  move('mover', 290);
  move('mover', 390);
  expect(stage.heard()).toBe('on start');
  move('mover', 500);
  expect(stage.heard()).toBe('on start end');
  // It now ends exactly at the slide's edge, and boxes that share only an edge have no area in
  // common.
  move('mover', -100);
  expect(stage.heard()).toBe('on start end off');
});

it('counts a hidden object nowhere', () => {
  // From 210 to 310 it touches `left` alone, so hiding that one ends the collision without a move.
  move('mover', 210);
  stage.press('left').release();
  expect(stage.heard()).toBe('on start end');
});

it('tests what lies in a group that moves', () => {
  move('mover', 700);
  // The mover stands still at 700 to 800 while the member comes to 750, so the group's move must
  // have its member's pairs tested.
  move('group', 750);
  expect(stage.heard()).toBe('on start');
});

it('tells of touches also after a slide of the same id, in another scene', () => {
  const { presentation } = stage;
  const former = stage.slide();
  // The slide takes the id `stage` again, so anything remembered by id alone would mix up the two
  // slides.
  const slides = [{ id: 'stage', html5url: 'stage', slideLayers: [{ isBaseLayer: true }] }];
  presentation.scenes().add({ id: 'second', slides }, { parent: presentation });
  pubSub.trigger('nextSlide:requesting', '_player.second.stage');
  for (const _frame of [1, 2, 3]) stage.frames.next();
  expect(stage.slide() === former).toBe(false);
  move('mover', 210);
  // On the former slide the mover never left its place at 0, clear of its targets, so a `start`
  // can only come from the new one.
  expect(stage.heard()).toContain('start');
});
