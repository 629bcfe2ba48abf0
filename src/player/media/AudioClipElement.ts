/*
 * Plays sounds through audio elements that clips of one address share, and counts who holds them.
 * `load` takes the entry from `elements` or creates it, raises the holders of both entry and clip,
 * and adds the handlers that settle `dfd`. Requests to play or pause wait for that in the base
 * class and then reach the element by way of `soundElements`. `release` undoes one load; the last
 * one gives the element back, unless its media are to stay for a later clip.
 */
import { AudioClipBase } from './AudioClipBase.ts';
import { DataWatch } from './DataWatch.ts';
import { isSoundRefused } from './lockedMedia.ts';
import { tryAgain } from './secondTries.ts';
import { soundElements } from './soundElements.ts';

interface SharedElement {
  el: HTMLAudioElement;
  url: string;
  /** Loads by all clips of its address that still want it. */
  holders: number;
  /** The clip that started it last. */
  player?: AudioClipElement;
}

/** The elements on the page by their address. */
const elements = new Map<string, SharedElement>();
/**
 * One answer for all clips; false until `prepare` has its result.
 */
let needsApproval = false;

/**
 * A sound that plays through an audio element, for pages opened from a file and browsers whose
 * audio context is no use. Clips of one address share their element.
 */
export class AudioClipElement extends AudioClipBase {
  /**
   * Stays set after the last release, so `holders` tells whether the clip still has a claim to it.
   */
  private shared?: SharedElement;
  /**
   * This clip's part of `shared.holders`. It keeps a surplus `destroy` from taking away the claim
   * of another clip.
   */
  private holders: number;
  private delayedStart?: ReturnType<typeof setTimeout>;
  /** While it loads. */
  private watch?: DataWatch;
  private endTries?: () => void;
  /** Wall-clock milliseconds at which the present play was asked for. */
  private startedAt: number;
  /** Every event has its one handler, so that a second load doesn't bring a second report. */
  private readonly handlers: Record<string, () => void>;

  constructor(url: string) {
    super(url);
    this.holders = 0;
    this.startedAt = 0;
    this.handlers = {
      canplaythrough: () => this.dfd.resolve(),
      error: () => this.onFailure(),
      ended: () => this.onEnded(),
      timeupdate: () => this.tellTime(this.getCurrentTime()),
      progress: () => this.watch?.onData(),
    };
    this.dfd.always(() => this.endWatch());
  }

  static initialize(): void {
    soundElements.initialize();
  }

  static prepare(callback: () => void): void {
    // The answer is stored before the callback, which may ask `checkNeedsApproval` right away.
    isSoundRefused().then((isRefused) => {
      needsApproval = isRefused;
      callback();
    });
  }

  static checkNeedsApproval(): boolean {
    return needsApproval;
  }

  static forget(url: string): void {
    const shared = elements.get(url);
    // An unknown address gives undefined here, and an element with holders stays.
    if (shared?.holders === 0) drop(shared);
  }

  load(): this {
    const shared = elements.get(this.url) ?? create(this.url);
    shared.holders += 1;
    this.holders += 1;
    this.shared = shared;
    // Adding the same function twice has no effect, so repeated loads still give one call per
    // event.
    for (const [name, handler] of Object.entries(this.handlers)) {
      shared.el.addEventListener(name, handler);
    }
    this.endTries ??= tryAgain(shared.el, (reason) => this.fail(reason));
    // A shared element may have loaded long ago and need not raise `canplaythrough` again for this
    // clip.
    if (shared.el.readyState >= HTMLMediaElement.HAVE_ENOUGH_DATA) this.dfd.resolve();
    else this.watch ??= new DataWatch(() => this.fail('it brings no data'));
    return this;
  }

  getDuration(): number | undefined {
    return this.shared?.el.duration;
  }

  setVolume(volume: number): this {
    if (this.shared) this.shared.el.volume = volume;
    return this;
  }

  protected startPlaying(): void {
    // A seek during the wait before the beginning comes here too. The old timer would start the
    // sound at the wrong moment.
    clearTimeout(this.delayedStart);
    const { shared, startAt } = this;
    if (!shared) return;
    const { el } = shared;
    // While the duration is unknown it is NaN, the comparison is false and the sound starts. With
    // a duration of 10, a start at 12 ends the clip at once.
    if (startAt >= el.duration) {
      soundElements.stop(el);
      this.onEnded();
      return;
    }
    // The callback goes through `begin`, so that `catchUp` can move `startAt` on before the next
    // attempt.
    const start = () => soundElements.start(el, () => this.begin());
    // A start at -1.5 keeps the element silent at 0 and starts it after 1500 ms. The clip counts
    // as playing meanwhile.
    if (startAt < 0) {
      soundElements.stop(el);
      el.currentTime = 0;
      this.delayedStart = setTimeout(start, Math.round(-startAt * 1000));
    } else {
      // Setting the time makes the element seek, even to where it is.
      if (el.currentTime !== startAt) el.currentTime = startAt;
      start();
    }
    shared.player = this;
    this.startedAt = performance.now();
    this.isPlaying = true;
  }

  /**
   * Keeps the position for the next play. It may still be negative: a start at -3, paused after
   * one second, leaves -2.
   */
  protected stopPlaying(): void {
    clearTimeout(this.delayedStart);
    this.isPlaying = false;
    this.startAt = this.getCurrentTime();
    if (this.shared) soundElements.stop(this.shared.el);
  }

  protected release(keepsMedia = false): boolean {
    const { shared } = this;
    // Nothing is held, so the clip counts as ended and `destroy` stops its listening.
    if (!shared || this.holders === 0) return true;
    shared.holders -= 1;
    this.holders -= 1;
    if (this.holders > 0) return false;
    clearTimeout(this.delayedStart);
    this.endWatch();
    this.endTries?.();
    this.endTries = undefined;
    this.isPlaying = false;
    for (const [name, handler] of Object.entries(this.handlers)) {
      shared.el.removeEventListener(name, handler);
    }
    // Another clip of this address may have started the element since, and goes on.
    if (shared.player === this) soundElements.stop(shared.el);
    // An element that has failed or is no longer in `elements` couldn't be found or used by a
    // later load, so it isn't kept.
    const isKept = keepsMedia && !shared.el.error && elements.get(this.url) === shared;
    if (shared.holders === 0 && !isKept) drop(shared);
    return true;
  }

  protected getCurrentTime(): number {
    const time = this.shared?.el.currentTime ?? 0;
    // Before the beginning the element stands at 0, so the clock has to tell the time: with
    // `startAt` -3, one second after the start gives -2.
    const isStillWaiting = this.startAt < 0 && time === 0;
    return isStillWaiting ? this.startAt + (performance.now() - this.startedAt) / 1000 : time;
  }

  private endWatch(): void {
    this.watch?.stop();
    this.watch = undefined;
  }

  /** Its next load begins anew. */
  private fail(reason?: string): void {
    // A newer element may have taken over the address, and that one has to stay.
    if (elements.get(this.url) === this.shared) elements.delete(this.url);
    this.dfd.reject(reason);
  }
}

/**
 * Starts with no holders; `load` counts itself in.
 */
function create(url: string): SharedElement {
  const el = soundElements.take();
  el.preload = 'auto';
  el.src = url;
  document.body.append(el);
  el.load();
  const shared = { el, url, holders: 0 };
  elements.set(url, shared);
  return shared;
}

/** Nobody holds it. */
function drop(shared: SharedElement): void {
  // `fail` may have removed it already, and the address may belong to a newer element.
  if (elements.get(shared.url) === shared) elements.delete(shared.url);
  soundElements.giveBack(shared.el);
}
