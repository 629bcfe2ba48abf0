import type { ActionRecord, TimelineCue } from '../../src/course-data/index.ts';
import type { Place, SlideNames } from './names.ts';
import type { Layer, Slide } from './slide.ts';
import type { StageObject } from './stageObject.ts';

/** The cues of a layer's timeline: one for each time, in the order in which they run. */
export function cuesOf(layer: Slide | Layer, place: Place, names: SlideNames): TimelineCue[] {
  const cues = [...entrances(layer.objects, place, names), ...(layer.cues ?? [])];
  const times = [...new Set(cues.map((cue) => cue.time))].sort((a, b) => a - b);
  return times.map((time) => ({
    kind: 'ontimelinetick',
    time,
    actions: cues.filter((cue) => cue.time === time).flatMap((cue) => cue.actions),
  }));
}

/** Nothing is on stage until the timeline, or a trigger, shows it. */
function entrances(objects: StageObject[], layer: Place, names: SlideNames): TimelineCue[] {
  return objects.flatMap((object) => {
    const inside = 'objects' in object ? entrances(object.objects, layer, names) : [];
    const { appears = 0, animations = [] } = object;
    if (appears === 'later') return inside;
    const isAnimated = animations.some((animation) => animation.id === 'Entrance');
    const show: ActionRecord = {
      kind: 'show',
      ...(isAnimated
        ? { transition: 'custom', animationId: 'Entrance', reverse: false }
        : { transition: 'appear' }),
      objRef: { type: 'string', value: names.pathBetween(layer, names.placeOf(object)) },
    };
    return [{ time: appears, actions: [show] }, ...inside];
  });
}
