import type { PlaybackState } from './Timeline.ts';

/** What a film does, unless its slide has to wait. */
export type FilmState =
  | 'resting'
  | 'playing'
  /** It is to play, and the browser waits for the learner's click. */
  | 'refused'
  /** The course has paused it, and its timeline goes on without it. */
  | 'stopped';

/** What a film meets when its timeline goes on. */
interface Resumption {
  isOnStage: boolean;
  /** The timeline is in the middle of it. Nothing for a film that follows none. */
  isUnderWay?: boolean;
  /** What the timeline goes back to when the learner lets go of the seek bar. */
  stateAfterSeek?: PlaybackState;
}

/**
 * Decides when a film plays. The course and the learner start and pause it, and the timeline of its
 * layer takes it along. Whoever draws it is told of each change.
 */
export class FilmPlay {
  state: FilmState = 'resting';
  /** Whether it played when its timeline stopped. Nothing while that plays. */
  private playedBefore?: boolean;
  /** The page was hidden in the middle of it. */
  private isUnseen = false;

  /** `isHeld`: its slide waits, and the film with it. */
  constructor(
    private readonly draw: () => void,
    public isHeld = false,
  ) {}

  /** Also while the browser refuses it. */
  get isPlaying(): boolean {
    return this.state === 'playing' || this.state === 'refused';
  }

  play(): void {
    if (!this.isPlaying) this.become('playing');
  }

  pause(): void {
    if (this.isPlaying) this.become('resting');
  }

  /** The course pauses it. */
  stop(): void {
    this.become('stopped');
  }

  /** It may go on with its timeline again. */
  release(): void {
    if (this.state === 'stopped') this.become('resting');
  }

  refuse(): void {
    if (this.isPlaying) this.become('refused');
  }

  /** The learner has clicked somewhere. */
  allow(): void {
    if (this.isPlaying) this.become('playing');
  }

  hold(isHeld: boolean): void {
    this.isHeld = isHeld;
    this.draw();
  }

  onTimelinePaused(): void {
    this.playedBefore ??= this.isPlaying;
    this.pause();
  }

  /** The learner has started it while the timeline stood still, and a layer interrupts it. */
  onTimelineHeld(): void {
    this.playedBefore = undefined;
  }

  onTimelinePlaying({ isOnStage, isUnderWay, stateAfterSeek }: Resumption): void {
    const isWanted = stateAfterSeek ? stateAfterSeek === 'playing' : this.state !== 'stopped';
    const goesOn = isUnderWay === undefined ? this.playedBefore : isWanted && isUnderWay;
    if (goesOn && isOnStage) this.play();
    this.playedBefore = undefined;
  }

  onPageHidden(): void {
    this.isUnseen ||= this.isPlaying;
    this.pause();
  }

  onPageShown(): void {
    if (this.isUnseen) this.play();
    this.isUnseen = false;
  }

  private become(state: FilmState): void {
    if (state === this.state) return;
    this.state = state;
    this.draw();
  }
}
