/*
 * Holds slide objects and picks the class of each from the `kind` in its record, with
 * `SlideObject` for kinds that have none of their own. Group classes also receive an `objects`
 * association to this same collection class, so groups can stand inside groups. `findNestedObject`
 * looks through that association.
 */
import type { SlideObjectKind } from '../../../course-data/index.ts';
import { addAssociation, extend } from '../../helpers/extend.ts';
import { DragitemSlideObject } from '../../models/presentation/DragitemSlideObject.ts';
import { DropareaSlideObject } from '../../models/presentation/DropareaSlideObject.ts';
import { DropListSlideObject } from '../../models/presentation/DropListSlideObject.ts';
import { ExpandingLabelSlideObject } from '../../models/presentation/ExpandingLabelSlideObject.ts';
import { GroupingSlideObject } from '../../models/presentation/GroupingSlideObject.ts';
import { ScrollAreaSlideObject } from '../../models/presentation/ScrollAreaSlideObject.ts';
import { SequenceCtrlSlideObject } from '../../models/presentation/SequenceCtrlSlideObject.ts';
import { ShuffledGroupingSlideObject } from '../../models/presentation/ShuffledGroupingSlideObject.ts';
import { SlideFrameSlideObject } from '../../models/presentation/SlideFrameSlideObject.ts';
import { SlideObject } from '../../models/presentation/SlideObject.ts';
import { StateGroupSlideObject } from '../../models/presentation/StateGroupSlideObject.ts';
import { TextInputSlideObject } from '../../models/presentation/TextInputSlideObject.ts';
import type { Attributes, ModelOptions } from '../../platform/Model.ts';
import { BaseCollection } from '../BaseCollection.ts';

/**
 * A kind listed here gets its class through the spread into `classes` and its `objects` in the
 * static block below. A group kind added to `classes` alone would miss the second.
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
    // Made here because this module already imports the group models; importing `SlideObjects`
    // there would close a cycle.
    for (const group of Object.values(groups)) addAssociation(group, 'objects', SlideObjects);
  }

  /** One level down: the object of that id inside any of the groups. */
  findNestedObject(id: string): SlideObject | undefined {
    // Objects of the collection itself aren't compared with the id, nor are those in a group
    // within a group. The first match in order wins.
    for (const object of this) {
      // For an object without `objects`, `?.` ends the whole chain, so `get` isn't reached.
      const found = object.objects?.().get(id);
      if (found) return found;
    }
    return undefined;
  }

  protected override build(record: Attributes, options: ModelOptions): SlideObject {
    // `scrollarea` gives `ScrollAreaSlideObject`; a kind that isn't in the table, or a record
    // without one, gives `SlideObject`.
    const Kind = classes[record.kind as SlideObjectKind] ?? SlideObject;
    return new Kind(record, options);
  }
}
