import type { SlideLayerRecord } from '../../../course-data/index.ts';
import type { Abilities } from '../../base/ancestral.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { Animations } from '../animations/Animations.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { SlideObjects } from '../objects/SlideObjects.ts';
import {
  type SlideObjectContainer,
  slideObjectContainer,
} from '../objects/slideObjectContainer.ts';
import { type SlideLayerResumable, slideLayerResumable } from '../resume/slideLayerResumable.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import { type VarPropListenable, varPropListenable } from '../triggers/varPropListenable.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import { AudioLib } from './AudioLib.ts';
import { backgroundImageUrl } from './backgroundImage.ts';
import { type LayerPlayback, layerPlayback } from './layerPlayback.ts';
import { type Openable, openable } from './openable.ts';
import type { Slide } from './Slide.ts';
import { Timeline } from './Timeline.ts';

interface SlideLayerAttributes extends SlideLayerRecord {
  /** 0 for the base layer, and from 1 up for the open ones above it. */
  depth: number;
}

const shorthand = [
  'isBaseLayer',
  'pauseParent',
  'modal',
  'resume',
  'depth',
  'background',
  'events',
  'actionGroups',
] as const;
const associations = {
  objects: SlideObjects,
  audiolib: AudioLib,
  timeline: Timeline,
  variables: Variables,
  animations: Animations,
};

export interface SlideLayer
  extends Accessors<SlideLayerAttributes, typeof shorthand>,
    Children<typeof associations>,
    Eventable,
    Actionable,
    SlideLayerResumable,
    Propertizable,
    VarPropListenable,
    SlideObjectContainer,
    LayerPlayback,
    Openable {
  isSlideLayer: true;
}

/** What is on the base layer belongs to the slide itself: paths and triggers pass the layer by. */
const BASE_ABILITIES: Abilities = {};
const LAYER_ABILITIES: Abilities = {
  resolveAsThis: true,
  resolveAsParent: true,
  beEventTarget: true,
};

/**
 * One layer of a slide, with its objects, its sounds and its own timeline. The base layer is always
 * there; the others open and close over it.
 */
export class SlideLayer extends BaseModel<SlideLayerAttributes, typeof associations> {
  static {
    extend(this, {
      mixins: [
        eventable,
        actionable,
        slideLayerResumable,
        propertizable,
        varPropListenable,
        slideObjectContainer,
        layerPlayback,
        openable,
      ],
      isSlideLayer: true,
      shorthand,
      associations,
      resolveables: ['objects', 'actionGroups', 'audiolib', 'variables'],
      resolvers: {
        objects: (segment: string, objects: SlideObjects) => objects.findNestedObject(segment),
      },
      answers: {
        show_slidelayer: 'show',
        hide_slidelayer: 'hide',
        pause_animations: 'onPauseAnimations',
        pause_timeline: 'pauseVideos',
        resume_timeline: 'resumeTimeline',
        setactivetimeline: 'setActiveTimeline',
      } satisfies AnswersOf<'layer', SlideLayer>,
      shortEvents: {
        timeline: {
          [events.timeline.COMPLETE]: 'onTimelineComplete',
          [events.timeline.BEFORE_SEEK_UPDATE]: 'beforeSeek',
          [events.timeline.AFTER_SEEK_UPDATE]: 'afterSeek',
        },
      },
      subscriptions: { [events.player.RESET]: 'onPlayerReset' },
    });
  }

  declare viewed: boolean;
  /** What it shows comes from resume data that were applied by force. */
  declare wasForcedResumed: boolean;

  /** Its objects by the numbers that resume data know them by. */
  declare objectIndex: SlideObject[];
  /** Every object, the shuffle groups too, each behind those that it holds. */
  declare objDecendants: SlideObject[];

  override get abilities(): Abilities {
    return this.isBaseLayer() ? BASE_ABILITIES : LAYER_ABILITIES;
  }

  override initialize(): void {
    this.viewed = false;
    this.wasForcedResumed = false;
    if (this.isBaseLayer()) this.depth(0);
    this.createObjectIndex();
  }

  getSlide(): Slide {
    return this.getClosestAncestor((ancestor) => 'isSlide' in ancestor) as Slide;
  }

  /** It has come to lie on top of all layers, or lies there no more. */
  setAsTopMostLayer(isTopMost: boolean): void {
    for (const { value } of this.get('hideobjectsondisplay') ?? []) {
      this.resolvePath<SlideObject>(String(value))?.setHiddenByLayer(!isTopMost, this.id ?? '');
    }
    this.executePlayerEvent(isTopMost ? 'ontopmostlayer' : 'endtopmostlayer');
    setTimeout(() => pubSub.trigger(events.layer.RESOLVED_OBJECT_VISIBILITY));
  }

  /** Pointer input goes through it to what lies below. */
  isPenetrable(): boolean {
    return !this.modal();
  }

  setAsViewed(): void {
    this.viewed = true;
  }

  isViewed(): boolean {
    return this.viewed;
  }

  setAsShowable(): void {
    this.isShowable = true;
    // Before its cues run on the way back.
    if (!this.isOpen) this.currView?.prepare();
  }

  // Its objects

  beforeSeek(): void {
    for (const object of this.objDecendants) if (object.followsTimeline) object.beforeSeek();
  }

  afterSeek(): void {
    for (const object of this.objDecendants) if (object.followsTimeline) object.afterSeek();
  }

  onPlayerReset(): void {
    for (const object of this.objDecendants) object.onPlayerReset();
  }

  getObjectByIndex(index: number): SlideObject | undefined {
    return this.objectIndex[index];
  }

  /** Depth first. Shuffle groups take no number; the objects that they hold do. */
  createObjectIndex(): void {
    this.objectIndex = [];
    this.objDecendants = [];
    this.indexObjects(this.objects());
  }

  resetObjectTransforms(): void {
    for (const object of this.objectIndex) object.askView('forgetPlace');
  }

  backgroundImageUrl(): string {
    return backgroundImageUrl(this.background());
  }

  killEverything(): void {
    this.timeline().killEverything();
    this.variables().stopListening();
    for (const object of this.objects()) object.killEverything();
    this.stopListening();
    this.off();
  }

  private indexObjects(objects: SlideObjects): void {
    for (const object of objects) {
      const isNumbered = !object.isKind('shufflegroup');
      if (isNumbered) {
        object.setSlideIndex(this.objectIndex.length);
        this.objectIndex.push(object);
        this.objDecendants.push(object);
      }
      if (object.objects) this.indexObjects(object.objects());
      if (!isNumbered) this.objDecendants.push(object);
    }
  }
}
