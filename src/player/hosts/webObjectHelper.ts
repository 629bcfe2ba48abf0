import type { TriggerRecord } from '../../course-data/index.ts';
import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { PostMessaging } from '../base/PostMessaging.ts';
import { pubSub } from '../base/pubSub.ts';
import { queryStringToObj } from '../base/utils.ts';
import { Deferred } from '../base/vow.ts';
import { resumer } from '../course/resume/resumer.ts';
import type { ResumeStorage } from '../course/resume/resumeStorage.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { onDeed } from '../device/deeds.ts';
import { detection } from '../device/detection.ts';
import { onTurningAway } from '../device/lastMoments.ts';
import { type DelayedCall, delayedCall } from '../time/delayedCalls.ts';

/** Seconds after which the host knows what the learner has done here. */
const PAUSE = 2;

let channel: PostMessaging | undefined;
/** The host has answered. Asked before the course is there, so it waits from the start. */
const connection = new Deferred();
let news: DelayedCall | undefined;

/** The way from a course that runs as a web object to the course that shows it. */
export const webObjectHelper = {
  initialize(presentation: Presentation): void {
    if (!detection.isWebObject) {
      connection.reject();
      return;
    }
    let isCourseReady = false;
    pubSub.once(events.data.INITIALIZED, () => {
      isCourseReady = true;
    });
    const methods = {
      setVolume: (volume: number) => void pubSub.trigger(events.volume.CHANGED, volume),
      executeFilteredPlayerEvent(eventName: string): void {
        if (!isCourseReady) throw new Error('data is not yet initialized');
        presentation.executeFilteredPlayerEvent(isCalled(eventName), 'onhostevent');
        tellSoon();
      },
    };
    // The learner turns to the course around this one, which may leave the slide with it.
    onTurningAway(({ type }) => {
      if (news || type === 'blur') tell();
    });
    onDeed(tellSoon);
    channel = new PostMessaging(methods, String(queryStringToObj().id));
    channel.connect(globalThis.parent).done(connection.resolve);
  },

  triggerHostEvent(eventName: string): void {
    if (!channel) {
      throw new Error('triggerHostEvent - postMessaging has not been initialized');
    }
    channel.request('triggerHostEvent', eventName);
  },

  /** Keeps the resume text with the slide that shows this course, and in the course's own storage. */
  getResumer: (storage: ResumeStorage): ResumeStorage => ({
    setResumer: (owner) => storage.setResumer(owner),

    getItem() {
      const answer = new Deferred<[string?]>();
      const giveUp = (...reason: unknown[]) => {
        report(...reason);
        // Or the course would never start.
        answer.resolve();
      };
      connection
        .done(() => channel?.request('getResumeData').done(answer.resolve).fail(giveUp))
        .fail(answer.reject);
      return answer.promise();
    },

    setItem(id, text) {
      connection.done(() => channel?.request('setResumeData', text).fail(report));
      storage.setItem(id, text);
    },
  }),

  tearDown(): void {
    channel?.tearDown();
  },
};

/** The host's page may be gone before this one can say a last word. */
function tellSoon(): void {
  news ??= delayedCall(PAUSE, tell);
}

function tell(): void {
  news?.kill();
  news = undefined;
  resumer.saveOpenSlides();
}

function report(...reason: unknown[]): void {
  const complaint = 'Cannot receive resume data from web object host';
  throwError('webObjectHelper', 'receiveResumeData', complaint, ...reason);
}

/** Older courses spell the member in lower case. */
const isCalled = (eventName: string) => (trigger: TriggerRecord) =>
  [trigger.eventName, trigger.eventname].includes(eventName);
