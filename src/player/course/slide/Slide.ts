import type { ActionOf, ActionRecord, SlideStub } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { askAgain } from '../../base/dataSync.ts';
import { nameOf, throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import type { Attributes } from '../../base/Model.ts';
import { anyName } from '../../base/Observable.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import { after, Deferred, isResolved, type Vow } from '../../base/vow.ts';
import { music } from '../../media/music.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type Actionable, answerAction } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import type { Animation } from '../animations/Animation.ts';
import { SLIDE_HIT } from '../constants.ts';
import { clearSlideCache } from '../objects/collisionMap.ts';
import type { SlideObjects } from '../objects/SlideObjects.ts';
import {
  type ContainerView,
  type SlideObjectContainer,
  slideObjectContainer,
} from '../objects/slideObjectContainer.ts';
import { Interactions } from '../questions/Interactions.ts';
import { type Questioned, questioned } from '../questions/questioned.ts';
import { type SlideResumable, slideResumable } from '../resume/slideResumable.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import type { Scene } from '../scenes/Scene.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import {
  type ListenerRemoval,
  type VarPropListenable,
  varPropListenable,
} from '../triggers/varPropListenable.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import type { SlideRef } from '../windows/SlideRef.ts';
import { backgroundImageUrl } from './backgroundImage.ts';
import { FrameControls } from './FrameControls.ts';
import { settledInTime } from './patience.ts';
import type { SlideLayer } from './SlideLayer.ts';
import { SlideLayers } from './SlideLayers.ts';
import type { SlideVisit } from './SlideVisit.ts';
import { tellFaults, tellLateQuestions } from './slideFaults.ts';
import type { Timeline } from './Timeline.ts';
import { type Timelined, timelined } from './timelined.ts';

/** The slide's record, as far as it has arrived, and what the player adds. */
interface SlideAttributes extends SlideStub {
  /** Scene and slide, or scene, draw and slide, joined by dots. */
  fullId: string;
  /** The one that the frame's playback controls show. There once the slide is loaded. */
  currentTimeline: Timeline;
  /** Slide pixels. */
  width: number;
  height: number;
}

const shorthand = [
  'fullId',
  'currentTimeline',
  'resume',
  'events',
  'actionGroups',
  'background',
  'title',
  'includeInSlideCounts',
  'slideNumberInScene',
] as const;
const associations = {
  slideLayers: SlideLayers,
  variables: Variables,
  interactions: Interactions,
};

const playerPropNames = {
  Viewed: false,
  WindowId: null as string | null,
  LastKeyCodeString: null as string | null,
  LastKeyCode: -1,
  LastKeyValue: null as string | null,
  LastKeyCtrl: false,
  LastKeyShift: false,
  LastKeyAlt: false,
};

export interface Slide
  extends Accessors<SlideAttributes, typeof shorthand>,
    Children<typeof associations>,
    Eventable,
    Actionable,
    SlideResumable,
    Propertizable<typeof playerPropNames & { /** Among all slides, from 0. */ Index: number }>,
    VarPropListenable,
    SlideObjectContainer,
    Timelined,
    Questioned {
  isSlide: true;
}

/** What a slide asks of its view. */
interface SlideView extends ContainerView {
  props: { winScale?: number };
}

/**
 * One slide of the course. The course knows little of it at first, its stub; the rest comes from
 * the slide's own file when the learner goes there, and is dropped when they have left.
 */
export class Slide extends BaseModel<SlideAttributes, typeof associations> {
  static {
    extend(this, {
      mixins: [
        eventable,
        slideResumable,
        propertizable,
        varPropListenable,
        slideObjectContainer,
        timelined,
        questioned,
      ],
      isSlide: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['slideLayers', 'variables', 'actionGroups', 'interactions'],
      resolvers: { slideLayers: findOnBaseLayer },
      playerPropNames,
      answers: {
        zoompan: 'onZoomPan',
        seek_timeline: 'onSeekTimeline',
      } satisfies AnswersOf<'slide', Slide>,
      shortEvents: {
        self: { started: 'noteBlankAnswers' },
        slideLayers: {
          [events.timeline.CHANGED]: 'setCurrentTimeline',
          [events.slide.ALL_TIMELINES_COMPLETE]: 'onAllTimelinesComplete',
        },
        interactions: { [events.interaction.JUDGED]: 'updateInteractionData' },
      },
      subscriptions: {
        [events.slide.PAUSE_TIMELINE]: 'onPauseTimeline',
        [events.slide.PLAY_TIMELINE]: 'onPlayTimeline',
      },
    });
  }

  declare currView?: SlideView | null;
  /** The last time that it was drawn. */
  declare visit?: SlideVisit;
  /** What the course knows of the slide without its file. */
  declare private coreState: Attributes;
  declare private loadedDfd: Deferred<[Slide]>;
  /** What the request for its file is to settle. A slide that was reset meanwhile asks anew. */
  declare private fetchedDfd?: Deferred<[Slide]>;
  declare private slideRef?: SlideRef;
  declare private varAndPropSubscriptions?: ListenerRemoval[];

  /**
   * Its timeline has led the learner away in this launch, or back to its start. Unknown until they have
   * been here in it.
   */
  declare hasLedAway?: boolean;
  /** The end of a film that goes with its timeline has ended their last visit in this launch. */
  declare filmHasLedOn?: boolean;
  /** Of this visit. */
  declare frameControls: FrameControls;
  /** A new draw has taken its place in the course. */
  declare isDiscarded: boolean;
  /** Its file was asked for long ago, and has not come. */
  declare isOverdue: boolean;
  /** It comes back below other windows, and waits for them to close. */
  declare pauseForResume: boolean;
  declare pinchZoomScale?: number;
  /** Where its window has put it, in window pixels, and how large. */
  declare parentTransform?: { xOff: number; yOff: number; scale: number; origin?: string };

  override initialize(stub: Attributes = {}): void {
    this.fullId([this.parent?.id, this.id].filter(Boolean).join('.'));
    this.coreState = { ...stub, fullId: this.fullId(), interactions: this.interactions() };
    this.loadedDfd = new Deferred();
    this.isDiscarded = false;
    this.isOverdue = false;
    this.pauseForResume = false;
    this.frameControls = new FrameControls(this);
    this.resetCurrentTimeline();
  }

  override get url(): string | undefined {
    return this.get('html5url');
  }

  /** The learner has been here. */
  get viewed(): boolean {
    return this.prop('Viewed');
  }

  /** The pointer meets all of it. */
  getHitType(): string {
    return SLIDE_HIT;
  }

  // Loading

  /** Resolves when the slide can be shown. A sound that fails holds nothing up. */
  load(slideRef?: SlideRef): Vow<[Slide]> {
    this.slideRef = slideRef;
    const sounds = this.loadSounds();
    const { loadedDfd } = this;
    if (this.isLoaded()) {
      const dfd = new Deferred<[Slide]>();
      sounds.done(() => dfd.resolve(this));
      return dfd.promise();
    }
    if (this.isMessageSlide()) {
      this.checkData();
      loadedDfd.resolve(this);
    } else if (this.fetchedDfd !== loadedDfd) this.fetchInto(loadedDfd, sounds);
    else if (this.isOverdue) askAgain(this);
    this.isOverdue = false;
    return loadedDfd.promise();
  }

  isLoaded(): boolean {
    return isResolved(this.loadedDfd);
  }

  /** The media that the slide shows and plays. A drawn slide was loaded by its draw's reference. */
  loadSlideAssets(): Vow {
    const ref = this.ownRef() ?? this.slideRef;
    return ref?.loadAssets(true) ?? new Deferred().resolve().promise();
  }

  /** A new draw has taken its place. It goes when the learner leaves it. */
  discard(): void {
    this.isDiscarded = true;
    if (!this.visit?.isOnPage) this.letGo();
  }

  /** Back to the stub. The questions stay, with what the learner has answered. */
  resetModel(): void {
    if (this.isDiscarded) {
      this.letGo();
      return;
    }
    const current = playerGlobals.presentation?.prop('CurrentSlideId');
    if (!this.url || current === stripPlayer(this.absoluteId ?? '')) return;
    this.killEverything();
    this.loadedDfd = new Deferred();
    this.setCurrentTimeline(undefined);
    this.clear({ silent: true });
    this.set(this.coreState, { silent: true });
    this.buildAssociations();
    this.resetCurrentTimeline();
    this.rebindShortEvents();
  }

  killEverything(): void {
    clearSlideCache(this);
    this.removeVariableChangeSubscriptions();
    this.variables().stopListening();
    this.slideLayers().killEverything();
  }

  /** Nothing reaches it any more. */
  private letGo(): void {
    this.killEverything();
    for (const question of this.interactions()) question.stopListening();
    this.stopListening();
  }

  // Where it stands

  /** There once the slide is loaded. */
  getBaseLayer(): SlideLayer {
    return this.slideLayers().getBaseLayer();
  }

  getScene(): Scene {
    return this.getClosestAncestor((ancestor) => 'isScene' in ancestor) as Scene;
  }

  getSlideDraw(): SlideDraw | undefined {
    return this.getClosestAncestor((ancestor) => 'isSlideDraw' in ancestor) as
      | SlideDraw
      | undefined;
  }

  getSceneOrDraw(): Scene | SlideDraw {
    return this.getSlideDraw() ?? this.getScene();
  }

  isMessageSlide(): boolean {
    return this.getScene()?.isMessageScene() === true;
  }

  getViewGroupId(): string {
    return this.get('viewGroupId') || (this.id ?? '');
  }

  getTransitionAnimation(): Animation | undefined {
    const id = this.get('showAnimationId');
    return id ? this.getBaseLayer().animations().named(id) : undefined;
  }

  backgroundImageUrl(): string {
    return backgroundImageUrl(this.background());
  }

  /** Slide pixels in one pixel of the screen. */
  calculateTotalScale(): number {
    return 1 / ((this.currView?.props.winScale ?? 1) * (this.pinchZoomScale ?? 1));
  }

  // Playing

  beginPlayback(): void {
    this.executePlayerEvent('onbeforeslidein');
    this.frameControls.runFirst();
    // The learner still sees the questions, which were reset with the rest.
    if (this.viewed) this.markAsViewed();
    else this.setAsViewed();
    this.executePlayerEvent('ontransitionin');
    this.executePlayerEvent('ontransitionincomplete');
    this.getBaseLayer().playWhenFree();
    if (this.visit) this.visit.hasBegun = true;
    this.executePlayerEvent('onslidestart');
    this.frameControls.catchUp();
    this.noteBlankAnswers();
  }

  /** Starts again. What the slide keeps for another visit, it keeps now too. */
  restart(): void {
    const isOwnDoing = this.slideLayers().some((layer) => layer.timeline().isActing);
    if (isOwnDoing) this.hasLedAway = true;
    this.storeInteractionResults();
    this.visit?.remember();
    // What comes back as it was has not been closed.
    if (this.pendingView)
      for (const layer of this.slideLayers().activeLayers) layer.setAsShowable();
    this.resetBeforeView();
    this.applyResumeData();
    for (const layer of this.slideLayers()) layer.resetObjectTransforms();
    this.beginPlayback();
    this.visit?.fulfilWishes();
  }

  /** Starts afresh, with every layer that the learner had left open or has not opened again. */
  reset(): void {
    for (const layer of this.slideLayers()) {
      layer.isShowable = false;
      layer.clearResumeData();
    }
    this.resetBeforeView();
    this.endResume();
    this.beginPlayback();
  }

  /** The learner has been here, now or in another launch. */
  markAsViewed(): void {
    this.isPast = false;
    this.prop('Viewed', true);
    for (const question of this.interactions()) question.setAsViewed(true);
  }

  setAsViewed(): void {
    this.markAsViewed();
    if (this.get('trackViews') === true) pubSub.trigger(events.slide.VIEWED, this);
  }

  beforeSlideOut(): void {
    this.visit?.giveWay();
    this.removeVariableChangeSubscriptions();
  }

  /** Starts the triggers that watch variables and properties. They run in this order. */
  getVariableChangeSubscriptions(): void {
    this.varAndPropSubscriptions ??= [
      this,
      ...this.slideLayers()
        .toArray()
        .flatMap((layer) => [layer, ...layer.objectIndex]),
    ].flatMap((model) => (model.events()?.length ? model.setVarAndPropListeners() : []));
  }

  /**
   * The slide, or a layer of it, was put back to its start or to where the learner has left it. Triggers
   * that watch properties hear nothing of that, but all of what changes next.
   */
  overlookChanges(place: Slide | SlideLayer): void {
    for (const { overlook } of this.varAndPropSubscriptions ?? []) overlook?.(place);
  }

  removeVariableChangeSubscriptions(): void {
    for (const { model, watched, event, callback } of this.varAndPropSubscriptions ?? []) {
      if (watched) model.stopListening(watched, anyName(event), callback);
    }
    this.varAndPropSubscriptions = undefined;
  }

  // Actions

  /** An action for a layer, addressed to the slide, means the base layer. */
  triggerAction(action: ActionRecord, data: ActionContext): void {
    answerAction(this, action, data);
    this.getBaseLayer()?.triggerAction(action, data);
  }

  onZoomPan(action: ActionOf<'zoompan'>, data: ActionContext): void {
    this.trigger('zoompan', { action, event: data });
  }

  onSeekTimeline({ position }: ActionOf<'seek_timeline'>): void {
    this.currentTimeline()?.seek(position);
  }

  onAllTimelinesComplete(): void {
    this.executePlayerEvent('onallopentimelinescomplete');
  }

  private ownRef(): SlideRef | undefined {
    return playerGlobals.presentation?.slideMap().getRefById(this.absoluteId ?? '');
  }

  private fetchInto(loadedDfd: Deferred<[Slide]>, sounds: Vow): void {
    this.fetchedDfd = loadedDfd;
    const fail = (reason: string) => {
      // The next request loads afresh.
      if (this.loadedDfd === loadedDfd) this.loadedDfd = new Deferred();
      loadedDfd.reject(reason);
    };
    const knownQuestions = new Set(this.interactions());
    this.fetch(this.ownRef()?.slideData)
      .done(() => {
        if (!this.getBaseLayer()) {
          fail('it has no base layer');
          return;
        }
        // The window's history goes by it, also when the learner has left.
        this.coreState.historyGroupId = this.get('historyGroupId');
        this.resetCurrentTimeline();
        tellLateQuestions(this, knownQuestions);
        this.checkData();
        sounds.done(() => loadedDfd.resolve(this));
      })
      .fail(fail);
  }

  /** What an author has forgotten is told. A slide without a size could not be drawn. */
  private checkData(): void {
    tellFaults(this);
    const display = playerGlobals.presentation?.display();
    if (!display || (this.get('width') && this.get('height'))) return;
    report('load', `no size on ${nameOf(this)}, it gets that of the course`);
    this.set({ width: display.width(), height: display.height() });
  }

  private loadSounds(): Vow {
    const loads = music.load(this).map((load) => load.fail(onMuted));
    return settledInTime(after(...loads));
  }
}

const report = throwError('Slide');

function onMuted(reason: unknown): void {
  report('load', 'a sound behind the slide did not load, the slide shows without it:', reason);
}

/** What lies on the base layer is reached through the slide itself. */
function findOnBaseLayer(segment: string, layers: SlideLayers): unknown {
  const base = layers.getBaseLayer();
  if (!base) return undefined;
  const objects: SlideObjects = base.objects();
  return objects.get(segment) ?? base.audiolib().get(segment) ?? objects.findNestedObject(segment);
}
