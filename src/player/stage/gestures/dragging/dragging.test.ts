// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { DragDrop, SlideObjectRecord, TriggerRecord } from '../../../../course-data/index.ts';
import { hideLayer, show, showLayer } from '../../../testing/records.ts';
import { openStage, type Stage, tell } from '../../../testing/stage.ts';
import { collisionHelper } from '../../geometry/collisionHelper.ts';

/**
 * Each name begins with the six letters `ondrag`, which `thing` cuts off, so `ondragstart` on `a`
 * is heard as `a:start`.
 */
const KINDS = ['ondragdisconnect', 'ondragstart', 'ondragover', 'ondragout', 'ondragend'] as const;

/** 40 by 40, and telling all that dragging does to it. */
const thing = (id: string, xPos: number, dragdrop: DragDrop): Partial<SlideObjectRecord> => ({
  kind: 'button',
  ...{ xPos, yPos: 0, width: 40, height: 40, resume: true, dragdrop },
  events: [...KINDS, 'ondragconnect'].map((kind) => ({
    kind,
    actions: tell(`${id}:${kind.slice(6)}`),
  })) as TriggerRecord[],
});

/**
 * `shareAnId` needs one id that both sides list, and missing lists match nothing. Items and
 * targets therefore spread the same pair.
 */
const pair = { dragdropids: ['x'], dragoverids: ['x'] };
const item: DragDrop = { dragenabled: true, dragreturn: true, ...pair };
/**
 * Without `multidrop` the target holds one item: `onDropped` sends home what lies there before it
 * takes the next. Tests that need a list set the flag themselves.
 */
const target: DragDrop = { dropenabled: true, dragoverenabled: true, droptype: 'snap', ...pair };

let stage: Stage;

/**
 * The second slide, `other`, gives tests somewhere to go, so that they can leave the stage and
 * come back to it.
 */
const open = (records: Record<string, Partial<SlideObjectRecord>>, slide = {}) => {
  const sketch = {
    ...slide,
    objects: Object.entries(records).map(([id, record]) => ({ id, record })) as never,
    // The timeline shows what a group holds one by one.
    cues: [{ time: 0, actions: 'g' in records ? [show('g.inner')] : [] }],
  };
  stage = openStage(sketch, { id: 'other' });
};

beforeEach(() => {
  // One pixel of the page for each one of the slide.
  const layer = new DOMRect(0, 0, 1280, 720);
  // The spy sits on the prototype, so every HTML element answers this same box, and `afterEach`
  // has to take it off again.
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue(layer);
  open({ a: thing('a', 0, item), b: thing('b', 100, item), t: thing('t', 400, target) });
});

afterEach(() => {
  stage.close();
  vi.restoreAllMocks();
});

/**
 * `pageX` and `pageY` can't be given to the constructor of a mouse event, so they are set on the
 * finished event.
 */
const mouse = (place: EventTarget, type: string, pageX: number) =>
  place.dispatchEvent(Object.assign(new MouseEvent(type, { bubbles: true }), { pageX, pageY: 0 }));

/**
 * Leaves the button down, so `drop` or another ending has to follow. `from` is the object's own
 * left edge: `b` pressed at 100 and moved to 400 travels 300 and lies at 400.
 */
function drag(id: string, from: number, ...way: number[]): void {
  mouse(stage.element(id), 'mousedown', from);
  for (const x of way) mouse(document, 'mousemove', x);
}

/**
 * The 0 moves nothing, since a release carries no point to the follower. The item stays where the
 * last `mousemove` took it.
 */
const drop = () => mouse(document, 'mouseup', 0);
const placeOf = (id: string) => stage.object(id).prop('RawXPos');

it('tells the item and the target of a drop in order, and of the next drag', () => {
  // At 200 the item covers 200 to 240 and the target 400 to 440, so the start is heard before
  // anything is entered.
  drag('a', 0, 200, 400);
  drop();
  expect(stage.heard()).toBe('a:start a:over t:over a:end a:connect t:connect');
  expect(placeOf('a')).toBe(400);
  expect(stage.object('a').prop('DropTargetId')).toBe('t');

  drag('a', 400, 600);
  drop();
  // `heard` gathers everything since the stage opened, so the pattern is tied to the end. The old
  // connection is broken before the new drag starts.
  expect(stage.heard()).toMatch(/a:disconnect t:disconnect a:start a:out t:out a:end$/);
  expect(placeOf('a')).toBe(0);
});

it('sends home what lies on a target for one', () => {
  drag('a', 0, 400);
  drop();
  drag('b', 100, 400);
  drop();
  // `onDropped` calls `setToInitPosition` and `unParent` on `a` before it adds `b`. That is why
  // the disconnects come ahead of `b:end`.
  expect([placeOf('a'), placeOf('b')]).toEqual([0, 400]);
  expect(stage.heard()).toMatch(
    /b:over t:over a:disconnect t:disconnect b:end b:connect t:connect$/,
  );
});

it.each(['snap', 'stackrandom', 'stackoffset', 'tile'] as const)(
  'lays out by %s the same whether or not the target has felt the item coming',
  (droptype) => {
    const layouts = [true, false].map((dragoverenabled) => {
      // With `dragoverenabled` false there is no snapshot from `onDragEnter`, and `withAdded`
      // measures the boxes at the drop instead. Both ways have to find the same index.
      const dragdrop = { ...target, multidrop: true, droptype, dropoffsety: 50, dragoverenabled };
      stage.close();
      open({ a: thing('a', 0, item), b: thing('b', 100, item), t: thing('t', 400, dragdrop) });
      for (const [id, from] of [['a', 0] as const, ['b', 100] as const]) {
        // At 410 the item covers 410 to 450 and overlaps the target by 30, without lying exactly
        // on its edge.
        drag(id, from, 410);
        drop();
      }
      const items = [stage.object('a'), stage.object('b')];
      // Only who lies on top is compared, not the depth numbers themselves.
      const highest = Math.max(...items.map((each) => each.prop('depth')));
      return items.map((each) => [
        each.prop('RawXPos'),
        each.prop('DropIndex'),
        each.prop('depth') === highest,
      ]);
    });
    expect(layouts[1]).toEqual(layouts[0]);
  },
);

it('keeps a list in its order when the learner comes back and adds to it', () => {
  const list: DragDrop = { ...target, multidrop: true, droptype: 'stackoffset', dropoffsetx: 50 };
  stage.close();
  const records = { a: thing('a', 0, item), b: thing('b', 100, item), c: thing('c', 200, item) };
  // The wider target spans 400 to 600, which leaves room for three steps of 50: 400, 450 and 500.
  const t = { ...thing('t', 400, list), width: 200 };
  open({ ...records, t }, { slide: { resume: true }, record: { resume: true } });
  const put = (id: string, from: number, to: number) => {
    drag(id, from, to);
    drop();
  };
  // `b` goes first although `a` comes first in the records. On the return `registerRelationship`
  // sorts by the stored index, so an order taken from the records would swap the two when `c` is
  // added.
  put('b', 100, 400);
  put('a', 0, 450);
  stage.goTo('other');
  stage.goTo('stage');
  put('c', 200, 500);
  expect(['b', 'a', 'c'].map(placeOf)).toEqual([400, 450, 500]);
});

it('knows what lies on the targets of a layer that was closed when the learner came back', () => {
  const kept = { resume: true };
  const list: DragDrop = { ...target, multidrop: true, droptype: 'stackoffset', dropoffsetx: 50 };
  const t = { ...thing('t', 400, list), width: 200 };
  const records = { a: thing('a', 0, item), b: thing('b', 100, item), t };
  const objects = Object.entries(records).map(([id, record]) => ({ id, record }));
  const layers = [{ id: 'quay', objects, record: kept }];
  stage.close();
  stage = openStage({ slide: kept, record: kept, layers }, { id: 'other' });
  stage.run(showLayer('quay'));
  stage.frames.next();
  drag('a', 0, 400);
  drop();
  // The layer is closed before the slide is left, so its objects are not on show when the learner
  // returns.
  stage.run(hideLayer('quay'));
  stage.goTo('other');
  stage.goTo('stage');
  // The second time it finds there what it has found the first time.
  for (const again of [showLayer('quay'), hideLayer('quay'), showLayer('quay')]) {
    stage.run(again);
    stage.frames.next();
  }
  // `a` has to be in the list once, however often the layer was shown. A second entry would take a
  // place of its own in the layout, and `b` has to get the one right after 400.
  drag('b', 100, 450);
  drop();
  expect(['quay.a', 'quay.b'].map(placeOf)).toEqual([400, 450]);
});

it('does nothing to what is pressed and not moved, or is disabled', () => {
  drag('a', 0);
  drop();
  stage.object('a').prop('Enabled', false);
  drag('a', 0, 400);
  drop();
  // The silence after the first press shows that a drag starts with a move and not with the press.
  expect(stage.heard()).toBe('');
  expect(placeOf('a')).toBe(0);
});

it.each(['touchend', 'touchcancel'])('is hovered no more after a %s', (end) => {
  // As in every browser that tells of touches.
  Object.assign(window, { ontouchstart: null });
  stage.close();
  // The drag triggers are left out, so that only hovering is heard.
  const { events, ...record } = thing('a', 0, item);
  const hover = ['onrollover', 'onrollout'] as const;
  const telling = hover.map((kind) => ({ kind, actions: tell(kind) }));
  open({ a: { ...record, events: telling } });
  const touched = stage.element('a').querySelector('[data-accepts]') as Element;
  const touch = (type: string, pageX: number) => {
    const finger = { identifier: 1, target: touched, pageX, pageY: 0 };
    const event = new Event(type, { bubbles: true, cancelable: true });
    // A finger that ends is no longer in `touches`, but `changedTouches` still names it, and that
    // is where `followTouch` looks for its identifier.
    const touches = type === end ? [] : [finger];
    touched.dispatchEvent(Object.assign(event, { touches, changedTouches: [finger] }));
  };
  touch('touchstart', 0);
  touch('touchmove', 300);
  // The finger is at 300 by now, far outside the 40 pixels where the object began, and still no
  // rollout is heard while it holds on.
  expect(stage.heard()).toBe('onrollover');
  touch(end, 300);
  expect(stage.heard()).toBe('onrollover onrollout');
});

it('drops nothing where the browser breaks the drag off', () => {
  drag('a', 0, 400);
  // `followMouse` takes an unhandled `contextmenu` as a cancelled release. The item lies over the
  // target at that moment, yet nothing connects and it returns to 0.
  mouse(document, 'contextmenu', 400);
  expect(stage.heard()).toMatch(/t:out a:end$/);
  expect(placeOf('a')).toBe(0);
});

it('runs no triggers when the slide goes in the middle of a drag', () => {
  drag('a', 0, 400);
  const { object } = stage;
  stage.close();
  drop();
  // Closing cancels the drag without `a:out`, `t:out` or `a:end`, and the release that comes
  // afterwards adds nothing.
  expect(stage.heard()).toBe('a:start a:over t:over');
  expect(object('a').getParentContainer()).toBe(object('a').getLayer());
});

it('tells once what the learner’s drag along the seek bar has sent home', () => {
  drag('a', 0, 400);
  drop();
  const timeline = stage.slide().currentTimeline();
  timeline.onSeekStart();
  // Three steps, one of them backwards, while the seek is still under way. They must not tell of
  // the disconnection three times.
  for (const fraction of [0.5, 0.2, 0.8]) timeline.progress(fraction);
  timeline.onSeekEnd();
  expect(placeOf('a')).toBe(0);
  // Dropping `b` shows that the target has forgotten `a`: if it were still in the list,
  // `onDropped` would send it home and a second pair of disconnects would be heard.
  drag('b', 100, 400);
  drop();
  expect(stage.heard().match(/\w:disconnect/g)).toEqual(['a:disconnect', 't:disconnect']);
});

/** At 200, with one object in it. */
const grouped = (id: string, record: object, kind: 'objgroup' | 'scrollarea') => ({
  ...{ kind, xPos: 200, yPos: 0, width: 300, height: 300, contentheight: 300 },
  objects: [{ ...stage.object('a').attributes, ...record, id, objects: [] }],
});

it.each([
  // A plain group keeps its objects, and a scroll area gives them away.
  ['objgroup', 200],
  ['scrollarea', 400],
] as const)('drops an item out of its %s', (kind, expected) => {
  // `grouped` copies attributes of `a` from the open stage, so it is called before the close.
  const inner = grouped('inner', thing('inner', 0, item), kind);
  stage.close();
  open({ g: inner as never, t: thing('t', 400, target) });
  drag('inner', 200, 300, 400);
  drop();
  // Both items lie at 400 on the slide. In the plain group the place counts from the group's edge,
  // 400 - 200 = 200, and out of the scroll area it counts from the slide.
  expect(placeOf('inner')).toBe(expected);
});

it.each([
  // Nor does a plain group take any in.
  ['objgroup', 230],
  ['scrollarea', 30],
] as const)('drops an item on a target inside of its %s', (kind, expected) => {
  const inner = grouped('inner', thing('inner', 30, target), kind);
  stage.close();
  open({ a: thing('a', 0, item), g: inner as never });
  // What a scroll area shows of its objects is measured on a drawing surface, which only browsers have.
  vi.spyOn(collisionHelper, 'getOverlapArea').mockReturnValue(1);
  drag('a', 0, 100, 230);
  drop();
  // The target is at 200 + 30 = 230 on the slide. `landingOf` passes over the plain group, so `a`
  // keeps 230, and stops at the scroll area, where the same place is 30.
  expect(placeOf('a')).toBe(expected);
});
