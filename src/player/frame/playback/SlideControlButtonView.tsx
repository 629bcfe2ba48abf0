/*
 * Draws one button that moves through the slides or hands in answers, and calls the `onButtonDown`
 * of its parent when pressed. Whether it shows depends on the layout flag for its `kind`, on what
 * course actions did to `visible`, and on the parent's `isLeftOut`. A new layout wipes what
 * actions changed, so such a change lasts no longer than the layout it was made under. Clicks,
 * touches and the action key all end in `press`, which does nothing while the button is disabled.
 */
import type { ControlLayout } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import type { ControlAction } from '../../course/actions/actions.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { isMeantForSlide } from '../../course/windows/controlTarget.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import type { ComponentChildren } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

type SlideControl = 'previous' | 'next' | 'submit' | 'finish' | 'submitall';

interface Props extends ViewProps {
  kind: SlideControl;
  slide: Slide;
  windowId: string;
  onButtonDown(): void;
  /** There is no room for it now. */
  isLeftOut?: boolean;
  children?: ComponentChildren;
}

interface State {
  /** An action of the course may hide and disable the button, until another layout comes. */
  visible: boolean;
  disabled: boolean;
}

/** How much it asks to be pressed. */
const LOOKS = {
  submitall: 'is-main',
  previous: '',
  next: 'is-clear',
  submit: 'is-main',
  finish: 'is-main',
};

export interface SlideControlButtonView extends AppStateable {}

/** A button that takes the learner on, or hands in answers. The layout of its window shows it. */
export class SlideControlButtonView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SlideControlButton',
      template: markup,
      mixins: [appStateable, tabStop],
      subscriptions: { [events.navcontrols.CHANGED]: 'onControlChanged' },
    });
  }

  /**
   * The frame in which a put-off change will be applied; undefined when none is waiting.
   */
  declare private changeFrame?: number;

  override getInitialState(): State {
    return { visible: true, disabled: false };
  }

  override willUnmount(): void {
    this.forgetChange();
  }

  /**
   * The key is the button's own `kind`, and `isShown` reads the flag back from the state as
   * `stateable_next`, `stateable_submit` and so on.
   */
  stateableValues() {
    return { [this.props.kind]: null };
  }

  /**
   * A change still waiting for its frame belongs to the old layout and would otherwise disable the
   * button under the new one.
   */
  beforeStateableValuesUpdated(_layout: Partial<ControlLayout>): void {
    this.forgetChange();
    this.setState({ visible: true, disabled: false });
  }

  onControlChanged({ name, visible, enable }: ControlAction, data?: ActionContext): void {
    const { kind, slide, windowId } = this.props;
    if (name !== kind || !isMeantForSlide(slide, windowId, data)) return;
    // Holds just what the action names: `{ name: 'next', enable: false }` gives `{ disabled: true
    // }` and leaves `visible` as it is.
    const change: Partial<State> = {};
    if (visible !== undefined) change.visible = visible;
    if (enable !== undefined) change.disabled = !enable;
    // An older change that is still waiting would land after this one and undo it.
    this.forgetChange();
    // The key or click that led here is still at work on the button.
    const isInUse = enable === false && document.activeElement === this.el;
    if (isInUse) this.changeFrame = requestAnimationFrame(() => this.setState(change));
    else this.setState(change);
  }

  isShown(): boolean {
    const flags = this.state as Partial<Record<`stateable_${SlideControl}`, boolean>>;
    const isInLayout = flags[`stateable_${this.props.kind}`];
    return Boolean(isInLayout && this.state.visible && !this.props.isLeftOut);
  }

  /**
   * The element carries `aria-disabled` and not `disabled`, so the browser still delivers clicks
   * to it. This test is what holds them back.
   */
  press(): void {
    if (!this.state.disabled) this.props.onButtonDown();
  }

  override actionKeyCallback(): boolean {
    this.press();
    return true;
  }

  private forgetChange(): void {
    if (this.changeFrame) cancelAnimationFrame(this.changeFrame);
    this.changeFrame = undefined;
  }
}

function markup(view: SlideControlButtonView) {
  const { kind, children } = view.props;
  const { disabled, tabFocused } = view.state;
  const classes = [
    LOOKS[kind],
    disabled && 'cs-disabled',
    !view.isShown() && 'hidden',
    tabFocused && 'focused',
  ].filter(Boolean);
  const flash = ({ currentTarget }: { currentTarget: Element }) => dom.tappedClass(currentTarget);
  const onTouchStart = (event: TouchEvent) => {
    // Or the browser makes a click of it too. Clicks come from screen readers and mice.
    event.preventDefault();
    dom.tappedClass(event.currentTarget as Element);
    dom.leaveField();
    view.press();
  };
  return (
    <button
      type="button"
      class={`btn cs-button inflexible slide-control-button-${kind} slide-lockable frame-button ${classes.join(' ')}`}
      aria-disabled={disabled}
      tabIndex={-1}
      onClick={() => view.press()}
      onTouchStart={onTouchStart}
      onMouseDown={view.previewMouseEvent(flash)}
    >
      {children}
    </button>
  );
}
