import type { ActionOf, ObjectData } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { clamp, toMilliseconds, toSeconds } from '../../base/utils.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import { appState } from '../../course/appState.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { FilmPlay } from '../../course/slide/FilmPlay.ts';
import { Pace } from '../../course/slide/Pace.ts';
import type { PlaybackState, Timeline } from '../../course/slide/Timeline.ts';
import { assetManager } from '../../media/assetManager.ts';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from '../objects/innard.ts';
import { MediaVolume } from './MediaVolume.ts';
import { isRunning } from './running.ts';
import { VideoControlsView } from './VideoControlsView.tsx';
import { tellChange, VideoPlayerView } from './VideoPlayerView.tsx';

interface State {
  /** Seconds. */
  currentTime: number;
  duration: number;
  /** 0 to 1. */
  currentVolume: number;
  posterImage?: string;
}

const { PLAYING, PAUSED, HELD, RESET, SEEK_START, SEEK_END } = events.timeline;
const { BEFORE_SEEK_UPDATE, AFTER_SEEK_UPDATE } = events.timeline;

/** Milliseconds that an arrow key takes a video on or back. */
const KEY_STEP = 5000;

/** These never played in a browser without help. */
const UNPLAYABLE = ['youtube', 'swf'];

/**
 * A video on a slide. A cue or a trigger starts it, the layer's timeline takes it along, and the
 * learner has the controls. `FilmPlay` decides when it plays, and the player inside does the playing.
 */
export class VideoSlideObjectView extends BaseView<InnardProps, State> {
  static {
    extendView(this, {
      displayName: 'VideoSlideObject',
      template: markup,
      shortEvents: {
        model: {
          'action:media_play': 'onPlayAction',
          'action:media_pause': 'onPauseAction',
          'action:media_toggle': 'toggle',
          'action:media_seek': 'onSeekAction',
          'action:set_volume': 'onSetVolume',
          'action:show': 'onShowAction',
          [events.layer.PAUSE_TIMELINE]: 'pause',
          'resume:playing': 'beginAnew',
        },
      },
      subscriptions: {
        [events.detection.VISIBILITY_HIDDEN]: 'onPageHidden',
        [events.detection.VISIBILITY_SHOWN]: 'onPageShown',
      },
    });
  }

  declare private volume: MediaVolume;
  declare private pace: Pace;
  declare film: FilmPlay;
  /** The learner is in another tab. */
  declare private isUnseen: boolean;
  /** Shown for the first time, it starts by itself. */
  declare private startsWhenShown: boolean;
  /** Of a video that can't be loaded. */
  declare private lookForEnd?: () => void;

  override getInitialState() {
    return {
      currentTime: 0,
      duration: toSeconds(this.asset?.get('duration') ?? 0),
      currentVolume: appState.currentVolume(),
    };
  }

  override willMount(): void {
    this.volume = new MediaVolume(appState.currentVolume());
    this.pace = new Pace(this.layerTimeline);
    this.isUnseen = false;
    this.film = new FilmPlay(
      () => this.forceUpdate(),
      this.hasToWait(),
      () => this.pace.place() !== undefined,
    );
    this.props.model.film = this.film;
    this.startsWhenShown = this.hasAutoplay();
    if (!this.isValid()) return;
    this.listenTo(this.props.model.getSlide(), events.slide.HELD, () =>
      this.film.hold(this.hasToWait()),
    );
    this.listenTo(this.layerTimeline, {
      [RESET]: this.onTimelineReset,
      [PLAYING]: () => this.onTimelinePlaying(),
      [PAUSED]: (isByLearner?: boolean) =>
        this.outlastsTimeline() || this.onTimelinePaused(isByLearner),
      [HELD]: this.onTimelineHeld,
      [SEEK_START]: () => this.onTimelinePaused(),
      [BEFORE_SEEK_UPDATE]: () => this.pace.rewind(),
      [AFTER_SEEK_UPDATE]: this.onTimelineSought,
      [SEEK_END]: this.onTimelinePlaying,
    });
  }

  override didMount(): void {
    this.listenTo(appState, events.volume.CHANGE_CURRENT, () =>
      this.setState({ currentVolume: this.volume.follow(appState.currentVolume()) }),
    );
  }

  override didUpdate(): void {
    this.lookForEnd?.();
  }

  get asset() {
    return this.videoData && assetManager.getAsset(this.videoData.assetId);
  }

  get videoData(): ObjectData['videodata'] {
    return this.props.model.data()?.videodata;
  }

  get player(): VideoPlayerView | undefined {
    return this.refs.player as VideoPlayerView | undefined;
  }

  get layerTimeline(): Timeline {
    return this.props.model.getLayer().timeline();
  }

  /** Of a kind that browsers play. Not every course says which; then the file's name tells. */
  isValid(): boolean {
    const { asset } = this;
    const type = asset?.get('videoType') || asset?.type() === 'video';
    return Boolean(type && !UNPLAYABLE.includes(String(type)) && asset?.url());
  }

  posterUrl(): string | undefined {
    const assetId = this.videoData?.posterAssetId;
    if (this.state.posterImage) return this.state.posterImage;
    return assetId === undefined ? undefined : assetManager.getAssetUrl(assetId);
  }

  /** Shows this picture in place of the author's. */
  forceUpdatePoster(posterImage: string): void {
    this.setState({ posterImage });
  }

  /** Space or Enter on the video. */
  override actionKeyCallback(): boolean {
    this.toggle();
    return true;
  }

  /** The arrows move along the seek bar, where there is one. */
  override treeKeyCallback(_item: unknown, isBack: boolean): boolean {
    const place = toMilliseconds(this.player?.getCurrentTime() ?? 0);
    return this.moveByKey(place + (isBack ? -KEY_STEP : KEY_STEP));
  }

  override edgeKeyCallback(_item: unknown, isEnd: boolean): boolean {
    return this.moveByKey(isEnd ? Number.POSITIVE_INFINITY : 0);
  }

  private moveByKey(ms: number): boolean {
    if (!this.props.model.get('showcontrols')) return false;
    this.moveTo(clamp(0, toMilliseconds(this.state.duration), ms));
    return true;
  }

  // What the course asks for

  onPlayAction(_action: object, data: ActionContext): void {
    // One that starts by itself stays with its slide, whoever plays it again.
    this.pace.start(data, this.place, data.time === undefined && this.hasAutoplay());
    if (this.isHeldBySeek(data)) this.film.release();
    else this.film.play();
  }

  onPauseAction(): void {
    this.dropCaptions();
    this.film.stop();
  }

  onSeekAction({ position }: ActionOf<'media_seek'>, data: ActionContext): void {
    if (!this.isHeldBySeek(data)) this.moveTo(position);
  }

  onSetVolume({ volume }: ActionOf<'set_volume'>): void {
    this.setState({ currentVolume: this.volume.setOwn(volume) });
  }

  onShowAction(action: object, data: ActionContext): void {
    const { film, startsWhenShown } = this;
    this.startsWhenShown = false;
    if (film.state === 'stopped') return;
    if (startsWhenShown) this.onPlayAction(action, data);
    else if (this.hasAutoplay() && this.layerTimeline.isPlaying()) film.play();
  }

  /**
   * It was playing when the learner left, and its slide waits for them. One that no cue has started is at its
   * beginning, unless they have opened the slide where they are: then it plays on.
   */
  beginAnew(): void {
    if (this.film.followsSlide()) this.moveTo(0);
    this.film.play();
  }

  toggle(): void {
    const { film } = this;
    if (film.state === 'refused') this.player?.play();
    else if (film.isPlaying) film.pause();
    else {
      this.pace.move(this.place);
      film.play();
    }
  }

  pause(): void {
    this.film.pause();
  }

  /** The slide stays where it is. */
  moveTo(ms: number): void {
    this.pace.move(ms);
    this.seek(ms);
  }

  // What the player tells

  onTimeUpdate(currentTime: number): void {
    this.setState({ currentTime });
    if (this.film.isPlaying) this.pace.keep(toMilliseconds(currentTime));
  }

  onPlaying(): void {
    if (this.film.state !== 'refused') return;
    this.film.refuse(false);
    this.player?.play();
  }

  /** The slide may have gone on while the video had to wait. Seconds. */
  onBegins(currentTime: number): number {
    return this.pace.begin(currentTime);
  }

  onFailed(): void {
    const length = () => toMilliseconds(this.state.duration);
    const end = () => isRunning(this.film) && this.player?.isLost && this.onPlaybackEnded();
    this.lookForEnd = this.pace.endInTime(this, length, end);
  }

  onPlaybackEnded(): void {
    const { model } = this.props;
    this.film.end();
    model.getLayer().onMediumComplete(model);
    this.player?.clearCaptions();
    tellChange(model, 'complete');
  }

  // The page and the timeline

  onPageHidden(): void {
    this.isUnseen = true;
    this.film.hold(true);
    this.player?.clearCaptions();
  }

  onPageShown(): void {
    this.isUnseen = false;
    this.film.hold(this.hasToWait());
  }

  /** The first cue may have started it again by now. */
  private onTimelineReset(): void {
    this.seek(0);
    if (!this.hasAutoplay() && !this.film.followsSlide()) this.pause();
  }

  /** A place before the video's own beginning parks it there. */
  private onTimelineSought(): void {
    const place = this.pace.follow();
    if (place === undefined || this.film.state === 'stopped') return;
    this.seek(place);
    // The cues on the way have started it, and the slide stands still.
    if (!this.layerTimeline.isPlaying()) this.pause();
  }

  private onTimelineHeld(keep: (goOn: () => void, medium: object) => void): void {
    if (!this.film.isPlaying || this.layerTimeline.hasFinished()) return;
    keep(() => this.onTimelinePlaying(), this.props.model);
  }

  /** A film comes to its end after that of its timeline, unless somebody closes its layer. */
  private outlastsTimeline(): boolean {
    const layer = this.props.model.getLayer();
    return (this.isLayerOpen() || layer.hasClosedItself) && layer.timeline().hasFinished();
  }

  isLayerOpen(): boolean {
    const layer = this.props.model.getLayer();
    return layer.isBaseLayer() || layer.isOpen;
  }

  /** The learner may want to read on. */
  private onTimelinePaused(isByLearner?: boolean): void {
    // A slide that is left is silent by now, and remembers what was playing.
    if (this.props.model.getSlide().visit?.isReplaced || this.pace.goesOn()) return;
    if (!isByLearner) this.dropCaptions();
    this.film.onTimelinePaused();
  }

  private onTimelinePlaying(stateAfterSeek?: PlaybackState): void {
    // A layer may open again at its end. What had outlasted its timeline goes on, and nothing else.
    const isPast = !stateAfterSeek && this.layerTimeline.hasFinished();
    const place = isPast ? undefined : this.pace.place();
    // One that has ended would begin again in the middle of the slide.
    const isOver = this.film.isOver || this.player?.ended();
    const isUnderWay = place === undefined ? undefined : place >= 0 && !isOver;
    this.film.onTimelinePlaying(this.isOnStage() && isUnderWay, stateAfterSeek);
  }

  private dropCaptions(): void {
    if (isRunning(this.film)) this.player?.clearCaptions();
  }

  private seek(ms: number): void {
    this.film.isOver = false;
    this.player?.seek(Math.max(0, toSeconds(ms)));
    if (ms < 0) this.pause();
  }

  /** Milliseconds into the video, from where it would play on. */
  private get place(): number {
    const { player } = this;
    return player?.ended() ? 0 : toMilliseconds(player?.getCurrentTime() ?? 0);
  }

  /** What lies in a label waits until the label opens. */
  private hasAutoplay(): boolean {
    const { model } = this.props;
    const label = model.getClosestAncestorByKind('expandinglabel') as SlideObject | undefined;
    return model.get('autoplay') === true && label?.prop('Expanded') !== false;
  }

  /** While the learner drags the seek bar of a slide that stands still, cues start nothing. */
  private isHeldBySeek({ isSeekAction }: ActionContext): boolean {
    return Boolean(isSeekAction) && !this.layerTimeline.isPlaying();
  }

  private hasToWait(): boolean {
    return this.isUnseen || this.props.model.getSlide().visit?.isHeld === true;
  }

  private isOnStage(): boolean {
    const { model } = this.props;
    return Boolean(model.prop('OnStage') && !model.prop('HiddenByLayer'));
  }
}

function markup(view: VideoSlideObjectView) {
  const { model, winScale } = view.props;
  const { width, height } = view.props.playerProps as { width: number; height: number };
  if (!view.isValid()) {
    const size = { width: `${width * winScale}px`, height: `${height * winScale}px` };
    return (
      <div class="video-slide-object">
        <div class="placeholder-object" style={size}>
          swf
        </div>
      </div>
    );
  }
  return (
    <div class="video-slide-object">
      <Player view={view} />
      {model.get('showcontrols') && (
        <VideoControlsView
          winScale={winScale}
          currentTime={view.state.currentTime}
          duration={view.state.duration}
          isPlaying={view.film.state === 'playing'}
          label={view.videoData?.altText}
          onToggle={() => view.toggle()}
          onSeek={(seconds) => view.moveTo(toMilliseconds(seconds))}
        />
      )}
    </div>
  );
}

function Player({ view }: { view: VideoSlideObjectView }) {
  const { model, winScale, slideVisible, playerProps } = view.props;
  const { OnStage, HiddenByLayer } = playerProps;
  const { currentVolume, duration } = view.state;
  // Nobody hears or reads a film that comes to its end on a closed layer.
  const isOpen = view.isLayerOpen();
  return (
    <VideoPlayerView
      ref={view.ref('player')}
      currentVolume={isOpen ? currentVolume : 0}
      duration={duration}
      isPlaying={isRunning(view.film)}
      src={view.asset?.url() ?? ''}
      assetId={view.videoData?.assetId ?? -1}
      posterFrameUrl={view.posterUrl()}
      winScale={winScale}
      playerProps={playerProps as { width: number; height: number }}
      slideVisible={slideVisible}
      objectVisible={Boolean(isOpen && OnStage && !HiddenByLayer)}
      slideObjectModel={model}
      timeline={view.layerTimeline}
      onTimeUpdate={(seconds) => view.onTimeUpdate(seconds)}
      onDurationChange={(duration) => view.setState({ duration })}
      onBegins={(seconds) => view.onBegins(seconds)}
      onPlaying={() => view.onPlaying()}
      onFailed={() => view.onFailed()}
      onRefused={() => view.film.refuse(true)}
      onPlaybackEnded={() => view.onPlaybackEnded()}
      pause={() => view.pause()}
    />
  );
}
