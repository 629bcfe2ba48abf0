import { BaseCollection } from '../../base/BaseCollection.ts';
import type { MemberData } from '../../base/Collection.ts';
import { events } from '../../base/events.ts';
import { extend } from '../../base/extend.ts';
import type { ModelOptions } from '../../base/Model.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { timeIn } from '../resume/slideLayerResumable.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { getResumeableFilter } from '../resumeText/isResumable.ts';
import { handOut, RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from './Slide.ts';
import { SlideLayer } from './SlideLayer.ts';

/** The layers of a slide, and which of them are open, one on top of the other. */
export class SlideLayers extends BaseCollection<SlideLayer> {
  static {
    extend(this, {
      model: SlideLayer,
      shortEvents: {
        self: {
          [events.layer.ACTIVATED]: 'onActivated',
          [events.layer.HIDDEN]: 'onHidden',
          [events.layer.HIDE_OTHER_LAYERS]: 'hideOthers',
        },
      },
    });
  }

  /** The open layers from the bottom up. The base layer is none of them. */
  declare activeLayers: SlideLayer[];
  /** At the end of the slide's own timeline another one was still running, and nobody was told since. */
  declare private isEndAwaited: boolean;

  override initialize(): void {
    this.activeLayers = [];
    this.isEndAwaited = false;
  }

  /** Layers without an id are made anew with new data, and those that they replace must end. */
  override set(members: MemberData[], options?: ModelOptions): this {
    const former = this.toArray();
    super.set(members, options);
    for (const layer of former) if (this.indexOf(layer) < 0) layer.killEverything();
    return this;
  }

  getSlide(): Slide {
    return this.parent as Slide;
  }

  /** There as soon as the slide's data are in. */
  getBaseLayer(): SlideLayer {
    return this.find((layer) => layer.isBaseLayer()) as SlideLayer;
  }

  getNonBaseLayers(): SlideLayer[] {
    return this.filter((layer) => !layer.isBaseLayer());
  }

  getTopMostLayer(): SlideLayer | undefined {
    return this.activeLayers.at(-1);
  }

  /** What lies on the layer can't be reached, nor reach anything above it. */
  hasModalLayerAbove(layer: SlideLayer): boolean {
    const lowestModal = this.activeLayers.findIndex((open) => open.modal());
    return lowestModal > this.activeLayers.indexOf(layer);
  }

  pauseAll(skipsRender?: boolean): void {
    this.completeTransitions();
    for (const layer of this) layer.pauseTimeline(skipsRender);
  }

  /** A layer whose entrance or exit were merely broken off would be neither open nor closed. */
  completeTransitions(): void {
    for (const layer of this.toArray()) layer.cancelTransition(true);
  }

  hideAllHideableLayers(): void {
    for (const layer of this.getNonBaseLayers()) if (!layer.isShowable) layer.hide();
  }

  resetActiveLayers(): void {
    for (const layer of this.activeLayers) layer.isOpen = false;
    this.activeLayers = [];
  }

  onActivated(layer: SlideLayer): void {
    const formerTop = this.getTopMostLayer();
    if (formerTop !== layer) formerTop?.setAsTopMostLayer(false);
    const isNew = !this.activeLayers.includes(layer);
    if (isNew && layer.pauseParent()) this.getBaseLayer().pauseTimelineFromLayer(layer);
    this.stack([...this.activeLayers.filter((open) => open !== layer), layer]);
    layer.setAsTopMostLayer(true);
  }

  onHidden(layer?: SlideLayer): void {
    if (!layer || !this.activeLayers.includes(layer)) return;
    const wasTopMost = this.getTopMostLayer() === layer;
    if (wasTopMost) layer.setAsTopMostLayer(false);
    this.stack(this.activeLayers.filter((open) => open !== layer));
    if (wasTopMost) this.getTopMostLayer()?.setAsTopMostLayer(true);

    const baseLayer = this.getBaseLayer();
    if (this.getSlide().currentTimeline() === layer.timeline()) {
      this.trigger(events.timeline.CHANGED, baseLayer.timeline());
    }
    if (layer.pauseParent()) baseLayer.resumeTimelineFromLayer(layer);
    this.checkSoon();
  }

  hideOthers(layer: SlideLayer): void {
    const place = this.activeLayers.indexOf(layer);
    for (const other of this.activeLayers.slice(0, place < 0 ? undefined : place)) other.hide();
  }

  /** Tells the slide when everything that is open has played to its end. */
  checkTimelines(isSlideOver = false): void {
    const isOver = [this.getBaseLayer(), ...this.activeLayers].every((layer) =>
      layer.getHasTimelineFinished(),
    );
    this.isEndAwaited = !isOver && (isSlideOver || this.isEndAwaited);
    if (isOver) this.trigger(events.slide.ALL_TIMELINES_COMPLETE);
  }

  /**
   * In the next frame: a layer that was closed early has no end that would ask, and another one may have
   * opened in its place. Nobody is led on below a window, or while another slide is on its way.
   */
  checkSoon(): void {
    displayFrames.request(() => {
      if (this.isEndAwaited && !this.getSlide().visit?.isHeld) this.checkTimelines();
    });
  }

  /** The layers that have records of their own. */
  getKept(isForced?: boolean): SlideLayer[] {
    return this.getNonBaseLayers().filter(getResumeableFilter(isForced));
  }

  /** A chunk for each layer that keeps its state; an empty one while nothing has happened on it. */
  getResumeData(isForced?: boolean): string {
    return this.getKept(isForced)
      .map((layer) => Chunk.create(layer.getResumeData()))
      .join('');
  }

  setResumeData(text: string, isForced?: boolean): void {
    handOut(text, this.getKept(isForced), (layer, record) => layer.setResumeData(record, isForced));
  }

  /** The open layers by their positions, from the bottom up. The first above the base layer is 0. */
  getActiveLayersResumeData(): string {
    return this.activeLayers
      .map((layer) => Chunk.create(Chunk.toSignedString64(this.indexOf(layer) - 1)))
      .join('');
  }

  /** In chunks like the open layers: how far they were, where their own records do not tell. */
  getReachedTimes(): string {
    const times = this.activeLayers.map(({ reachedTime = '' }) => reachedTime);
    return times.some(Boolean) ? times.map(Chunk.create).join('') : '';
  }

  /** Those that the learner has left open. */
  findOpenLayers(text: string): SlideLayer[] {
    const open = new RecordReader(text)
      .chunks()
      .map((position) => this.at(Chunk.fromUnsignedString64(position) + 1))
      .filter((layer) => layer !== undefined);
    for (const layer of open) layer.setAsShowable();
    return open;
  }

  /** No cue on the way here has opened a layer. These come back as they were. */
  reopen(layers: SlideLayer[], reachedTimes: string): void {
    const times = new RecordReader(reachedTimes).chunks();
    layers.forEach((layer, place) => {
      layer.reopen(Chunk.fromSignedString64(times[place] || timeIn(layer.givenRecord)));
    });
    if (layers.length > 0) this.getBaseLayer().shouldPlayOnCloseLayer = true;
  }

  killEverything(): void {
    this.activeLayers = [];
    this.isEndAwaited = false;
    this.stopListening();
    for (const layer of this.toArray()) layer.killEverything();
    this.remove(this.toArray());
  }

  private stack(layers: SlideLayer[]): void {
    this.activeLayers = layers;
    layers.forEach((layer, place) => {
      layer.depth(place + 1);
    });
  }
}
