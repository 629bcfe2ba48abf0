import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { toMilliseconds, toSeconds } from '../../base/utils.ts';
import { Deferred } from '../../base/vow.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import { appState } from '../../course/appState.ts';
import type { Audio } from '../../course/slide/Audio.ts';
import { Pace } from '../../course/slide/Pace.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import type { AudioClipBase } from '../../media/AudioClipBase.ts';
import { audioManager } from '../../media/audioManager.ts';
import { animationClock } from '../../time/animationClock.ts';
import { BaseView, type ViewProps, type ViewState } from '../../view/BaseView.ts';
import { propertizable } from '../../view/propertizable.ts';
import type { ComponentChildren } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Captionable, captionable } from './captionable.ts';
import { MediaVolume } from './MediaVolume.ts';
import { isRunning, type Running } from './running.ts';

interface Props extends ViewProps {
  model: Audio;
  timeline: Timeline;
  slideVisible?: boolean;
  objectVisible?: boolean;
}

/** The model's player properties, and how far the sound is. */
interface State extends Running {
  resumeOnTimelinePlay: boolean;
  /** It is over, or has yet to begin: the next play starts from its beginning. */
  beginsAnew: boolean;
  /** The last seek that was asked for. */
  seekFn?: () => void;
}

type MediaAction = ActionOf<'media_play' | 'media_pause' | 'media_toggle'>;

export interface AudioPlayerView extends Captionable {}

const { PLAYING, PAUSED, HELD, BEFORE_SEEK_UPDATE, AFTER_SEEK_UPDATE } = events.timeline;

/**
 * Plays one sound of a layer, and draws nothing. What is asked of it changes its state, and every
 * change of state is handed on to the clip; until the slide has started, the clip waits.
 */
export class AudioPlayerView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'AudioPlayer',
      mixins: [propertizable, captionable],
      shortEvents: {
        model: {
          'action:media_play': 'onPlayAction',
          'action:media_pause': 'onPauseAction',
          'action:media_toggle': 'onToggleAction',
          'action:media_seek': 'onSeekAction',
          'action:set_volume': 'onSetVolume',
          'resume:reset': 'onReset',
          'resume:playing': 'beginAnew',
        },
      },
    });
  }

  declare private clip: AudioClipBase;
  declare private volume: MediaVolume;
  declare private pace: Pace;
  declare private slideStarted: Deferred<[]>;
  /** Seconds. */
  declare private currentTime: number;
  /** The learner has paused the slide: the captions stay to be read. */
  declare private timelinePaused: boolean;
  /** Of a sound that nobody hears. */
  declare private lookForEnd?: () => void;

  override getInitialState() {
    return { beginsAnew: false, isHeld: this.props.model.getSlide()?.visit?.isHeld ?? false };
  }

  override willMount(): void {
    const { model, timeline } = this.props;
    this.clip = audioManager.loadUrl(model.getUrl());
    this.clip.followPage();
    this.volume = new MediaVolume(appState.currentVolume());
    this.pace = new Pace(timeline);
    this.slideStarted = new Deferred();
    this.currentTime = 0;
    this.timelinePaused = false;
    const slide = model.getSlide();
    if (slide) {
      this.listenTo(slide, 'started', () => this.slideStarted.resolve());
      this.listenTo(slide, events.slide.HELD, this.onHeld);
    }
    this.listenTo(timeline, {
      [PLAYING]: this.goOn,
      [PAUSED]: this.onTimelinePaused,
      [HELD]: (keep) => this.state.isPlaying && keep(() => this.goOn(), model),
      [BEFORE_SEEK_UPDATE]: () => this.pace.rewind(),
      [AFTER_SEEK_UPDATE]: this.onTimelineSought,
    });
  }

  override didMount(): void {
    this.clip.setVolume(this.volume.value);
    this.listenTo(appState, events.volume.CHANGE_CURRENT, () =>
      this.clip.setVolume(this.volume.follow(appState.currentVolume())),
    );
    this.listenTo(this.clip, events.audioClip.ENDED, this.onEnded);
    this.listenTo(this.clip, events.audioClip.TIME_UPDATE, this.onTimeUpdate);
    if (animationClock.clockOverridden) this.goSilently();
    else this.clip.dfd.fail(() => this.isMounted && this.goSilently());
  }

  override willUnmount(): void {
    this.pause();
    this.slideStarted.reject();
    this.clip.pause().destroy();
  }

  /** The seek comes first: the clip starts from where it leads. */
  override didUpdate(_former: Props, former: State & ViewState): void {
    const { seekFn } = this.state;
    const isHeard = isRunning(this.state);
    const operations: (() => void)[] = [];
    if (seekFn && seekFn !== former.seekFn) operations.push(seekFn);
    if (isHeard !== isRunning(former)) {
      operations.push(() => (isHeard ? this.playClip() : this.clip.pause()));
    }
    this.drive(operations);
    this.lookForEnd?.();
  }

  override template(): ComponentChildren {
    return null;
  }

  // What the course asks for

  onPlayAction(_action: MediaAction, data: ActionContext): void {
    const { beginsAnew } = this.state;
    this.pace.start(data, beginsAnew ? 0 : toMilliseconds(this.clip.position));
    if (beginsAnew) this.seek(0);
    this.props.model.prop({
      isTimelineControlled: Boolean(data.timelineLabel),
      resumeOnTimelinePlay: true,
    });
    this.play();
  }

  onPauseAction(_action: MediaAction, data: ActionContext): void {
    this.props.model.prop({
      isTimelineControlled: Boolean(data.timelineLabel),
      resumeOnTimelinePlay: false,
    });
    this.pause();
  }

  onToggleAction(action: MediaAction, data: ActionContext): void {
    if (this.state.isPlaying) this.onPauseAction(action, data);
    else this.onPlayAction(action, data);
  }

  onSeekAction({ position }: ActionOf<'media_seek'>, data: ActionContext): void {
    this.pace.move(position);
    this.seek(position);
    this.currentTime = toSeconds(data.currentTime ?? Number.NaN);
    this.clearCaptions();
  }

  onSetVolume({ volume }: ActionOf<'set_volume'>): void {
    this.clip.setVolume(this.volume.setOwn(volume));
  }

  /** Its slide or layer starts again. */
  onReset(): void {
    this.clearCaptions();
    this.setState({ beginsAnew: true });
  }

  /** The learner had left while it spoke and the slide waited. */
  beginAnew(): void {
    this.pace.move(0);
    this.seek(0);
    this.goOn();
  }

  private pause(): void {
    this.props.model.prop('isPlaying', false);
    if (!this.timelinePaused) this.clearCaptions();
  }

  // What the captions ask for

  getAssetId(): number {
    return this.props.model.assetId();
  }

  getCurrentTime(): number {
    return this.currentTime;
  }

  /** A layer that pauses the slide silences it too. */
  offersCaptions(): boolean {
    const { model, slideVisible } = this.props;
    const layers = model.getSlide()?.slideLayers();
    const isOfSlide = model.parent === layers?.getBaseLayer();
    return Boolean(slideVisible && !(isOfSlide && layers?.getTopMostLayer()?.pauseParent()));
  }

  private play(): void {
    this.timelinePaused = false;
    const { model } = this.props;
    if (animationClock.clockOverridden) pubSub.trigger(events.media.STARTED, model.id ?? '');
    this.props.model.prop('isPlaying', true);
  }

  private seek(ms: number): void {
    const time = toSeconds(ms);
    const seekFn = () => this.clip.seek(time);
    const isOver = time >= (this.getDuration() || Number.POSITIVE_INFINITY);
    this.setState({ seekFn, beginsAnew: isOver });
  }

  private onHeld(isHeld: boolean): void {
    this.setState({ isHeld });
    if (isHeld) this.clearCaptions();
  }

  /** Unless the course has paused it. */
  private goOn(): void {
    if (this.state.resumeOnTimelinePlay) this.play();
  }

  private onTimelinePaused(isByLearner?: boolean): void {
    if (this.pace.goesOn()) return;
    this.timelinePaused = Boolean(isByLearner);
    // A slide that is left is silent by now, and remembers what was speaking.
    if (!this.props.model.getSlide()?.visit?.isReplaced) this.pause();
  }

  private onTimelineSought(): void {
    const place = this.pace.follow();
    if (place === undefined) return;
    if (place >= 0) this.seek(place);
    else {
      // Its cue is still to come, and starts it.
      this.props.model.prop('resumeOnTimelinePlay', false);
      this.setState({ beginsAnew: true });
    }
    // The cues on the way have started it, and the slide stands still.
    if (place < 0 || !this.props.timeline.isPlaying()) this.pause();
  }

  private playClip(): void {
    this.clip.play(this.clip.startAt, (startAt) => this.pace.begin(startAt));
  }

  /** Sounds of one file share their clip, and each hears it when another one plays. */
  private onTimeUpdate(time: number): void {
    if (!isRunning(this.state)) return;
    this.currentTime = time;
    this.adjustCaptions();
    this.pace.keep(toMilliseconds(time));
  }

  private onEnded(): void {
    if (!isRunning(this.state)) return;
    const { model, timeline } = this.props;
    this.clearCaptions();
    // First of all: a sound that is complete and plays would begin again.
    model.prop({ isPlaying: false, resumeOnTimelinePlay: false });
    this.setState({ beginsAnew: true });
    timeline.getLayer().onMediumComplete(model);
  }

  /** While an outside clock moves the slide, or when the sound could not be loaded. */
  private goSilently(): void {
    const length = () => toMilliseconds(this.getDuration());
    this.lookForEnd = this.pace.endInTime(this, length, () => this.onEnded());
  }

  /** Seconds. */
  private getDuration(): number {
    return this.clip.getDuration() || toSeconds(this.props.model.getDuration() ?? 0);
  }

  private drive(operations: (() => void)[]): void {
    if (operations.length === 0 || animationClock.clockOverridden) return;
    this.slideStarted.done(() => {
      for (const operation of operations) operation();
    });
  }
}
