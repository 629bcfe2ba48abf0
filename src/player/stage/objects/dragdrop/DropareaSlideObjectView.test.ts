// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SlideObjectRecord } from '../../../../course-data/index.ts';
import { show } from '../../../testing/records.ts';
import { openStage, type Stage } from '../../../testing/stage.ts';
import '../objectViews.ts';

let stage: Stage;

/**
 * Items are 40 high in rows of 60, so one that lies in its row never overlaps the next.
 */
const ROW = 60;

/**
 * Items start at 120 and areas at 0, both 100 wide, so nothing overlaps before the first drag. The
 * id doubles as `connectdata`, which lets `answers` name the item.
 */
const part = (kind: 'dragitem' | 'droparea') => (id: string, row: number) => {
  const place = { xPos: kind === 'dragitem' ? 120 : 0, yPos: row * ROW };
  const record = { kind, style: 'matching', connectdata: id, resume: true, ...place };
  return { id, record: record as Partial<SlideObjectRecord> };
};

const cornerOf = (id: string) => {
  const { RawXPos, RawYPos } = stage.object(id).getPlayerPropsRaw();
  return { pageX: Number(RawXPos), pageY: Number(RawYPos) };
};

const nextFrame = () => new Promise(requestAnimationFrame);

beforeEach(async () => {
  // A `function`, because it needs the measured element as `this`. The box follows the model's
  // present position, so drops are judged by where things lie now.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const id = this.closest<HTMLElement>('[data-model-id]')?.dataset.modelId;
    if (!id) return new DOMRect(0, 0, 1280, 720);
    // An object that is not on stage measures nothing, like an undisplayed element in a browser.
    if (!stage.object(id).prop('OnStage')) return new DOMRect();
    const { pageX, pageY } = cornerOf(id);
    return new DOMRect(pageX, pageY, 100, 40);
  });
  const items = ['ship', 'boat', 'raft'].map(part('dragitem'));
  // Starts hidden in row 3, opposite the pier, and is shown by the cue at 2000.
  const late = { ...part('dragitem')('punt', 3), isShown: false };
  const areas = [...['bay', 'cove'].map(part('droparea')), part('droparea')('pier', 3)];
  const kept = { resume: true };
  const cues = [{ time: 2000, actions: [show('punt')] }];
  const objects = [...items, late, ...areas];
  stage = openStage({ cues, objects, slide: kept, record: kept }, { id: 'sea' });
  // The views set up their dragging one frame after they mount; a drag before that would find
  // nothing to take hold of.
  await nextFrame();
});

afterEach(() => {
  stage.close();
  vi.restoreAllMocks();
});

function drag(item: string, area: string): void {
  // The corner is read at each event. Pressing an item at its own corner and moving to the area's
  // corner brings the two corners together.
  const mouse = (place: EventTarget, type: string, where: string) =>
    place.dispatchEvent(Object.assign(new MouseEvent(type, { bubbles: true }), cornerOf(where)));
  mouse(stage.element(item), 'mousedown', item);
  mouse(document, 'mousemove', area);
  mouse(document, 'mouseup', area);
}

const answers = () => ['bay', 'cove'].map((id) => stage.object(id).prop('DragConnectData'));
/**
 * Turns positions into row numbers: a `pageY` of 120 is row 2.
 */
const rowsOf = (...ids: string[]) => ids.map((id) => cornerOf(id).pageY / ROW);

it('answers with what lies on it, and with nothing once that lies elsewhere', () => {
  drag('ship', 'bay');
  expect(answers()).toEqual(['ship', '']);
  // This drag starts from the bay, where the ship lies by now.
  drag('ship', 'cove');
  expect(answers()).toEqual(['', 'ship']);
});

it.each([
  ['a seek', () => stage.slide().currentTimeline().seek(1000)],
  ['a return', () => ['sea', 'stage'].forEach((id) => void stage.goTo(id))],
])('has one item in each row after %s, and when another takes its place', async (_, act) => {
  const rows = () => rowsOf('ship', 'boat', 'raft');
  drag('ship', 'cove');
  act();
  // A return mounts new views, which again need a frame to set up.
  await nextFrame();
  // The ship took row 1, so the boat moved to row 0, which the ship had left.
  expect(rows()).toEqual([1, 0, 2]);
  drag('raft', 'cove');
  // The raft takes row 1 from the ship, which goes to the raft's old row 2.
  expect(rows()).toEqual([2, 0, 1]);
});

it('leaves room for an item that is yet to come', () => {
  drag('ship', 'pier');
  stage.frames.play(3000);
  // The ship lies in row 3, where the punt began, so the punt appears in row 0, the one left free.
  expect(rowsOf('ship', 'punt')).toEqual([3, 0]);
});

it('takes an item back that comes late once the learner seeks over its cue, not before', () => {
  const timeline = stage.slide().currentTimeline();
  // Start and end frame the jump as they do when a learner uses the seek bar.
  const seek = (ms: number) => {
    timeline.onSeekStart();
    timeline.seek(ms);
    timeline.onSeekEnd();
  };
  // Past the cue at 2000 first, since the punt has to be on stage to be dragged.
  seek(3000);
  drag('punt', 'bay');
  seek(0);
  // The drop sent the ship from row 0 to the punt's row 3, and seeking back to the start changes
  // nothing of that.
  expect([...answers(), ...rowsOf('ship', 'punt')]).toEqual(['punt', '', 3, 0]);
  seek(3000);
  // Now the seek crosses the cue at 2000: the punt returns to row 3, the bay is empty and the ship
  // has row 0 again.
  expect([...answers(), ...rowsOf('ship', 'punt')]).toEqual(['', '', 0, 3]);
});

it.each(['touchend', 'touchcancel'])('lights an item until the finger has left it: %s', (end) => {
  // Empty touch lists on a plain event are enough here, as the test is about the event types
  // alone.
  const finger = { touches: [], changedTouches: [] };
  const touch = (type: string) =>
    stage
      .element('ship')
      .querySelector('svg')
      ?.dispatchEvent(Object.assign(new Event(type), finger));
  const isLit = () => stage.element('ship').querySelector('.slide-object-dragitem-hover') !== null;
  touch('touchstart');
  expect(isLit()).toBe(true);
  touch(end);
  expect(isLit()).toBe(false);
});
