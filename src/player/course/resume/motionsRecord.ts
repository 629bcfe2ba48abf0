import { events } from '../../base/events.ts';
import { endMotion, type Motion } from '../animations/Motion.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { completeToggle } from '../objects/showable.ts';
import type { Slide } from '../slide/Slide.ts';
import { unsignedField } from './fields.ts';
import { RecordReader } from './RecordReader.ts';

/** What a motion does with its object. The first two lead it somewhere, and back from there. */
const kind = { FORTH: 0, BACK: 1, SHOW: 2, HIDE: 3 };

/**
 * What the learner had set moving when they left. Its objects come back as it was to leave them; what is
 * to follow its end is still to come. Each takes eight characters: the places of the layer, the object and
 * the animation, and the kind.
 */
export const writeMotions = (slide: Slide, isForced: boolean): string =>
  slide
    .slideLayers()
    .toArray()
    .flatMap((layer, place) =>
      layer.getRecordedObjects(isForced).flatMap((object) => fieldsOf(object, place)),
    )
    .map((field) => unsignedField(field))
    .join('');

function fieldsOf(object: SlideObject, layer: number): number[] {
  const { motion } = object;
  if (!motion) return [];
  const { animation, isReverse, isHide, complete } = motion;
  const toggle = isHide ? kind.HIDE : kind.SHOW;
  const move = isReverse ? kind.BACK : kind.FORTH;
  const place = object.animations().indexOf(animation);
  return [layer, object.prop('slideIndex'), place, complete ? toggle : move];
}

/** Gives what ends each of them, for when the slide is there. */
export function readMotions(slide: Slide, text: string): (() => void)[] {
  const reader = new RecordReader(text);
  const endings: (() => void)[] = [];
  while (reader.rest) {
    const [layer = 0, place = 0, name = 0, does] = [2, 2, 2, 2].map((width) =>
      reader.unsigned(width),
    );
    const object = slide.slideLayers().at(layer)?.getObjectByIndex(place);
    const animation = object?.animations().at(name);
    if (!object || !animation) continue;
    const isShow = does === kind.SHOW;
    const isHide = does === kind.HIDE;
    const motion: Motion = { animation, isReverse: does === kind.BACK, isHide };
    if (isShow || isHide) motion.complete = () => completeToggle(object, isShow);
    object.motion = motion;
    endings.push(() => endInTurn(object, motion));
  }
  return endings;
}

/** One that a layer holds, or that lies on a closed one, has yet to go on. */
function endInTurn(object: SlideObject, motion: Motion): void {
  const timeline = object.getLayer().timeline();
  const end = () => {
    if (object.motion !== motion) return;
    object.motion = undefined;
    endMotion(object, motion);
  };
  if (timeline.isPlaying() || timeline.isHalted()) end();
  else timeline.once(events.timeline.PLAYING, end);
}
