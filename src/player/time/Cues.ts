/** Something that a timeline calls when it comes to a time. */
export interface Cue {
  /** Milliseconds of timeline time. */
  readonly time: number;
  readonly run: () => void;
  /** Its place in the order in which cues were added. */
  readonly order: number;
  /** A cue may seek its own timeline. That seek does not call it again. */
  isRunning: boolean;
}

/**
 * The cues of a timeline in the order of their times; those of one instant in the order in which
 * they were added. It keeps its place, so a frame costs only the cues that are due in it.
 */
export class Cues {
  /** The time of the last cue taken; -1 when none has been since the last rewind. */
  lastTime = -1;

  private readonly list: Cue[] = [];
  /** All before this index have had their turn. */
  private next = 0;
  private added = 0;
  /** How many had been added when the present pass began. Later ones wait for the next pass. */
  private addedBeforePass = 0;
  /** The same for the pass that came to `lastTime`. Later ones have missed that instant. */
  private addedBeforeLastTime = 0;

  add(time: number, run: () => void): Cue {
    const cue = { time, run, order: this.added, isRunning: false };
    this.added += 1;
    const index = this.indexAfter(time);
    this.list.splice(index, 0, cue);
    if (index < this.next) this.next += 1;
    return cue;
  }

  remove(cue: Cue): void {
    const index = this.list.indexOf(cue);
    if (index === -1) return;
    this.list.splice(index, 1);
    if (index < this.next) this.next -= 1;
  }

  clear(): void {
    this.list.length = 0;
    this.rewind();
  }

  /** Every cue has its turn again. */
  rewind(): void {
    this.next = 0;
    this.lastTime = -1;
  }

  startPass(): void {
    this.addedBeforePass = this.added;
  }

  /** The next cue whose time has come at this position. */
  takeDue(position: number): Cue | undefined {
    for (let index = this.next; index < this.list.length; index += 1) {
      const cue = this.list[index] as Cue;
      if (cue.time > position) return undefined;
      if (cue.time > this.lastTime) {
        if (cue.order >= this.addedBeforePass) continue;
        this.lastTime = cue.time;
        this.addedBeforeLastTime = this.addedBeforePass;
      } else if (cue.order >= this.addedBeforeLastTime) {
        if (index === this.next) this.next += 1;
        continue;
      }
      this.next = index + 1;
      return cue;
    }
    return undefined;
  }

  private indexAfter(time: number): number {
    let low = 0;
    let high = this.list.length;
    // Course data come in order, and the next one goes to the end.
    if (high === 0 || (this.list[high - 1] as Cue).time <= time) return high;
    while (low < high) {
      const middle = (low + high) >> 1;
      if ((this.list[middle] as Cue).time <= time) low = middle + 1;
      else high = middle;
    }
    return low;
  }
}
