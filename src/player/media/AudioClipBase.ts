import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { Observable } from '../base/Observable.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, isResolved } from '../base/vow.ts';

/** What a kind of clip answers for all its clips. */
export interface ClipKind {
  new (url: string): AudioClipBase;
  /** Comes before the learner's first gesture. */
  initialize?(): void;
  /** Finds out whether sound needs the learner's gesture first, and calls back, perhaps twice. */
  prepare(callback: () => void): void;
  checkNeedsApproval(): boolean;
  /** Drops what is kept of a sound that nobody plays. */
  forget(url: string): void;
}

/** Where a sound begins that was to play from here, and had to wait until now. */
type CatchUp = (startAt: number) => number;

const report = throwError('AudioClipBase');

/**
 * One sound that can be played, paused and sought. It takes these requests at once and does the
 * last of them when the sound has come. All times are in seconds. Raises `audioClip:ended` and
 * `audioClip:timeUpdate`.
 */
export abstract class AudioClipBase extends Observable {
  readonly url: string;
  /** Where the next play starts. Below zero: so long before the beginning. */
  startAt: number;
  isPlaying: boolean;
  /** Settles when the sound can play, or never will. */
  readonly dfd: Deferred<[]>;
  /** Settles when it has failed for the first time, with that moment. It may come all the same. */
  readonly failed: Deferred<[when: number]>;
  private deferredOp?: () => void;
  private catchUp?: CatchUp;
  private wasPlayingWhenVisible: boolean;

  constructor(url: string) {
    super();
    this.url = url;
    this.startAt = 0;
    this.isPlaying = false;
    this.wasPlayingWhenVisible = false;
    this.dfd = new Deferred();
    this.failed = new Deferred();
    this.dfd
      .done(() => this.deferredOp?.())
      .fail((reason) => report('constructor', `could not load "${url}", it stays silent:`, reason));
    this.followPage();
  }

  /** Waits while nobody sees the page. A clip that was loaded ahead has ceased to do so. */
  followPage(): void {
    this.stopListening(pubSub);
    this.listenTo(pubSub, events.detection.VISIBILITY_HIDDEN, this.onPageHidden);
    this.listenTo(pubSub, events.detection.VISIBILITY_SHOWN, this.onPageShown);
  }

  /** Every load asks for a `destroy`. */
  abstract load(): this;
  abstract getDuration(): number | undefined;
  protected abstract getCurrentTime(): number;
  /** 0 to 1. */
  abstract setVolume(volume: number): this;
  protected abstract startPlaying(): void;
  protected abstract stopPlaying(): void;
  protected abstract release(keepsMedia?: boolean): boolean;

  play(startAt = this.startAt, catchUp?: CatchUp): this {
    this.startAt = startAt;
    this.catchUp = catchUp;
    this.wasPlayingWhenVisible = false;
    return this.whenReady(() => this.begin());
  }

  pause(): this {
    this.wasPlayingWhenVisible = false;
    return this.whenReady(() => this.isPlaying && this.stopPlaying());
  }

  seek(startAt: number): this {
    this.startAt = startAt;
    if (this.isPlaying) this.startPlaying();
    return this;
  }

  /** Where it is, or where the next play starts. */
  get position(): number {
    return this.isPlaying ? this.getCurrentTime() : this.startAt;
  }

  /** One holder lets go. The last one ends the clip; a clip whose media stay may be loaded again. */
  destroy(keepsMedia?: boolean): this {
    if (this.release(keepsMedia)) this.stopListening();
    return this;
  }

  /** Nothing holds it up any more. */
  protected begin(): void {
    this.moveOn();
    this.startPlaying();
  }

  /** To where it would be, if nothing had held it up. */
  protected moveOn(): void {
    if (this.catchUp) this.startAt = this.catchUp(this.startAt);
  }

  protected onFailure(): void {
    this.failed.resolve(performance.now());
  }

  protected onEnded(): void {
    this.isPlaying = false;
    this.trigger(events.audioClip.ENDED);
  }

  protected tellTime(time: number): void {
    if (this.isPlaying) this.trigger(events.audioClip.TIME_UPDATE, time);
  }

  /** Only the last request counts. */
  private whenReady(operation: () => void): this {
    if (isResolved(this.dfd)) operation();
    else this.deferredOp = operation;
    return this;
  }

  private onPageHidden(): void {
    if (!this.isPlaying) return;
    this.pause();
    this.wasPlayingWhenVisible = true;
  }

  private onPageShown(): void {
    if (this.wasPlayingWhenVisible) this.play(this.startAt, this.catchUp);
  }
}
