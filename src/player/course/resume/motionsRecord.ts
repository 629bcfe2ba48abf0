import { events } from '../../base/events.ts';
import { type Replay, replays } from '../actions/replay.ts';
import { endMotion, type Motion } from '../animations/Motion.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { completeToggle } from '../objects/showable.ts';
import { unsignedField } from '../resumeText/fields.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from '../slide/Slide.ts';
import { destinationOf, isDeparture } from '../triggers/departures.ts';
import { isOnCourse } from './placementRecord.ts';
import { dropMovement } from './slideObjectResumable.ts';

/** What a motion does with its object. The first two lead it somewhere, and back from there. */
const kind = { FORTH: 0, BACK: 1, SHOW: 2, HIDE: 3 };

/**
 * In place of a layer's: what stands before this had gone on below an open layer. Earlier builds pass it
 * over.
 */
const BELOW_LAYER = 4095;

/**
 * What was moving when the learner left. Its objects come back as that was to leave them; what is to follow
 * its end is still to come. Each takes eight characters: the places of the layer, the object and the
 * animation, and the kind. As many follow where it had gone on below a layer.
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
  const place = object.animations().indexOf(motion.animation);
  const fields = [layer, object.prop('slideIndex'), place, kindOf(motion)];
  const goesOn = motion.isBelowLayer && !object.getLayer().isTimelineLayerPlayable();
  return goesOn ? [...fields, BELOW_LAYER, 0, 0, 0] : fields;
}

function kindOf({ isReverse, isHide, complete }: Motion): number {
  if (complete) return isHide ? kind.HIDE : kind.SHOW;
  return isReverse ? kind.BACK : kind.FORTH;
}

/**
 * Gives what ends each of them, for when the slide is there. What a cue has set moving again on the way
 * back ends by itself.
 */
export function readMotions(slide: Slide, text: string): (() => void)[] {
  const reader = new RecordReader(text);
  const endings: (() => void)[] = [];
  let last: Motion | undefined;
  while (reader.rest) {
    const [layer = 0, place = 0, name = 0, does] = [2, 2, 2, 2].map((width) =>
      reader.unsigned(width),
    );
    if (last && layer === BELOW_LAYER) last.isBelowLayer = true;
    last = undefined;
    const object = slide.slideLayers().at(layer)?.getObjectByIndex(place);
    const animation = object?.animations().at(name);
    if (!object || !animation) continue;
    const { motion: cued } = object;
    if (cued?.animation === animation && kindOf(cued) === does && isOnCourse(object)) continue;
    if (cued) {
      // The cue has asked too early what the learner has chosen, or where they have put it.
      dropMovement(object);
      object.forceUpdateResume();
    }
    const isShow = does === kind.SHOW;
    const isHide = does === kind.HIDE;
    const motion: Motion = { animation, isReverse: does === kind.BACK, isHide };
    if (isShow || isHide) motion.complete = () => completeToggle(object, isShow);
    object.motion = motion;
    last = motion;
    endings.push(() => endInTurn(object, motion));
  }
  return endings;
}

/**
 * Learners who have been where a jump leads have gone on by themselves, and only look back. Anywhere else it
 * may be the only way.
 */
const lookBack = (slide: Slide): Replay => ({
  leavesOut: (action, data) =>
    isDeparture(action, slide) && destinationOf(action, data)?.viewed === true,
  valueFor: (_, value) => value,
});

/**
 * One that an open layer has stopped, or that lies on a closed one, has yet to go on. What is left when one
 * leads on is still to come on the next visit.
 */
function endInTurn(object: SlideObject, motion: Motion): void {
  const slide = object.getSlide();
  const timeline = object.getLayer().timeline();
  const end = () => {
    if (object.motion !== motion || slide.visit?.isLeaving) return;
    object.motion = undefined;
    object.prop('Moved', false);
    const follow = () => replays.run(lookBack(slide), () => endMotion(object, motion));
    // A layer that closes with the end of what its own cue has moved closes itself.
    if (object.prop('TimelineControlled') && !object.getLayer().isBaseLayer()) timeline.act(follow);
    else follow();
  };
  // A layer that was left shortly before its end has come to that by now.
  const isOver = object.getLayer().isOpen && timeline.hasFinished();
  if (motion.isBelowLayer || isOver || timeline.isPlaying() || timeline.isHalted()) end();
  else timeline.once(events.timeline.PLAYING, end);
}
