import type { AudioRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import type { Asset } from '../../media/Asset.ts';
import { assetManager } from '../../media/assetManager.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import type { Slide } from './Slide.ts';

const shorthand = ['assetId'] as const;

const playerPropNames = {
  /** The layer's timeline starts and stops it. */
  isTimelineControlled: false,
  isPlaying: false,
  /** It plays again when the paused timeline does. */
  resumeOnTimelinePlay: false,
};

export interface Audio
  extends Accessors<AudioRecord, typeof shorthand>,
    Actionable,
    Eventable,
    Propertizable<typeof playerPropNames> {}

const PLAYBACK = ['isTimelineControlled', 'isPlaying', 'resumeOnTimelinePlay'] as const;

/** A sound of a layer, or one that plays on behind the slides. */
export class Audio extends BaseModel<AudioRecord> {
  static {
    extend(this, {
      mixins: [actionable, eventable, propertizable],
      abilities: { resolveAsThis: true, beEventTarget: true },
      shorthand,
      playerPropNames,
    });
  }

  getSlide(): Slide | undefined {
    return this.getClosestAncestor((ancestor) => 'isSlide' in ancestor) as Slide | undefined;
  }

  getAsset(): Asset | undefined {
    return assetManager.getAsset(this.assetId());
  }

  getUrl(): string {
    return assetManager.getAssetUrl(this.assetId());
  }

  /** Milliseconds. */
  getDuration(): number | undefined {
    return this.getAsset()?.get('duration');
  }

  /** One digit, whose bits are the properties in their order. */
  getResumeData(isForced = false): string {
    if (!isForced && !this.getSlide()?.resume()) return '';
    const bits = PLAYBACK.map((name, place) => (this.prop(name) ? 2 ** place : 0));
    return String(bits.reduce((sum, bit) => sum + bit));
  }

  setResumeData(text: string, isForced = false): void {
    if (!text || (!isForced && !this.getSlide()?.resume())) return;
    const bits = Number.parseInt(text, 10) || 0;
    const props = PLAYBACK.map((name, place) => [name, (bits & (2 ** place)) !== 0]);
    // It goes on with its layer, and not before.
    this.prop({ ...Object.fromEntries(props), isPlaying: false });
  }

  resetBeforeView(): void {
    this.resetProps();
    this.trigger('resume:reset');
  }
}
