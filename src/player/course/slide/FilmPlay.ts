import type { PlaybackState } from './Timeline.ts';

/** What a film does, unless its slide has to wait. */
export type FilmState =
  | 'resting'
  | 'playing'
  /** It is to play, and the browser waits for the learner's click. */
  | 'refused'
  /** The course has paused it, and its timeline goes on without it. */
  | 'stopped';

/**
 * Decides when a film plays. The course and the learner start and pause it, and the timeline of its
 * layer takes it along. Whoever draws it is told of each change.
 */
export class FilmPlay {
  state: FilmState = 'resting';
  /** It has come to its end, and is still there. */
  isOver = false;
  /** Whether it played when its timeline stopped. Nothing while that plays. */
  private playedBefore?: boolean;

  /** `isHeld`: its slide waits, or nobody sees the page, and the film waits too. */
  constructor(
    private readonly draw: () => void,
    public isHeld = false,
    /** A cue has started it, and would do so again. */
    readonly followsSlide = () => false,
  ) {}

  /** Also while the browser refuses it. */
  get isPlaying(): boolean {
    return this.state === 'playing' || this.state === 'refused';
  }

  play(): void {
    this.isOver = false;
    if (!this.isPlaying) this.become('playing');
  }

  pause(): void {
    if (this.isPlaying) this.become('resting');
  }

  /** The course pauses it. */
  stop(): void {
    this.become('stopped');
  }

  /** It has come to its end, and does not begin again because its timeline goes on. */
  end(): void {
    this.pause();
    this.isOver = true;
    this.playedBefore &&= false;
  }

  /** It may go on with its timeline again. */
  release(): void {
    if (this.state === 'stopped') this.become('resting');
  }

  /** The browser wants the learner's click first, or has got it. */
  refuse(isRefused: boolean): void {
    if (this.isPlaying) this.become(isRefused ? 'refused' : 'playing');
  }

  hold(isHeld: boolean): void {
    this.isHeld = isHeld;
    this.draw();
  }

  onTimelinePaused(): void {
    this.playedBefore ||= this.isPlaying;
    this.pause();
  }

  /**
   * `isDue`: whether the slide shows this part of it; nothing for a film that goes by itself.
   * `stateAfterSeek`: what the timeline goes back to when the learner lets go of the seek bar.
   */
  onTimelinePlaying(isDue?: boolean, stateAfterSeek?: PlaybackState): void {
    const isWanted = stateAfterSeek ? stateAfterSeek === 'playing' : this.state !== 'stopped';
    if (isDue === undefined ? this.playedBefore : isWanted && isDue) this.play();
    this.playedBefore = undefined;
  }

  private become(state: FilmState): void {
    if (state === this.state) return;
    this.state = state;
    this.draw();
  }
}
