import { detection } from '../device/detection.ts';
import { AudioClipBase } from './AudioClipBase.ts';
import { fetchMedium, type MediumRequest } from './fetchMedium.ts';
import { sharedContext } from './sharedContext.ts';

/** Milliseconds. */
const TELLS_TIME_EVERY = 250;
const ANDROID_BEEP = 30;
const FIREFOX_ANSWERS_WITHIN = 250;
/** From the learner's click to the first sound, at the most. */
const WAKES_WITHIN = 1000;

/** Decoded sounds by their address. A minute of music takes 23 MB. */
const buffers = new Map<string, AudioBuffer>();
let needsApproval = false;

/** A sound that is decoded once and plays in the page's audio context, exact to the sample. */
export class AudioClipApi extends AudioClipBase {
  private buffer?: AudioBuffer;
  private volume: number;
  private gain?: GainNode;
  private source?: AudioBufferSourceNode;
  /** The context's time at which the present play began. */
  private contextStartTime: number;
  private timer?: ReturnType<typeof setInterval>;
  private holders: number;
  private request?: MediumRequest;
  /** The browser holds it back until the learner has clicked. */
  private heldBy?: AudioContext;
  private readonly onContextChanged: () => void;
  /** Wall-clock milliseconds up to which it has passed unheard. */
  private unheardUntil?: number;

  constructor(url: string) {
    super(url);
    this.volume = 1;
    this.contextStartTime = 0;
    this.holders = 0;
    this.onContextChanged = () => this.heldBy?.state === 'running' && this.begin();
  }

  /** Sound that was never allowed keeps the context asleep, and its clock stands. */
  static prepare(callback: () => void): void {
    const context = sharedContext.get();
    playInaudibleBeep(context);
    if (context.state !== 'suspended') {
      callback();
      return;
    }
    const answer = (isRefused: boolean) => {
      needsApproval = isRefused;
      callback();
    };
    let hasAnswered = false;
    const answerByState = () => {
      hasAnswered = true;
      answer(context.state === 'suspended');
    };
    const resumed = context.resume();
    requestAnimationFrame(() => {
      resumed.then(answerByState, () => answer(true));
      // A refused context doesn't say so: its promise stays open for good.
      const guard = () => hasAnswered || answerByState();
      if (detection.isFF()) setTimeout(guard, FIREFOX_ANSWERS_WITHIN);
      else guard();
    });
  }

  static checkNeedsApproval(): boolean {
    return needsApproval;
  }

  static forget(url: string): void {
    buffers.delete(url);
  }

  load(): this {
    this.holders += 1;
    if (this.dfd.state() !== 'pending') return this;
    this.buffer = buffers.get(this.url);
    if (this.buffer) this.dfd.resolve();
    else this.request ??= this.fetch();
    return this;
  }

  getDuration(): number | undefined {
    return this.buffer?.duration;
  }

  protected getCurrentTime(): number {
    if (!this.source) return this.startAt;
    return sharedContext.get().currentTime - this.contextStartTime + this.startAt;
  }

  setVolume(volume: number): this {
    this.volume = volume;
    if (this.gain) this.gain.gain.value = volume;
    return this;
  }

  protected startPlaying(): void {
    this.silence();
    if (!this.buffer || this.startAt >= this.buffer.duration) {
      this.onEnded();
      return;
    }
    const context = sharedContext.get();
    this.isPlaying = true;
    sharedContext.markPlaying(this);
    sharedContext.wake();
    if (context.state !== 'running') {
      this.heldBy = context;
      context.addEventListener('statechange', this.onContextChanged);
      this.timer = setInterval(() => this.passUnheard(), TELLS_TIME_EVERY);
      return;
    }
    this.gain = context.createGain();
    this.gain.gain.value = this.volume;
    this.gain.connect(context.destination);
    this.source = context.createBufferSource();
    this.source.buffer = this.buffer;
    this.source.connect(this.gain);
    this.source.onended = () => {
      this.silence();
      this.onEnded();
    };
    this.contextStartTime = context.currentTime;
    this.source.start(
      this.contextStartTime + Math.max(0, -this.startAt),
      Math.max(0, this.startAt),
    );
    this.timer = setInterval(() => this.tellTime(this.getCurrentTime()), TELLS_TIME_EVERY);
  }

  protected stopPlaying(): void {
    this.startAt = this.getCurrentTime();
    this.isPlaying = false;
    this.silence();
  }

  protected release(keepsMedia = !detection.isMobileOrTouchableTheme): boolean {
    this.holders = Math.max(0, this.holders - 1);
    if (this.holders > 0) return false;
    this.silence();
    this.isPlaying = false;
    this.request?.abort();
    this.request = undefined;
    if (!keepsMedia) buffers.delete(this.url);
    return true;
  }

  private silence(): void {
    clearInterval(this.timer);
    this.heldBy?.removeEventListener('statechange', this.onContextChanged);
    this.heldBy = undefined;
    this.unheardUntil = undefined;
    if (this.source) {
      this.source.onended = null;
      this.source.stop();
      this.source.disconnect();
      this.source = undefined;
    }
    this.gain?.disconnect();
    this.gain = undefined;
    sharedContext.unmarkPlaying(this);
  }

  /**
   * Without a loudspeaker Firefox never lets it begin. Its time passes all the same: the learner may read
   * along, or wait for its end.
   */
  private passUnheard(): void {
    if (!navigator.userActivation?.hasBeenActive) return;
    const now = performance.now();
    this.unheardUntil ??= now + WAKES_WITHIN;
    if (now < this.unheardUntil) return;
    this.startAt += (now - this.unheardUntil) / 1000;
    this.unheardUntil = now;
    this.moveOn();
    if (this.startAt < (this.buffer?.duration ?? 0)) this.tellTime(this.startAt);
    else {
      this.silence();
      this.onEnded();
    }
  }

  private fetch(): MediumRequest {
    const request = fetchMedium(this.url, { onFailure: () => this.onFailure() });
    request.answer.done((bytes) => this.decode(bytes)).fail((reason) => this.dfd.reject(reason));
    return request;
  }

  /** By callbacks: the first browsers with this interface know no promise here. */
  private decode(bytes: ArrayBuffer): void {
    const onDecoded = (buffer: AudioBuffer | null) => {
      if (!buffer) {
        this.dfd.reject(`Could not load audio buffer from ${this.url}`);
        return;
      }
      this.buffer = buffer;
      // Without a holder it came too late to be kept for anyone.
      if (this.holders > 0) buffers.set(this.url, buffer);
      this.dfd.resolve();
    };
    const onFailed = (reason: unknown) => this.dfd.reject(reason);
    sharedContext
      .get()
      .decodeAudioData(bytes, onDecoded, onFailed)
      ?.catch(() => undefined);
  }
}

/** Wakes the sound of some devices. */
function playInaudibleBeep(context: AudioContext): void {
  const beep = context.createOscillator();
  const gain = context.createGain();
  gain.gain.value = 0;
  beep.frequency.value = 22_000;
  beep.connect(gain).connect(context.destination);
  beep.start();
  sharedContext.markPlaying(beep);
  const end = () => {
    beep.stop();
    gain.disconnect();
    sharedContext.unmarkPlaying(beep);
  };
  if (detection.isAndroid) setTimeout(end, ANDROID_BEEP);
  else end();
}
