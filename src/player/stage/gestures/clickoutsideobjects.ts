import { parentNodesOf, registerEvent, removal } from './eventHelper.ts';

/** The ids of the objects around the place that was pressed last, the nearest first. */
let pressedIds: string[] = [];

/** Every release, with what was pressed. The slide tells which objects lie outside of that. */
registerEvent('clickoutsideobjects', (on) => (element, callback) => {
  const press = ({ target }: Event) => {
    const around = parentNodesOf(target as Element) as HTMLElement[];
    pressedIds = around.flatMap(({ dataset }) => dataset.modelId ?? []);
    return false;
  };
  const release = () => ({ data: pressedIds });
  const options = { isCapturing: true };
  return removal(
    on(element, 'mousedown', press, callback, options),
    on(element, 'touchstart', press, callback, options),
    on(element, 'mouseup', release, callback, options),
    on(element, 'touchend', release, callback, options),
  );
});
