import { throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer, toSeconds } from '../../base/utils.ts';
import { Deferred, isPending, isResolved } from '../../base/vow.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { tryAgain } from '../../media/secondTries.ts';
import { setVideoVolume, type VideoHolder, videoManager } from '../../media/videoManager.ts';
import { animationClock } from '../../time/animationClock.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Captionable, captionable } from './captionable.ts';

interface Props extends ViewProps {
  src: string;
  assetId: number;
  /** Seconds. */
  duration: number;
  isPlaying: boolean;
  /** 0 to 1. */
  currentVolume: number;
  posterFrameUrl?: string;
  winScale: number;
  playerProps: { width: number; height: number };
  slideVisible?: boolean;
  objectVisible: boolean;
  slideObjectModel: SlideObject;
  timeline: Timeline;
  /** It can play now, from this time on. Answers where it is to begin. Seconds. */
  onBegins(seconds: number): number;
  onPlaying(): void;
  /** The browser lets it play only after the learner's next click. */
  onRefused(): void;
  /** There is no such video, or the browser can't play it. */
  onFailed(): void;
  onTimeUpdate(seconds: number): void;
  onDurationChange(seconds: number): void;
  onPlaybackEnded(): void;
  pause(): void;
}

interface State {
  isPlaying: boolean;
  hasEverPlayed: boolean;
}

export interface VideoPlayerView extends Captionable {}

const ABORT_ERROR = 20;
const report = throwError('VideoPlayer');

/** Plays one video in an element that it borrows from the pool, and may have to give up. */
export class VideoPlayerView extends BaseView<Props, State> implements VideoHolder {
  static {
    extendView(this, { displayName: 'VideoPlayer', template: markup, mixins: [captionable] });
  }

  /** The element in use. */
  declare private videoEl?: HTMLVideoElement;
  declare isPaused: boolean;
  /** Seconds. It stays when the element goes. */
  declare private currentTime: number;
  /** Pending until the element in use can play. */
  declare private canPlay: Deferred<[]>;
  /** The video can't be had for the element in use. The next play may have more luck. */
  declare isLost: boolean;
  declare private endTries?: () => void;
  /** The last frame of an element that had to go. */
  declare private still?: HTMLCanvasElement;
  /** Layer time at which the play began, while an outside clock moves the slide. */
  declare private outsideStart: number;
  declare private handlers: Record<string, () => void>;

  override getInitialState() {
    return { isPlaying: false, hasEverPlayed: false };
  }

  override willMount(): void {
    this.isPaused = true;
    this.currentTime = 0;
    this.outsideStart = 0;
    this.isLost = false;
    this.canPlay = new Deferred();
    this.handlers = {
      timeupdate: () => this.onTimeUpdate(),
      durationchange: () => this.tellDuration(),
      // The learner's first click starts every video for a moment.
      playing: () => this.videoEl?.paused || this.onPlaying(),
      pause: () => this.onStopped(),
      // Some browsers also say so when a video at rest is sought to its end.
      ended: () => this.isPaused || this.props.onPlaybackEnded(),
      canplay: () => this.canPlay.resolve(),
      error: () => this.onBroken(),
      // Full screen on a phone has a pause button of its own.
      webkitendfullscreen: () => this.videoEl?.paused && this.props.pause(),
    };
  }

  override didMount(): void {
    this.borrow(false);
    if (this.props.isPlaying) this.play();
  }

  override shouldUpdate(next: Props, nextState: State): boolean {
    const { props, state } = this;
    const watched = [
      'isPlaying',
      'posterFrameUrl',
      'currentVolume',
      'winScale',
      'slideVisible',
      'objectVisible',
    ] as const;
    return (
      watched.some((name) => next[name] !== props[name]) ||
      nextState.isPlaying !== state.isPlaying ||
      nextState.hasEverPlayed !== state.hasEverPlayed
    );
  }

  override didUpdate(previous: Props): void {
    const { isPlaying, slideVisible, objectVisible } = this.props;
    this.setVolume();
    if (isPlaying !== previous.isPlaying) {
      if (isPlaying) this.play();
      else this.pause();
    }
    if (!slideVisible || !objectVisible) this.clearCaptions();
  }

  override willUnmount(): void {
    this.canPlay.reject();
    videoManager.withdraw(this);
    if (this.videoEl) videoManager.putVideoInPen(this.letGo(this.videoEl), this);
  }

  // What the video object asks for

  play(): void {
    this.isPaused = false;
    if (animationClock.clockOverridden) {
      this.playByOutsideClock();
      return;
    }
    if (!this.videoEl) this.borrow(true);
    else if (this.isLost) this.load(this.videoEl);
    if (isResolved(this.canPlay)) this.start();
    else this.canPlay.done(() => this.isPaused || this.start());
  }

  pause(): void {
    this.isPaused = true;
    this.videoEl?.pause();
    if (animationClock.clockOverridden) {
      tellChange(this.props.slideObjectModel, 'pause');
      this.stopListening(this.props.timeline);
    }
    this.setState({ isPlaying: false });
  }

  /** Goes to a time in seconds, as soon as the element can. */
  seek(seconds: number): void {
    if (Number.isNaN(seconds)) return;
    const { duration, onPlaybackEnded } = this.props;
    this.currentTime = Math.min(seconds, duration);
    if (isResolved(this.canPlay)) {
      this.showCurrentTime();
      // Its end had stopped it.
      if (!this.isPaused && this.videoEl?.paused) this.start();
    }
    this.clearCaptions();
    const isAtEnd = this.currentTime >= Math.floor(duration * 100) / 100;
    if (animationClock.clockOverridden && isAtEnd) onPlaybackEnded();
  }

  ended(): boolean {
    return this.videoEl?.ended ?? false;
  }

  // What the captions ask for

  getCurrentTime(): number {
    return this.videoEl?.currentTime ?? this.currentTime;
  }

  getAssetId(): number {
    return this.props.assetId;
  }

  offersCaptions(): boolean {
    const { slideObjectModel, slideVisible, objectVisible } = this.props;
    const isOfSlide = slideObjectModel.parent === slideObjectModel.getSlide().getBaseLayer();
    const isHiddenByLayer = slideObjectModel.prop('HiddenByLayer');
    return Boolean(slideVisible && (objectVisible || isOfSlide) && !isHiddenByLayer);
  }

  /** Another player needs the element more. The last frame stays to be seen. */
  retrieveVideo(): HTMLVideoElement {
    const el = this.videoEl as HTMLVideoElement;
    // One that only waits with its slide goes on later, in another element.
    if (this.props.isPlaying) this.props.pause();
    if (this.state.hasEverPlayed) this.keepStill(el);
    return this.letGo(el);
  }

  private borrow(isForced: boolean): void {
    videoManager.requestVideoEl(this, isForced).done((el) => {
      if (this.isMounted) this.take(el);
      else videoManager.putVideoInPen(el, this);
    });
  }

  private take(el: HTMLVideoElement): void {
    this.videoEl = el;
    this.load(el);
    this.endTries = tryAgain(el, () => this.onLost());
    for (const [name, handler] of Object.entries(this.handlers)) el.addEventListener(name, handler);
    this.setVolume();
    this.still?.remove();
    (this.refs.video as HTMLElement).append(el);
    this.canPlay.done(() => this.onCanPlay());
  }

  private load(el: HTMLVideoElement): void {
    this.isLost = false;
    el.src = this.props.src;
    el.load();
  }

  private onCanPlay(): void {
    this.showCurrentTime();
    this.tellDuration();
  }

  /** The network may have broken off in the middle of it. It goes on when the rest comes. */
  private onBroken(): void {
    if (isPending(this.canPlay)) return;
    this.canPlay = new Deferred();
    this.canPlay.done(() => {
      this.onCanPlay();
      if (!this.isPaused) this.start();
    });
  }

  private onLost(): void {
    this.isLost = true;
    this.props.onFailed();
  }

  /** An element without a video has none, and a broadcast has no end. */
  private tellDuration(): void {
    const { duration, onDurationChange } = this.props;
    const actual = this.videoEl?.duration ?? Number.NaN;
    if (Number.isFinite(actual) && actual !== duration) onDurationChange(actual);
  }

  private letGo(el: HTMLVideoElement): HTMLVideoElement {
    for (const [name, handler] of Object.entries(this.handlers)) {
      el.removeEventListener(name, handler);
    }
    el.remove();
    this.endTries?.();
    this.isLost = false;
    this.videoEl = undefined;
    // The next element has to load first.
    this.canPlay = new Deferred();
    return el;
  }

  private start(): void {
    const { videoEl, props } = this;
    if (!videoEl || animationClock.clockOverridden) return;
    const hasEnded = videoEl.ended;
    const time = props.onBegins(hasEnded ? 0 : videoEl.currentTime);
    const isOver = props.duration > 0 && time >= props.duration;
    this.currentTime = isOver ? props.duration : time;
    this.showCurrentTime();
    if (isOver) {
      if (hasEnded) props.pause();
      else props.onPlaybackEnded();
      return;
    }
    this.setState({ isPlaying: true });
    videoEl.play().catch((error: DOMException) => {
      // Cut short by a pause or another video.
      if (error.name === 'AbortError' && error.code === ABORT_ERROR) return;
      report('play', error.message);
      if (error.name === 'NotAllowedError') props.onRefused();
    });
    this.adjustCaptions();
  }

  private onPlaying(): void {
    this.setState({ hasEverPlayed: true });
    this.props.onPlaying();
  }

  /** Safari first allows a video that it then refuses, once it has heard the sound. */
  private onStopped(): void {
    const { videoEl, isPaused } = this;
    if (!isPaused && videoEl?.paused && !videoEl.ended) this.props.onRefused();
  }

  private showCurrentTime(): void {
    const { videoEl, currentTime } = this;
    if (!videoEl || videoEl.currentTime === currentTime) return;
    if (videoEl.currentTime > currentTime || canLeap(videoEl)) videoEl.currentTime = currentTime;
  }

  private setVolume(): void {
    if (this.videoEl) setVideoVolume(this.videoEl, this.props.currentVolume);
  }

  private onTimeUpdate(): void {
    // An element that still loads tells the time of what it held before.
    if (!this.videoEl || !isResolved(this.canPlay)) return;
    this.currentTime = this.videoEl.currentTime;
    this.props.onTimeUpdate(this.currentTime);
    if (this.state.isPlaying) this.adjustCaptions();
  }

  private keepStill(el: HTMLVideoElement): void {
    const { width, height } = this.props.playerProps;
    this.still ??= document.createElement('canvas');
    Object.assign(this.still, { width, height });
    this.still.getContext('2d')?.drawImage(el, 0, 0, width, height);
    (this.refs.video as HTMLElement).append(this.still);
  }

  /** The element stands still, and the slide's time tells where the video is. */
  private playByOutsideClock(): void {
    const { timeline, slideObjectModel } = this.props;
    if (this.state.isPlaying) return;
    tellChange(slideObjectModel, 'play');
    this.outsideStart = timeline.elapsedTime();
    const duration = timeline.duration() ?? 0;
    this.listenTo(timeline, events.timeline.TICK, (progress: number) =>
      this.seek(toSeconds(duration * progress - this.outsideStart)),
    );
    this.setState({ isPlaying: true, hasEverPlayed: true });
  }
}

/** Whoever films the course draws its videos, too. */
export function tellChange(
  { absoluteId }: SlideObject,
  change: 'play' | 'pause' | 'complete',
): void {
  pubSub.trigger(events.video.STATE_CHANGED, stripPlayer(absoluteId ?? ''), change);
}

/** Some servers send a video only as a whole. Chromium would then begin it again. */
function canLeap({ seekable }: HTMLVideoElement): boolean {
  return seekable.length === 0 || seekable.end(seekable.length - 1) > 0;
}

function markup(view: VideoPlayerView) {
  const { playerProps, winScale, posterFrameUrl } = view.props;
  const isPosterShown =
    posterFrameUrl && (animationClock.clockOverridden || !view.state.hasEverPlayed);
  const size = {
    width: `${playerProps.width * winScale}px`,
    height: `${playerProps.height * winScale}px`,
  };
  return (
    <div class="video-player-limited-container" data-accepts="events" style={size}>
      <div class="video-player" ref={view.ref('video')} />
      {isPosterShown && (
        <img class="video-player-poster" src={posterFrameUrl} alt="" style={size} />
      )}
    </div>
  );
}
