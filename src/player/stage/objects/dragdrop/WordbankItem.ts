/*
 * Seats a word in a gap and sends it home again. Seating disables the word's model and moves it
 * into the container where the gap wants it; goHome takes both back and restores the shuffled
 * position. A drag that ends outside a gap goes through the item's unDrop.
 */
import { landingOf } from '../../gestures/dragging/Droppable.ts';
import type { DragitemSlideObjectView, ItemRules } from './DragitemSlideObjectView.tsx';
import type { DropareaSlideObjectView } from './DropareaSlideObjectView.tsx';

/** A word fills a gap, and stays there until another one takes its place. */
export class WordbankItem implements ItemRules {
  constructor(private readonly item: DragitemSlideObjectView) {}

  seat(area: DropareaSlideObjectView): void {
    const { item } = this;
    item.model.prop('Enabled', false);
    item.setState({ dropped: true, hovered: false, isBare: true });
    area.setDropChild(item);
    item.model.prop('TimelineControlled', false);
    item.model.prop('SelectedItem', 1);
    item.model.reparentChild(landingOf(area.model).container);
    item.moveOnto(area);
  }

  leave(): void {
    this.goHome();
  }

  goHome(): void {
    const { item } = this;
    const { model } = item;
    // Only seat has disabled the word, so one that was not dropped keeps the Enabled it has.
    if (item.state.dropped) model.prop('Enabled', true);
    item.setState({ dropped: false, isBare: false });
    model.reattachChild();
    model.prop({ RawXPos: model.prop('ShuffleXPos'), RawYPos: model.prop('ShuffleYPos') });
  }

  onEnd(isDropped: boolean): void {
    if (!isDropped) this.item.unDrop();
  }
}
