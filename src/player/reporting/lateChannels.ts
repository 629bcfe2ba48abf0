import { scripts } from '../base/dataSync.ts';
import { backtick, throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, isPending } from '../base/vow.ts';
import type { Scoring } from '../course/questions/Scoring.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import type { ReportingChannel } from '../course/session/reportingChannel.ts';
import { detection } from '../device/detection.ts';
import { courseTime } from '../time/courseTime.ts';
import { delayedCall, pauseAfter } from '../time/delayedCalls.ts';
import { leaveOnceHeard } from './leaveOnceHeard.ts';
import type { PlayerSide, RemoteChannel } from './remote/remoteChannel.ts';
import type {} from './remote/remoteChannels.ts';
import type { Statement } from './remote/xapiStatements.ts';

type Channels = NonNullable<typeof globalThis.remoteReporting>;

/** It lies beside the player. Most learners never need it. */
const FILE = 'remoteChannels.min.js';
const url = ownScript().replace(/[^/]*$/, FILE);

/** Seconds after which the learner is shown that something is on its way. */
const QUICK = 0.5;
/** Seconds that the course waits for the learner's place before it starts without it. */
const PATIENCE = 15;

/** All that a channel is told, and answers nothing to. */
const REPORTS = {
  setResumer: true,
  setItem: true,
  setTotalSlides: true,
  slideViewed: true,
  interactionAnswered: true,
  quizComplete: true,
  courseComplete: true,
  manualCourseComplete: true,
  viewedComplete: true,
  reportStatus: true,
  courseStarted: true,
} satisfies Record<Exclude<keyof RemoteChannel, 'getItem' | 'isHeard'>, true>;

const publish = (statement: Statement) => pubSub.trigger(events.tincan.STATEMENT, statement);

/** Milliseconds since that happened which a channel is being told. */
let lateness = 0;

const playerSide: PlayerSide = {
  now: () => Date.now() - lateness,
  courseTime: () => courseTime.now() - lateness,
  report: throwError('remoteChannels', 'deliver'),
};

/** The xAPI record store of this launch. */
export const tinCan = {
  initialize: (presentation: Presentation): ReportingChannel =>
    lateChannel((channels) =>
      channels.tinCan.initialize(presentation, {
        ...playerSide,
        ...(detection.isBrenn && { publish }),
      }),
    ),
};

/** The hosted course service. */
export const zel = {
  initialize: (scoring: Scoring): ReportingChannel =>
    lateChannel((channels) => channels.zel.initialize(scoring, playerSide)),
};

/** For a page around the course that closes it by itself. It may call this whatever the channel is. */
Object.assign(globalThis, {
  handleBeforeUnload: () => globalThis.remoteReporting?.zel.sayLastWords(),
});

/** Takes everything at once, and hands it on when the script is there. */
function lateChannel(open: (channels: Channels) => RemoteChannel): ReportingChannel {
  const arrival = new Deferred<[RemoteChannel]>();
  let remote: RemoteChannel | undefined;
  load((channels) => {
    remote = open(channels);
    arrival.resolve(remote);
  });

  const handOn = (name: keyof typeof REPORTS) => [
    name,
    (...args: unknown[]) => {
      const since = performance.now();
      arrival.done((channel) => {
        lateness = Math.round(performance.now() - since);
        Reflect.apply(channel[name], channel, args);
      });
    },
  ];
  return {
    ...Object.fromEntries((Object.keys(REPORTS) as (keyof typeof REPORTS)[]).map(handOn)),
    getItem() {
      const answer = new Deferred<[string?]>();
      const showLoader = delayedCall(QUICK, () => pubSub.trigger(events.loader.SHOW));
      const goWithout = delayedCall(PATIENCE, () => answer.resolve());
      answer.always(() => {
        showLoader.kill();
        goWithout.kill();
        pubSub.trigger(events.loader.HIDE);
      });
      arrival.done((channel) => {
        const text = channel.getItem(() => isPending(answer));
        text.then((place) => void answer.resolve(place));
      });
      return answer.promise();
    },
    lmsUnload() {
      // Without its script nobody hears anything.
      const isHeard = async () => remote?.isHeard() ?? false;
      // A window whose page is of another site refuses almost all else.
      void leaveOnceHeard(isHeard, () => globalThis.top?.close());
    },
  } as ReportingChannel;
}

/** Asks for the script until it comes: without it, nobody would ever hear of this launch. */
function load(whenThere: (channels: Channels) => void, failures = 0): void {
  scripts.run(url, () => {
    const channels = globalThis.remoteReporting;
    if (channels) {
      whenThere(channels);
      return;
    }
    report(backtick(url), 'is missing, it is asked for again');
    delayedCall(pauseAfter(failures + 1), load, [whenThere, failures + 1]);
  });
}

const report = throwError('lateChannels', 'load');

/** Models are tested without a page. */
function ownScript(): string {
  const script = globalThis.document?.currentScript as HTMLScriptElement | null | undefined;
  return script?.src ?? '';
}
