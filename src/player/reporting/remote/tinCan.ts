import { isPending } from '../../base/vow.ts';
import type { Presentation } from '../../course/Presentation.ts';
import type { Interaction } from '../../course/questions/Interaction.ts';
import type { Quiz } from '../../course/questions/Quiz.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import type { resumer } from '../../course/resume/resumer.ts';
import { saveInTime } from '../../course/resume/saveInTime.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { onLastMoment } from '../../device/lastMoments.ts';
import { RecordStore } from './RecordStore.ts';
import type { PlayerSide, RemoteChannel } from './remoteChannel.ts';
import { isSuccess } from './request.ts';
import { StoredPlace } from './StoredPlace.ts';
import { type Statement, StatementWriter } from './xapiStatements.ts';

/** What the channel knows of this launch. */
interface Session extends PlayerSide {
  writer: StatementWriter;
  place: StoredPlace;
  /** Nothing when the launch names none. */
  store?: RecordStore;
  resumer?: typeof resumer;
  /** Oldest first. One is under way at a time, so that they arrive in their order. */
  waiting: object[];
  isSending: boolean;
}

const NO_ADDRESS = 'http://';

let session: Session;

/** Reports to an xAPI record store, and keeps the resume text there. */
export const tinCan = {
  initialize(presentation: Presentation, player: PlayerSide): RemoteChannel {
    const launch = new URLSearchParams(location.search);
    const base = launch.get('activity_id')?.replace(/\/$/, '') || NO_ADDRESS;
    const version = Number.parseFloat(presentation.get('tincanVersion') ?? '1');
    const store = new RecordStore(launch, NO_ADDRESS + presentation.get('courseId'));
    session = {
      ...player,
      writer: new StatementWriter(base, presentation.scoring(), version < 1 ? '.' : '/'),
      place: new StoredPlace({
        read: () => store.readResumeText(),
        write: (text) => store.writeResumeText(text).then(isSuccess, () => false),
      }),
      store: store.isThere() && location.protocol !== 'file:' ? store : undefined,
      waiting: [],
      isSending: false,
    };
    saveInTime(() => session.place.record(() => session.resumer?.saveOpenSlides()));
    onLastMoment(sendAll);
    return tinCan;
  },

  setResumer(owner: typeof resumer): void {
    session.resumer = owner;
  },

  async getItem(): Promise<string | undefined> {
    return session.store ? session.place.read() : '';
  },

  setItem(_id: string, text: string): void {
    if (session.store) session.place.change(text);
  },

  courseStarted: (isResumed: boolean) => tell(session.writer.courseStarted(isResumed)),
  slideViewed: (slide: Slide) => tell(session.writer.slideViewed(slide)),
  quizComplete: (quiz: Quiz) => tell(session.writer.quizComplete(quiz)),

  interactionAnswered(quiz: Quiz, question: Interaction): void {
    tell(...session.writer.interactionAnswered(quiz, question));
  },

  courseComplete(scoring: Scoring, wasComplete: boolean): void {
    if (!wasComplete) tell(session.writer.courseComplete(scoring, session.courseTime()));
  },

  manualCourseComplete(_status: boolean, scoring: Scoring): void {
    tinCan.courseComplete(scoring, false);
  },

  viewedComplete: (scoring: Scoring) =>
    tell(session.writer.viewedComplete(scoring, session.courseTime())),

  setTotalSlides(): void {},
  reportStatus(): void {},
};

function tell(...statements: Statement[]): void {
  // What the course restores has been told by the launch in which the learner did it.
  if (session.resumer && isPending(session.resumer.resumeDfd)) return;
  const { store, waiting, publish } = session;
  if (publish) statements.forEach(publish);
  else if (store) {
    waiting.push(...statements.map((statement) => store.complete(statement)));
    sendNext();
  }
}

/** One that fails is lost, and the next one goes. */
function sendNext(): void {
  const { store, waiting, isSending } = session;
  if (isSending || !store || waiting.length === 0) return;
  session.isSending = true;
  const goOn = () => {
    session.isSending = false;
    sendNext();
  };
  store.send(waiting.shift() as object).then(goOn, goOn);
}

/** The page goes, and nobody will be there to wait for an answer. */
function sendAll(): void {
  const { store, waiting } = session;
  if (waiting.length > 0) store?.send(waiting.splice(0)).catch(ignore);
}

function ignore(): void {}
