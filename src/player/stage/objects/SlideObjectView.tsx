import type { ActionOf, TriggerKind } from '../../../course-data/index.ts';
import { uniqueId } from '../../base/uniqueId.ts';
import { registerCollisions } from '../../course/objects/collisionMap.ts';
import type { GroupingSlideObject } from '../../course/objects/GroupingSlideObject.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { BaseView } from '../../view/BaseView.ts';
import { isUnderPointer } from '../../view/dom/underPointer.ts';
import { type Propertizable, propertizable } from '../../view/propertizable.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Displayable, displayable } from '../displayable.ts';
import { collisionHelper } from '../geometry/collisionHelper.ts';
import { transformHelper } from '../geometry/transformHelper.ts';
import { type Mouseable, mouseable } from '../gestures/mouseable.ts';
import { type Gesture, mouseEvents } from '../gestures/mouseEvents.ts';
import type { AnimationOverride } from '../motion/TweenHelper.ts';
import type { Picture } from '../motion/tweenedPicture.ts';
import { isChecked, isDisabled, roleOf } from './accessibility.ts';
import { pointerClassesOf } from './cursor.ts';
import { type Decorateable, decorateable } from './decorateable.ts';
import {
  type ContainedProps,
  type Innard,
  type InnardProps,
  innardViewOf,
  type LinkHandlers,
} from './innard.ts';
import { type ObjectFocusable, objectFocusable } from './objectFocusable.ts';
import { PlaceHolderSlideObjectView } from './PlaceHolderSlideObjectView.tsx';
import { type Placement, stylesOf } from './placement.ts';
import { type Readable, readable } from './readable.ts';
import { shapeMaskable } from './shapeMaskable.ts';
import { onlyLinkOf } from './textLinks.ts';

/** The model's player properties, and what the view adds to them. */
interface State extends Placement {
  OnStage: boolean;
  HiddenByLayer: boolean;
  Enabled: boolean;
  ObjectState: string;
  accessibleText?: string;
  [playerProp: string]: unknown;
}

type InnardConfigs = Pick<InnardProps, 'setPlayerProp'> & LinkHandlers;

/** The slide's view: where the pointer is on it, in slide pixels. */
type PointedView = BaseView & { mouseX: number; mouseY: number };

/** What a gesture or another view reports to an object. */
type FiredGesture = Pick<Gesture, 'type'> & Partial<Gesture>;

export interface SlideObjectView
  extends Propertizable,
    Decorateable,
    Mouseable,
    Displayable,
    ObjectFocusable,
    Readable {}

/** A pointer that stays on the object tells these once. */
const TOLD_ONCE = ['rollover', 'rollout', 'releaseoutside'];

/**
 * The wrapper of every slide object, whatever its kind: it places the object, names it for screen
 * readers, and turns what the learner does with it into its triggers. Inside, a view for the kind,
 * its innard, draws the object.
 */
export class SlideObjectView extends BaseView<ContainedProps, State> {
  static {
    extendView(this, {
      displayName: 'SlideObject',
      template: markup,
      mixins: [
        propertizable,
        decorateable,
        mouseable,
        displayable,
        objectFocusable,
        readable,
        shapeMaskable,
      ],
      shortEvents: {
        model: {
          show: 'showObject',
          shown: 'updateDecorators',
          hidden: 'hideObject',
          showcustom: 'onCustomToggle',
          hidecustom: 'onCustomToggle',
          getMousePosition: 'updateMousePosition',
          'action:setfocus': 'onSetFocusAction',
        },
      },
    });
  }

  /** The innard's identity: with a new key it is made anew. */
  declare key: string;
  /** What the innard gets beside the wrapper's own properties. Made once, so that it stays equal. */
  declare innardConfigs: InnardConfigs;
  /** Its rollover shows something that may cover it. */
  declare isObscurable: boolean;
  /** The last gesture that counted. */
  declare latestEvent?: string;
  /** Looks whether the pointer is still on an obscurable object. */
  declare rollOverHandler?: () => void;
  /** The present frame of an animation. */
  declare tweenedConfig?: Picture;
  /** Set by a slide frame that scales its objects by itself. */
  declare animationOverride?: AnimationOverride;
  declare dragging?: boolean;
  /** The container that holds the element, when that is not the authored one. */
  declare reparentedContainer?: BaseView;
  declare private nestedObjects?: SlideObject[];
  declare private drawnState?: { name: string; aspectRatio?: number };

  override willMount(): void {
    const { model } = this.props;
    this.innardConfigs = innardConfigsOf(this);
    this.key = uniqueId('slideobject');
    this.isObscurable = model.isObscurableBySelf();
    this.drawnState = { name: model.prop('ObjectState'), aspectRatio: aspectRatioOf(model) };
  }

  override didMount(): void {
    const { model } = this.props;
    const fire = (gesture: Gesture) => this.triggerEvent(gesture);
    for (const name of gesturesOf(model)) this.registerEvent(name, fire);
    registerCollisions(model);
    this.catchUpWithPointer();
    // What was asked of the object before it had a view.
    model.onDrawn();
  }

  /** The pointer may have left while the object was away. */
  catchUpWithPointer(): void {
    const { model } = this.props;
    if (!model.prop('MouseOver') || !this.el || isUnderPointer(this.el)) return;
    this.triggerEvent({ type: 'rollout', target: this.el });
    model.prop('MouseOver', false);
  }

  override willUnmount(): void {
    this.nestedObjects = undefined;
  }

  get innard(): Innard | undefined {
    return this.refs.innard as Innard | undefined;
  }

  /** Every object nested in this one that holds no others itself. */
  get allRefs(): readonly SlideObject[] {
    this.nestedObjects ??= leavesOf(this.props.model);
    return this.nestedObjects;
  }

  /** Also before this object has mounted: one that did so earlier may have changed it. */
  onUpdatePlayerProps(): void {
    const playerProps = this.props.model.playerProps.attributes as State;
    if (this.isMounted && this.innard?.onToggled && isOnlyToggled(this.state, playerProps)) {
      this.toggle(playerProps);
      return;
    }
    transformHelper.setMatrixDirty(this);
    const isNew = this.drawnState && playerProps.ObjectState !== this.drawnState.name;
    this.setState(
      isNew ? { ...playerProps, ...this.takeNewState(playerProps.ObjectState) } : playerProps,
    );
  }

  /** A slide that opens shows its objects one by one: nothing is drawn for it. */
  private toggle(playerProps: State): void {
    // In its place, since the innard holds the same record.
    Object.assign(this.state, playerProps);
    this.showOrHide();
    this.innard?.onToggled?.();
  }

  /** Preact writes only what differs from its last drawing, and knows nothing of a toggle since. */
  override willUpdate(): void {
    this.showOrHide();
  }

  private showOrHide(): void {
    const isVisible = this.isVisible();
    this.el?.classList.toggle('shown', isVisible);
    this.el?.classList.toggle('hidden', !isVisible);
  }

  private takeNewState(name: string): Partial<State> {
    const { model } = this.props;
    const aspectRatio = aspectRatioOf(model);
    const previous = this.drawnState?.aspectRatio;
    // A picture keeps the proportions that it was first drawn with.
    if (previous && aspectRatio && previous !== aspectRatio) this.key = uniqueId('slideobject');
    this.drawnState = { name, aspectRatio };
    return { accessibleText: this.readAccessibleText() };
  }

  /** Every gesture on the object ends here, and runs the triggers of its name. */
  triggerEvent(gesture: FiredGesture): void {
    const { model } = this.props;
    const { type, origEvent } = gesture;
    const target = (origEvent?.target ?? gesture.target) as Element;
    // What a rollover has shown goes again, also when the object was disabled meanwhile.
    const isLeft = type === 'rollout' && model.prop('MouseOver');
    // A mouse stays on what it drags. A finger is gone before that has landed.
    const isLifted = isLeft && origEvent?.type.startsWith('touch');
    if ((!model.prop('Enabled') && !isLeft) || (this.dragging && !isLifted)) return;
    if (type === this.latestEvent && TOLD_ONCE.includes(type)) return;
    if (this.innard?.isClickDefAllowed?.(target, type) === false) return;

    if (type === 'rollover') model.prop('MouseOver', true);
    // A mouse takes the focus along by itself, a finger does not.
    if (type === 'press' && origEvent?.type === 'touchstart') {
      this.el?.focus({ preventScroll: true });
    }
    this.latestEvent = type;
    model.executePlayerEvent(`on${type}`);
    if (type === 'rollout') model.prop('MouseOver', false);
  }

  showObject(): void {
    this.updateTrueVisibility(true);
    collisionHelper.toggled(this);
  }

  hideObject(): void {
    collisionHelper.toggled(this);
    this.updateTrueVisibility(false);
  }

  /** Without what animates the object, the show or hide is done at once. */
  onCustomToggle(
    _toggle: unknown,
    _context: unknown,
    _animation: unknown,
    complete: () => void,
  ): void {
    if (!this.decorators.tweenable) complete();
  }

  updateDecorators(): void {
    this.callLifeCycleEvent('onAfterShow');
  }

  /** Writes where the pointer is on the slide into the object's variables. */
  updateMousePosition({ xvar, yvar }: ActionOf<'get_mouse_position'>): void {
    const slide = windowManager.getCurrentWindowSlide()?.currView as PointedView | undefined;
    const { mouseX = 0, mouseY = 0 } = slide ?? {};
    this.props.model.adjustVariables(
      { name: String(xvar.value), value: mouseX },
      { name: String(yvar.value), value: mouseY },
    );
  }

  getGlobalRotation(): number {
    let rotation = 0;
    this.props.model.forEachAncestor((model) => {
      const object = model as SlideObject;
      if (object.isSlideObject) rotation += object.prop('Rotation');
    }, true);
    return rotation;
  }

  getStyles(placement: Placement = this.state): ReturnType<typeof stylesOf> {
    const { model, winScale } = this.props;
    const styles = stylesOf(model, placement, this.getGlobalRotation(), winScale);
    const { rotatable } = this.decorators;
    if (rotatable?.getTransform) styles.transform += ` ${rotatable.getTransform()}`;
    return styles;
  }

  forgetPlace(): void {
    transformHelper.setMatrixDirty(this);
  }

  coversSlidePoint(slideX: number, slideY: number): boolean {
    const { x, y } = transformHelper.slidePtToSlideObject(this, slideX, slideY);
    return collisionHelper.containsPoint(this, x, y);
  }

  /** During a seek, when the next cue may already look at the element. */
  applyStylesDirectly(): void {
    const placement = this.props.model.getPlayerPropsRaw() as State;
    if (this.el) Object.assign(this.el.style, this.getStyles(placement));
  }

  /** The object stays where its animation has left it. */
  updateFromTween(): void {
    if (!this.tweenedConfig) return;
    const { props } = this.tweenedConfig;
    const reached = this.animationOverride?.adjustProps({ ...props }) ?? props;
    this.decorators.draggable?.updateAfterTween?.(reached.RawXPos, reached.RawYPos);
    this.props.model.prop({ ...reached, Moved: false });
  }
}

/** Player properties that say whether an object shows, not how it looks. */
const TOGGLES = new Set(['OnStage', 'HiddenByLayer', 'TimelineControlled', 'updateGifOnShow']);

function isOnlyToggled(state: State, playerProps: State): boolean {
  for (const name in playerProps) {
    if (state[name] !== playerProps[name] && !TOGGLES.has(name)) return false;
  }
  return true;
}

function innardConfigsOf(view: SlideObjectView): InnardConfigs {
  const { model } = view.props;
  const ofLink = (kind: TriggerKind) => (linkId: string) => {
    const isOfLink = (trigger: object) => 'triggerid' in trigger && trigger.triggerid === linkId;
    model.executeFilteredPlayerEvent(isOfLink, kind);
  };
  return {
    setPlayerProp: (name, value) => view.setPlayerProp(name, value),
    ...(model.isVectorShape() && {
      textHit: ofLink('onlinkrelease'),
      textOver: ofLink('onlinkrollover'),
      textOut: ofLink('onlinkrollout'),
    }),
  };
}

/** Rollover first, so that what it shows is there when the others run; never without its end. */
function gesturesOf(model: SlideObject): string[] {
  const names = Object.keys(mouseEvents).filter((name) => model.hasEvent(`on${name}`));
  if (!names.includes('rollover') && !names.includes('rollout')) return names;
  return [...new Set(['rollover', ...names, 'rollout'])];
}

function leavesOf(model: SlideObject): SlideObject[] {
  const children = model.objects?.() ?? [];
  return [...children].flatMap((child) => (child.isGroupingSlideObject ? leavesOf(child) : child));
}

/** Only what holds pictures has one that matters. */
function aspectRatioOf(model: SlideObject): number | undefined {
  if (!model.get('imagelib')?.length) return undefined;
  const drawing = model.getCurrentStateData()?.html5data;
  return drawing && drawing.height / drawing.width;
}

function markup(view: SlideObjectView) {
  const { model, winScale } = view.props;
  const markerType = model.get('markerType');
  return (
    <div
      class={classesOf(view)}
      style={view.getStyles()}
      role={roleOf(model) ?? (onlyLinkOf(view) ? 'link' : undefined)}
      aria-label={view.state.accessibleText?.replaceAll('\n', ' ')}
      aria-checked={isChecked(model)}
      aria-disabled={isDisabled(model)}
      data-model-id={model.id}
      data-model-abs-id={model.absoluteId}
      tabIndex={-1}
    >
      {markerType && (
        <div
          class={`marker-animation marker-animation-${markerType}`}
          style={markerType === 'swirl' ? swirlStyle(winScale) : markerStyle(winScale)}
        />
      )}
      {model.isHotSpotMarker() && (
        <div style={{ transform: `scale(${winScale})` }}>
          <div class="hotspot-marker">
            <span />
          </div>
        </div>
      )}
      {innard(view)}
    </div>
  );
}

function classesOf(view: SlideObjectView): string {
  const { model } = view.props;
  return [
    'slide-object',
    `slide-object-${model.get('kind')}`,
    view.displayClass(),
    ...pointerClassesOf(model, view.state.Enabled),
    view.state.tabFocused && 'focused',
    model.isToolTip() && 'tooltip',
    model.isDraggable() && 'draggable',
    model.isSlideable() && 'slideable',
    model.isRotatable() && 'rotatable',
    model.isTweenable() && 'tweenable',
    model.isGroupingSlideObject &&
      (model as GroupingSlideObject).getIsSlideableParent() &&
      'slideable-parent',
  ]
    .filter(Boolean)
    .join(' ');
}

function swirlStyle(winScale: number) {
  const px = (length: number) => `${length * winScale}px`;
  return {
    left: px(-3),
    top: px(14),
    width: px(17),
    height: px(17),
    borderBottomLeftRadius: px(34),
  };
}

const markerStyle = (winScale: number) => ({
  transform: `translate(${-5 * winScale}px, ${-5 * winScale}px) scale(${winScale})`,
  transformOrigin: '0 0',
});

function innard(view: SlideObjectView) {
  const { model, slideVisible, topOffset, ...props } = view.props;
  const InnardView = innardViewOf(model.kind());
  const View = InnardView ?? PlaceHolderSlideObjectView;
  return (
    <View
      {...props}
      {...view.innardConfigs}
      key={view.key}
      ref={view.ref('innard')}
      model={model}
      parent={view}
      playerProps={view.state}
      isInnard
      slideVisible={Boolean(slideVisible)}
      {...(topOffset !== undefined && { topOffset })}
    />
  );
}
