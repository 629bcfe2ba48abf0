import { events } from '../../../base/events.ts';
import { Observable } from '../../../base/Observable.ts';
import type { Point } from '../../../base/utils.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import type { Variable } from '../../../course/variables/Variable.ts';
import { detection } from '../../../device/detection.ts';
import { keyManager } from '../../../view/keyboard/keyManager.ts';
import { followPresses } from '../../gestures/followPresses.ts';
import type { Decorator } from '../decorators.ts';
import type { SlideObjectView } from '../SlideObjectView.tsx';

interface Range {
  min: number;
  max: number;
  /** 0 for whole numbers. */
  step: number;
}

/**
 * What sliders and dials have in common: a number variable that they show and set, and the
 * browser's own slider behind the drawn one. That has the keyboard's focus, speaks to screen
 * readers, and keeps the value on its steps.
 */
export abstract class BoundRange implements Decorator {
  private readonly listener = new Observable();
  private rangeInput?: HTMLInputElement;
  private stopPresses?: () => void;

  constructor(protected readonly view: SlideObjectView) {}

  /** Shows what the variable holds. */
  protected abstract follow(): void;
  /** Sets the variable to what the range input says. */
  protected abstract write(): void;
  /** False leaves the press to others. */
  protected abstract onGrab(point: Point, event: Event): boolean;
  protected abstract onMove(point: Point): void;
  protected abstract onRelease(): void;

  /** The class name of the range input is that by which a course's style sheet may know it. */
  protected connect(
    variable: Variable,
    range: Range,
    handle: HTMLElement,
    className: string,
  ): void {
    this.rangeInput = this.createInput(range, className);
    this.view.el?.parentElement?.append(this.rangeInput);
    const follow = () => this.follow();
    this.listener.listenTo(variable, {
      'change:value': follow,
      [events.variable.REFRESH_VIEW]: follow,
    });
    // What the slide remembers of the handle may be older than the variable.
    const { model } = this.view.props;
    this.listener.listenTo(model.getSlide(), events.resume.APPLIED, follow);
    const { group } = this;
    if (group) this.listener.listenTo(group.playerProps, 'change:Enabled', () => this.describe());
    this.stopPresses = followPresses(handle, {
      onGrab: (point, event) => this.isEnabled() && this.onGrab(point, event),
      onMove: (point) => this.isEnabled() && this.onMove(point),
      onRelease: () => this.isEnabled() && this.onRelease(),
    });
    this.follow();
    this.describe();
  }

  onDidUpdate(): void {
    this.describe();
  }

  onWillUnmount(): void {
    this.listener.stopListening();
    this.rangeInput?.remove();
    // What is under way sets nothing any more.
    this.rangeInput = undefined;
    this.stopPresses?.();
  }

  focus(): void {
    this.rangeInput?.focus();
  }

  blur(): void {
    this.rangeInput?.blur();
  }

  step(isDown: boolean): boolean {
    if (!this.rangeInput || !this.isEnabled()) return false;
    if (isDown) this.rangeInput.stepDown();
    else this.rangeInput.stepUp();
    this.write();
    return true;
  }

  goToEdge(isEnd: boolean): boolean {
    if (!this.rangeInput || !this.isEnabled()) return false;
    const { min, max } = this.rangeInput;
    this.value = Number(isEnd ? max : min);
    this.write();
    return true;
  }

  /** As the range input has it. */
  protected get value(): number {
    return Number(this.rangeInput?.value);
  }

  protected set value(value: number) {
    if (!this.rangeInput) return;
    this.rangeInput.value = String(value);
    const meaning = this.meaningOf(this.value);
    if (meaning !== undefined) this.rangeInput.setAttribute('aria-valuetext', String(meaning));
  }

  /** What screen readers say in place of the range input's own number. */
  protected meaningOf(_value: number): number | undefined {
    return undefined;
  }

  /** A slider's thumb has its track beside it there. */
  protected get group(): SlideObject | undefined {
    const group = this.view.props.model.getClosestParentRef() as SlideObject | undefined;
    return group?.isSlideObject ? group : undefined;
  }

  private isEnabled(): boolean {
    const isGroupEnabled = this.group?.prop('Enabled') ?? true;
    return Boolean(this.rangeInput) && isGroupEnabled && this.view.props.model.prop('Enabled');
  }

  private describe(): void {
    if (!this.rangeInput) return;
    // Browsers focus nothing that is disabled, and screen readers would fall silent there.
    this.rangeInput.setAttribute('aria-disabled', String(!this.isEnabled()));
    this.rangeInput.setAttribute('aria-label', this.view.state.accessibleText ?? '');
  }

  private createInput({ min, max, step }: Range, className: string): HTMLInputElement {
    const input = document.createElement('input');
    // In the older mobile frame the browser's own focus serves a keyboard.
    const tabIndex = detection.isMobile ? 0 : -1;
    Object.assign(input, { type: 'range', className, tabIndex });
    Object.assign(input, { min: String(min), max: String(max), step: String(step || 1) });
    input.dataset.accepts = 'events';
    // Screen readers move it by themselves. A press on it would be one on its lowest value.
    input.addEventListener('mousedown', (event) => event.preventDefault());
    input.addEventListener('input', () => (this.isEnabled() ? this.write() : this.follow()));
    input.addEventListener('focus', () => keyManager.focusItem(this.view, true));
    return input;
  }
}
