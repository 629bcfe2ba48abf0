import { parentNodesOf, registerEvent, removal } from './eventHelper.ts';

/** The ids of the objects around each place that was pressed, the nearest first. */
const pressedIds = new WeakMap<EventTarget, string[]>();

/** A finger is lifted from what it has pressed, also when another one came meanwhile. */
const placeOf = ({ type, target }: Event) =>
  type.startsWith('touch') ? (target as EventTarget) : document;

/** Every release, with what was pressed. The slide tells which objects lie outside of that. */
registerEvent('clickoutsideobjects', (on) => (element, callback) => {
  const press = (event: Event) => {
    const target = event.target as HTMLElement;
    const around = [target, ...(parentNodesOf(target) as HTMLElement[])];
    const ids = around.flatMap(({ dataset }) => dataset.modelId ?? []);
    pressedIds.set(placeOf(event), ids);
    return false;
  };
  const release = (event: Event) => ({ data: pressedIds.get(placeOf(event)) ?? [] });
  const options = { isCapturing: true, hearsAllFingers: true };
  return removal(
    on(element, 'mousedown', press, callback, options),
    on(element, 'touchstart', press, callback, options),
    on(element, 'mouseup', release, callback, options),
    on(element, 'touchend', release, callback, options),
  );
});
