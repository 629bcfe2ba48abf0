/*
 * Draws one slide with its background, its layers and the area for its content, and reports to a
 * `SlideVisit` how the drawing goes. The visit begins before mounting, then hears either that the
 * slide is drawn or that it has to give up, and ends when the view goes. Presses are caught on
 * their way down and kept as a point in the slide's own pixels, while clicks outside objects are
 * handed to the triggers of the course. The same view serves the main window and a slide frame,
 * which differ in where the visit comes from and in how the slide is placed.
 */
import { pxify } from '../base/utils.ts';
import type { Slide } from '../course/slide/Slide.ts';
import { SlideVisit } from '../course/slide/SlideVisit.ts';
import { type Pressed, runOutsideTriggers } from '../course/triggers/outsideTriggers.ts';
import type { SlideWindow } from '../course/windows/SlideWindow.ts';
import { detection } from '../device/detection.ts';
import { BaseView, type ViewProps, type ViewState } from '../view/BaseView.ts';
import { keyManager } from '../view/keyboard/keyManager.ts';
import { type Propertizable, propertizable } from '../view/propertizable.ts';
import { extendView } from '../view/viewOverride.ts';
import { BackgroundOf } from './BackgroundOf.tsx';
import { bitmapHelper } from './geometry/bitmapHelper.ts';
import { transformHelper } from './geometry/transformHelper.ts';
import { type Mouseable, mouseable } from './gestures/mouseable.ts';
import type { Gesture } from './gestures/mouseEvents.ts';
import { type Pinchzoomable, pinchzoomable } from './gestures/pinchzoomable.ts';
import { type Swipeable, swipeable } from './gestures/swipeable.ts';
import { type TransitionableSlide, transitionableSlide } from './motion/transitionableSlide.ts';
import { type Zoompanable, zoompanable } from './motion/zoompanable.ts';
import { type SlideObjectContainer, slideObjectContainer } from './objects/slideObjectContainer.ts';
import { SlideLayerView } from './SlideLayerView.tsx';

interface Props extends ViewProps {
  model: Slide;
  /** Window pixels for a pixel of the authored slide. */
  winScale: number;
  /** Absent in a slide frame. */
  slideContainer?: { props: { window: SlideWindow } };
  /** In a slide frame: the visit of the slide that holds the frame. */
  around?: SlideVisit;
  killSlide?(): void;
  transitionComplete?(): void;
  isMessageWindow?: boolean;
  onSlideStarted?(): void;
}

interface State {
  /** The z-index, raised while the slide is being wiped away. */
  transitionDepth: number;
}

/**
 * Merges with the class below and gives it the types of the mixins, while `extendView` supplies
 * their code. A mixin added in one place has to be added in the other.
 */
export interface SlideView
  extends Propertizable,
    Mouseable,
    TransitionableSlide,
    Zoompanable,
    Pinchzoomable,
    Swipeable,
    SlideObjectContainer {}

/** Draws a slide, and tells its visit what has come about on the page. */
export class SlideView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Slide',
      template: markup,
      mixins: [
        propertizable,
        mouseable,
        transitionableSlide,
        zoompanable,
        pinchzoomable,
        swipeable,
        slideObjectContainer,
      ],
    });
  }

  /** Where the slide was last pressed, in its own pixels. */
  declare mouseX: number;
  declare mouseY: number;
  declare visit: SlideVisit;
  /**
   * Made once for each view in `willMount`, so that the markup hands over the same functions at
   * every drawing.
   */
  declare onPress: (event: MouseEvent) => void;
  declare onTouch: (event: TouchEvent) => void;
  /** It could not be drawn. */
  declare private isBroken?: boolean;

  override getInitialState() {
    return { transitionDepth: 0 };
  }

  override willMount(): void {
    const { model, slideContainer, around } = this.props;
    this.onPress = ({ pageX, pageY }) => this.rememberPoint(pageX, pageY);
    // Only a single finger counts: a second one, as in a pinch, leaves the remembered point as it
    // was.
    this.onTouch = ({ touches: [touch, second] }) => {
      if (touch && !second) this.rememberPoint(touch.pageX, touch.pageY);
    };
    this.mouseX = 0;
    this.mouseY = 0;
    // Only a slide in a window clears the keys; one in a slide frame leaves those of the slide
    // around it alone.
    if (slideContainer) keyManager.clearSlide();
    // A window supplies the visit for its slide. In a slide frame there is no window to ask, so a
    // new visit is made that knows the one around it.
    this.visit =
      slideContainer?.props.window.visitOf(model) ?? new SlideVisit(model, undefined, around);
    this.visit.begin(this);
  }

  override onFailure(step: string): void {
    // Only a failure before mounting means that there is no slide to show. One that comes later,
    // or in `didMount` itself, leaves the slide in use.
    if (step !== 'didMount' && !this.isMounted) this.isBroken = true;
  }

  override didMount(): void {
    // This step is reached even after the drawing has failed, so the visit has to be told to give
    // up instead of being told that the slide is drawn.
    if (this.isBroken) {
      this.visit.giveUp();
      return;
    }
    this.visit.onDrawn();
    // The name of the trigger is the type of the gesture with "on" before it:
    // `clickoutsideobjects` runs `onclickoutsideobjects`.
    this.registerEvent('clickoutsideobjects', ({ type, data }: Gesture) =>
      runOutsideTriggers(this.props.model, `on${type}`, data as Pressed),
    );
  }

  /**
   * Other changes to the props do not draw the slide again, so anything new that the markup
   * depends on has to be compared here too.
   */
  override shouldUpdate(next: Props, { isVisible, transitionDepth }: State & ViewState): boolean {
    const { state, props } = this;
    return (
      isVisible !== state.isVisible ||
      transitionDepth !== state.transitionDepth ||
      next.winScale !== props.winScale
    );
  }

  override willUpdate(_next: Props, { isVisible }: State & ViewState): void {
    // The state still holds the old value here, so this runs only on the change from hidden to
    // visible and not on later updates.
    if (isVisible && !this.state.isVisible) this.props.model.executePlayerEvent('onbeforeslidein');
  }

  override willUnmount(): void {
    this.visit.end();
    bitmapHelper.clearSlideCache(this.props.model.id ?? '');
  }

  /** It is coming in or there, and no other slide is coming in over it. */
  get trulyVisible(): boolean {
    return this.visit.isInFront;
  }

  killSlide(): void {
    this.props.killSlide?.();
  }

  private rememberPoint(pageX: number, pageY: number): void {
    const { x, y } = transformHelper.globalPtToLocal(this, pageX, pageY);
    this.mouseX = x;
    this.mouseY = y;
  }
}

/**
 * Sizes are authored pixels times `winScale`: a width of 720 at 1.5 gives 1080. The press handlers
 * listen in the capture phase, so the point is known before any handler of an object inside runs.
 * The placing comes last in the style and adds nothing outside a slide frame.
 */
function markup(view: SlideView) {
  const { model, winScale, slideFrame } = view.props;
  const width = model.get('width');
  const height = model.get('height');
  return (
    <div
      class={`slide cs-${model.id?.replaceAll('_', '-')}`}
      style={{
        zIndex: view.state.transitionDepth,
        width: pxify(width * winScale),
        height: pxify(height * winScale),
        ...placeInFrame(view, width, height),
      }}
      onMouseDownCapture={view.onPress}
      onTouchStartCapture={view.onTouch}
      onContextMenu={(event: Event) => event.preventDefault()}
    >
      <BackgroundOf view={view} model={model} winScale={winScale} />
      <div class="zoom-bg-container" />
      {model.slideLayers().map((layer, index) => (
        <SlideLayerView
          key={layer.id ?? index}
          ref={view.ref(`layer${index}`)}
          model={layer}
          slideFrame={slideFrame}
          winScale={winScale}
          width={width}
          height={height}
        />
      ))}
      <div
        ref={view.ref('contentArea')}
        class={`slide-top-container ${slideFrame ? '' : 'slide-top-container-main'}`}
      />
      {!detection.isMobileOrTouchableTheme && <div class="slide-text-fix" />}
    </div>
  );
}

/** In the middle of the slide frame that shows it. */
function placeInFrame({ props }: SlideView, width: number, height: number) {
  const frame = props.slideFrame?.props.model;
  if (!frame) return undefined;
  // Half of the room left over, in window pixels: a frame of 400 around a slide of 300 at scale 2
  // gives (100 / 2) * 2 = 100. A slide larger than its frame gets 0, so it starts at the frame's
  // edge.
  const inset = (outer: number, inner: number) =>
    pxify((Math.max(0, outer - inner) / 2) * props.winScale);
  return {
    top: inset(frame.get('height') as number, height),
    left: inset(frame.get('width') as number, width),
  };
}
