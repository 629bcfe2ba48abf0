import type { Timeline } from '../../course/slide/Timeline.ts';

/** Milliseconds that a slide may be late without a learner noticing. */
const UNNOTICED = 200;

/**
 * Keeps a timeline in step with a sound or film that it has started. When the browser freezes, these
 * play on and the timeline stands still; then it catches up.
 */
export class Pace {
  /** Milliseconds by which the medium is ahead as long as nothing holds the timeline up. */
  private lead = Number.POSITIVE_INFINITY;

  constructor(private readonly timeline: Timeline) {}

  /** From now on they are in step. Without a time, the medium tells it next. */
  begin(ms = Number.POSITIVE_INFINITY): void {
    this.lead = ms - this.timeline.presentTime();
  }

  /** The medium has come to this time. One that waited for its data is behind, and stays there. */
  keep(ms: number): void {
    const lead = ms - this.timeline.presentTime();
    this.lead = Math.min(this.lead, lead);
    if (lead - this.lead > UNNOTICED) this.timeline.leap(lead - this.lead);
  }
}
