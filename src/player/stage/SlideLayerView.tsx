/*
 * Draws a layer of a slide and carries out what its model asks for: opening, closing, transitions
 * and changes of depth. Visibility and the presence of the objects are separate states, so a layer
 * can be built before it shows and stays built after it closes. The model is told when the view
 * has been mounted and when it is about to go. Mixins supply the transitions and the handling of
 * visibility.
 */
import type { Animation } from '../course/animations/Animation.ts';
import type { LayerView } from '../course/slide/openable.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import { BaseView, type ViewProps, type ViewState } from '../view/BaseView.ts';
import { keyManager } from '../view/keyboard/keyManager.ts';
import { redrawNow } from '../view/view.ts';
import { extendView } from '../view/viewOverride.ts';
import { BackgroundOf } from './BackgroundOf.tsx';
import { type Displayable, displayable } from './displayable.ts';
import { AudioPlayerView } from './media/AudioPlayerView.tsx';
import { type TransitionableLayer, transitionableLayer } from './motion/transitionableLayer.ts';
import { SlideObjectView } from './objects/SlideObjectView.tsx';
import { type SlideObjectContainer, slideObjectContainer } from './objects/slideObjectContainer.ts';

interface Props extends ViewProps {
  model: SlideLayer;
  winScale: number;
  /** Of the slide, in its own pixels. */
  width: number;
  height: number;
}

interface State {
  /** The z-index. */
  depth: number;
  /** Its objects are there; from the first time that the layer shows. */
  renderChildren: boolean;
}

export interface SlideLayerView extends TransitionableLayer, Displayable, SlideObjectContainer {}

/** Draws one layer of a slide. */
export class SlideLayerView extends BaseView<Props, State> implements LayerView {
  /**
   * The model's events are bound to methods by name here, so renaming a handler means changing its
   * string too.
   */
  static {
    extendView(this, {
      displayName: 'SlideLayer',
      template: markup,
      initialVisibility: false,
      mixins: [transitionableLayer, displayable, slideObjectContainer],
      shortEvents: {
        model: {
          showcustom: 'onCustomShow',
          hidecustom: 'onCustomHide',
          cancelTransition: 'cancelTransition',
          'change:depth': 'onDepthChanged',
        },
      },
    });
  }

  /**
   * Kept in a field because removing a listener takes the very function that was added.
   */
  declare private onScroll: () => void;

  /**
   * A base layer starts visible with its objects built. Other layers start empty and hidden until
   * prepare, open or a custom show. A model without a depth counts as 0.
   */
  override getInitialState() {
    const { model } = this.props;
    const isBaseLayer = this.isBaseLayer();
    return {
      isVisible: isBaseLayer,
      renderChildren: isBaseLayer,
      depth: model.depth() ?? 0,
    };
  }

  override didMount(): void {
    // Browsers scroll to what they focus, even where nothing is to be scrolled.
    this.onScroll = () => this.el?.scrollTo(0, 0);
    this.el?.addEventListener('scroll', this.onScroll);
    // Comes after mounting, so that the element and its refs exist when the model hears of it. The
    // counterpart is onGone in willUnmount.
    this.props.model.onDrawn();
  }

  override willUnmount(): void {
    this.props.model.onGone();
    this.el?.removeEventListener('scroll', this.onScroll);
  }

  /**
   * A redraw happens only for these four values. A change of width, height or slideFrame alone
   * does not reach the screen, so a new prop or state that affects the markup has to be added to
   * the comparison.
   */
  override shouldUpdate(
    next: Props,
    { isVisible, renderChildren, depth }: State & ViewState,
  ): boolean {
    const { state, props } = this;
    return (
      isVisible !== state.isVisible ||
      renderChildren !== state.renderChildren ||
      depth !== state.depth ||
      next.winScale !== props.winScale
    );
  }

  isBaseLayer(): boolean {
    return Boolean(this.props.model.isBaseLayer());
  }

  /**
   * Builds the objects while isVisible stays as it is, so a hidden layer can have its views ready
   * before it opens.
   */
  prepare(): void {
    redrawNow(() => this.setState({ renderChildren: true }));
  }

  /**
   * Both paths make the same change and pass onOpened as the callback of setState, which runs once
   * the change has been applied. With isAwaited the change goes through redrawNow.
   */
  open(onOpened: () => void, isAwaited = false): void {
    const draw = () => this.setState({ isVisible: true, renderChildren: true }, onOpened);
    if (isAwaited) redrawNow(draw);
    else draw();
  }

  /**
   * renderChildren stays true, so the objects keep their views and a later open need not build
   * them again. The current modal is cleared even if this layer was not modal.
   */
  close(): void {
    this.setState({ isVisible: false });
    this.updateTrueVisibility(false);
    keyManager.setCurrentModal();
  }

  /**
   * A layer that is not modal clears the current modal instead of leaving the former one in place.
   */
  takeFocus(): void {
    const { model } = this.props;
    keyManager.setCurrentModal(model.modal() ? model : undefined);
  }

  /**
   * The transition starts in the callback of setState because the layer may have had no objects
   * until then. Only after that redraw is there something to animate.
   */
  onCustomShow(_action: unknown, _layer: unknown, animation: Animation, complete: () => void) {
    this.setState({ isVisible: true, renderChildren: true }, () => {
      this.playTransition(animation, complete);
      this.updateTrueVisibility(true);
      this.props.model.executePlayerEvent('ontransitionin');
    });
  }

  /**
   * Leaves isVisible alone: the layer must stay drawn while its transition runs, and `complete` is
   * handed on to it.
   */
  onCustomHide(_action: unknown, _model: unknown, animation: Animation, complete: () => void) {
    this.playTransition(animation, complete);
  }

  /**
   * The depth is copied into the state since shouldUpdate compares it there; the markup uses it as
   * the z-index.
   */
  onDepthChanged(_model: SlideLayer, depth: number): void {
    this.setState({ depth });
  }
}

/**
 * The sounds are drawn whatever renderChildren says, so the players of a layer that has not opened
 * yet exist too.
 */
function markup(view: SlideLayerView) {
  const { model, width, height, winScale } = view.props;
  const { depth, renderChildren } = view.state;
  return (
    <div
      ref={view.ref('contentArea')}
      class={`slide-layer ${view.isBaseLayer() ? 'base-layer ' : ''}${view.displayClass()}`}
      style={{
        pointerEvents: model.isPenetrable() ? 'none' : 'auto',
        zIndex: depth,
        width: `${width * winScale}px`,
        height: `${height * winScale}px`,
      }}
    >
      {renderChildren && model.modal() && <div class="layer-modal-bg" />}
      {renderChildren && objects(view)}
      {renderChildren && <BackgroundOf view={view} model={model} winScale={winScale} />}
      {sounds(view)}
    </div>
  );
}

/**
 * Keys come from the objects' ids and refs from their positions, so after a reordering a view is
 * kept but its `obj` ref changes.
 */
function objects(view: SlideLayerView) {
  const { model, winScale, slideFrame } = view.props;
  return model
    .objects()
    .map((object, index) => (
      <SlideObjectView
        key={object.absoluteId}
        ref={view.ref(`obj${index}`)}
        model={object}
        winScale={winScale}
        slideVisible={view.isVisible()}
        slideFrame={slideFrame}
      />
    ));
}

/**
 * The players learn from slideVisible whether the layer shows; objectVisible is always true here.
 */
function sounds(view: SlideLayerView) {
  const { model } = view.props;
  return (
    <div class="hidden" ref={view.ref('allAudio')}>
      {model.audiolib().map((audio, index) => (
        <AudioPlayerView
          key={audio.id}
          ref={view.ref(`audio${index}`)}
          model={audio}
          slideVisible={view.isVisible()}
          objectVisible={true}
          timeline={model.timeline()}
        />
      ))}
    </div>
  );
}
