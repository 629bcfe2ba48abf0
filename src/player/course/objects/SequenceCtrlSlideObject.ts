import type { ListItem } from '../../../course-data/index.ts';
import { extend } from '../../base/extend.ts';
import { shuffled } from '../../base/shuffled.ts';
import { SlideObject } from './SlideObject.ts';

const PLACES = Array.from({ length: 10 }, (_, place) => `_pos${place}`);

/** A list that the learner brings into order. */
export class SequenceCtrlSlideObject extends SlideObject {
  static {
    extend(this, {
      followsTimeline: false,
      variableProps: {
        ...Object.fromEntries(
          PLACES.map((name) => [name, { type: 'string' as const, value: '', resume: false }]),
        ),
        ItemOrder: { type: 'string', value: '' },
      },
    });
  }

  /** As the author wrote them. */
  declare itemsListOrder: readonly ListItem[];
  /** As they are shown at first. */
  declare itemslist: readonly ListItem[];

  override initialize(): void {
    // Without its name an entry has no place in an answer.
    this.itemsListOrder = this.data()?.itemlist?.filter(({ itemdata }) => itemdata) ?? [];
    this.itemslist = shuffled(this.itemsListOrder);
    this.startOrder();
  }

  /** An entry's place in the author's order. */
  getIndexByData(itemdata: string): number {
    return this.itemsListOrder.findIndex((item) => item.itemdata === itemdata);
  }

  /** Questions and triggers ask what stands at each place. */
  writePlaces(items: readonly ListItem[]): void {
    for (const [place, name] of PLACES.entries()) {
      const itemdata = items[place]?.itemdata ?? '';
      this.playerProps.set({ [name]: itemdata });
      this.getVariableProp(name)?.value(itemdata);
    }
  }

  override resetObjectBeforeResume(isLimited?: boolean): void {
    super.resetObjectBeforeResume(isLimited);
    this.startOrder();
  }

  private startOrder(): void {
    if (this.prop('ItemOrder')) return;
    const order = this.itemslist.map((item) => this.itemsListOrder.indexOf(item));
    this.prop('ItemOrder', order.join(''));
  }
}
