import type { VideoData } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { toSeconds } from '../../base/utils.ts';
import { Deferred, isResolved } from '../../base/vow.ts';
import { appState } from '../../course/appState.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { assetManager } from '../../media/assetManager.ts';
import { tryAgain } from '../../media/secondTries.ts';
import { setVideoVolume, type VideoUser, videoManager } from '../../media/videoManager.ts';
import { animationClock } from '../../time/animationClock.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  /** Of the slide's presenter. */
  video?: VideoData;
}

const { PLAYING, PAUSED, ENDED, TICK, AFTER_SEEK_UPDATE } = events.timeline;

/**
 * Shows the presenter who speaks beside the slide. The video begins as soon as it can, and from
 * then on goes with the timeline that the frame's playback controls show.
 */
export class PresenterVideoView extends BaseView<Props> implements VideoUser {
  static {
    extendView(this, {
      displayName: 'PresenterVideo',
      template: () => <div class="video-container" />,
    });
  }

  declare private videoEl?: HTMLVideoElement;
  /** Pending until the element can play. Each video has its own. */
  declare private canPlay: Deferred<[]>;
  declare private timeline?: Timeline;
  /**
   * Seconds: where the slide has come back, or was led last. A video that is slow to load begins there
   * all the same, and so with its first word on a first visit.
   */
  declare private place: number;
  declare private endTries?: () => void;
  declare private onLoadedAgain: () => void;

  get isPaused(): boolean {
    const { timeline } = this;
    return !timeline?.isPlaying() || timeline.hasFinished();
  }

  override willMount(): void {
    this.canPlay = new Deferred();
    this.onLoadedAgain = () => this.rejoin();
  }

  override didMount(): void {
    this.listenTo(appState, events.volume.CHANGE_CURRENT, this.setVolume);
    this.attach();
  }

  /** Every slide's presenter begins anew. */
  override didUpdate(): void {
    if (!this.props.video) return;
    this.detach();
    this.attach();
  }

  override willUnmount(): void {
    this.detach();
  }

  private attach(): void {
    const { video } = this.props;
    if (!video) return;
    const canPlay = new Deferred<[]>();
    this.canPlay = canPlay;
    this.place = 0;
    videoManager.requestVideoEl(this).done((el) => this.take(el, video, canPlay));
    this.follow(windowManager.getCurrentWindowSlide()?.currentTimeline());
  }

  private detach(): void {
    this.canPlay.reject();
    videoManager.withdraw(this);
    if (this.timeline) this.stopListening(this.timeline);
    if (!this.videoEl) return;
    this.endTries?.();
    this.videoEl.removeEventListener('loadeddata', this.onLoadedAgain);
    this.videoEl.style.display = '';
    videoManager.putVideoInPen(this.videoEl, this);
    this.videoEl = undefined;
  }

  private take(el: HTMLVideoElement, { assetId }: VideoData, canPlay: Deferred<[]>): void {
    const url = assetManager.getAssetUrl(assetId);
    this.videoEl = el;
    // It may have been loaded ahead.
    if (pathOf(el.src) !== pathOf(url)) {
      el.src = url;
      el.load();
    }
    // Without a presenter the slide goes on.
    this.endTries = tryAgain(el, () => undefined);
    this.setVolume();
    el.style.display = 'none';
    this.el?.append(el);
    if (el.readyState >= HTMLMediaElement.HAVE_ENOUGH_DATA) canPlay.resolve();
    else el.addEventListener('canplay', () => canPlay.resolve(), { once: true });
    canPlay.done(() => this.begin(el));
  }

  private begin(el: HTMLVideoElement): void {
    el.currentTime = this.place;
    // At its end, it would begin anew.
    if (this.place < el.duration) start(el);
    el.addEventListener('loadeddata', this.onLoadedAgain);
    this.htmlReady(() => {
      this.el?.classList.toggle('vertical-video', el.videoHeight > el.videoWidth);
      el.style.display = 'block';
    });
  }

  /** A video whose load has failed midway is back at its beginning, and the slide has gone on. */
  private rejoin(): void {
    const { videoEl: el, timeline } = this;
    if (!el || !timeline) return;
    const time = toSeconds(timeline.elapsedTime());
    el.currentTime = time;
    if (!this.isPaused && time < el.duration) start(el);
  }

  private follow(timeline: Timeline | undefined): void {
    this.timeline = timeline;
    if (!timeline) return;
    const seek = (ms: number) => {
      this.place = toSeconds(ms);
      if (this.videoEl && isResolved(this.canPlay)) this.videoEl.currentTime = this.place;
    };
    this.listenTo(timeline, {
      // One that is over would begin again in the middle of the slide.
      [PLAYING]: () => this.videoEl && !this.videoEl.ended && start(this.videoEl),
      [PAUSED]: () => this.videoEl?.pause(),
      [ENDED]: () => this.videoEl?.pause(),
      [AFTER_SEEK_UPDATE]: seek,
      [TICK]: () => animationClock.clockOverridden && seek(timeline.elapsedTime()),
    });
  }

  private setVolume(): void {
    if (this.videoEl) setVideoVolume(this.videoEl, appState.currentVolume());
  }
}

const pathOf = (url: string): string => new URL(url, document.baseURI).pathname;

/** A refused start leaves the presenter's first picture. */
function start(el: HTMLVideoElement): void {
  // Whoever films the course moves the video, too.
  if (!animationClock.clockOverridden) el.play().catch(() => undefined);
}
