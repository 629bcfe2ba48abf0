import type {
  ActionOf,
  AnyOf,
  SlideObjectRecord,
  TypedRef,
  VariableRecord,
} from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessor, type Accessors, type Children, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import { assetManager } from '../../media/assetManager.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { Animations } from '../animations/Animations.ts';
import type { Motion } from '../animations/Motion.ts';
import { type SlideObjectResumable, slideObjectResumable } from '../resume/slideObjectResumable.ts';
import type { FilmPlay } from '../slide/FilmPlay.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import { type VarPropListenable, varPropListenable } from '../triggers/varPropListenable.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { TextLib } from '../variables/TextLib.ts';
import type { Variable } from '../variables/Variable.ts';
import { Variables } from '../variables/Variables.ts';
import { type Classifiable, classifiable } from './classifiable.ts';
import { takeFrontDepth } from './depths.ts';
import { type Drawable, drawable } from './drawable.ts';
import { OBJECT_PROPS, type ObjectProps } from './objectProps.ts';
import type { SlideObjects } from './SlideObjects.ts';
import { type Showable, showable } from './showable.ts';
import {
  type Container,
  type ContainerView,
  reattachChild,
  reparentChild,
} from './slideObjectContainer.ts';

/** What an object asks of its view. An inner view leaves it to the view around it. */
interface ObjectView extends ContainerView {
  props?: { parent?: ObjectView };
  updateTrueVisibility?(): void;
  applyStylesDirectly?(): void;
  catchUpWithPointer?(): void;
  /** The object may lie elsewhere now. */
  forgetPlace?(): void;
  coversSlidePoint?(x: number, y: number): boolean;
}

/** What the view is only told to do. */
type ViewCall =
  'updateTrueVisibility' | 'applyStylesDirectly' | 'catchUpWithPointer' | 'forgetPlace';

type ObjectAttributes = Omit<AnyOf<SlideObjectRecord>, 'objects'>;

const shorthand = [
  'kind',
  'data',
  'states',
  'alpha',
  'xPos',
  'yPos',
  'width',
  'height',
  'rotateXPos',
  'rotateYPos',
  'rotation',
  'scaleX',
  'scaleY',
  'xOffset',
  'yOffset',
  'depth',
  'imagelib',
  'dragdrop',
  'dragrotation',
  'dragpath',
  'resume',
  'events',
  'actionGroups',
] as const;
const associations = { variables: Variables, textLib: TextLib, animations: Animations };

export interface SlideObject
  extends Accessors<ObjectAttributes, typeof shorthand>,
    Children<typeof associations>,
    Actionable,
    Eventable,
    VarPropListenable,
    SlideObjectResumable,
    Propertizable<ObjectProps>,
    Showable,
    Drawable,
    Classifiable {
  isSlideObject: true;
  /** Groups, state groups, shuffle groups, scroll areas and expanding labels. */
  isGroupingSlideObject?: boolean;
  /** Scroll areas and expanding labels: they draw a box around their objects. */
  isGroupingContainer?: boolean;
  /** What the layer's timeline does, a seek above all, is of no concern to some kinds. */
  followsTimeline: boolean;
  /** Groups only. */
  objects?: Accessor<SlideObjects>;
}

/** An object on a layer of a slide. Some kinds have a class of their own, derived from this one. */
export class SlideObject extends BaseModel<ObjectAttributes, typeof associations> {
  static {
    extend(this, {
      mixins: [
        actionable,
        eventable,
        varPropListenable,
        slideObjectResumable,
        propertizable,
        showable,
        drawable,
        classifiable,
      ],
      isSlideObject: true,
      followsTimeline: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['variables', 'actionGroups'],
      answers: {
        show: 'show',
        hide: 'hide',
        exe_animation: 'animate',
        setobjstate: 'setState',
        bringtofront: 'bringToFront',
        set_enabled: 'setEnabled',
        set_review: 'setReview',
        moveto: 'moveTo',
        get_mouse_position: 'getMousePosition',
        store_resume_data: 'storeResumeData',
        restore_resume_state: 'restoreResumeState',
      } satisfies AnswersOf<'slideObject', SlideObject>,
      playerPropNames: OBJECT_PROPS,
    });
  }

  declare currView?: ObjectView | null;
  /** Of a video, once it has been drawn. */
  declare film?: FilmPlay;
  /** What moves it, or was moving it when the learner left, and has yet to end. */
  declare motion?: Motion;
  /** The layers that hide it while they are on top, by id. */
  declare private hidingLayers?: Set<string>;
  declare private animatedImage?: boolean;
  /** The object clips another one, or is clipped: views say so here. */
  declare isShapeMask?: boolean;
  declare isShapeMasked?: boolean;

  override initialize(): void {
    if (this.isWebObject()) {
      this.addVariable({ kind: 'variable', name: '_remotedata', type: 'string', value: '' });
    }
  }

  // Actions

  setState({ stateRef }: ActionOf<'setobjstate'>, data: ActionContext): void {
    this.prop('ObjectState', resolver.getRef(stateRef, data.context, data));
  }

  bringToFront(): void {
    this.prop('depth', takeFrontDepth());
  }

  setEnabled({ enabled }: ActionOf<'set_enabled'>): void {
    this.prop('Enabled', enabled.value);
  }

  setReview({ enabled }: ActionOf<'set_review'>): void {
    this.prop('ReviewMode', enabled.value);
    this.trigger('setReview', enabled.value);
  }

  moveTo(action: ActionOf<'moveto'>, data: ActionContext): void {
    const place = (position: TypedRef, offset?: TypedRef, isAdded?: boolean): number => {
      const shift = offset ? resolver.getRef<number>(offset, data.context, data) : 0;
      return resolver.getRef<number>(position, data.context, data) + (isAdded ? shift : -shift);
    };
    const x = place(action.xPos, action.xOffset, action.addoffsetx);
    const y = place(action.yPos, action.yOffset, action.addoffsety);
    this.prop({ RawXPos: x, RawYPos: y });
    this.trigger('moveTo', x, y);
  }

  getMousePosition(action: ActionOf<'get_mouse_position'>): void {
    this.trigger('getMousePosition', action);
  }

  storeResumeData({ varref }: ActionOf<'store_resume_data'>, data: ActionContext): void {
    const variable = resolver.resolvePath<Variable>(varref, data.context);
    variable?.changeValue(this.getFullResumeData(true));
  }

  restoreResumeState(action: ActionOf<'restore_resume_state'>, data: ActionContext): void {
    const { varref, limited } = action;
    const record = resolver.resolvePath<Variable>(varref, data.context)?.value();
    // Nothing was ever stored.
    if (!record) return;
    this.resetObjectBeforeResume(limited);
    if (limited) this.setResumeDataLimited(String(record));
    else this.setResumeData(String(record));
  }

  /** Sets number variables, and tells the triggers that watch any variable beside the object. */
  adjustVariable(name: string, value: number): void {
    actionManager.executeAction(
      { kind: 'adjustvar', variable: name, operator: 'set', value: { type: 'number', value } },
      { context: this },
    );
    (this.getClosestParentRef() as Eventable | undefined)?.executePlayerEvent('onvarchanged');
  }

  adjustVariables(...adjustments: { name: string; value: number }[]): void {
    for (const { name, value } of adjustments) this.adjustVariable(name, value);
  }

  // Where it stands

  getSlide(): Slide {
    return this.getClosestAncestor((ancestor) => 'isSlide' in ancestor) as Slide;
  }

  getLayer(): SlideLayer {
    return this.getClosestAncestor((ancestor) => 'isSlideLayer' in ancestor) as SlideLayer;
  }

  getShapeMask(): SlideObject | undefined {
    const path = this.get('shapemaskId');
    return path ? this.resolvePath(path) : undefined;
  }

  /** A shuffle group is no place of its own. */
  getInitParentContainer(): Container {
    const { parent } = this;
    return (parent?.get('kind') === 'shufflegroup' ? parent.parent : parent) as Container;
  }

  /** Where its view is now. */
  getParentContainer(): Container {
    const initial = this.getInitParentContainer();
    return initial.getChildParent?.(this) ?? initial;
  }

  reparentChild(newParent: Container): void {
    reparentChild(this.getInitParentContainer(), this, newParent);
  }

  reattachChild(): void {
    reattachChild(this.getInitParentContainer(), this);
  }

  /** It has been dropped on another object, and lies there no more. Both hear of it. */
  leaveTarget(): void {
    const target = this.prop('DragConnected');
    if (!target) return;
    this.prop({ DropTargetId: null, DragConnected: false, DropIndex: undefined });
    for (const object of [this, target]) object.executePlayerEvent('ondragdisconnect');
  }

  setSlideIndex(index: number): void {
    this.prop('slideIndex', index);
  }

  // What concerns its view

  setHiddenByLayer(isVisible: boolean, layerId: string): void {
    this.hidingLayers ??= new Set();
    if (isVisible) this.hidingLayers.delete(layerId);
    else this.hidingLayers.add(layerId);
    this.prop('HiddenByLayer', this.hidingLayers.size > 0);
    this.askView('updateTrueVisibility');
  }

  askView(operation: ViewCall): void {
    const view = this.currView;
    if (view?.[operation]) view[operation]();
    else view?.props?.parent?.[operation]?.();
  }

  /** True once: the animated pictures are to begin anew. */
  shouldUpdateGif(): boolean {
    const isDue = this.prop('updateGifOnShow') && this.prop('OnStage');
    if (isDue) this.prop('updateGifOnShow', false);
    return isDue;
  }

  /** Its animated pictures begin anew when it is next on stage. */
  restartGif(): void {
    if (this.hasGif()) this.prop('updateGifOnShow', true);
  }

  onPlayerReset(): void {
    this.restartGif();
  }

  onTweenUpdate(view: object): void {
    this.trigger(events.tween.UPDATE, view);
  }

  killEverything(): void {
    if (this.has('variables')) this.variables().stopListening();
    this.stopListening();
    this.off();
  }

  protected addVariable(record: VariableRecord): void {
    this.variables().addVariable(record, this);
  }

  private hasGif(): boolean {
    this.animatedImage ??=
      this.followsTimeline &&
      (this.imagelib() ?? []).some(
        ({ assetId }) => assetManager.getAsset(assetId)?.get('imageType') === 'animatedgif',
      );
    return this.animatedImage;
  }
}
