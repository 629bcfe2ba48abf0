/*
 * Fills a place in a scene with slides made from entries of the bank. When the data is ready, and
 * again on a player reset, `chooseSlides` picks entries with regard to the scene's `usedRefs`, and
 * `generateSlides` puts a new collection in place of the former one. The first draw also resolves
 * a promise, which the scene and the presentation wait for before slides are numbered. Resuming
 * goes through `readDraw` and `writeDraw`.
 */
import type { SlideDrawEntry, SlideDrawRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { backtick, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import type { Attributes } from '../../base/Model.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import { Deferred, type Vow } from '../../base/vow.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import { readDraw, writeDraw } from '../resume/drawRecord.ts';
import { type SceneOrDrawResumable, sceneOrDrawResumable } from '../resume/sceneOrDrawResumable.ts';
import type { Slide } from '../slide/Slide.ts';
import { Slides } from '../slide/Slides.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import { chooseSlides } from './chooseSlides.ts';
import type { Scene } from './Scene.ts';

const shorthand = [
  'sliderefs',
  'slides',
  'exitaction',
  'slideNumberInScene',
  'actionGroups',
] as const;
const associations = { variables: Variables };

interface SlideDrawAttributes extends SlideDrawRecord {
  /** The drawn ones. Every draw brings a new collection of new slides. */
  slides: Slides;
}

export interface SlideDraw
  extends Accessors<SlideDrawAttributes, typeof shorthand>,
    Children<typeof associations>,
    Actionable,
    Propertizable,
    SceneOrDrawResumable {
  isSlideDraw: true;
}

/**
 * A place in a scene for slides from the bank, such as the questions of a quiz. It draws when the
 * course starts, and again when the learner starts anew.
 */
export class SlideDraw extends BaseModel<SlideDrawAttributes, typeof associations> {
  static {
    extend(this, {
      mixins: [sceneOrDrawResumable, actionable, propertizable],
      isSlideDraw: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['slides', 'variables', 'actionGroups'],
      subscriptions: {
        [events.data.INITIALIZED]: 'makeFirstDraw',
        [events.player.RESET]: 'generateDraw',
      },
    });
  }

  /**
   * `declare` creates no field at runtime, so nothing can overwrite what `initialize` assigns.
   */
  declare private slidesDfd: Deferred<[Slides]>;

  override initialize(): void {
    this.slidesDfd = new Deferred();
    // `generateSlides` goes through the former slides, so there must be a collection, if an empty
    // one, before the first draw.
    this.slides(new Slides([], { parent: this }));
    // `chooseSlides` and the numbering both read the list without asking whether it exists.
    if (!this.sliderefs()) this.sliderefs([]);
  }

  /**
   * A draw has to lie within a scene: callers use the result unchecked.
   */
  getScene(): Scene {
    return this.getClosestAncestor((ancestor) => 'isScene' in ancestor) as Scene;
  }

  makeFirstDraw(): void {
    this.generateDraw();
    // The slide map knows the draw, and not yet these slides.
    for (const slide of this.slides()) slide.fullId(`${this.getScene().id}.${this.id}`);
    // Comes last, so that whoever waits finds the full ids set. RESET_COMPLETE has already gone
    // out by then, which is why the presentation waits for this promise before it numbers the
    // slides.
    this.slidesDfd.resolve(this.slides());
  }

  /**
   * `usedRefs` belongs to the scene, so two draws in one scene also avoid each other's slides as
   * long as there are others.
   */
  generateDraw(): this {
    const { usedRefs } = this.getScene();
    return this.generateSlides(
      chooseSlides(this.attributes as unknown as SlideDrawRecord, usedRefs),
    );
  }

  /** Makes fresh slides from these entries of the bank. */
  generateSlides(entries: readonly SlideDrawEntry[]): this {
    // Listeners hear of the reset while the former slides are still in place.
    this.trigger(events.draw.RESET, this);
    const former = this.slides();
    // The new collection is set before the former slides are discarded, so anything that reacts to
    // the discarding already finds the new ones.
    this.slides(new Slides(entries.flatMap(stubAt), { parent: this }));
    for (const slide of former) slide.discard();
    // Adds to the set and never empties it, so a later draw still knows the slides of all earlier
    // ones.
    for (const { id } of entries) this.getScene().usedRefs.add(id);
    this.listSlides();
    // The presentation listens on the draw itself; the same event on `pubSub` reaches those who
    // hold no reference to it.
    this.trigger(events.draw.RESET_COMPLETE, this);
    pubSub.trigger(events.draw.RESET_COMPLETE, this);
    return this;
  }

  /** Resolves with the slides of the first draw. */
  getSlidePromise(): Vow<[Slides]> {
    return this.slidesDfd.promise();
  }

  getFirstSlide(): Slide | undefined {
    return this.slides().first();
  }

  /** Nothing after the last drawn slide. */
  getNextSlideId(slide: Slide): string | null | undefined {
    // Of two drawn slides the last has place 1, and place 2 gives undefined.
    return this.slides().at(this.slides().indexOf(slide) + 1)?.absoluteId;
  }

  /** The learner goes on from the last drawn slide. */
  performExitAction(): void {
    // The event goes out even when the draw has no exit action.
    this.trigger(events.draw.EXIT);
    const action = this.exitaction();
    if (action) actionManager.executeAction(action, { context: this });
  }

  getResumeData(forgotten?: ReadonlySet<Slide>): string {
    return writeDraw(this, forgotten);
  }

  /**
   * An empty text leaves the present draw as it is.
   */
  setResumeData(text: string): void {
    if (text) readDraw(this, text);
  }
}

/**
 * Returns a list of one or none, so that `flatMap` drops an entry whose slide is not found and the
 * rest are still drawn.
 */
function stubAt({ id }: SlideDrawEntry): Attributes[] {
  const stub = resolver.resolvePath<Attributes>(prefixWithPlayer(id), { optional: true });
  if (!stub) report('no slide', backtick(id), 'in the bank, drawn without it');
  return stub ? [stub] : [];
}

const report = warn('SlideDraw')('generateSlides');
