import type { DragRotation } from '../../../../course-data/index.ts';
import { backtick, throwError } from '../../../base/errorManager.ts';
import { type Point, radToDeg } from '../../../base/utils.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import type { Variable } from '../../../course/variables/Variable.ts';
import { tabFocusBox } from '../../../view/keyboard/tabFocusBox.ts';
import { collisionHelper } from '../../geometry/collisionHelper.ts';
import { transformHelper } from '../../geometry/transformHelper.ts';
import type { SlideObjectView } from '../SlideObjectView.tsx';
import { BoundRange } from './BoundRange.ts';
import {
  angleOf,
  type DialRange,
  dialRange,
  limitAngle,
  turnBetween,
  valueAtAngle,
} from './dialRange.ts';

interface Turn {
  /** The pivot, on the slide. */
  center: Point;
  /** Where the pointer is, seen from the pivot. */
  direction: number;
  /** The dial's angle if nothing held it. */
  angle: number;
  hasMoved: boolean;
}

const report = throwError('Rotatable')('onWillMount');

/** Makes an object a dial: the learner turns it about its pivot, and that sets a number variable. */
export class Rotatable extends BoundRange {
  /** Degrees by which the dial is turned now. */
  declare lastSetRotation: number;
  /** The pivot, from the object's top-left corner. */
  declare readonly rotateXPos: number;
  declare readonly rotateYPos: number;

  declare private readonly record: DragRotation;
  declare private readonly range: DialRange;
  declare private variable?: Variable;
  declare private turn: Turn;

  constructor(view: SlideObjectView) {
    super(view);
    this.record = view.props.model.dragrotation() as DragRotation;
    this.range = dialRange(this.record);
    this.rotateXPos = this.record.rotateXPos;
    this.rotateYPos = this.record.rotateYPos;
    this.lastSetRotation = this.range.startAngle;
  }

  /** Known before the first drawing, which shows it. */
  onWillMount(): void {
    const { model } = this.view.props;
    this.variable = model.resolvePath<Variable>(this.record.bindto);
    if (this.variable) this.lastSetRotation = angleOf(this.range, this.held);
    else {
      const path = backtick(this.record.bindto);
      report('dial', backtick(model.absoluteId), 'finds no variable', path, 'and stays as it is');
    }
  }

  onDidMount(): void {
    if (!this.variable) return;
    const { low: min, high: max, increment } = this.range;
    const range = { min, max, step: this.record.snap ? increment : 0 };
    this.connect(this.variable, range, this.view.el as HTMLElement, 'accessibility');
  }

  /** Comes after the object's own transform, which turns about another point. */
  getTransform(): string {
    const { state, props } = this.view;
    const x = (this.rotateXPos - state.rotateXPos) * props.winScale;
    const y = (this.rotateYPos - state.rotateYPos) * props.winScale;
    return `translate(${x}px, ${y}px) rotate(${this.lastSetRotation}deg) translate(${-x}px, ${-y}px)`;
  }

  protected onGrab(point: Point): boolean {
    const center = transformHelper.localPtToSlide(this.view, this.rotateXPos, this.rotateYPos);
    const direction = this.directionOf(point, center);
    this.turn = { center, direction, angle: this.lastSetRotation, hasMoved: false };
    return true;
  }

  protected onMove(point: Point): void {
    const { turn } = this;
    const direction = this.directionOf(point, turn.center);
    turn.angle += turnBetween(turn.direction, direction);
    turn.direction = direction;
    turn.hasMoved = true;
    const value = valueAtAngle(this.range, limitAngle(this.range, turn.angle));
    if (this.record.liveupdating) this.variable?.changeValue(value);
    else this.show(value);
  }

  /** A mere click leaves a value between two steps as it is. */
  protected onRelease(): void {
    if (!this.turn.hasMoved || this.record.liveupdating) return;
    this.variable?.changeValue(valueAtAngle(this.range, this.lastSetRotation));
  }

  protected follow(): void {
    this.value = this.held;
    this.show(this.held);
  }

  protected write(): void {
    this.variable?.changeValue(this.value);
  }

  /** What the variable holds. */
  private get held(): number {
    return Number(this.variable?.value()) || 0;
  }

  private directionOf({ x, y }: Point, center: Point): number {
    const point = transformHelper.globalPtToLayer(this.view, x, y);
    return radToDeg(Math.atan2(point.y - center.y, point.x - center.x));
  }

  private show(value: number): void {
    const angle = angleOf(this.range, value);
    if (angle === this.lastSetRotation) return;
    this.lastSetRotation = angle;
    this.view.forceUpdate();
    tabFocusBox.follow();
    this.view.props.model.forEachAncestor((model) => {
      const { isSlideObject, currView } = model as SlideObject;
      if (!isSlideObject || (model as SlideObject).isKind('scrollarea')) return false;
      if (currView) collisionHelper.transformUpdated(currView as unknown as SlideObjectView, true);
      return true;
    }, true);
  }
}
