import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { isMerelyHidden } from '../device/lastMoments.ts';
import { type DelayedCall, delayedCall } from '../time/delayedCalls.ts';
import { leaveOnceHeard } from './leaveOnceHeard.ts';
import type { LmsLayer } from './lmsLayer.ts';
import { doesServerAnswer, ServerQuestion } from './ServerQuestion.ts';

// Milliseconds.

/** After that it is news, too, how far a slide has played. */
const LONG_PLAY = 10_000;
/** Some LMSs refuse all calls for a moment after they have opened the session. */
const OPENING = 3000;
/** A network may fail, or a server start anew: the LMS saves all once they are back. */
const OUTAGE = 45_000;

/** When the LMS is to save what it was told, and when learners must hear that it no longer does. */
export class LmsSaving {
  /** When the LMS last had all that is new, in milliseconds; 0 as soon as there is more. */
  private settledAt = 0;
  /** In this session. A few LMSs answer no to each commit, and save all the same. */
  private hasSaved = false;
  /** When it first refused something new that it has not saved since, in milliseconds. */
  private refusedSince?: number;
  private nextTry?: DelayedCall;
  /** It has not saved, and says nothing of an end of the session. */
  private isPerhapsAway = false;
  /** Its server answers, though it refuses. */
  private isServerThere = false;
  /** The learner has done something since the page was last about to go. */
  private isAtWork = false;
  /** They know that the LMS has ended the session, and it has not saved since. */
  private hasToldEnd = false;
  /** Open while a new result waits for the server. */
  private readonly question = new ServerQuestion(() => {
    if (this.isHeldBack) this.commitAll();
  });
  /** The LMS was to save meanwhile. */
  private isHeldBack = false;

  constructor(
    private readonly layer: LmsLayer,
    private readonly commitAll: () => void,
    private readonly startAnew: () => void,
  ) {}

  /** The learner's place has changed since the LMS last saved it, or may have. */
  get isDue(): boolean {
    return this.settledAt === 0;
  }

  get isLongAgo(): boolean {
    return performance.now() > this.settledAt + LONG_PLAY;
  }

  noteChange(): void {
    this.settledAt = 0;
  }

  noteDeed(): void {
    this.noteChange();
    this.isAtWork = true;
  }

  /** The page may go, and nobody would read what it says. */
  noteLeaving(): void {
    this.isAtWork = false;
    if (!isMerelyHidden()) this.question.drop();
  }

  /**
   * The learner may be about to close the page: a new result waits no longer. A server that was gone may
   * be back by now.
   */
  noteTurningAway(): void {
    if (this.question.hasFailed) this.question.askNow();
    else this.question.drop();
  }

  /**
   * Many LMSs take what they have tried to send for received, and never send it again. So a new score or
   * status waits until their server has answered.
   */
  noteResult(): void {
    this.noteChange();
    const { fetchedDataFile } = globalThis;
    if (fetchedDataFile && !this.isAlone && !this.layer.GetAICCURL?.()) {
      this.question.ask(fetchedDataFile);
    }
  }

  /** An LMS that fails is not asked for the same again. */
  settle(): void {
    this.settledAt = performance.now();
  }

  /** Has the LMS save what it was told. It may have taken nothing, as after the end of the session. */
  commit(hasEnded: boolean): void {
    this.isHeldBack = this.question.isOpen;
    if (this.isHeldBack) return;
    const isSaved = this.layer.CommitData() && !hasEnded;
    const isOver = !isSaved && (hasEnded || this.layer.HasLMSEndedSession?.());
    this.isPerhapsAway = !isSaved && !isOver;
    if (isSaved) this.noteSaved();
    else if (isOver) this.noteEnd();
    else if (this.hasSaved) this.waitOut(OUTAGE, () => this.askServer());
  }

  /** The learner wants to leave, and stays while the server is out of reach, unless they insist. */
  leave(go: () => void): void {
    const isInDoubt = !navigator.onLine || this.question.isInDoubt;
    this.isPerhapsAway = isInDoubt;
    try {
      if (!isInDoubt) {
        this.question.drop();
        this.commitAll();
      }
    } finally {
      if (this.isAlone || !this.isPerhapsAway) go();
      else
        void leaveOnceHeard(
          // One of another site may let nobody read its answers. That there are any is enough here.
          () => doesServerAnswer(this.address, { mode: 'no-cors' }),
          go,
          () => this.leave(go),
        );
    }
  }

  /** The LMS refuses because there is no session, or none yet. */
  noteEnd(): void {
    this.waitOut(OPENING, () => this.tellEnd());
  }

  /** A course that lies on the device has no server to ask, and without an LMS nothing is to be saved. */
  private get isAlone(): boolean {
    return location.protocol === 'file:' || this.layer.objLMS?.Standard === 'NONE';
  }

  /** On the LMS's server, of something that may be asked for at any time. */
  private get address(): string {
    return this.layer.GetAICCURL?.() || globalThis.fetchedDataFile || location.href;
  }

  private noteSaved(): void {
    this.settle();
    this.hasSaved = true;
    this.hasToldEnd = false;
    this.refusedSince = undefined;
    this.isServerThere = false;
    this.nextTry?.kill();
  }

  /** Tries again when the LMS has refused for so long, and acts when it still does. */
  private waitOut(milliseconds: number, act: () => unknown): void {
    // Some refuse a commit when they have it all.
    if (this.refusedSince === undefined && !this.isDue) return;
    this.refusedSince ??= performance.now();
    const rest = this.refusedSince + milliseconds - performance.now();
    if (rest > 0) this.tryIn(rest);
    else if (this.isAtWork && !this.hasToldEnd) act();
  }

  private tryIn(milliseconds: number): void {
    this.nextTry?.kill();
    this.nextTry = delayedCall(milliseconds / 1000, this.commitAll);
  }

  /** The LMS may be out of reach, or may have come back just now. */
  private async askServer(): Promise<void> {
    if (this.isServerThere) {
      this.tellEnd();
      return;
    }
    this.isServerThere = await doesServerAnswer(this.address);
    if (!this.isServerThere) return;
    // Some LMSs answer a moment after the layer has asked them.
    this.refusedSince = performance.now() + OPENING - OUTAGE;
    this.tryIn(OPENING);
  }

  /** What the learner does from now on would be lost without a word. */
  private tellEnd(): void {
    this.hasToldEnd = true;
    pubSub.trigger(events.loader.GAVE_UP, 'session', this.startAnew);
  }
}
