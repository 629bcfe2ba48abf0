import type { TriggerOf } from '../../../course-data/index.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';

type OutsideTrigger = TriggerOf<'onclickoutsideobjects'>;

/**
 * Runs what the author has attached to a click beside certain objects, on the open layers from the
 * top down and first on the slide itself. A modal layer keeps the click from what lies below it.
 */
export function runOutsideTriggers(slide: Slide, trigger: string, pressedIds: string[]): void {
  const layers = slide.slideLayers();
  const { prevLayers } = layers;
  layers.prevLayers = undefined;
  const open = [...layers.activeLayers].reverse();
  // On touch devices the press itself may have opened or closed a layer.
  if (prevLayers && !isSameList(prevLayers, layers.activeLayers)) return;

  const modal = open.findIndex((layer) => layer.modal());
  const reached: (Slide | SlideLayer)[] = modal < 0 ? [slide, ...open] : open.slice(0, modal + 1);
  const isOutside = (record: object) =>
    !(record as OutsideTrigger).objects.some(({ value }) =>
      pressedIds.includes(String(value).split('.').at(-1) ?? ''),
    );
  for (const model of reached) model.executeFilteredPlayerEvent(isOutside, trigger);
}

const isSameList = (a: readonly unknown[], b: readonly unknown[]): boolean =>
  a.length === b.length && a.every((entry, place) => entry === b[place]);
