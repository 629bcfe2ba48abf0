// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { appState } from '../../course/appState.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';
import { Swipe, type SwipedView } from './Swipe.ts';

let stage: Stage;

afterEach(() => stage.close());

const toAnotherSlide: ActionRecord[] = [
  { kind: 'gotoplay', objRef: { type: 'string', value: '_player.scene.stage' } },
];

it.each([
  ['that only brings a message', tell('not yet'), [-150, -300], 'not yet'],
  ['by a finger that rests', toAnotherSlide, [0], ''],
  ['by a finger that comes back', toAnotherSlide, [-300, 0], ''],
])('leaves the slide in sight: a swipe %s', (_, onnextslide, way, heard) => {
  stage = openStage({ on: { onnextslide } });
  appState.currentLayout({ swipeleft: true, swiperight: true } as never);
  const el = document.createElement('div');
  const neighbour = document.createElement('div');
  const slideContainer = { find: () => neighbour, setLoaderStyle() {} };
  const props = { model: stage.slide(), winScale: 1, slideContainer };
  const swipe = new Swipe({ el, props } as unknown as SwipedView);
  const touch = (type: string, pageX = 0) =>
    el.dispatchEvent(Object.assign(new Event(type), { touches: [{ pageX, pageY: 0 }] }));

  touch('touchstart');
  for (const x of way) touch('touchmove', x);
  touch('touchend');
  stage.frames.play(1000);
  expect([el.style.translate, neighbour.style.width, stage.heard()]).toEqual(['', '', heard]);
  swipe.destroy();
});
