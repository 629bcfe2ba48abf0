/*
 * Turns the records of a layer or group into slide objects, each of the class that its kind calls
 * for. `build` looks the kind up in `classes`, falls back on SlideObject and fills in the placing
 * that the record leaves out. Loading the module also gives the group classes their `objects`,
 * collections of this same class.
 */
import type { SlideObjectKind } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import { addAssociation, extend } from '../../base/extend.ts';
import type { Attributes, ModelOptions } from '../../base/Model.ts';
import { DragitemSlideObject } from './DragitemSlideObject.ts';
import { DropareaSlideObject } from './DropareaSlideObject.ts';
import { DropListSlideObject } from './DropListSlideObject.ts';
import { ExpandingLabelSlideObject } from './ExpandingLabelSlideObject.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';
import { ScrollAreaSlideObject } from './ScrollAreaSlideObject.ts';
import { SequenceCtrlSlideObject } from './SequenceCtrlSlideObject.ts';
import { ShuffledGroupingSlideObject } from './ShuffledGroupingSlideObject.ts';
import { SlideFrameSlideObject } from './SlideFrameSlideObject.ts';
import { SlideObject } from './SlideObject.ts';
import { StateGroupSlideObject } from './StateGroupSlideObject.ts';
import { TextInputSlideObject } from './TextInputSlideObject.ts';

/**
 * Apart from `classes` because these kinds also get `objects` below; a new kind of group belongs
 * here.
 */
const groups = {
  objgroup: GroupingSlideObject,
  stategroup: StateGroupSlideObject,
  shufflegroup: ShuffledGroupingSlideObject,
  scrollarea: ScrollAreaSlideObject,
  expandinglabel: ExpandingLabelSlideObject,
};

/** The kinds with a class of their own. */
const classes: Partial<Record<SlideObjectKind, typeof SlideObject>> = {
  ...groups,
  textinput: TextInputSlideObject,
  droplist: DropListSlideObject,
  droparea: DropareaSlideObject,
  dragitem: DragitemSlideObject,
  sequencectrl: SequenceCtrlSlideObject,
  slideframe: SlideFrameSlideObject,
};

/** The objects of a layer, or of a group. */
export class SlideObjects extends BaseCollection<SlideObject> {
  static {
    extend(this, { model: SlideObject });
    // The group classes can't do this themselves: this module imports them, and importing it back
    // would close a cycle.
    for (const group of Object.values(groups)) addAssociation(group, 'objects', SlideObjects);
  }

  /** One level down: the object of that id inside any of the groups. */
  findNestedObject(id: string): SlideObject | undefined {
    // Kinds without `objects` are passed over, and this collection's own objects are not compared.
    for (const object of this) {
      const found = object.objects?.().get(id);
      if (found) return found;
    }
    return undefined;
  }

  protected override build(record: Attributes, options: ModelOptions): SlideObject {
    const Kind = classes[record.kind as SlideObjectKind] ?? SlideObject;
    // The record is spread last, so its own values win. With a width of 200 and a height of 80 it
    // turns about (100, 40), unless it names another point.
    return new Kind({ ...centreOf(record), ...UPRIGHT, ...record }, options);
  }
}

/** How an object stands whose record does not say. */
const UPRIGHT = { xPos: 0, yPos: 0, rotation: 0, scaleX: 100, scaleY: 100, alpha: 100 };

const centreOf = ({ width = 0, height = 0 }: Attributes) => ({
  rotateXPos: Number(width) / 2,
  rotateYPos: Number(height) / 2,
});
