/*
 * Draws a slide in a modal dialog over the course, sizes it to the window and the page, and keeps
 * a pane of controls aligned with it. A new slide or a change of the caption button passes through
 * shouldUpdate, which computes slideScale before the markup reads it; didUpdate then moves the
 * focus, fits the slide again if the pane has changed, and places the pane. Events for scale and
 * slide position lead to the same calculations. Sizes are measured in the document, so the order
 * of rendering and measuring matters.
 */
import type { ControlLayout } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { appState } from '../../course/appState.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { Window } from '../../course/windows/Window.ts';
import { detection } from '../../device/detection.ts';
import { captionsManager } from '../../media/captionsManager.ts';
import { PresentationOverlayView } from '../../stage/PresentationOverlayView.tsx';
import { SlideContainerView } from '../../stage/SlideContainerView.tsx';
import { BaseView, type ViewProps, type ViewState } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { scaler } from '../../view/scaler.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { CaptionControl } from '../playback/CaptionButtonView.tsx';
import { SlideActions } from '../playback/SlideActions.tsx';
import { type Windowed, type WindowedState, windowed } from './windowed.ts';

interface Props extends ViewProps {
  model: Window;
  hasControls: boolean;
  state: typeof appState;
  isRtl: boolean;
}

interface State extends WindowedState {
  /** The button for captions shows. */
  caption: boolean;
  /**
   * Concerns the close button among the mobile controls; the floating one is drawn regardless.
   */
  showCloseBtn: boolean;
}

/** Pixels around the slide, at scale 1. */
const BORDER = 4;

/**
 * Merges with the class of the same name, so that the type checker knows the members which the
 * windowed mixin adds.
 */
export interface LightBoxView extends Windowed {}

/** A slide in a box over the dimmed course. */
export class LightBoxView extends BaseView<Props, State> {
  /**
   * Runs while the class is being defined; markup can be named here because function declarations
   * are hoisted.
   */
  static {
    extendView(this, {
      displayName: 'LightBox',
      template: markup,
      mixins: [windowed],
      subscriptions: {
        [events.slideContainer.POSITIONED]: 'positionControlsSoon',
        [events.slide.HAS_MOUNTED]: 'positionControlsSoon',
        [events.window.SCALE]: 'onScale',
      },
    });
  }

  /** How large the current slide is drawn, when the slide's container does not fit it by itself. */
  declare slideScale: number;

  /**
   * A window without a layout yet falls back to an empty one, which gives no close button until
   * onLayoutChanged says otherwise.
   */
  override getInitialState() {
    const layout: Partial<ControlLayout> = appState.currentLayout(this.props.model.id) ?? {};
    return { caption: false, showCloseBtn: Boolean(layout.close_btn) };
  }

  override willMount(): void {
    // The field is only declared, so it has no value before this line, and the markup reads it on
    // the first render.
    this.slideScale = 1;
    this.listenTo(appState, events.layout.CHANGED, this.onLayoutChanged);
    // What follows concerns captions alone; a listener needed in every case has to be added above
    // this return.
    if (!captionsManager.canShowCaptionButton()) return;
    this.listenTo(pubSub, events.captions.SHOW_BUTTON, () => this.setState({ caption: true }));
    this.listenTo(pubSub, events.captions.HIDE_BUTTON, () => this.setState({ caption: false }));
  }

  override didMount(): void {
    document.body.classList.add('lightbox-shown');
    // Keeps the pane from showing at a wrong place. positionControls sets the opacity back to 1,
    // but returns early while there is no slide to measure; the slide events then call it again.
    this.optionPane()?.style.setProperty('opacity', '0');
    this.positionControls();
  }

  override didUpdate(_previousProps: Props, previous: State): void {
    // Screen readers then say what has opened.
    if (previous.currentSlide !== this.state.currentSlide) this.el?.focus();
    // shouldUpdate measured the box before the pane gained or lost the caption button. Only now
    // does the document have the new layout, so the scale is worked out a second time.
    if (previous.caption !== this.state.caption) this.fitSlide();
    this.positionControls();
  }

  override willUnmount(): void {
    // This view's own box is still in the document and counts as one: with a count of 1 the class
    // goes, with 2 it stays for the other box.
    const hasAnother = document.querySelectorAll('.lightbox').length > 1;
    document.body.classList.toggle('lightbox-shown', hasAnother);
  }

  /**
   * Has a side effect that the render relies on: slideScale is brought up to date for the coming
   * slide. Changes of props alone don't cause a render, and a new state field that the markup uses
   * has to be compared here too.
   */
  override shouldUpdate(_nextProps: Props, next: State & ViewState): boolean {
    const { currentSlide, caption, showCloseBtn } = this.state;
    const isResized = currentSlide !== next.currentSlide || caption !== next.caption;
    if (isResized) this.updateSizeCalculations(next.currentSlide);
    return isResized || showCloseBtn !== next.showCloseBtn;
  }

  close(): void {
    // Only announces the wish to close, by the window's id; the view does not remove itself.
    pubSub.trigger(events.window.CLOSING, this.getId());
  }

  getWrapperDimensions(): { width: number; height: number } {
    const box = this.find('.lightbox');
    return { width: box?.offsetWidth ?? 0, height: box?.offsetHeight ?? 0 };
  }

  /** As wide as the author wants the window, where the page has room for that. */
  updateSizeCalculations(slide: Slide | undefined): void {
    // Without a slide the former scale stays.
    if (!slide) return;
    const scale = scaler.getScale();
    const border = Math.floor(BORDER * scale);
    const padding = this.props.hasControls ? border : 0;
    // At scale 1.5 the border is 6. A window 800 wide with controls leaves 1200 - 2 * (6 + 6) =
    // 1176, which for a slide of 720 by 540 allows 1.63. If the box measures 900 by 600, it allows
    // 1.25 across and 1.11 down, and the smallest, 1.11, wins.
    const width = this.props.model.get('width') * scale - 2 * (border + padding);
    const space = this.getWrapperDimensions();
    this.slideScale = Math.min(
      width / slide.get('width'),
      space.width / slide.get('width'),
      space.height / slide.get('height'),
    );
  }

  /** The first control needs a bar below the slide, which takes room from it. */
  private fitSlide(): void {
    // Comes before the resize, so that the container finds the new scale; the resize follows even
    // where the scale is unchanged.
    this.onScale();
    (this.refs.slideContainer as SlideContainerView | undefined)?.resize();
  }

  onScale(): void {
    const former = this.slideScale;
    this.updateSizeCalculations(this.state.currentSlide);
    // slideScale is a field and not state, so a change of it does not render by itself, and
    // shouldUpdate would not notice it.
    if (this.slideScale !== former) this.forceUpdate();
  }

  onLayoutChanged(_source: unknown, layout: ControlLayout, windowId?: string): void {
    // The layouts of other windows are announced here as well.
    if (windowId === this.getId()) this.setState({ showCloseBtn: Boolean(layout.close_btn) });
  }

  positionControlsSoon(): void {
    this.htmlReady(() => this.positionControls());
  }

  /**
   * The controls stand under the slide, as wide as it; in the classic theme beside it, where a page
   * wider than high has room for them.
   */
  positionControls(): void {
    const pane = this.optionPane();
    const slide = this.find('.slide');
    // A pane that is not displayed has no offsetParent and can't be placed.
    if (!pane?.offsetParent || !slide) return;
    const s = slide.getBoundingClientRect();
    const p = pane.offsetParent.getBoundingClientRect();
    const { clientWidth, clientHeight } = document.body;
    // Clears the former pass first; otherwise a width set then would be measured as the pane's own
    // in the test below.
    Object.assign(pane.style, { top: '', left: '', width: '', height: '', opacity: '1' });
    const isBeside =
      detection.isClassic &&
      detection.orientation === 'landscape' &&
      s.right + pane.offsetWidth <= clientWidth;
    // Measured against the page, then made relative to the pane's offsetParent. Under a slide 720
    // wide whose left edge is at -30, with that parent at 80, left is max(-80, -110) = -80, which
    // is the page's edge, and the width is 720 - 30 = 690 if the page is that wide.
    const place = isBeside
      ? {
          top: Math.max(-p.top, s.top - p.top),
          left: Math.min(p.right, s.right - p.left),
          height: Math.min(innerHeight, s.height + Math.min(0, s.top, clientHeight)),
        }
      : {
          top: Math.min(p.bottom, s.bottom - p.top),
          left: Math.max(-p.left, s.left - p.left),
          width: Math.min(innerWidth, s.width + Math.min(0, s.left, clientWidth)),
        };
    for (const [side, pixels] of Object.entries(place)) pane.style.setProperty(side, `${pixels}px`);
  }

  override getTabbableItems(): Tabbable[] {
    // The floating close button is the one stop named here; the pane forms a tab group of its own.
    return stopsOf(this, [this.refs.closeButton]);
  }

  override stealFocus(button: Tabbable): void {
    // The button has a tabIndex of -1, so it takes the focus from a script but not from the
    // browser's own tab order.
    (button as HTMLElement).focus();
    (button as HTMLElement).classList.add('focused');
  }

  override releaseFocus(button: Tabbable): void {
    (button as HTMLElement).blur();
    (button as HTMLElement).classList.remove('focused');
  }

  override actionKeyCallback(): boolean {
    this.close();
    return true;
  }

  private optionPane(): HTMLElement | undefined {
    return this.find('.option-pane');
  }
}

function markup(view: LightBoxView) {
  const { hasControls } = view.props;
  const { caption, currentSlide } = view.state;
  const plain = hasControls || caption ? '' : 'lightbox-no-controls';
  const size = detection.isClassic && !detection.isMobile ? 'lightbox-own-size' : '';
  return (
    <div
      class="mobile-lightbox"
      role="dialog"
      aria-modal="true"
      aria-label={currentSlide?.get('title')}
      tabIndex={-1}
      data-tab-group="navigation"
    >
      <PresentationOverlayView />
      <div class={`lightbox wn-${view.getId()} ${plain} ${size}`} data-window-id={view.getId()}>
        <SlideContainerView
          ref={view.ref('slideContainer')}
          currentSlide={currentSlide}
          window={view.window}
          scale={view.slideScale}
          lightboxed={true}
          lightbox={view}
          hasControls={hasControls}
          getWrapperDimensions={() => view.getWrapperDimensions()}
          onPinchZoom={() => view.positionControls()}
        />
        <Controls view={view} />
      </div>
      <button
        type="button"
        ref={view.ref('closeButton')}
        class="lightbox-close-btn lightbox-close-btn-floating btn-unstyled"
        aria-label={stringTabler.getString('close')}
        tabIndex={-1}
        onClick={() => view.close()}
      >
        {detection.isMobile ? (
          <IconView type="close" />
        ) : (
          <IconView templateName="CloseIconMobile" />
        )}
      </button>
    </div>
  );
}

/**
 * The pane is rendered even when empty, since positionControls looks it up by its class. The
 * actions wait for a slide.
 */
function Controls({ view }: { view: LightBoxView }) {
  const { hasControls, isRtl } = view.props;
  const { caption, currentSlide } = view.state;
  return (
    <div class="option-pane" data-tab-group="playback">
      <div class="slide-controls">
        {detection.isMobile && (
          <button
            type="button"
            class={`lightbox-close-btn btn-unstyled ${view.state.showCloseBtn ? '' : 'hidden'}`}
            onClick={() => view.close()}
          >
            <span class="btn-icon">
              <IconView type="close" />
            </span>
          </button>
        )}
        {caption && <CaptionControl />}
        {hasControls && currentSlide && (
          <SlideActions
            slide={currentSlide}
            windowId={view.getId()}
            lightboxed={true}
            isRtl={isRtl}
          />
        )}
      </div>
    </div>
  );
}
