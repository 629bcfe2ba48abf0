import type { Pressed } from '../../course/triggers/outsideTriggers.ts';
import type { SlideView } from '../SlideView.tsx';
import { parentNodesOf, registerEvent, removal } from './eventHelper.ts';

/** A finger is lifted from what it has pressed, also when another one came meanwhile. */
const placeOf = ({ type, target }: Event) =>
  type.startsWith('touch') ? (target as EventTarget) : document;

/** Every release, with what the press has met. The slide tells which objects lie outside of that. */
registerEvent('clickoutsideobjects', (on) => (element, callback, view) => {
  const pressed = new WeakMap<EventTarget, Pressed>();
  const press = (event: Event) => {
    const target = event.target as HTMLElement;
    const around = [target, ...(parentNodesOf(target) as HTMLElement[])];
    const ids = around.flatMap(({ dataset }) => dataset.modelId ?? []);
    const openLayers = (view as SlideView).props.model.slideLayers().activeLayers;
    pressed.set(placeOf(event), { ids, openLayers });
    return false;
  };
  const release = (event: Event) => ({
    data: pressed.get(placeOf(event)) ?? { ids: [], openLayers: [] },
  });
  // The object that is pressed may open what this closes.
  const options = { isCapturing: true, hearsAllFingers: true, isFirst: true };
  return removal(
    on(element, 'mousedown', press, callback, options),
    on(element, 'touchstart', press, callback, options),
    on(element, 'mouseup', release, callback, options),
    on(element, 'touchend', release, callback, options),
  );
});
