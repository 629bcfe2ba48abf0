import type { Point } from '../../../base/utils.ts';
import { type Rectangle, unionArea } from '../../geometry/rectangles.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import { autoScroll } from '../../gestures/dragging/autoScroll.ts';
import type { DraggableHelper } from '../../gestures/dragging/DraggableHelper.ts';
import { bestOf } from '../../gestures/dragging/dropTargets.ts';
import type { SlideObjectView } from '../SlideObjectView.tsx';
import { NOTCH_WIDTH } from './DragdropShape.tsx';
import type { DragitemSlideObjectView, ItemRules } from './DragitemSlideObjectView.tsx';
import type { DropareaSlideObjectView } from './DropareaSlideObjectView.tsx';

/** An item docks onto its partner, and trades places with one that is in its way. */
export class MatchingItem implements ItemRules {
  /** Where it lay before the last drag. */
  private old?: Point;
  /** Where it docked. */
  private docked?: Point;
  private scrollingArea?: Element | null;
  /** Ends the scrolling. */
  stop?: () => void;

  constructor(private readonly item: DragitemSlideObjectView) {}

  onGrab(): void {
    this.old = this.place;
    // While it is held it lies elsewhere in the page.
    this.scrollingArea = this.item.el?.closest('.scrollarea-area');
  }

  /** What is held at the edge of a scroll area moves its contents. */
  onStart(drag: DraggableHelper): void {
    if (!this.scrollingArea) return;
    this.stop = autoScroll(
      this.scrollingArea,
      this.item.props.winScale,
      () => drag.getBounds(),
      () => drag.refresh(),
    );
  }

  seat(area: DropareaSlideObjectView): void {
    const { item } = this;
    item.setState({ dropped: true, hovered: false });
    area.setDropChild(item);
    item.model.prop('TimelineControlled', false);
    item.model.prop('SelectedItem', area.slideIndex);
    item.model.reattachChild();
    item.moveOnto(area, area.model.prop('width') - NOTCH_WIDTH);
    this.docked = this.place;
  }

  /** One whose area another item has taken lies in the way there, and that one makes it go. */
  leave(): void {
    const { item, docked, old } = this;
    this.comeLoose(item.state.dropped ? docked : old);
  }

  goHome(): void {
    this.comeLoose();
  }

  onEnd(): void {
    const { item, docked } = this;
    this.stop?.();
    if (item.state.dropped && docked) {
      item.model.reattachChild();
      this.place = docked;
      this.swap(true);
    } else if (!this.swap(false)) item.unDrop();
  }

  /** The seek may have sent another item home to where this one lies. */
  onSeek(): void {
    if (this.item.state.dropped) return;
    for (const { home, item } of this.all) {
      if (!this.sharesRow()) return;
      this.place = home;
      this.item.model.prop('tabIndex', item.model.get('tabIndex'));
    }
  }

  private comeLoose(place = this.home): void {
    this.item.setState({ dropped: false });
    this.item.model.reattachChild();
    this.place = place;
  }

  /** A loose item under this one makes room: it goes where this one was. */
  private swap(isDropped: boolean): boolean {
    const { item, home, old = home } = this;
    const other = this.findCovered();
    if (!other) return false;
    const freed = other.place;
    other.place = { x: isDropped ? home.x : old.x, y: old.y };
    if (!isDropped) {
      item.model.reattachChild();
      this.place = freed;
    }
    const [own, others] = [item.model.prop('tabIndex'), other.item.model.prop('tabIndex')];
    // By the learner's hand: a seek sends home what the timeline alone has placed.
    item.model.prop({ tabIndex: others, TimelineControlled: false });
    other.item.model.prop({ tabIndex: own, TimelineControlled: false });
    return true;
  }

  /** The loose item that this one covers most. */
  private findCovered(): MatchingItem | undefined {
    const box = this.box;
    const others = this.all.filter((rules) => rules !== this && !rules.item.state.dropped);
    // Among equals the last one, which lies above the others.
    return bestOf(others.reverse(), (other) => unionArea(box, other.box));
  }

  /** Rows may touch each other. */
  private sharesRow(): boolean {
    const { all, box } = this;
    return all.some((other) => {
      if (other === this || unionArea(box, other.box) === 0) return false;
      return Math.abs(box.top - other.box.top) < this.item.model.prop('height') / 2;
    });
  }

  private get all(): MatchingItem[] {
    return this.item.model
      .getLayer()
      .objectIndex.map((object) => (object.currView as SlideObjectView | null)?.innard)
      .map((innard) => (innard as Partial<DragitemSlideObjectView> | undefined)?.rules)
      .filter((rules) => rules instanceof MatchingItem);
  }

  /** On the slide, where the page has none yet for an item that comes late. */
  private get box(): Rectangle {
    const { model, props } = this.item;
    const { x, y } = transformHelper.parentPtToSlide(props.parent, this.place.x, this.place.y);
    return { left: x, top: y, right: x + model.prop('width'), bottom: y + model.prop('height') };
  }

  private get home(): Point {
    const { model } = this.item;
    return { x: model.prop('ShuffleXPos'), y: model.prop('ShuffleYPos') };
  }

  private get place(): Point {
    const { model } = this.item;
    return { x: model.prop('RawXPos'), y: model.prop('RawYPos') };
  }

  private set place({ x, y }: Point) {
    this.item.model.prop({ RawXPos: x, RawYPos: y });
  }
}
