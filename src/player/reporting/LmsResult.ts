import { clamp } from '../base/utils.ts';
import type { Scoring } from '../course/questions/Scoring.ts';
import { playerGlobals } from '../course/scenes/playerGlobals.ts';
import type { LmsLayer } from './lmsLayer.ts';

/** How the layer is told each status of the course. */
const STATUS_CALLS: Record<string, 'SetReachedEnd' | 'ResetStatus' | 'SetFailed' | 'SetPassed'> = {
  complete: 'SetReachedEnd',
  incomplete: 'ResetStatus',
  fail: 'SetFailed',
  pass: 'SetPassed',
};
/** The layer's codes for passed and completed, for failed, and for all of them. */
const PASSES: unknown[] = [1, 2];
const FAILED = 3;
const RESULTS: unknown[] = [...PASSES, FAILED];

/** Score and status on their way into the LMS, which may have better ones of an earlier launch. */
export class LmsResult {
  /** What was reported last; nothing in a launch that has yet to say anything. */
  private lastStatus?: string;
  private lastScore?: number;
  /**
   * The LMS has the result of an earlier attempt, and keeps it until this one has its own. Some say
   * "completed" before the learner has done anything.
   */
  private hasEarlierResult = false;
  /** The learner has come back with a quiz that they had finished, and not passed. */
  private hadFailedQuiz = false;
  /** What the LMS has refused, by subject. */
  private readonly refused = new Map<'score' | 'status', () => boolean>();

  constructor(
    private readonly layer: LmsLayer,
    private readonly scoring: Scoring,
    /** The LMS is told a new score or status. */
    private readonly onNews: () => void,
  ) {}

  get isTaken(): boolean {
    return this.refused.size === 0;
  }

  /**
   * An earlier launch may have earned more than the course can restore, which may ask more by now. The
   * LMS keeps that until there is news.
   */
  goOn(): void {
    const { layer, scoring } = this;
    this.lastStatus = 'incomplete';
    this.hadFailedQuiz = hasFailedQuiz();
    const status = scoring.isPassed() ? undefined : layer.GetStatus?.();
    this.hasEarlierResult = RESULTS.includes(status);
    if (!PASSES.includes(status)) {
      this.report();
      return;
    }
    this.lastStatus = scoring.prop('Status');
    this.lastScore = this.scoreToReport();
  }

  startOver(hasStoredWork: boolean): void {
    this.lastStatus = 'incomplete';
    if (hasStoredWork) this.callForStatus('incomplete');
    else this.beginAttempt();
  }

  /** What has changed since the last time. */
  report(): void {
    const status = this.scoring.prop('Status');
    if (this.lastStatus === undefined && status === 'incomplete') {
      this.beginAttempt();
      this.lastStatus = status;
    }
    this.reportScore();
    if (status === this.lastStatus) return;
    this.callForStatus(status);
    this.lastStatus = status;
  }

  /** The scoring has yet to tell of its new status, which is reported again then. */
  reportAhead(): void {
    this.callForStatus(this.scoring.getStatus());
  }

  /** Whatever the status is, it is news. */
  forgetStatus(): void {
    this.lastStatus = '';
  }

  repeatRefused(): void {
    for (const [subject, call] of this.refused) this.tell(subject, call);
  }

  /** A learner who only looks back at a course that they have completed keeps their result. */
  private beginAttempt(): void {
    const { layer } = this;
    this.tell('status', () => {
      this.hasEarlierResult = RESULTS.includes(layer.GetStatus?.());
      return this.hasEarlierResult || layer.ResetStatus();
    });
  }

  private callForStatus(status: string): void {
    const { layer } = this;
    const call = STATUS_CALLS[status];
    if (!call) return;
    this.hasEarlierResult = false;
    this.onNews();
    this.tell('status', () => {
      if (call !== 'SetReachedEnd') return layer[call]();
      // Whoever completes the course after all would stay failed. A script's word is repeated: the layer
      // lets "completed" replace only what an earlier launch has said.
      if (layer.GetStatus?.() === FAILED) {
        layer[this.isFailedByScript() ? 'SetFailed' : 'ResetStatus']();
      }
      // This one answers true whatever the LMS says.
      layer.SetReachedEnd();
      return !layer.GetLastError?.();
    });
  }

  /**
   * A course that goes by slides viewed fails nobody, but a script of its author's may. Over SCORM 1.2
   * and AICC, "completed" would take the place of that. What an earlier launch has told may be the
   * course's own: it went by a quiz until it was published anew, or took "too few slides" for a failure.
   * And an LMS with a pass mark judges by the score that a script has told, many at "completed" alone.
   */
  private isFailedByScript(): boolean {
    const { layer, scoring } = this;
    if (!scoring.isView() || layer.objLMS?.Standard === 'SCORM2004') return false;
    if (layer.blnStatusWasSet) return true;
    return (
      scoring.get('failStatus') !== 'fail' && !this.hadFailedQuiz && !layer.GetPassingScore?.()
    );
  }

  private reportScore(): void {
    const score = this.scoreToReport();
    if (score === undefined || score === this.lastScore || this.mustWait(score)) return;
    this.onNews();
    this.tell('score', () => this.layer.SetScore(score, 100, 0));
    this.lastScore = score;
  }

  /** Better points of an earlier result stay with it, but not those that this launch has told. */
  private mustWait(score: number): boolean {
    if (!this.hasEarlierResult || this.scoring.prop('Status') !== 'incomplete') return false;
    const points = Number(this.layer.GetScore?.());
    return points > score && points !== this.lastScore;
  }

  /** Nothing where no quiz decides, or none was begun. */
  private scoreToReport(): number | undefined {
    const { scoring } = this;
    if (scoring.isView() || scoring.isAction() || !scoring.quiz?.attempted()) return undefined;
    // Wrong answers may cost points, and some bring more than the maximum. The LMS counts to 100.
    return clamp(0, 100, scoring.prop('PercentScore'));
  }

  private tell(subject: 'score' | 'status', call: () => boolean): void {
    if (call() === false) this.refused.set(subject, call);
    else this.refused.delete(subject);
  }
}

function hasFailedQuiz(): boolean {
  const quizzes = playerGlobals.presentation?.quizzes();
  return quizzes?.some((quiz) => quiz.getIsComplete() && !quiz.isPassed()) ?? false;
}
