import type { TriggerOf } from '../../../course-data/index.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';

type OutsideTrigger = TriggerOf<'onclickoutsideobjects'>;

/** What a press has met as it began. */
export interface Pressed {
  /** The objects around the place, the nearest first. */
  ids: string[];
  openLayers: readonly SlideLayer[];
}

/**
 * Runs what the author has attached to a click beside certain objects, on the open layers from the
 * top down and first on the slide itself. A modal layer keeps the click from what lies below it. One
 * that has opened since the press began hears nothing, and the click isn't beside its objects.
 */
export function runOutsideTriggers(
  slide: Slide,
  trigger: string,
  { ids, openLayers }: Pressed,
): void {
  const layers = [...slide.slideLayers().activeLayers].reverse();
  const open = layers.filter((layer) => openLayers.includes(layer));
  const modal = open.findIndex((layer) => layer.modal());
  const reached: (Slide | SlideLayer)[] = modal < 0 ? [slide, ...open] : open.slice(0, modal + 1);
  const isNew = (id: string) => layers.some((layer) => layer.id === id && !open.includes(layer));
  const isOutside = (record: object) =>
    !(record as OutsideTrigger).objects.some(({ value }) => {
      const path = String(value).split('.');
      return ids.includes(path.at(-1) ?? '') || path.some(isNew);
    });
  for (const model of reached) model.executeFilteredPlayerEvent(isOutside, trigger);
}
