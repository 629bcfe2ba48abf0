import { events } from '../../../base/events.ts';
import { takeDragDepth } from '../../../course/objects/depths.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { Rectangle } from '../../geometry/rectangles.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import { DraggableHelper } from '../../gestures/dragging/DraggableHelper.ts';
import type { DroppableHelper } from '../../gestures/dragging/DroppableHelper.ts';
import { getDropTargetByOverlap } from '../../gestures/dragging/dropTargets.ts';
import { DragdropSlideObjectView } from './DragdropSlideObjectView.tsx';
import type { DropareaSlideObjectView } from './DropareaSlideObjectView.tsx';
import { MatchingItem } from './MatchingItem.ts';
import { WordbankItem } from './WordbankItem.ts';

/** What becomes of an item when it is held, dropped and sent away. */
export interface ItemRules {
  onGrab?(): void;
  onStart?(drag: DraggableHelper): void;
  seat(area: DropareaSlideObjectView): void;
  /** Another item takes its place, or nothing has taken it. */
  leave(): void;
  goHome(): void;
  onEnd(isDropped: boolean): void;
  onSeek?(): void;
  /** The view goes. */
  stop?(): void;
}

/** A word of a word bank, or an item of a matching question. */
export class DragitemSlideObjectView extends DragdropSlideObjectView {
  static {
    extendView(this, {
      displayName: 'DragitemSlideObject',
      shortEvents: { model: { setReview: 'onSetReview', unDrop: 'onUnDrop' } },
    });
  }

  /** Where it lies. */
  declare drop?: DropareaSlideObjectView;
  declare rules: ItemRules;
  declare private draggableHelper?: DraggableHelper;

  get isArea(): boolean {
    return false;
  }

  override willMount(): void {
    this.rules = this.isWordbank ? new WordbankItem(this) : new MatchingItem(this);
  }

  protected setUp(): void {
    const { model, rules } = this;
    const { parent } = this.props;
    const drag = new DraggableHelper(parent, {
      containment: parent.el?.closest('.slide'),
      getDropTarget: (droppables) => this.chooseArea(droppables, drag.getBounds()),
      setTargets: () => rules.onGrab?.(),
      setPosition: (x, y) => this.moveTo(x, y),
      ondragstart: () => {
        this.model.prop('depth', takeDragDepth());
        rules.onStart?.(drag);
      },
      ondropdrag: (target) => areaOf(target).setState({ isAimedAt: true }),
      ondropleave: (target) => areaOf(target).setState({ isAimedAt: false }),
      ondrop: (target) => rules.seat(areaOf(target)),
      ondragend: (target) => {
        if (target) areaOf(target).setState({ isAimedAt: false });
        rules.onEnd(target !== undefined);
      },
      onabandon: () => this.model.reattachChild(),
    });
    this.draggableHelper = drag;
    this.listenTo(model.getLayer().timeline(), events.timeline.AFTER_SEEK_UPDATE, () =>
      rules.onSeek?.(),
    );
    this.didUpdate();
  }

  /** Authors lock an item that has been handed in. A word in its gap stays there in any case. */
  override didUpdate(): void {
    const isSeated = this.isWordbank && this.state.dropped === true;
    if (this.draggableHelper) {
      this.draggableHelper.isEnabled = this.model.prop('Enabled') && !isSeated;
    }
  }

  override willUnmount(): void {
    this.draggableHelper?.destroy();
    this.rules.stop?.();
  }

  /** In slide pixels. */
  moveTo(slideX: number, slideY: number): void {
    const { x, y } = transformHelper.slidePtToParent(this.props.parent, slideX, slideY);
    this.model.prop({ RawXPos: x, RawYPos: y });
  }

  /** Onto an area, `shift` slide pixels to the right of its corner. */
  moveOnto({ props, model }: DropareaSlideObjectView, shift = 0): void {
    const [areaX, areaY] = [model.prop('RawXPos') + shift, model.prop('RawYPos')];
    const { x, y } = transformHelper.parentPtToSlide(props.parent, areaX, areaY);
    this.moveTo(x, y);
  }

  /** The learner has left it there on an earlier visit. */
  reseat(area: DropareaSlideObjectView): void {
    if (this.isWordbank) this.model.prop({ depth: takeDragDepth(), OnStage: true });
    this.rules.seat(area);
    if (this.model.prop('ReviewMode')) this.performReview();
  }

  /** Out of its area. */
  unDrop(): void {
    this.drop?.release(this);
    this.rules.leave();
    this.model.prop('SelectedItem', -1);
  }

  /** The course begins anew. Before a record is read, the areas may know already what they hold. */
  onUnDrop(isBeforeResume = false): void {
    if (!isBeforeResume) this.drop?.release(this);
    this.drop = undefined;
    this.rules.goHome();
    this.model.prop('SelectedItem', -1);
  }

  performReview(): void {
    const { authored, drop, model } = this;
    if (this.isWordbank) {
      if (authored.reviewdata) this.setState({ reviewStroke: 'green' });
      return;
    }
    const isRight = drop?.authored.reviewdata === authored.reviewdata;
    this.setState({ reviewDot: isRight ? 'drag-correct' : 'drag-incorrect' });
    model.prop('RawXPos', model.prop('ShuffleXPos'));
  }

  /** Those of the same question, which other slides and kinds of items are not. */
  private chooseArea(droppables: readonly DroppableHelper[], held: Rectangle) {
    const slide = this.model.getSlide();
    const own = droppables.filter(({ params: { view } }) => {
      const model = view?.props.model as SlideObject | undefined;
      if (!model?.isKind('droparea') || model.getSlide() !== slide) return false;
      return model.get('style' as never) === this.authored.style;
    });
    return getDropTargetByOverlap(held, own);
  }
}

const areaOf = ({ params }: DroppableHelper) => params.data as DropareaSlideObjectView;
