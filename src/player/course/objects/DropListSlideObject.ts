import type { ListItem } from '../../../course-data/index.ts';
import { extend } from '../../base/extend.ts';
import { shuffled } from '../../base/shuffled.ts';
import { SlideObject } from './SlideObject.ts';

/** A list that opens, to choose one entry from. */
export class DropListSlideObject extends SlideObject {
  static {
    extend(this, {
      followsTimeline: false,
      variableProps: { SelectedItemIndex: { type: 'number', value: -1 } },
    });
  }

  /** As the author wrote them. `SelectedItemIndex` counts in this order. */
  declare origItemsList: readonly ListItem[];
  /** As they are shown. */
  declare itemslist: readonly ListItem[];

  override initialize(): void {
    const items = this.data()?.itemlist ?? [];
    this.origItemsList = items;
    this.itemslist = this.get('shuffle') === true ? shuffled(items) : items;
  }

  override setResumeData(text: string): void {
    super.setResumeData(text);
    const chosen = this.origItemsList[this.getVariableProp('SelectedItemIndex')?.value() as number];
    if (chosen) this.prop('SelectedItemData', chosen.itemdata);
  }
}
