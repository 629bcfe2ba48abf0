/*
 * Ties one container of the sequence to a drag helper. Taking it up moves the element out of the
 * list into the layer above the slide and starts automatic scrolling; putBack undoes both. While
 * it is over a drop view, that view shows a bar, and a drop turns the view's place into a call of
 * moveItem.
 */
import { autoScroll } from '../../gestures/dragging/autoScroll.ts';
import { DraggableHelper } from '../../gestures/dragging/DraggableHelper.ts';
import type { DroppableHelper } from '../../gestures/dragging/DroppableHelper.ts';
import { getDropTargetByOverlap } from '../../gestures/dragging/dropTargets.ts';
import type { SequenceCtrlDropView } from './SequenceCtrlDropView.tsx';
import type { SequenceCtrlSlideObjectView } from './SequenceCtrlSlideObjectView.tsx';

/** Drags what stands at one place of a sequence. It floats above the slide meanwhile. */
export class SequenceDrag {
  private readonly drag: DraggableHelper;
  private stopScrolling?: () => void;
  /** Before it was taken up. */
  private transform = '';
  private next: Node | null = null;

  constructor(
    private readonly control: SequenceCtrlSlideObjectView,
    private readonly container: HTMLElement,
    place: number,
  ) {
    const drag = new DraggableHelper(control.props.parent, {
      el: container,
      // Only the drop views of this sequence are candidates, not the targets of other objects.
      getDropTarget: (droppables) =>
        getDropTargetByOverlap(
          drag.getBounds(),
          droppables.filter((each) => this.isOwn(each)),
        ),
      ondragstart: () => this.takeOut(),
      ondropdrag: (target) => viewOf(target).showBar(drag.getBounds()),
      ondropleave: (target) => viewOf(target).hideBar(),
      ondrop: (target) => {
        const { props } = viewOf(target);
        // Asked before putBack, while the item still lies where it was let go.
        const isAfter = viewOf(target).isAfter(drag.getBounds());
        viewOf(target).hideBar();
        // The element has to be in the list again before the model changes, since the redraw that
        // follows counts on finding it there.
        this.putBack();
        // On place 2 this gives 2 for the near side and 3 for the far side.
        control.moveItem(place, props.idx + Number(isAfter));
      },
      ondragend: () => this.putBack(),
      onabandon: () => this.putBack(),
    });
    this.drag = drag;
  }

  set isEnabled(isEnabled: boolean) {
    this.drag.isEnabled = isEnabled;
  }

  destroy(): void {
    this.drag.destroy();
  }

  private isOwn({ params }: DroppableHelper): boolean {
    return Object.values(this.control.refs).includes(params.view);
  }

  private takeOut(): void {
    const { container, control, drag } = this;
    // The sibling must be read before the element is appended elsewhere, which changes it.
    const { style, nextSibling } = container;
    this.transform = style.transform;
    this.next = nextSibling;
    style.opacity = '0.5';
    control.el?.closest('.slide')?.querySelector('.slide-top-container')?.append(container);
    this.stopScrolling = autoScroll(
      control.scroller,
      control.props.winScale,
      () => drag.getBounds(),
      () => drag.refresh(),
    );
  }

  /** To where its view expects it. */
  private putBack(): void {
    const { container, control } = this;
    this.stopScrolling?.();
    // Several endings of a drag lead here; once the element is back, there is nothing left to
    // restore.
    if (container.parentElement === control.items) return;
    // The old position among the siblings matters, because the view finds containers by their
    // index.
    control.items.insertBefore(container, this.next);
    Object.assign(container.style, { opacity: '', transform: this.transform });
  }
}

const viewOf = ({ params }: DroppableHelper) => params.data as SequenceCtrlDropView;
