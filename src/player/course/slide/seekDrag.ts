import type { ActionRecord, VariableValue } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { hasEffect } from '../actions/actions.ts';
import { type Changeable, type Replay, replays } from '../actions/replay.ts';
import { isDeparture, opensWindow } from '../triggers/departures.ts';
import type { Slide } from './Slide.ts';
import type { PlaybackState, Timeline } from './Timeline.ts';

/**
 * The learner drags the seek bar. On their way the slide shows what is there at each time; what its cues
 * do besides happens once, where the learner lets go.
 */
export interface SeekDrag {
  /** The learner holds the seek bar. */
  isSeeking: boolean;
  /** What the timeline did when they last took hold of it. */
  seekPlaybackState?: PlaybackState;
  lastMove?: { time: number; replay: DragReplay };

  onSeekStart(): void;
  dragTo(ms: number): void;
  onSeekEnd(): void;
}

const { SEEK_START, SEEK_END } = events.timeline;

const LEFT_OUT = ['page', 'verdict', 'handIn', 'layer', 'control', 'layout', 'outside'] as const;

export const seekDrag = mixin<Timeline>({
  init() {
    this.isSeeking = false;
  },

  onSeekStart() {
    if (!this.isSeeking) {
      this.seekPlaybackState = this.playbackState();
      this.trigger(SEEK_START, this.seekPlaybackState);
      this.isSeeking = true;
    }
    this.pause(true);
  },

  dragTo(time: number) {
    this.lastMove?.replay.undo();
    const replay = new DragReplay(this.getSlide());
    this.lastMove = { time, replay };
    this.replayWith(replay, () => this.seek(time));
  },

  onSeekEnd() {
    // Another slide has come while the learner held the bar.
    if (!this.isSeeking) return;
    const layer = this.getLayer();
    const wasFree = layer.isTimelineLayerPlayable();
    letGo(this);
    this.trigger(SEEK_END, this.seekPlaybackState);
    if (this.seekPlaybackState !== 'playing') this.pause();
    // A cue there may have led elsewhere.
    else if (!this.getSlide().visit?.isReplaced) this.play();
    this.isSeeking = false;
    // A layer that has opened there holds all that has just gone on.
    if (wasFree && !layer.isTimelineLayerPlayable()) layer.holdTimeline();
  },
});

/** What the last move has left out happens now. */
function letGo(timeline: Timeline): void {
  const { lastMove } = timeline;
  timeline.lastMove = undefined;
  if (!lastMove?.replay.hasLeftOut) return;
  lastMove.replay.undo();
  timeline.seek(lastMove.time);
}

/** One move of a drag along the seek bar. Only where the learner lets go do its cues count. */
class DragReplay implements Replay {
  /** The cues here do more than show the slide. */
  hasLeftOut = false;
  private readonly slide: Slide;
  private readonly formerValues = new Map<Changeable, VariableValue>();

  constructor(slide: Slide) {
    this.slide = slide;
  }

  leavesOut(action: ActionRecord): boolean {
    const { slide } = this;
    const isLeftOut =
      hasEffect(action.kind, ...LEFT_OUT) ||
      isDeparture(action, slide) ||
      opensWindow(action, slide);
    this.hasLeftOut ||= isLeftOut;
    return isLeftOut;
  }

  valueFor(variable: Changeable, value: VariableValue): VariableValue {
    if (!this.formerValues.has(variable)) this.formerValues.set(variable, variable.value());
    return value;
  }

  /** The learner has moved on: the variables are as they were before. */
  undo(): void {
    replays.run(this, () => {
      for (const [variable, value] of this.formerValues) variable.changeValue(value);
    });
    // Triggers that have heard of one may have changed another.
    for (const [variable, value] of this.formerValues) {
      if (variable.value() !== value) variable.restoreValue(value);
    }
  }
}
