import type { SlideMapRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { stripPlayer } from '../../base/utils.ts';
import { Deferred, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import type { AssetLoads } from '../../media/assetManager.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { DESKTOP_LOADER_DELAY } from '../constants.ts';
import type { Scene } from '../scenes/Scene.ts';
import type { SlideRef } from './SlideRef.ts';
import { SlideRefs } from './SlideRefs.ts';

const shorthand = ['queueSize'] as const;
const associations = { slideRefs: SlideRefs };

export interface SlideMap
  extends Accessors<Partial<SlideMapRecord>, typeof shorthand>,
    Children<typeof associations> {}

/**
 * Loads ahead what the learner is likely to need next: once the slide that they asked for is
 * ready, the files of the slides within reach, and then their media, nearest first.
 */
export class SlideMap extends BaseModel<Partial<SlideMapRecord>, typeof associations> {
  static {
    extend(this, {
      shorthand,
      associations,
      subscriptions: {
        [events.slide.READY]: 'onSlideReady',
        [events.loader.SILENCE]: 'silenceNextLoader',
      },
    });
  }

  declare currentSlideId?: string;
  /** The current slide's reference, then those within reach of it, nearest first. */
  declare currentReachables: SlideRef[];
  declare private loadersUnderWay: { ref: SlideRef; loads: AssetLoads }[];
  declare private isLoaderSilenced: boolean;
  /** Names what is being loaded ahead: whatever bears an earlier number stops at its next step. */
  declare private queueNumber: number;

  override initialize(): void {
    this.currentReachables = [];
    this.loadersUnderWay = [];
    this.isLoaderSilenced = false;
    this.queueNumber = 0;
  }

  getRefById(id: string): SlideRef | undefined {
    return this.slideRefs().get(stripPlayer(id));
  }

  /** The learner goes to a slide. */
  setCurrentSlide(path: string): void {
    this.lookFrom(path);
    this.showLoader();
  }

  /** The window over a slide has closed: the learner goes on from there. */
  returnTo(path: string): void {
    this.lookFrom(path);
    this.onSlideReady();
  }

  silenceNextLoader(): void {
    this.isLoaderSilenced = true;
  }

  onSlideReady(): void {
    const ahead = this.currentReachables.slice(1);
    this.queueNumber += 1;
    const queue = this.queueNumber;
    const goesOn = () => queue === this.queueNumber;
    // The slide itself comes first.
    displayFrames.afterNext(() => {
      inTurn(ahead, goesOn, (ref) => ref.loadSlideData()).done(() =>
        inTurn(ahead, goesOn, (ref) => this.loadAssetsOf(ref)),
      );
    });
  }

  /** A walk in breadth, as deep as the list is to grow. */
  getReachables(slideId: string): SlideRef[] {
    const depth = detection.isMemoryDeficientDevice ? 0 : (this.queueSize() ?? 0);
    const start = this.getRefById(slideId);
    const reached = new Set(start ? [start] : []);
    for (const ref of reached) {
      if (reached.size > depth) break;
      for (const slide of ref.getReachableSlides()) {
        const next = slide.absoluteId && this.getRefById(slide.absoluteId);
        if (next) reached.add(next);
      }
    }
    return [...reached].slice(0, depth + 1);
  }

  /** What is out of the slide's reach is stopped and let go. */
  private lookFrom(path: string): void {
    this.queueNumber += 1;
    this.currentSlideId = slideIdAt(path);
    const reachables = this.getReachables(this.currentSlideId);
    for (const { ref, loads } of this.loadersUnderWay.splice(0)) {
      if (!reachables.includes(ref)) for (const load of loads.dfds) load.reject();
    }
    for (const ref of this.currentReachables) if (!reachables.includes(ref)) ref.letGo();
    this.currentReachables = reachables;
  }

  private loadAssetsOf(ref: SlideRef): AssetLoads {
    const loads = ref.loadAssets();
    this.loadersUnderWay.push({ ref, loads });
    return loads;
  }

  private showLoader(): void {
    if (!this.isLoaderSilenced) {
      pubSub.trigger(events.loader.SHOW, detection.isClassic ? 0 : DESKTOP_LOADER_DELAY);
    }
    this.isLoaderSilenced = false;
  }
}

/** A scene stands for its first slide. */
function slideIdAt(path: string): string {
  const found = resolver.resolvePath<Scene>(path, { optional: true });
  const first = found && 'isScene' in found ? found.slides().first()?.absoluteId : undefined;
  return stripPlayer(first ?? path);
}

/**
 * Does one step after the other, each when the last has settled, well or not. Resolves after the
 * last; never when it may not go on.
 */
function inTurn<T>(items: T[], goesOn: () => boolean, step: (item: T) => Vow): Vow {
  const all = new Deferred();
  const next = (place: number): void => {
    if (!goesOn()) return;
    const item = items[place];
    if (item === undefined) all.resolve();
    else step(item).always(() => next(place + 1));
  };
  next(0);
  return all.promise();
}
