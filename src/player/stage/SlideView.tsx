import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { pxify, stripPlayer } from '../base/utils.ts';
import { isPending, type Vow } from '../base/vow.ts';
import type { Slide } from '../course/Slide.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { detection } from '../device/detection.ts';
import { displayFrames } from '../time/displayFrames.ts';
import { BaseView, type ViewProps, type ViewState } from '../view/BaseView.ts';
import { keyManager } from '../view/keyboard/keyManager.ts';
import { type Propertizable, propertizable } from '../view/propertizable.ts';
import { extendView } from '../view/viewOverride.ts';
import { BackgroundOf } from './BackgroundOf.tsx';
import { transformHelper } from './geometry/transformHelper.ts';
import { type Mouseable, mouseable } from './gestures/mouseable.ts';
import type { Gesture } from './gestures/mouseEvents.ts';
import { type TransitionableSlide, transitionableSlide } from './motion/transitionableSlide.ts';
import type { SlideObjectView } from './objects/SlideObjectView.tsx';
import { type SlideObjectContainer, slideObjectContainer } from './objects/slideObjectContainer.ts';
import { runOutsideTriggers } from './outsideTriggers.ts';
import { SlideLayerView } from './SlideLayerView.tsx';

interface Props extends ViewProps {
  model: Slide;
  /** Window pixels for a pixel of the authored slide. */
  winScale: number;
  /** Absent in a slide frame. */
  slideContainer?: { props: { windowId?: string } };
  killSlide?(): void;
  transitionComplete?(): void;
  isMessageWindow?: boolean;
  onSlideStarted?(): void;
}

interface State {
  /** The z-index, raised while the slide is being wiped away. */
  transitionDepth: number;
}

/** Milliseconds for which a touch device keeps the loader over a slide that is ready. */
const TOUCH_LOADER_REST = 60;

export interface SlideView
  extends Propertizable,
    Mouseable,
    TransitionableSlide,
    SlideObjectContainer {}

/**
 * Brings a slide to life on screen, step by step, and takes it away again. What the author has
 * attached to these steps runs here.
 */
export class SlideView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Slide',
      template: markup,
      mixins: [propertizable, mouseable, transitionableSlide, slideObjectContainer],
    });
  }

  /** Where the slide was last pressed, in its own pixels. */
  declare mouseX: number;
  declare mouseY: number;
  /** From its arrival to that of the next slide. */
  declare trulyVisible: boolean;
  declare onPress: (event: MouseEvent) => void;
  declare onTouch: (event: TouchEvent) => void;
  declare private assetLoad: Vow;
  declare private objectViews: Map<string | undefined, SlideObjectView[]>;

  override getInitialState() {
    return { transitionDepth: 0 };
  }

  override willMount(): void {
    const { model, slideFrame } = this.props;
    this.onPress = ({ pageX, pageY }) => this.rememberPoint(pageX, pageY);
    this.onTouch = ({ touches: [touch, second] }) => {
      if (touch && !second) this.rememberPoint(touch.pageX, touch.pageY);
    };
    this.objectViews = new Map();
    this.trulyVisible = false;

    model.slideReady = false;
    model.destroyed = false;
    model.getVariableChangeSubscriptions();
    const draw = model.getSlideDraw();
    if (draw) this.listenTo(draw, events.draw.EXIT, () => model.storeInteractionResults());
    if (!slideFrame) keyManager.clearSlide();
    this.mouseX = 0;
    this.mouseY = 0;
    model.executePlayerEvent('onbeforeslidein');
    this.assetLoad = model.loadSlideAssets();
  }

  override didMount(): void {
    const { model } = this.props;
    // First, for whatever fails below: the learner must be able to go on.
    if (isPending(this.assetLoad)) this.assetLoad.always(() => this.arrive());
    else displayFrames.request(() => this.arrive());
    model.applyResumeData();
    keyManager.onBuildComplete();
    this.registerEvent('clickoutsideobjects', ({ type, data }: Gesture) =>
      runOutsideTriggers(model, `on${type}`, data as string[]),
    );
    for (const question of model.interactions()) question.updateInitialAttemptCount();
    model.setAsViewed();
    this.updateWindowId();
    pubSub.trigger(events.slide.HAS_MOUNTED, this);
  }

  override shouldUpdate(next: Props, { isVisible, transitionDepth }: State & ViewState): boolean {
    const { state, props } = this;
    return (
      isVisible !== state.isVisible ||
      transitionDepth !== state.transitionDepth ||
      next.winScale !== props.winScale
    );
  }

  override willUpdate(_next: Props, { isVisible }: State & ViewState): void {
    if (isVisible && !this.state.isVisible) this.props.model.executePlayerEvent('onbeforeslidein');
  }

  /** Its layers and objects are still there, so the slide can tell how the learner leaves it. */
  override willUnmount(): void {
    const { model } = this.props;
    model.prepareResumeData();
    if (!windowManager.isMultiWindowSlide(model)) model.resetModel();
  }

  killSlide(): void {
    this.props.killSlide?.();
  }

  updateWindowId(id = this.props.slideContainer?.props.windowId): void {
    this.props.model.windowId = id;
  }

  /** The objects of a layer, of one kind or all. The first answer for a kind stands. */
  getSlideObjectViews(kind?: string, layerIndex = 0): SlideObjectView[] {
    const known = this.objectViews.get(kind);
    if (known) return known;
    const layer = this.refs[`layer${layerIndex}`] as BaseView | undefined;
    const views = (layer?.findAllComponents('SlideObject') ?? []) as SlideObjectView[];
    const found = kind ? views.filter(({ props }) => props.model.isKind(kind)) : views;
    this.objectViews.set(kind, found);
    return found;
  }

  /** The pictures are there, or will not come. The slide before leaves, and this one comes in. */
  private arrive(): void {
    try {
      if (this.isMounted) this.comeIn();
    } finally {
      // Whatever has failed, the learner can go on to another slide.
      if (this.isMounted) this.props.model.slideReady = true;
      pubSub.trigger(events.slide.READY);
      const hideLoader = () => pubSub.trigger(events.loader.HIDE);
      if (!detection.isMobileOrTouchableTheme) hideLoader();
      else setTimeout(() => displayFrames.request(hideLoader), TOUCH_LOADER_REST);
    }
  }

  private comeIn(): void {
    const { model } = this.props;
    if (this.prevSlide) {
      this.prevSlide.trulyVisible = false;
      this.prevSlide.props.model.executePlayerEvent('ontransitionout');
    }
    model.getBaseLayer().pauseTimeline();
    model.executePlayerEvent('ontransitionin');
    pubSub.trigger(events.slide.ON_TRANSITION_IN, model);
    this.trulyVisible = true;
    this.transitionIn(() => this.start());
  }

  private start(): void {
    const { model, slideFrame, onSlideStarted } = this.props;
    const baseLayer = model.getBaseLayer();
    model.executePlayerEvent('ontransitionincomplete');
    // A slide frame starts its slide by itself.
    if (!slideFrame && baseLayer.isTimelineLayerPlayable() && !model.pauseForResume) {
      baseLayer.resumeTimeline();
    }
    model.pauseForResume = false;
    pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_SLIDE_IN_COMPLETE', model.absoluteId);
    model.executePlayerEvent('onslidestart');
    model.trigger('started');
    pubSub.trigger(events.slide.STARTED, stripPlayer(model.absoluteId ?? ''));
    onSlideStarted?.();
  }

  private rememberPoint(pageX: number, pageY: number): void {
    const { x, y } = transformHelper.globalPtToLocal(this, pageX, pageY);
    this.mouseX = x;
    this.mouseY = y;
  }
}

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
  const inset = (outer: number, inner: number) =>
    pxify((Math.max(0, outer - inner) / 2) * props.winScale);
  return {
    top: inset(frame.get('height') as number, height),
    left: inset(frame.get('width') as number, width),
  };
}
