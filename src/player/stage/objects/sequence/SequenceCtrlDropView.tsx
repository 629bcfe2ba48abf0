/*
 * Draws one numbered place of a sequence, and registers its element as a drop target from mounting
 * to unmounting. For a held item, showBar asks isAfter on which side it would come in and puts the
 * answer into the state; the markup draws the bar there until hideBar clears it. In review the
 * number shown is that of reviewIdx.
 */
import { pxify } from '../../../base/utils.ts';
import { BaseView, type ViewProps } from '../../../view/BaseView.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { Rectangle } from '../../geometry/rectangles.ts';
import { DroppableHelper } from '../../gestures/dragging/DroppableHelper.ts';

interface Props extends ViewProps {
  /**
   * Counts from 0; the learner sees one more.
   */
  idx: number;
  /** Slide pixels, as all measures here. */
  width: number;
  height: number;
  numWidth: number;
  yOff: number;
  winScale: number;
  /** For screen readers: what stands there. */
  label: string;
  /** In review: where that belongs. */
  reviewIdx?: number;
}

interface State {
  /** Where the held item would come in. */
  bar?: 'top' | 'bottom';
}

/** A numbered place of a sequence. */
export class SequenceCtrlDropView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'SequenceCtrlDrop', template: markup });
  }

  declare private droppableHelper: DroppableHelper;

  override didMount(): void {
    this.droppableHelper = new DroppableHelper(this.el as HTMLElement, { data: this, view: this });
  }

  override willUnmount(): void {
    this.droppableHelper.unregister();
  }

  /** An item held over the upper third comes in before this one. */
  isAfter(held: Rectangle): boolean {
    // These are window pixels, so the held rectangle must be too, unlike the slide pixels of the
    // props. With a top of 100 and a height of 60 the border lies at 120: a held top of 120 comes
    // in before, 121 after.
    const { top, height } = (this.el as HTMLElement).getBoundingClientRect();
    return held.top > top + height / 3;
  }

  showBar(held: Rectangle): void {
    this.setState({ bar: this.isAfter(held) ? 'bottom' : 'top' });
  }

  hideBar(): void {
    this.setState({ bar: undefined });
  }
}

function markup(view: SequenceCtrlDropView) {
  const { idx, width, height, numWidth, yOff, winScale, label, reviewIdx } = view.props;
  const { bar } = view.state;
  // The bar's width goes without this, because its transform already applies winScale and would
  // scale it twice.
  const px = (length: number) => pxify(length * winScale);
  // A reviewIdx of 0 is valid, hence no test for truth. Place 2 with a reviewIdx of 0 shows "1."
  // in red, and with a reviewIdx of 2 it shows "3." in green.
  const shown = reviewIdx ?? idx;
  // Outside review this comes out red but is not used: the style picks black when reviewIdx is
  // undefined.
  const reviewColor = reviewIdx === idx ? 'green' : 'red';
  return (
    <li
      class="sequence-ctrl-drop"
      aria-label={`${shown + 1}. ${label}`}
      tabIndex={-1}
      style={{ top: px(yOff), width: px(width + numWidth), height: px(height) }}
    >
      <div
        class="sequence-ctrl-num"
        style={{
          width: px(numWidth),
          height: px(height),
          lineHeight: px(height),
          color: reviewIdx === undefined ? 'black' : reviewColor,
          fontSize: px(16),
        }}
      >
        {shown + 1}.
      </div>
      {bar && (
        <div
          class={`sequence-ctrl-bar sequence-ctrl-bar-${bar}`}
          style={{
            left: px(numWidth),
            top: px(bar === 'top' ? -8 : height + 8),
            width: pxify(width),
            transform: `scale(${winScale})`,
          }}
        />
      )}
    </li>
  );
}
