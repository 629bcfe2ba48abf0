/*
 * Keeps the tie between a drop area and the item lying in it. The area's dropChild and the item's
 * drop point at each other, while SelectedItem in the area's model holds the item's slide index,
 * or -1 for none. The rules of an item call setDropChild to seat it, and release undoes the tie.
 * From SelectedItem alone resumeReview finds the item again, and performReview judges the item
 * that is tied.
 */
import { extendView } from '../../../view/viewOverride.ts';
import { DroppableHelper } from '../../gestures/dragging/DroppableHelper.ts';
import type { SlideObjectView } from '../SlideObjectView.tsx';
import { DragdropSlideObjectView } from './DragdropSlideObjectView.tsx';
import type { DragitemSlideObjectView } from './DragitemSlideObjectView.tsx';

/** Where an item of a word bank or of a matching question is dropped. It holds one. */
export class DropareaSlideObjectView extends DragdropSlideObjectView {
  static {
    extendView(this, {
      displayName: 'DropareaSlideObject',
      shortEvents: {
        model: {
          setReview: 'onSetReview',
          resumeReview: 'resumeReview',
          'resume:reset': 'forgetDropChild',
        },
      },
    });
  }

  declare dropChild?: DragitemSlideObjectView;
  declare private droppableHelper: DroppableHelper;

  get isArea(): boolean {
    return true;
  }

  override didMount(): void {
    super.didMount();
    const el = this.el as HTMLElement;
    this.droppableHelper = new DroppableHelper(el, { data: this, view: this });
  }

  override willUnmount(): void {
    this.droppableHelper.unregister();
  }

  protected setUp(): void {
    this.resumeReview();
  }

  /** The keyboard passes over a gap that is filled: its word has the focus. */
  isTabbable(): boolean {
    // An area of a matching question can be reached whether it is filled or not; a gap only while
    // SelectedItem is -1.
    return !this.isWordbank || this.model.prop('SelectedItem') === -1;
  }

  setDropChild(item: DragitemSlideObjectView): void {
    const { dropChild, model } = this;
    if (dropChild === item) return;
    dropChild?.unDrop();
    // The former area must let go before item.drop is set to this one: release clears item.drop
    // and would wipe out the new tie if it ran later.
    item.drop?.release(item);
    this.dropChild = item;
    item.drop = this;
    // This index is what resumeReview later looks up in the layer to find the item again.
    model.prop('SelectedItem', item.slideIndex);
    model.prop({ DragConnectData: item.authored.connectdata ?? '', TimelineControlled: false });
  }

  /** The item goes elsewhere. */
  release(item: DragitemSlideObjectView): void {
    item.drop = undefined;
    // If another item lies here by now, the model's record belongs to that one and must stay.
    if (this.dropChild !== item) return;
    this.dropChild = undefined;
    this.model.prop('SelectedItem', -1);
    this.model.prop('DragConnectData', '');
  }

  /** The model begins anew, and knows by itself what it holds. */
  forgetDropChild(): void {
    if (this.dropChild) this.dropChild.drop = undefined;
    this.dropChild = undefined;
  }

  /** Takes back what lay here when the learner left. */
  resumeReview(): void {
    const selected = this.model.prop('SelectedItem') ?? -1;
    const item = this.model.getLayer().getObjectByIndex(selected);
    const view = item?.isKind('dragitem') ? (item.currView as SlideObjectView | null) : undefined;
    const innard = view?.innard as DragitemSlideObjectView | undefined;
    // Both setUp and the resumeReview event lead here, so an item that is already tied is not
    // seated a second time.
    if (innard && innard !== this.dropChild) innard.reseat(this);
  }

  performReview(): void {
    const { dropChild, authored } = this;
    if (this.isWordbank) {
      this.setState({ reviewStroke: dropChild?.authored.reviewdata ? 'green' : 'red' });
      return;
    }
    // The test for undefined comes first because an empty area must count as wrong even if its own
    // reviewdata is undefined too.
    const isRight =
      dropChild !== undefined && dropChild.authored.reviewdata === authored.reviewdata;
    this.setState({ reviewDot: isRight ? 'drop-correct' : 'drop-incorrect' });
    if (isRight) dropChild.performReview();
  }
}
