import type { PlaylistRecord } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { events } from '../base/events.ts';
import { type Accessor, extend } from '../base/extend.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import type { AudioClipBase } from './AudioClipBase.ts';
import { AudioLoader } from './AudioLoader.ts';
import { audioManager } from './audioManager.ts';
import type { SlideTime } from './shownSlides.ts';

export interface AudioPlaylist {
  slideids: Accessor<PlaylistRecord['slideids']>;
  filenames: Accessor<PlaylistRecord['filenames']>;
  /** Percent of the learner's volume. */
  volume: Accessor<number>;
  loop: Accessor<boolean>;
}

/** Beside the page. */
const FOLDER = 'presentation_content/';

const { PLAYING, PAUSED, HELD, SEEK_START, SEEK_END } = events.timeline;

/**
 * Music for a run of slides: its files play one after the other. It pauses with the slide that
 * shows, and doesn't mind its seeks.
 */
export class AudioPlaylist extends BaseModel {
  static {
    extend(this, { shorthand: ['slideids', 'filenames', 'volume', 'loop'] });
  }

  /** The learner's volume, 0 to 1. */
  declare playerVolume: number;
  declare private clip?: AudioClipBase;
  /** The file that plays, or has played as the last one. Nothing when the list is stopped. */
  declare private current?: number;
  /** The slide is paused. */
  declare private isPaused: boolean;
  /** A window above has brought music of its own. */
  declare private isWaiting: boolean;
  declare timeline?: SlideTime;
  declare private isSeeking: boolean;
  /** Fetched ahead and not played yet. */
  declare private preloaded?: string;

  override initialize(): void {
    this.playerVolume = 1;
    this.isPaused = false;
    this.isWaiting = false;
    this.isSeeking = false;
  }

  isPlaying(): boolean {
    return this.current !== undefined;
  }

  getRelativeVolume(playerVolume: number): number {
    return (this.volume() * playerVolume) / 100;
  }

  setPlayerVolume(playerVolume: number): void {
    this.playerVolume = playerVolume;
    this.clip?.setVolume(this.getRelativeVolume(playerVolume));
  }

  /** The slide of this timeline shows. `isWaiting`: a window above has music of its own. */
  playWith(timeline: SlideTime, isWaiting: boolean): void {
    if (this.timeline !== timeline) this.follow(timeline);
    this.hold(this.isPaused, isWaiting);
    if (!this.isPlaying() && this.filenames().length > 0) this.playIdx(0);
  }

  /** The slide is leaving, and pauses for good. The music may go on with the next one. */
  leave(): void {
    if (this.timeline) this.stopListening(this.timeline);
    this.timeline = undefined;
    this.isSeeking = false;
  }

  stop(): void {
    this.leave();
    this.releaseClip();
    if (this.preloaded) audioManager.forget(this.preloaded);
    this.preloaded = undefined;
    this.current = undefined;
    this.isPaused = false;
    this.isWaiting = false;
  }

  /** Fetches what plays first. */
  load(): Vow {
    return this.filenames().length > 0 ? this.loadIdx(0) : new Deferred().resolve().promise();
  }

  private playIdx(index: number): void {
    this.preloaded = undefined;
    this.current = index;
    this.clip = audioManager.loadUrl(this.urlOf(index));
    this.clip.setVolume(this.getRelativeVolume(this.playerVolume));
    this.listenTo(this.clip, events.audioClip.ENDED, this.onClipEnded);
    // The end of the last file may come while the slide is paused.
    this.clip.seek(0);
    if (!this.isHeld()) this.clip.play();
    const next = this.nextIdx();
    if (next !== undefined && next !== index) this.loadIdx(next);
  }

  private follow(timeline: SlideTime): void {
    this.leave();
    this.timeline = timeline;
    if (timeline.isPlaying()) this.pause(false);
    this.listenTo(timeline, {
      [PLAYING]: () => this.pause(false),
      [PAUSED]: () => this.pause(true),
      [HELD]: (keep) => this.isPaused || keep(() => this.pause(false)),
      [SEEK_START]: () => {
        this.isSeeking = true;
      },
      [SEEK_END]: () => {
        this.isSeeking = false;
      },
    });
  }

  private pause(isPaused: boolean): void {
    if (!this.isSeeking) this.hold(isPaused, this.isWaiting);
  }

  private hold(isPaused: boolean, isWaiting: boolean): void {
    const wasHeld = this.isHeld();
    Object.assign(this, { isPaused, isWaiting });
    if (this.isHeld() === wasHeld) return;
    if (wasHeld) this.clip?.play();
    else this.clip?.pause();
  }

  private isHeld(): boolean {
    return this.isPaused || this.isWaiting;
  }

  private onClipEnded(): void {
    const next = this.nextIdx();
    if (next !== undefined && next === this.current) {
      this.clip?.seek(0).play();
      return;
    }
    this.releaseClip();
    if (next !== undefined) this.playIdx(next);
  }

  /** Nothing after the last file of a list that plays once. */
  private nextIdx(): number | undefined {
    const next = (this.current ?? 0) + 1;
    if (next < this.filenames().length) return next;
    return this.loop() ? 0 : undefined;
  }

  private releaseClip(): void {
    if (!this.clip) return;
    this.stopListening(this.clip);
    this.clip.destroy(false);
    this.clip = undefined;
  }

  private loadIdx(index: number): Vow {
    const url = this.urlOf(index);
    this.preloaded = url;
    const loader = new AudioLoader({ type: 'audio', url });
    return loader.promise.always(() => loader.teardown());
  }

  private urlOf(index: number): string {
    return `${FOLDER}${this.filenames()[index]}`;
  }
}
