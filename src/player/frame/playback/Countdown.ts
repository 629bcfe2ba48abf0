import { Playback, type PlaybackOptions } from '../../time/Playback.ts';

/** Counts seconds, from 0 up to its duration. */
export class Countdown extends Playback {
  readonly duration: number;

  constructor(duration: number, options: PlaybackOptions) {
    super(options);
    this.duration = duration;
  }

  /** Nothing moves but the time. */
  protected render(): void {}
  release(): void {}
}
