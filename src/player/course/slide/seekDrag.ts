import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { DragReplay } from '../actions/replay.ts';
import { windowStack } from '../windows/windowStack.ts';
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
    letGo(this);
    this.trigger(SEEK_END, this.seekPlaybackState);
    if (this.seekPlaybackState === 'playing') goOn(this);
    else this.pause();
    this.isSeeking = false;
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

/** A cue there may have opened a window over the slide, or left it. */
function goOn(timeline: Timeline): void {
  const slide = timeline.getSlide();
  const { visit } = slide;
  if (visit?.isReplaced) return;
  const isCovered = visit?.window && visit.window !== windowStack.getCurrentWindow();
  if (isCovered) slide.onPlayTimeline();
  timeline.play();
  if (isCovered) slide.onPauseTimeline();
}
