import type { Scorm12API, Scorm2004API } from 'scorm-again';
import type { LearnerRecord } from './learnerRecord.ts';
import type { Lms, Peer, RecordSummary } from './peer.ts';
import { logged, troubles } from './scormCalls.ts';

/** The LMS side of a SCORM standard, by an implementation that knows nothing of our course. */
export interface ScormStandard<Session extends Scorm12API | Scorm2004API> {
  settings?: Peer['settings'];
  /** The name under which a course looks for the API object. */
  apiName: string;
  /** Stands before the names of the functions. */
  prefix: string;
  /** The function that ends a session. */
  finish: string;
  record: LearnerRecord;
  openSession(lms: Lms, stored: Record<string, unknown> | undefined): Session;
  /** From the data model below "cmi". */
  summarise(model: DataModel): RecordSummary;
  /** Answers elements of which real LMSs make something else; nothing leaves them to the session. */
  getValue?(session: Session, lms: Lms, element: string): string | undefined;
  setValue?(session: Session, lms: Lms, element: string, value: string): string | undefined;
}

type DataModel = Record<string, string & Record<string, string & Record<string, string>>>;

/** The functions of an API object: texts in, a text out. */
export type ScormApi = Record<string, (...parameters: string[]) => string>;

export function scormPeer<Session extends Scorm12API | Scorm2004API>(
  standard: ScormStandard<Session>,
): Peer {
  let session: OpenSession | undefined;
  return {
    settings: standard.settings,
    troubles: Object.keys(troubles),
    offer(lms) {
      session = openSession(standard, lms);
      const api = logged(session.api, lms.options.trouble);
      (window as unknown as Record<string, ScormApi>)[standard.apiName] = api;
      return '';
    },
    readRecord: () => session && standard.summarise(session.readModel()),
    isSaved: () => session?.isSaved() ?? true,
    forget: () => standard.record.forget(),
  };
}

interface OpenSession {
  api: ScormApi;
  /** With what is not committed yet. */
  readModel(): DataModel;
  isSaved(): boolean;
}

function openSession<Session extends Scorm12API | Scorm2004API>(
  standard: ScormStandard<Session>,
  lms: Lms,
): OpenSession {
  const { prefix, finish, record } = standard;
  let session = standard.openSession(lms, record.read());
  let isFinished = false;
  let isSaved = true;

  const store = (answer: string) => {
    if (answer === 'true') {
      record.save(session.renderCommitCMI(true));
      isSaved = true;
    }
    return answer;
  };

  const api: ScormApi = {
    [`${prefix}Initialize`](parameter = '') {
      // A finished session takes no more calls; a course that reloads opens the next one. By the
      // standards, only the next launch does.
      if (isFinished && !lms.options.isStrict) {
        session = standard.openSession(lms, record.read());
        isFinished = false;
      }
      return session.lmsInitialize(parameter);
    },
    [`${prefix}GetValue`]: (element = '') =>
      standard.getValue?.(session, lms, element) ?? String(session.lmsGetValue(element)),
    [`${prefix}SetValue`](element = '', value = '') {
      const answer =
        standard.setValue?.(session, lms, element, value) ?? session.lmsSetValue(element, value);
      if (answer === 'true') isSaved = false;
      return answer;
    },
    [`${prefix}Commit`]: (parameter = '') => store(session.lmsCommit(parameter)),
    [`${prefix}${finish}`](parameter = '') {
      const answer = session.lmsFinish(parameter);
      isFinished ||= answer === 'true';
      return store(answer);
    },
    [`${prefix}GetLastError`]: () => session.lmsGetLastError(),
    [`${prefix}GetErrorString`]: (code = '') => session.lmsGetErrorString(code),
    [`${prefix}GetDiagnostic`]: (code = '') => session.lmsGetDiagnostic(code),
  };
  return {
    api,
    readModel: () => (session.renderCommitCMI(true) as unknown as { cmi: DataModel }).cmi,
    isSaved: () => isSaved,
  };
}

/** How the learner comes in: for the first time, back after a break, or once more. */
export function entryAfter(stored: object | undefined, exit: unknown): string {
  if (!stored) return 'ab-initio';
  return exit === 'suspend' ? 'resume' : '';
}
