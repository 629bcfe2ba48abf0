import type { ActionRecord } from '../../../course-data/index.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type ControlAction, hasEffect } from '../actions/actions.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { actionManager } from '../triggers/actionManager.ts';
import type { Slide } from './Slide.ts';
import { Timeline } from './Timeline.ts';

/** Resume data name them by their places here. */
const NAMES = ['previous', 'next', 'submit', 'finish', 'submitall', 'swipeleft', 'swiperight'];
const SWITCHES = ['enable', 'visible'] as const;

const START = ['onbeforeslidein', 'ontransitionin', 'ontransitionincomplete', 'onslidestart'];

/** Does not run again by itself when the learner comes back. */
const NEVER = Number.POSITIVE_INFINITY;

/** What the author has attached to the start of the slide itself runs on every visit. */
export const isSlideStart = ({ context, eventType = '' }: Partial<ActionContext>): boolean =>
  context !== undefined && 'isSlide' in context && START.includes(eventType);

/**
 * What the slide locks and unlocks in the frame around it. When the learner comes back, that runs in the
 * order in which it ran for them: the first cues, the slide's start, the cues behind them, the layers
 * that are open. What something else has unlocked, such as a click, is unlocked again at last: nothing
 * on the slide might do so any more.
 */
export class FrameControls {
  private readonly slide: Slide;
  /** By a switch of a control: whether only the slide's start and its timeline have locked it. */
  private readonly locked = new Map<number, boolean>();
  /** By a switch of a control: when the timeline unlocks it again on its way back, in milliseconds. */
  private readonly freed = new Map<number, number>();
  /** The switches that were freed on earlier visits. */
  private freedBefore: readonly number[] = [];
  /** Those whose turn has yet to come on this one. */
  private stillToFree: readonly number[] = [];
  private deferred: { action: ActionRecord; data: ActionContext }[] = [];

  constructor(slide: Slide) {
    this.slide = slide;
  }

  /** The course changes a control, or the layout of them all. */
  note(action: ActionRecord, data: ActionContext): void {
    const time = this.timeOf(data);
    if (hasEffect(action.kind, 'layout')) {
      for (const key of this.locked.keys()) this.free(key, time);
      return;
    }
    for (const { key, isOn } of switchesOf(action)) {
      if (isOn) this.free(key, time);
      else this.lock(key, time);
    }
  }

  /** The learner had left what it locks unlocked, whatever has been locked before. */
  isOutdated(action: ActionRecord): boolean {
    return switchesOf(action).some(({ key, isOn }) => !isOn && this.freedBefore.includes(key));
  }

  /** What the timeline's cues have changed by now is deferred. They do nothing else. */
  deferCuesOf(timeline: Timeline): void {
    timeline.askAgain({
      leavesOut: (action, data) => {
        if (hasEffect(action.kind, 'control', 'layout')) this.defer(action, data);
        return !hasEffect(action.kind, 'list');
      },
      valueFor: (variable) => variable.value(),
    });
  }

  /** It waits until the slide has started. */
  defer(action: ActionRecord, data: ActionContext): void {
    this.deferred.push({ action, data });
  }

  /** What the first cues have changed comes before the slide's start. */
  runFirst(): void {
    const isFirst = ({ data }: { data: ActionContext }) => this.timeOf(data) === 0;
    this.run(this.deferred.filter(isFirst));
    this.deferred = this.deferred.filter((change) => !isFirst(change));
  }

  /** The slide has started. */
  catchUp(): void {
    this.run(this.deferred.splice(0));
    const due = this.stillToFree;
    this.stillToFree = [];
    for (const key of due) {
      const name = NAMES[Math.floor(key / SWITCHES.length)];
      const change = { name, [SWITCHES[key % SWITCHES.length] as string]: true };
      const action = { kind: 'enable_window_control', ...change } as ActionRecord;
      this.run([{ action, data: { context: this.slide } }]);
      this.freed.set(key, NEVER);
    }
  }

  /** One digit for each switch that nothing would turn on again. */
  getResumeData(): string {
    const reached = this.slide.getBaseLayer().timeline().elapsedTime();
    const freed = [...this.freed].filter(([, time]) => time > reached).map(([key]) => key);
    return [...new Set([...this.stillToFree, ...freed])]
      .map((key) => Chunk.toUnsignedString64(key))
      .join('');
  }

  setResumeData(text: string): void {
    const isKnown = (key: number) => key < NAMES.length * SWITCHES.length;
    this.freedBefore = [...text].map(Chunk.fromUnsignedString64).filter(isKnown);
    this.stillToFree = this.freedBefore;
  }

  private run(changes: { action: ActionRecord; data: ActionContext }[]): void {
    for (const { action, data } of changes) actionManager.executeActions([action], data);
  }

  private lock(key: number, time: number): void {
    this.freed.delete(key);
    this.locked.set(key, time !== NEVER && this.locked.get(key) !== false);
  }

  /** A layer that is open locks it later on the way back than it did for the learner. */
  private free(key: number, time: number): void {
    const isLockedInTurn = this.locked.get(key);
    if (isLockedInTurn === undefined) return;
    this.locked.delete(key);
    this.freed.set(key, isLockedInTurn ? time : NEVER);
  }

  /** When it runs again on the way back, by the slide's timeline. */
  private timeOf(data: ActionContext): number {
    const timeline = this.slide.getBaseLayer().timeline();
    const { timelineLabel, time = 0, context, eventType } = data;
    if (isSlideStart(data)) return 0;
    if (timelineLabel)
      return Timeline.getTimelineFromLabel(timelineLabel) === timeline ? time : NEVER;
    const isEnd = eventType === 'ontimelinecomplete' && 'isSlide' in context;
    return isEnd ? (timeline.duration() ?? 0) : NEVER;
  }
}

/** The switches that an action turns. A control that the frame does not have has none. */
function switchesOf(action: ActionRecord): { key: number; isOn: boolean }[] {
  const change = action as ControlAction;
  const control = NAMES.indexOf(change.name);
  return SWITCHES.flatMap((property, place) => {
    const isOn = change[property];
    const key = control * SWITCHES.length + place;
    return control < 0 || isOn === undefined ? [] : [{ key, isOn }];
  });
}
