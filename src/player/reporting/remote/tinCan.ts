/*
 * Reports what the learner does as xAPI statements and keeps the resume text in the same record
 * store. `initialize` reads the launch parameters and fills the one `session` of the module, which
 * the reporting methods rely on, so it has to run first. An event is worded by the writer and goes
 * through `tell`, either to the player's `publish` or, completed, into the outbox, from which
 * `deliver` sends it. As the page goes, `sendAll` takes over what still waits there.
 */
import { isPending } from '../../base/vow.ts';
import type { Interaction } from '../../course/questions/Interaction.ts';
import type { Quiz } from '../../course/questions/Quiz.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import type { resumer } from '../../course/resume/resumer.ts';
import { saveInTime } from '../../course/resume/saveInTime.ts';
import type { Presentation } from '../../course/scenes/Presentation.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { onLastMoment, onPerhapsLastMoment } from '../../device/lastMoments.ts';
import { inBatches } from './batches.ts';
import { isOver, Outbox } from './Outbox.ts';
import { RecordStore } from './RecordStore.ts';
import type { PlayerSide, RemoteChannel } from './remoteChannel.ts';
import { isSuccess } from './request.ts';
import { StoredPlace } from './StoredPlace.ts';
import { type Statement, StatementWriter } from './xapiStatements.ts';

interface Message {
  statement: object;
  /** Where this is its result, or that of the course, which follows it. */
  quiz?: Quiz;
}

/** What the channel knows of this launch. */
interface Session extends PlayerSide {
  writer: StatementWriter;
  place: StoredPlace;
  /** Nothing when the launch names none. */
  store?: RecordStore;
  resumer?: typeof resumer;
  statements: Outbox<Message>;
}

const NO_ADDRESS = 'http://';
/** The store has a statement of this id. */
const CONFLICT = 409;

let session: Session;

/** Reports to an xAPI record store, and keeps the resume text there. */
export const tinCan = {
  initialize(presentation: Presentation, player: PlayerSide): RemoteChannel {
    const launch = new URLSearchParams(location.search);
    const base = launch.get('activity_id')?.replace(/\/$/, '') || NO_ADDRESS;
    // A version of 0.9 leads to dots in the ids below. A text that is no number gives NaN, which
    // is not below 1, so it leads to slashes like the default.
    const version = Number.parseFloat(presentation.get('tincanVersion') ?? '1');
    const store = new RecordStore(launch, NO_ADDRESS + presentation.get('courseId'));
    // `session.store` stays undefined on a `file:` page or where the launch names no store.
    // `getItem`, `setItem` and `tell` check for that before they use the place or the outbox.
    session = {
      ...player,
      writer: new StatementWriter(base, presentation.scoring(), version < 1 ? '.' : '/'),
      place: new StoredPlace({
        read: () => store.readResumeText(),
        // A refused write and a failed request both come out as false, so the place needs no
        // handling of rejections.
        write: (text) => store.writeResumeText(text).then(isSuccess, () => false),
      }),
      store: store.isThere() && location.protocol !== 'file:' ? store : undefined,
      statements: new Outbox((message) => deliver(store, message)),
    };
    saveInTime(recordOpenSlides);
    onPerhapsLastMoment(() => session.statements.hurry());
    onLastMoment(sendAll);
    return tinCan;
  },

  setResumer(owner: typeof resumer): void {
    session.resumer = owner;
  },

  async getItem(isAwaited: () => boolean): Promise<string | undefined> {
    return session.store ? session.place.read(isAwaited) : '';
  },

  setItem(_id: string, text: string): void {
    if (session.store) session.place.change(text);
  },

  async isHeard(): Promise<boolean> {
    recordOpenSlides();
    return session.store?.isHeard() ?? true;
  },

  courseStarted: (isResumed: boolean) => tell([session.writer.courseStarted(isResumed)]),
  slideViewed: (slide: Slide) => tell([session.writer.slideViewed(slide)]),
  quizComplete: (quiz: Quiz) => tell([session.writer.quizComplete(quiz)], quiz),

  interactionAnswered(quiz: Quiz, question: Interaction): void {
    tell(session.writer.interactionAnswered(quiz, question));
  },

  courseComplete(scoring: Scoring, wasComplete: boolean): void {
    // A course that was complete before is not told again. `manualCourseComplete` passes false to
    // get past this check.
    if (wasComplete) return;
    tell([session.writer.courseComplete(scoring, session.courseTime())], scoring.quiz);
  },

  manualCourseComplete(_status: boolean, scoring: Scoring): void {
    tinCan.courseComplete(scoring, false);
  },

  viewedComplete: (scoring: Scoring) =>
    tell([session.writer.viewedComplete(scoring, session.courseTime())]),

  setTotalSlides(): void {},
  reportStatus(): void {},
};

function recordOpenSlides(): void {
  // The resumer is looked up only when the callback runs, so before `setResumer` this saves
  // nothing.
  session.place.record(() => session.resumer?.saveOpenSlides());
}

function tell(statements: Statement[], quiz?: Quiz): void {
  // What the course restores has been told by the launch in which the learner did it.
  if (session.resumer && isPending(session.resumer.resumeDfd)) return;
  const { store, publish } = session;
  // With `publish` the statements go to the player alone, even where there is a store.
  if (publish) statements.forEach(publish);
  else if (store) {
    for (const each of statements) {
      // The statement is completed once, on its way into the outbox, so a repeated try sends the
      // same id and the time of the event.
      session.statements.add({ statement: store.complete(each, session.now()), quiz });
    }
  }
}

async function deliver(store: RecordStore, { statement, quiz }: Message): Promise<boolean> {
  const answer = await store.send(statement).catch(ignore);
  if (!answer || !isOver(answer)) return false;
  // The id stays the same from try to try, so a conflict means that an earlier try arrived
  // although its answer was lost. It counts as success.
  if (isSuccess(answer) || answer.status === CONFLICT) {
    // The result of a quiz and that of the course may both carry this quiz. It hears that its
    // result is taken only when no other message with it is held.
    const hasMore = session.statements.holds((other) => other.quiz === quiz);
    if (!hasMore) quiz?.onResultTaken();
  } else {
    // A refusal for good is reported, and true is returned all the same, so that the message does
    // not block those behind it.
    session.report('the record store refuses a statement:', answer.status, answer.text);
  }
  return true;
}

/** The page goes, and nobody will be there to wait for an answer. */
function sendAll(): void {
  const send = (statements: object) => void session.store?.send(statements).catch(ignore);
  session.statements.handOver(
    () => true,
    (waiting) => {
      // The store may have got such a one, and refuses whatever comes along with it.
      for (const { message } of waiting.filter(({ isTried }) => isTried)) send(message.statement);
      const fresh = waiting.filter(({ isTried }) => !isTried);
      inBatches(fresh.map(({ message }) => message.statement)).forEach(send);
    },
  );
}

/**
 * Turns a rejection into undefined, which `deliver` reads as no answer.
 */
const ignore = () => undefined;
