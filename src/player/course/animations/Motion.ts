import type { TriggerRecord } from '../../../course-data/index.ts';
import type { Animation } from './Animation.ts';

/** An object moves, comes in or leaves as its author has drawn it. */
export interface Motion {
  animation: Animation;
  isReverse?: boolean;
  /** The object leaves the stage: nothing of the look is to stay. */
  isHide?: boolean;
  /** It has begun below a layer that holds the slide, and does not wait for that to close. */
  isBelowLayer?: boolean;
  /** Ends the show or hide that the motion belongs to. */
  complete?(): void;
}

/** An object, with what its author has attached to it. */
interface Movable {
  executeFilteredPlayerEvent(filter: (trigger: TriggerRecord) => boolean, name: string): unknown;
}

/** The motion is over, and what the author has attached to its end follows. */
export function endMotion(object: Movable, motion: Motion): void {
  const { animation, isReverse = false, complete } = motion;
  complete?.();
  object.executeFilteredPlayerEvent(
    (trigger) =>
      'reverse' in trigger && trigger.id === animation.id && trigger.reverse === isReverse,
    'onanimationcomplete',
  );
}
