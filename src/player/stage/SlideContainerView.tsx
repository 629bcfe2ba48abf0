import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { pxify } from '../base/utils.ts';
import type { Slide } from '../course/slide/Slide.ts';
import type { SlideWindow } from '../course/windows/SlideWindow.ts';
import { detection } from '../device/detection.ts';
import { displayFrames } from '../time/displayFrames.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { type AppStateable, appStateable } from './appStateable.ts';
import { fitDesktop, fitMobile, type SlidePlace } from './fit.ts';
import './objects/objectViews.ts';
import { CaptionsView, hasOnePlaceForCaptions } from './media/CaptionsView.tsx';
import { styleResumePrompt } from './resumePromptStyle.ts';
import { SlideView } from './SlideView.tsx';
import { slideArea, wrapperSize } from './space.ts';

interface Props extends ViewProps {
  /** What the window shows now. */
  currentSlide?: Slide;
  window: SlideWindow;
  /** Used as long as the container has found none by itself. */
  scale?: number;
  lightboxed?: boolean;
  lightbox?: { updateSizeCalculations(slide: Slide): void };
  isMessageWindow?: boolean;
  /** Mobile bars stand beside or below the slide. */
  hasUi?: boolean;
  getWrapperDimensions?(): { width: number; height: number };
  onPinchZoom?(): void;
  /** Whether the slide is to be fitted at all. */
  shouldScale?(): boolean;
  windowType?(): string;
}

type State = Partial<SlidePlace> & {
  /** In the order in which they came; the last one is the current slide. */
  slides: Slide[];
  loadContainerStyleAttr: Record<string, string>;
  /** A slide is coming in: nothing of it may show outside. */
  overflowHide?: boolean;
};

/** Milliseconds until a mobile preview has taken its new size. */
const PREVIEW_REST = 500;

export interface SlideContainerView extends AppStateable {}

/**
 * The slides of one window: the current one and, while that is still coming in, the one before.
 * Fits the current slide into the space that the window offers.
 */
export class SlideContainerView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SlideContainer',
      template: markup,
      mixins: [appStateable],
      subscriptions: {
        [events.mobile.ENTER_THUMB_VIEW]: 'enterThumbView',
        [events.mobile.EXIT_THUMB_VIEW]: 'exitThumbView',
        [events.sidebar.RESIZING]: 'onSpaceChanged',
        // Without a frame, a timer stands above the slide.
        [events.timer.SHOWN]: 'onSpaceChanged',
        [events.timer.HIDDEN]: 'onSpaceChanged',
        [events.window.AFTER_SCALE]: 'onSpaceChanged',
      },
    });
  }

  declare curSlide?: SlideView;
  /** No slide has come in yet. */
  declare firstLoad: boolean;
  /** The start overlay shows a small view of the course. */
  declare thumbView: boolean;
  /** The next slide comes out of another window, with its view. */
  declare private isShowingMovedSlide: boolean;
  declare private previewTimer?: number;

  override getInitialState(): State {
    return { slides: [], loadContainerStyleAttr: {} };
  }

  override willMount(): void {
    this.firstLoad = true;
    this.thumbView = false;
    this.isShowingMovedSlide = false;
  }

  /** A course that comes back has its slide before its window is drawn. */
  override didMount(): void {
    const { currentSlide } = this.props;
    if (currentSlide) this.appendSlide(currentSlide);
  }

  /** A new slide is drawn in a second step, when the frame around it stands and its size is known. */
  override didUpdate(previousProps: Props, previousState: State): void {
    const { currentSlide } = this.props;
    const { slides, xOff, yOff, scale } = this.state;
    const isNew = currentSlide !== previousProps.currentSlide;
    if (currentSlide && isNew && !this.isShowingMovedSlide) this.appendSlide(currentSlide);
    if (slides !== previousState.slides) this.switchSlide();
    const { xOff: x, yOff: y, scale: s } = previousState;
    if (xOff !== x || yOff !== y || scale !== s) pubSub.trigger(events.slideContainer.POSITIONED);
    if (detection.isClassic && detection.isMobile) styleResumePrompt(scale ?? 1);
  }

  override willUnmount(): void {
    clearTimeout(this.previewTimer);
  }

  /** How many window pixels make one slide pixel. */
  get drawingScale(): number {
    return this.state.scale ?? (this.props.scale || 1);
  }

  // Which slides are there

  prepareToUpdateSlide(isMoved: boolean): this {
    this.isShowingMovedSlide = isMoved;
    return this;
  }

  /** The slide has been on screen in another window until now. */
  drawSlide(slide: Slide): void {
    this.props.lightbox?.updateSizeCalculations(slide);
    this.appendSlide(slide);
  }

  killSlide(slide: Slide): void {
    const slides = this.state.slides.filter((listed) => listed !== slide);
    const front = slides.at(-1);
    const isUncovered = front && front !== this.state.slides.at(-1);
    this.setState({ slides, ...(isUncovered && this.placeSlide(front)) });
  }

  /** The new slide has come in, and the one before is gone. */
  transitionComplete(): void {
    if (!this.firstLoad) {
      this.setState({ overflowHide: false });
      return;
    }
    this.firstLoad = false;
    // A page of ours around this one hides the frame until there is something to see.
    globalThis.frameElement?.classList.remove('webobject-tollis');
    this.setState({ overflowHide: false, loadContainerStyleAttr: {} });
  }

  setLoaderStyle(style: Record<string, string> = {}): void {
    this.setState({ loadContainerStyleAttr: style });
  }

  private appendSlide(slide: Slide): void {
    this.setState({
      slides: [...this.state.slides.filter((listed) => listed !== slide), slide],
      overflowHide: detection.isMobileOrTouchableTheme,
      ...this.placeSlide(slide),
    });
  }

  private switchSlide(): void {
    const views = this.state.slides.map(
      ({ absoluteId }) => this.refs[absoluteId ?? ''] as SlideView | null | undefined,
    );
    if (views.some((view) => !view)) return;
    const next = views.at(-1) ?? undefined;
    if (next === this.curSlide) return;
    if (this.curSlide) this.stopListening(this.curSlide);
    this.curSlide = next;
    if (!next) return;
    this.listenTo(next, 'pinchzoom', this.onPinchZoom);
  }

  onPinchZoom(): void {
    this.props.onPinchZoom?.();
  }

  // Where the slide stands

  resize(): void {
    if (this.curSlide && this.isMounted) {
      this.setState({ ...this.placeSlide(this.curSlide.props.model) });
    }
  }

  onSpaceChanged(): void {
    this.resize();
    if (!detection.isMobilePreview) return;
    clearTimeout(this.previewTimer);
    this.previewTimer = window.setTimeout(() => this.resize(), PREVIEW_REST);
  }

  /** Another layout of the frame leaves another space. */
  stateableValuesUpdated(): void {
    displayFrames.request(() => this.resize());
  }

  enterThumbView(): void {
    this.thumbView = true;
    this.resize();
  }

  exitThumbView(): void {
    this.thumbView = false;
    this.resize();
  }

  /** Gestures on the slide read the place from its model. */
  private placeSlide(slide: Slide): SlidePlace | undefined {
    const place = this.findPlace({ width: slide.get('width'), height: slide.get('height') });
    if (place) slide.parentTransform = place;
    return place;
  }

  private findPlace(slide: { width: number; height: number }): SlidePlace | undefined {
    const { lightboxed, shouldScale } = this.props;
    if (shouldScale && !shouldScale()) return undefined;
    if (detection.isMobile || (lightboxed && !detection.isClassic)) {
      return { origin: undefined, ...fitMobile(slide, ...wrapperSize(this)) };
    }
    const area = slideArea(this.el);
    // A page that is not shown yet has no size; it gets one with a resize.
    const hasSize = area && area.width > 0 && area.height > 0;
    return lightboxed || !hasSize ? undefined : fitDesktop(slide, area);
  }
}

function markup(view: SlideContainerView) {
  const { currentSlide, lightboxed, isMessageWindow } = view.props;
  const { slides, xOff = 0, yOff = 0, origin, overflowHide } = view.state;
  const scale = view.drawingScale;
  const width = currentSlide && pxify(currentSlide.get('width') * scale);
  const height = currentSlide && pxify(currentSlide.get('height') * scale);
  const hasLoaderArea = detection.isMobile || !detection.isClassic;
  return (
    <div
      class="slide-container"
      style={{
        overflow: overflowHide && !detection.isTouchableTheme ? 'hidden' : 'visible',
        transform: `translate(${Math.round(xOff)}px, ${Math.round(yOff)}px)`,
        transformOrigin: origin,
        width,
        height,
      }}
    >
      {slides.map((slide) => (
        <div
          key={slide.absoluteId}
          class="slide-transition-container"
          style={{
            width: pxify(slide.get('width') * scale),
            height: pxify(slide.get('height') * scale),
            overflow: 'hidden',
          }}
        >
          <SlideView
            ref={view.ref(slide.absoluteId ?? '')}
            model={slide}
            isMessageWindow={isMessageWindow}
            transitionComplete={() => view.transitionComplete()}
            killSlide={() => view.killSlide(slide)}
            slideContainer={view}
            winScale={scale}
          />
        </div>
      ))}
      {detection.isMobileOrTouchableTheme && <div class="swipe-transition-container" />}
      {lightboxed && !hasOnePlaceForCaptions() && <CaptionsView lightboxed />}
      {hasLoaderArea && currentSlide && !isMessageWindow && !view.firstLoad && (
        <div class="load-container" style={{ ...view.state.loadContainerStyleAttr, width }}>
          <div class="slide-loader">
            <div class="mobile-loader-dot dot1" />
            <div class="mobile-loader-dot dot2" />
            <div class="mobile-loader-dot dot3" />
          </div>
        </div>
      )}
    </div>
  );
}
