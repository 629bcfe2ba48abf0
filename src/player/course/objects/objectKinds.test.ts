/*
 * Opens small courses with one object of a special kind and checks what that kind adds: shuffled
 * places, states, a drawn item order, a choice that outlives a reset, and the numbering on the
 * layer. The object under test has the id "it", and the tests reach it through the slide or the
 * course. Random orders are not fixed beforehand, so the tests check what must hold for whichever
 * order is drawn.
 */
import { expect, it } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { show, showLayer } from '../../testing/records.ts';
import { actionManager } from '../triggers/actionManager.ts';
import type { DropListSlideObject } from './DropListSlideObject.ts';
import type { SequenceCtrlSlideObject } from './SequenceCtrlSlideObject.ts';
import type { SlideObject } from './SlideObject.ts';

const size = { width: 100, height: 30, scaleX: 100, scaleY: 100, rotation: 0, alpha: 100 };
/**
 * The boxes are 30 high and start 40 apart, so they form a column with gaps of 10.
 */
const choice = (id: string, place: number, more = {}) => {
  return { kind: 'vectorshape', id, xPos: 0, yPos: place * 40, tabIndex: place, ...size, ...more };
};
const items = ['red', 'green', 'blue', 'grey'].map((itemdata) => ({ itemdata }));

/** One object of a kind, on the slide or on a layer over it. */
function open(record: object, isOnLayer = false): OpenCourse {
  const objects = [{ id: 'it', record: record as never }];
  // On a layer the object's path gains the layer's id, "tip.it" instead of "it".
  return openCourse({
    slides: [isOnLayer ? { id: 'a', layers: [{ id: 'tip', objects }] } : { id: 'a', objects }],
  });
}

it.each([false, true])('a shuffle group shuffles, on a layer: %s', (isOnLayer) => {
  const objects = [
    choice('a', 0),
    choice('b', 1),
    choice('c', 2),
    choice('none', 3, { shuffleLock: true }),
  ];
  const seen = new Set<string>();
  for (let launch = 0; launch < 40; launch += 1) {
    const course = open({ kind: 'shufflegroup', shuffle: true, objects }, isOnLayer);
    const slide = course.slide();
    if (isOnLayer) actionManager.executeAction(showLayer('tip'), { context: slide });
    const group = slide.resolvePath(isOnLayer ? 'tip.it' : 'it') as SlideObject;
    const order = (group.getChildren() as SlideObject[])
      .sort((one, other) => one.prop('RawYPos') - other.prop('RawYPos'))
      .map((child, place) => {
        // With equal heights the places stay 0, 40, 80 and 120 whoever fills them, and the tab
        // order has to follow the new places.
        expect([child.prop('RawYPos'), child.prop('tabIndex')]).toEqual([place * 40, place]);
        return child.id;
      });
    expect(order.at(-1)).toBe('none');
    seen.add(order.join());
  }
  // Three unlocked choices allow six orders. A group that kept the authored order, or switched
  // between two, would fail here.
  expect(seen.size).toBeGreaterThan(2);
});

it('a state group does what its state says, and knows no other', () => {
  const actionstates = [{ kind: 'state', name: 'open', clickdef: [], actions: [show('lid')] }];
  const course = open({ kind: 'stategroup', actionstates, objects: [choice('lid', 0)] });
  const setState = (value: string): ActionRecord => {
    const objRef = { type: 'string', value: 'it' } as const;
    return { kind: 'setobjstate', objRef, stateRef: { type: 'string', value } };
  };
  const lid = course.slide().resolvePath<SlideObject>('it.lid');
  // The unknown name comes second, so a state that took any name would end as "lost". OnStage
  // starts false, so true means the state's own action ran.
  actionManager.executeActions([setState('open'), setState('lost')], { context: course.slide() });
  expect([course.object('it').prop('ObjectState'), lid?.prop('OnStage')]).toEqual(['open', true]);
});

it('a sequence starts in an order that its variable tells', () => {
  const course = open({ kind: 'sequencectrl', data: { itemlist: items } });
  const sequence = course.object('it') as SequenceCtrlSlideObject;
  const order = sequence.itemslist.map(({ itemdata }) => sequence.getIndexByData(itemdata));
  // Sorts a copy, because the next check needs the order as it was drawn.
  expect([...order].sort()).toEqual([0, 1, 2, 3]);
  expect(sequence.variables().get('ItemOrder')?.value()).toBe(order.join(''));
});

it('a drop list keeps its choice by the author order', () => {
  const course = open({ kind: 'droplist', shuffle: true, data: { itemlist: items } });
  const list = course.object('it') as DropListSlideObject;
  // Index 2 counts in the authored list, so it means blue wherever the shuffle has put that item.
  list.prop('SelectedItemIndex', 2);
  const record = list.getFullResumeData(true);
  list.resetResume();
  // Proves the choice is gone, so that only the record can bring it back.
  expect(list.prop('SelectedItemIndex')).toBe(-1);
  list.setResumeData(record);
  expect(list.getPlayerPropsRaw()).toMatchObject({
    SelectedItemIndex: 2,
    SelectedItemData: 'blue',
  });
});

it('numbers the objects of a layer depth first, without shuffle groups', () => {
  const group = { kind: 'objgroup', id: 'g', ...size, objects: [choice('c', 0)] };
  const objects = [choice('a', 0), group];
  const course = open({ kind: 'shufflegroup', objects });
  const layer = course.slide().getBaseLayer();
  expect(layer.objectIndex.map(({ id }) => id)).toEqual(['a', 'g', 'c']);
  expect(layer.objDecendants.map(({ id }) => id)).toEqual(['a', 'g', 'c', 'it']);
  // The shuffle group takes no number, so a is 0 and g is 1. Resume data know objects by this
  // place.
  expect(course.object('g').prop('slideIndex')).toBe(1);
});
