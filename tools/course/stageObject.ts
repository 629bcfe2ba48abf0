/** Slide objects as course files write them. */
import type {
  AccessibilityType,
  SlideObjectFields,
  SlideObjectRecord,
} from '../../src/course-data/index.ts';

/**
 * An object on its slide. Ids are names, which the builder turns into ids; depth and keyboard order
 * follow from the object's place in its list.
 */
export type StageObject = SlideObjectRecord & {
  /**
   * When the timeline brings the object in: milliseconds, with an animation of the object if it
   * has one called "Entrance". "later" leaves it to a trigger. From the start when absent.
   */
  appears?: number | 'later';
};

/** A place on the slide, in its pixels, or in those of the group that holds the object. */
export interface Place {
  name: string;
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Any other field of the record, where an object needs it. */
export type Extras = Partial<Omit<SlideObjectFields, 'id'>> & Pick<StageObject, 'appears'>;

/** The fields that every object has, with their usual values. */
export function placed(place: Place, extras: Extras = {}): SlideObjectFields {
  const { name, x, y, width, height } = place;
  return {
    id: name,
    xPos: x,
    yPos: y,
    width,
    height,
    rotation: 0,
    rotateXPos: width / 2,
    rotateYPos: height / 2,
    scaleX: 100,
    scaleY: 100,
    alpha: 100,
    depth: 0,
    tabIndex: 0,
    tabEnabled: true,
    xOffset: 0,
    yOffset: 0,
    shapemaskId: '',
    scrolling: true,
    shuffleLock: false,
    resume: false,
    useHandCursor: true,
    ...extras,
  };
}

/** What only decorates takes no keyboard focus and says nothing to a screen reader. */
export const roleOf = (extras: Extras, label: string): Partial<SlideObjectFields> =>
  label ? { accType: extras.accType ?? accessibilityType(extras) } : { tabEnabled: false };

const accessibilityType = (extras: Extras): AccessibilityType =>
  extras.events?.some((trigger) => trigger.kind === 'onrelease') ? 'button' : 'text';
