import type { TimerRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { toMilliseconds, toSeconds } from '../../base/utils.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';

const shorthand = ['events'] as const;

export interface Timer extends Accessors<TimerRecord, typeof shorthand>, Actionable, Eventable {}

/** What counts and shows the time, in seconds. */
export interface TimerView {
  started: boolean;
  /** It waits for the next slide to be ready. */
  resumeOnSlideReady: boolean;
  elapsed(): number;
  elapsed(seconds: number, isSilent?: boolean): void;
}

const RUNNING = '1';
const STOPPED = '0';

/** A time limit of the course. Its view in the frame counts; actions of the course tell it to. */
export class Timer extends BaseModel<TimerRecord> {
  static {
    extend(this, {
      mixins: [actionable, eventable],
      shorthand,
      answers: {
        showtimer: 'show',
        hidetimer: 'hide',
        starttimer: 'start',
        pausetimer: 'pause',
        resettimer: 'reset',
      } satisfies AnswersOf<'timer', Timer>,
      subscriptions: { [events.player.RESET]: 'startOver' },
    });
  }

  declare currView?: TimerView;
  /** Read before there was a view. */
  declare deferredResumeData?: string;

  show(): void {
    this.trigger('show');
  }

  hide(): void {
    this.trigger('hide');
  }

  start(): void {
    this.trigger('start');
  }

  pause(): void {
    this.trigger('pause');
  }

  reset(): void {
    this.trigger('reset');
  }

  /** Whether it runs, and the milliseconds that have gone. */
  getResumeData(): string {
    if (this.deferredResumeData) return this.deferredResumeData;
    const view = this.currView;
    const isRunning = view?.started || view?.resumeOnSlideReady;
    const elapsed = toMilliseconds(view?.elapsed() ?? 0);
    return (isRunning ? RUNNING : STOPPED) + Chunk.toSignedString64(elapsed, 3);
  }

  /** One that stood still keeps its time, hidden as it is. */
  setResumeData(text: string): void {
    if (!text) return;
    if (!this.currView) {
      this.deferredResumeData = text;
      return;
    }
    this.deferredResumeData = undefined;
    if (text.startsWith(RUNNING)) {
      this.show();
      this.start();
    }
    this.currView.elapsed(toSeconds(Chunk.fromSignedString64(text.slice(1))), true);
  }

  /** For the view, when it has mounted. */
  performDeferredResume(): void {
    if (this.deferredResumeData) this.setResumeData(this.deferredResumeData);
  }

  /** As before the course has started it. */
  startOver(): void {
    this.deferredResumeData = undefined;
    this.hide();
    this.pause();
    this.reset();
  }
}
