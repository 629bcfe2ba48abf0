import type {
  ActionGroups,
  ActionKind,
  ActionOf,
  ActionRecord,
  DragDrop,
  DragPath,
  DragRotation,
  ImageEntry,
  ObjectData,
  ObjectState,
  SlideObjectKind,
  TriggerRecord,
  TypedRef,
  VariableRecord,
} from '../../../course-data/index.ts';
import { Animations } from '../../collections/presentation/Animations.ts';
import type { SlideObjects } from '../../collections/presentation/SlideObjects.ts';
import { TextLib } from '../../collections/presentation/TextLib.ts';
import { Variables } from '../../collections/presentation/Variables.ts';
import { type ActionContext, actionManager } from '../../helpers/actionManager.ts';
import { assetManager } from '../../helpers/assetManager.ts';
import { GROUP_HIT, RECT_HIT, SVG_HIT } from '../../helpers/constants.ts';
import { events } from '../../helpers/events.ts';
import { type Accessor, extend } from '../../helpers/extend.ts';
import { resolver } from '../../helpers/resolver.ts';
import { type Actionable, raiseAction } from '../../mixins/actionable.ts';
import { type VarPropListenable, varPropListenable } from '../../mixins/varPropListenable.ts';
import type { Handler } from '../../platform/Observable.ts';
import type { BaseView } from '../../views/BaseView.ts';
import { BaseModel } from '../BaseModel.ts';
import { DEFAULT_STATE, type Drawable, drawable } from './mixins/drawable.ts';
import { type Eventable, eventable } from './mixins/eventable.ts';
import { type Propertizable, propertizable } from './mixins/propertizable.ts';
import {
  type SlideObjectResumable,
  slideObjectResumable,
} from './mixins/resumables/slideObjectResumable.ts';
import { type Showable, showable } from './mixins/showable.ts';
import { type Container, reattachChild, reparentChild } from './mixins/slideObjectContainer.ts';
import type { Slide } from './Slide.ts';
import type { SlideLayer } from './SlideLayer.ts';
import type { Variable } from './Variable.ts';

/** What an object asks of its view. An inner view leaves it to the view around it. */
interface ObjectView {
  props: { parent?: ObjectView };
  updateTrueVisibility?(): void;
  applyStylesDirectly?(): void;
}

export interface SlideObject
  extends Actionable,
    Eventable,
    VarPropListenable,
    SlideObjectResumable,
    Propertizable,
    Showable,
    Drawable {
  isSlideObject: true;
  /** Groups, state groups, shuffle groups, scroll areas and expanding labels. */
  isGroupingSlideObject?: boolean;
  /** Scroll areas and expanding labels: they draw a box around their objects. */
  isGroupingContainer?: boolean;
  /** What the layer's timeline does, a seek above all, is of no concern to some kinds. */
  followsTimeline: boolean;
  /**
   * The actions that it answers, by kind, and the methods that do it. Stated for the whole class:
   * a slide may hold a thousand objects, and most are never addressed.
   */
  answers: Partial<Record<ActionKind, string>>;

  kind: Accessor<SlideObjectKind>;
  data: Accessor<ObjectData | undefined>;
  states: Accessor<ObjectState[] | undefined>;
  /** Percent. */
  alpha: Accessor<number>;
  /** Slide pixels, from the corner of the parent. */
  xPos: Accessor<number>;
  yPos: Accessor<number>;
  width: Accessor<number>;
  height: Accessor<number>;
  /** The centre of rotation, from the object's own corner. */
  rotateXPos: Accessor<number>;
  rotateYPos: Accessor<number>;
  /** Degrees. */
  rotation: Accessor<number>;
  /** Percent. */
  scaleX: Accessor<number>;
  scaleY: Accessor<number>;
  xOffset: Accessor<number | undefined>;
  yOffset: Accessor<number | undefined>;
  depth: Accessor<number>;
  imagelib: Accessor<ImageEntry[] | undefined>;
  dragdrop: Accessor<DragDrop | undefined>;
  dragrotation: Accessor<DragRotation | undefined>;
  dragpath: Accessor<DragPath | undefined>;
  resume: Accessor<boolean | undefined>;
  events: Accessor<TriggerRecord[] | undefined>;
  actionGroups: Accessor<ActionGroups | undefined>;
  variables: Accessor<Variables>;
  textLib: Accessor<TextLib>;
  animations: Accessor<Animations>;
  /** Groups only. */
  objects?: Accessor<SlideObjects>;
}

/** Where the next object that is brought to the front comes to lie. */
let nextDepth = 1000;

/** An object on a layer of a slide. Some kinds have a class of their own, derived from this one. */
export class SlideObject extends BaseModel {
  static {
    extend(this, {
      mixins: [
        eventable,
        varPropListenable,
        slideObjectResumable,
        propertizable,
        showable,
        drawable,
      ],
      isSlideObject: true,
      followsTimeline: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand: [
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
      ],
      associations: { variables: Variables, textLib: TextLib, animations: Animations },
      resolveables: ['variables', 'actionGroups'],
      answers: {
        show: 'show',
        hide: 'hide',
        setobjstate: 'setState',
        bringtofront: 'bringToFront',
        set_enabled: 'setEnabled',
        set_review: 'setReview',
        moveto: 'moveTo',
        get_mouse_position: 'getMousePosition',
        store_resume_data: 'storeResumeData',
        restore_resume_state: 'restoreResumeState',
      },
      playerPropNames: {
        OnStage: false,
        HiddenByLayer: false,
        ObjectState: DEFAULT_STATE,
        Enabled: true,
        /** The last show, hide or animation came from a cue of the timeline. */
        TimelineControlled: true,
        MouseOver: false,
        ReviewMode: null,
        Moved: null,
        Expanded: false,
        DragConnected: false,
        DragOverId: null,
        DropTargetId: null,
        DragConnectData: '',
        SelectedItemData: '',
        Text: null,
        LastKeyCode: -1,
        LastKeyValue: null,
        LastKeyCtrl: false,
        LastKeyShift: false,
        LastKeyAlt: false,
        /** Animated pictures begin anew when the object is next shown. */
        updateGifOnShow: false,
        model: {
          Alpha: 'alpha',
          depth: 'depth',
          InitDepth: 'depth',
          RawXPos: 'xPos',
          RawYPos: 'yPos',
          InitXPos: 'xPos',
          InitYPos: 'yPos',
          nXPos: 'xPos',
          nYPos: 'yPos',
          ShuffleXPos: 'xPos',
          ShuffleYPos: 'yPos',
          rotateXPos: 'rotateXPos',
          rotateYPos: 'rotateYPos',
          Rotation: 'rotation',
          ScaleX: 'scaleX',
          ScaleY: 'scaleY',
          width: 'width',
          height: 'height',
          tabIndex: 'tabIndex',
        },
      },
    });
  }

  declare currView?: (BaseView & ObjectView) | null;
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

  /** Its view hears the action too, after the object itself. */
  triggerAction(action: ActionRecord, data: ActionContext): void {
    const method = this.answers[action.kind];
    if (method) (this as unknown as Record<string, Handler>)[method]?.(action, data);
    raiseAction(this, action, data);
  }

  setState({ stateRef }: ActionOf<'setobjstate'>, data: ActionContext): void {
    this.prop('ObjectState', resolver.getRef(stateRef, data.context, data));
  }

  bringToFront(): void {
    this.prop('depth', nextDepth);
    nextDepth += 1;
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
    this.trigger(
      'moveTo',
      place(action.xPos, action.xOffset, action.addoffsetx),
      place(action.yPos, action.yOffset, action.addoffsety),
    );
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
    if (record === undefined) return;
    this.resetObjectBeforeResume(limited);
    if (limited) this.setResumeDataLimited(String(record));
    else this.setResumeData(String(record));
    this.forceUpdateResume();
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

  // What it is

  isDraggable(): boolean {
    return this.dragdrop()?.dragenabled === true;
  }

  isDroppable(): boolean {
    const { dropenabled, dragoverenabled } = this.dragdrop() ?? {};
    return dropenabled === true || dragoverenabled === true;
  }

  isSlideable(): boolean {
    return this.has('dragpath');
  }

  isRotatable(): boolean {
    return this.has('dragrotation');
  }

  isZoomable(): boolean {
    return this.has('zoomdata');
  }

  isTweenable(): boolean {
    return this.animations().length > 0;
  }

  isWebObject(): boolean {
    return this.isKind('webobject');
  }

  isVectorShape(): boolean {
    return this.isKind('vectorshape');
  }

  isHotSpotMarker(): boolean {
    return /hotspot.*marker/.test(this.id ?? '');
  }

  isToolTip(): boolean {
    return /tooltip/.test(this.id ?? '');
  }

  isCorrectIncorrectReview(): boolean {
    return /(Correct|Incorrect)Review/.test(this.id ?? '');
  }

  /** What it shows under the pointer may cover it: its view can't rely on the pointer leaving it. */
  isObscurableBySelf(): boolean {
    const [trigger] = this.getEvents('onrollover');
    if (!trigger || this.isKind('stategroup')) return false;
    const text = JSON.stringify(trigger.actions ?? []);
    return text.includes('"kind":"show') && !text.includes('_tooltip"');
  }

  getHitType(): string {
    if (this.isVectorShape()) return SVG_HIT;
    return this.isGroupingSlideObject && !this.isKind('scrollarea') ? GROUP_HIT : RECT_HIT;
  }

  // Where it stands

  getSlide(): Slide {
    return this.getClosestAncestor((ancestor) => 'isSlide' in ancestor) as Slide;
  }

  getLayer(): SlideLayer {
    return this.getClosestAncestor((ancestor) => 'isSlideLayer' in ancestor) as SlideLayer;
  }

  /** The path inside its layer. */
  getRelativeId(): string {
    const layer = this.getLayer();
    const owner = layer.isBaseLayer() ? this.getSlide() : layer;
    return (this.absoluteId ?? '').slice((owner.absoluteId ?? '').length + 1);
  }

  getShapeMask(): SlideObject | undefined {
    const path = this.get<string | undefined>('shapemaskId');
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

  askView(operation: 'updateTrueVisibility' | 'applyStylesDirectly'): void {
    const view = this.currView;
    if (view?.[operation]) view[operation]();
    else view?.props.parent?.[operation]?.();
  }

  /** True once: the animated pictures are to begin anew. */
  shouldUpdateGif(): boolean {
    const isDue =
      this.prop<boolean>('updateGifOnShow') && this.prop<boolean>('OnStage') && this.hasGif();
    if (isDue) this.prop('updateGifOnShow', false);
    return isDue;
  }

  onPlayerReset(): void {
    if (this.hasGif()) this.prop('updateGifOnShow', true);
  }

  onTweenUpdate(view: unknown): void {
    this.trigger(events.tween.UPDATE, view);
  }

  killMounted(): void {
    this.removeSubscriptions();
  }

  killEverything(): void {
    this.variables().stopListening();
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
