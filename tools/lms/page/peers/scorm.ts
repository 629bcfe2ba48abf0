import type { Scorm12API, Scorm2004API } from 'scorm-again';
import type { LearnerRecord } from './learnerRecord.ts';
import type { Lms, Peer } from './peer.ts';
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
  /** Answers elements of which real LMSs make something else; nothing leaves them to the session. */
  getValue?(session: Session, lms: Lms, element: string): string | undefined;
  setValue?(session: Session, lms: Lms, element: string, value: string): string | undefined;
}

/** The functions of an API object: texts in, a text out. */
export type ScormApi = Record<string, (...parameters: string[]) => string>;

export function scormPeer<Session extends Scorm12API | Scorm2004API>(
  standard: ScormStandard<Session>,
): Peer {
  return {
    settings: standard.settings,
    troubles: Object.keys(troubles),
    offer(lms) {
      const api = logged(openApi(standard, lms), lms.options.trouble);
      (window as unknown as Record<string, ScormApi>)[standard.apiName] = api;
      return '';
    },
    forget: () => standard.record.forget(),
  };
}

function openApi<Session extends Scorm12API | Scorm2004API>(
  standard: ScormStandard<Session>,
  lms: Lms,
): ScormApi {
  const { prefix, finish, record } = standard;
  let session = standard.openSession(lms, record.read());
  let isFinished = false;

  const store = (answer: string) => {
    if (answer === 'true') record.save(session.renderCommitCMI(true));
    return answer;
  };

  return {
    [`${prefix}Initialize`](parameter = '') {
      // A finished session takes no more calls; a course that reloads opens the next one.
      if (isFinished) session = standard.openSession(lms, record.read());
      isFinished = false;
      return session.lmsInitialize(parameter);
    },
    [`${prefix}GetValue`]: (element = '') =>
      standard.getValue?.(session, lms, element) ?? String(session.lmsGetValue(element)),
    [`${prefix}SetValue`]: (element = '', value = '') =>
      standard.setValue?.(session, lms, element, value) ?? session.lmsSetValue(element, value),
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
}

/** How the learner comes in: for the first time, back after a break, or once more. */
export function entryAfter(stored: object | undefined, exit: unknown): string {
  if (!stored) return 'ab-initio';
  return exit === 'suspend' ? 'resume' : '';
}
