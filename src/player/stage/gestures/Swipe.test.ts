// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { appState } from '../../course/appState.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';
import { Swipe, type SwipedView } from './Swipe.ts';

let stage: Stage;

afterEach(() => stage.close());

const outline = { enabled: false, search: false };
const toAnotherSlide: ActionRecord[] = [
  { kind: 'gotoplay', objRef: { type: 'string', value: '_player.scene.stage' } },
];

/** A finger goes along these places, from 0 on. Gives what the slide looks like in the end. */
function swipe(onnextslide: ActionRecord[], way: number[], whileItIsThere = () => {}) {
  stage = openStage({ on: { onnextslide } });
  appState.onLayoutChanged({ outline, swipeleft: true, swiperight: true }, '_frame');
  const el = document.createElement('div');
  const neighbour = document.createElement('div');
  const slideContainer = { find: () => neighbour, setLoaderStyle() {} };
  const props = { model: stage.slide(), winScale: 1, slideContainer };
  const swiped = new Swipe({ el, props } as unknown as SwipedView);
  whileItIsThere();
  const touch = (type: string, pageX = 0) =>
    el.dispatchEvent(Object.assign(new Event(type), { touches: [{ pageX, pageY: 0 }] }));
  touch('touchstart');
  for (const x of way) touch('touchmove', x);
  touch('touchend');
  stage.frames.play(1000);
  swiped.destroy();
  return { place: el.style.translate, neighbour: neighbour.style.width };
}

it.each([
  ['that only brings a message', tell('not yet'), [-150, -300], 'not yet'],
  ['by a finger that rests', toAnotherSlide, [0], ''],
  ['by a finger that comes back', toAnotherSlide, [-300, 0], ''],
])('leaves the slide in sight: a swipe %s', (_, onnextslide, way, heard) => {
  expect(swipe(onnextslide, way)).toEqual({ place: '', neighbour: '' });
  expect(stage.heard()).toBe(heard);
});

it.each([
  ['_frame', ''],
  ['LightboxWnd', 'next'],
])('goes by the layout of the frame alone: another one for %s', (windowId, heard) => {
  swipe(tell('next'), [-300], () => appState.onLayoutChanged({ outline }, windowId));
  expect(stage.heard()).toBe(heard);
});
