import { isPending } from '../../base/vow.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import { isLatestTab } from '../../course/resume/latestTab.ts';
import type { resumer } from '../../course/resume/resumer.ts';
import { saveInTime } from '../../course/resume/saveInTime.ts';
import { onLastMoment, onPerhapsLastMoment, reloadOnReturn } from '../../device/lastMoments.ts';
import { type DelayedCall, delayedCall } from '../../time/delayedCalls.ts';
import {
  type Results,
  writePlayerData,
  writeResults,
  writeResumeData,
  writeStatus,
  writeViewData,
  writeViewResults,
} from './playerData.ts';
import type { PlayerSide, RemoteChannel } from './remoteChannel.ts';
import { SoapQueue } from './SoapQueue.ts';
import { StoredPlace } from './StoredPlace.ts';

/** Seconds after which the service is told that the learner is still there. */
const REFRESH_INTERVAL = 60;
/** Seconds after which it is asked again for a session that it has not given. */
const SESSION_INTERVAL = 10;

/** Reports to the hosted course service, and keeps the resume text there. */
class ZelChannel implements RemoteChannel {
  private readonly queue: SoapQueue;
  private readonly place = new StoredPlace({
    read: () => this.readResumeText(),
    write: (text) => this.saveResumeText(text),
  });
  private resumer?: typeof resumer;
  /** Our own until the service has given one. */
  private sessionId = String(Date.now());
  private totalSlides = 0;
  private sendCount = 0;
  private lastText = '';
  // The parts of the player data, and the whole as it would go now.
  private resumePart = '';
  private viewPart = '';
  private resultsPart?: Results;
  private prepared?: () => string;
  private nextRefresh?: DelayedCall;
  /** The open slides are being stored for safety's sake, which is no news of the learner's. */
  private isRecording = false;
  private isEnding = false;
  private hasEnded = false;

  constructor(
    private readonly scoring: Scoring,
    private readonly player: PlayerSide,
  ) {
    this.queue = new SoapQueue(player);
  }

  setResumer(owner: typeof resumer): void {
    this.resumer = owner;
    this.askForSession();
  }

  setTotalSlides(count: number): void {
    this.totalSlides = count;
  }

  getItem(isAwaited: () => boolean): Promise<string | undefined> {
    return this.place.read(isAwaited);
  }

  setItem(_id: string, text: string): void {
    this.place.change(text);
  }

  interactionAnswered(): void {
    this.reportResults();
  }

  quizComplete(): void {
    this.reportResults();
  }

  courseComplete(): void {
    this.reportResults();
  }

  manualCourseComplete(_status: boolean, scoring: Scoring): void {
    this.send(writeStatus(scoring));
  }

  slideViewed(): void {
    const { resumer, scoring, totalSlides } = this;
    if (!resumer) return;
    this.viewPart = writeViewData(resumer, totalSlides);
    this.prepare();
    if (!scoring.isView()) return;
    this.send(writeViewResults(scoring, resumer, totalSlides, this.player.courseTime()));
  }

  courseStarted(): void {}
  reportStatus(): void {}
  viewedComplete(): void {}

  /** Every minute, and whenever the page may go. */
  readonly recordOpenSlides = (): void => {
    this.isRecording = true;
    this.place.record(() => this.resumer?.saveOpenSlides());
    this.isRecording = false;
  };

  isHeard(): Promise<boolean> {
    this.recordOpenSlides();
    return this.queue.isHeard();
  }

  hurry(): void {
    this.queue.hurry();
  }

  /** Once, as the page goes. */
  sayLastWords(): void {
    if (this.hasEnded || (!isLatestTab() && !this.queue.holdsNews())) return;
    this.isEnding = true;
    this.recordOpenSlides();
    this.isEnding = false;
    const { prepared, viewPart, resultsPart } = this;
    if (!prepared) return;
    const name = viewPart || resultsPart ? 'SavePlayerData' : 'SaveResume';
    this.queue.sendLast({ name, write: prepared, onTaken: () => markAsSent(resultsPart) });
    this.hasEnded = true;
  }

  private askForSession(): void {
    const onReply = (sessionId?: string) => {
      if (sessionId === undefined) {
        delayedCall(SESSION_INTERVAL, () => this.askForSession());
        return;
      }
      this.sessionId = sessionId;
      this.refreshInTime();
    };
    this.queue.add({ name: 'GetSessionId', onReply });
  }

  private refreshInTime(): void {
    this.nextRefresh?.kill();
    this.nextRefresh = delayedCall(REFRESH_INTERVAL, () => {
      this.queue.add({ name: 'RefreshSession' });
      this.refreshInTime();
    });
  }

  private readResumeText(): Promise<string> {
    return new Promise((resolve, reject) => {
      const onReply = (text?: string) => {
        if (text === undefined) reject(new Error('the service does not tell the resume text'));
        else resolve(text);
      };
      this.queue.add({ name: 'GetResumeInfo', onReply });
    });
  }

  private saveResumeText(text: string): void {
    if (text === this.lastText) return;
    this.resumePart = writeResumeData(text);
    this.prepare();
    this.lastText = text;
    // The last words hold it too.
    if (this.isEnding) return;
    this.queue.addOnce({
      name: 'SaveResume',
      write: () => writePlayerData({ sessionid: this.sessionId }, this.resumePart),
    });
    if (!this.isRecording) this.refreshInTime();
  }

  private reportResults(): void {
    const { scoring, player, resultsPart } = this;
    this.send(scoring.isView() ? resultsPart : writeResults(scoring, player.courseTime()));
  }

  private send(results?: Results): void {
    // What the course restores has been told by the launch in which the learner did it.
    if (this.resumer && isPending(this.resumer.resumeDfd)) return;
    this.resultsPart = results;
    this.prepare();
    const attributes = this.attributes();
    const { viewPart } = this;
    this.queue.addUrgent({
      name: 'SavePlayerData',
      // It may go late, and must not bring back an older place.
      write: () => writePlayerData(attributes, this.resumePart, viewPart, results?.write() ?? ''),
      onTaken: () => markAsSent(results),
    });
    this.sendCount += 1;
  }

  private prepare(): void {
    const { resumePart, viewPart, resultsPart } = this;
    const attributes = this.attributes();
    this.prepared = () =>
      writePlayerData(attributes, resumePart, viewPart, resultsPart?.write() ?? '');
  }

  private attributes(): object {
    return { sessionid: this.sessionId, sendcount: this.sendCount };
  }
}

function markAsSent(results?: Results): void {
  for (const attempt of results?.attempts ?? []) attempt.Sent = true;
}

let channel: ZelChannel | undefined;

export const zel = {
  initialize(scoring: Scoring, player: PlayerSide): RemoteChannel {
    channel = new ZelChannel(scoring, player);
    // First, since what is stored for safety's sake goes with the last words.
    onLastMoment(sayLastWords);
    saveInTime(channel.recordOpenSlides);
    onPerhapsLastMoment(() => channel?.hurry());
    reloadOnReturn();
    return channel;
  },

  sayLastWords,
};

function sayLastWords(): void {
  channel?.sayLastWords();
}
