import type { DragPath } from '../../../../course-data/index.ts';
import { backtick, throwError } from '../../../base/errorManager.ts';
import { resolver } from '../../../base/resolver.ts';
import type { Point } from '../../../base/utils.ts';
import { actionManager } from '../../../course/triggers/actionManager.ts';
import type { Variable } from '../../../course/variables/Variable.ts';
import { collisionHelper } from '../../geometry/collisionHelper.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import type { SlideObjectView } from '../SlideObjectView.tsx';
import { BoundRange } from './BoundRange.ts';
import { fractionOf, mirrored, type SliderRange, sliderRange, valueAt } from './sliderRange.ts';

const report = throwError('Slideable')('onDidMount');

/**
 * Makes an object the thumb of a slider, which sets a number variable. Thumb and track lie in one
 * group; the thumb runs from the group's left edge to its right.
 */
export class Slideable extends BoundRange {
  declare private readonly record: DragPath;
  declare private readonly range: SliderRange;
  declare private variable?: Variable;
  /** The view of the group. */
  declare private slider?: SlideObjectView;
  /** From the thumb's middle to where it was pressed, in the group's pixels. */
  declare private grip: number;
  declare private hasMoved: boolean;

  constructor(view: SlideObjectView) {
    super(view);
    this.record = view.props.model.dragpath() as DragPath;
    this.range = sliderRange(this.record);
  }

  onDidMount(): void {
    const { model, parent } = this.view.props;
    const { bindto } = this.record;
    this.slider = parent?.props.parent as SlideObjectView | undefined;
    this.variable = resolver.resolvePath<Variable>(bindto);
    // The group's view has no element yet: it is told after its objects.
    const handle = this.view.el?.parentElement?.closest<HTMLElement>('.slide-object');
    if (this.variable && handle) this.connect(this.variable, this.range, handle, 'slider');
    else {
      const missing = handle ? `the variable ${backtick(bindto)}` : 'a group around it';
      report('slider', backtick(model.absoluteId), 'lacks', missing, 'and stays as it is');
    }
  }

  onAfterShow(): void {
    this.follow();
  }

  /** A finger may slide beside the thumb, too: that is smaller than the finger. */
  protected onGrab(point: Point, { type, target }: Event): boolean {
    if (type === 'mousedown' && !this.view.el?.contains(target as Node)) return false;
    const { width, height } = this.size;
    const slider = this.slider as SlideObjectView;
    const middle = transformHelper.localPtToLocal(this.view, slider, width / 2, height / 2);
    this.grip = this.alongTrack(point) - middle.x;
    this.hasMoved = false;
    return true;
  }

  protected onMove(point: Point): void {
    const left = this.alongTrack(point) - this.grip - this.size.width / 2;
    const travel = this.trackWidth - this.size.width;
    this.value = valueAt(this.range, travel > 0 ? left / travel : 0);
    if (this.record.liveupdating) this.write();
    else this.placeThumb(this.value);
    this.hasMoved = true;
  }

  /** A mere click leaves a value between two steps as it is. */
  protected onRelease(): void {
    if (this.hasMoved) this.write();
  }

  protected follow(): void {
    if (!this.variable || !this.slider) return;
    const value = mirrored(this.range, Number(this.variable.value()) || 0);
    this.value = value;
    this.placeThumb(value);
  }

  protected override meaningOf(value: number): number | undefined {
    return this.range.isInverted ? mirrored(this.range, value) : undefined;
  }

  protected write(): void {
    const value = mirrored(this.range, this.value);
    actionManager.executeAction(
      {
        kind: 'adjustvar',
        variable: this.record.bindto,
        operator: 'set',
        value: { type: 'number', value },
      },
      { context: this.view.props.model },
    );
  }

  private placeThumb(value: number): void {
    const slider = this.slider as SlideObjectView;
    const travel = (slider.props.model.width() ?? 0) - this.size.width;
    this.view.props.model.prop('RawXPos', fractionOf(this.range, value) * travel);
    collisionHelper.transformUpdated(slider, true);
  }

  private alongTrack({ x, y }: Point): number {
    return transformHelper.globalPtToSlideObject(this.slider as SlideObjectView, x, y).x;
  }

  private get size(): { width: number; height: number } {
    const { model } = this.view.props;
    return { width: model.width() ?? 0, height: model.height() ?? 0 };
  }

  private get trackWidth(): number {
    const group = (this.slider as SlideObjectView).props.model;
    const track = group.objects?.().find(({ id }) => id?.includes('_track'));
    return track?.width() ?? group.width() ?? 0;
  }
}
