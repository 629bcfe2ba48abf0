/*
 * Tells scormPeer what is particular to SCORM 1.2. openSession fills a new scorm-again session
 * from the stored record, setValue sees each write before that session does, and summarise turns
 * the data model into a RecordSummary. Where setValue answers undefined, scormPeer hands the write
 * to the session.
 */
import { Scorm12API } from 'scorm-again';
import { readSeconds } from '../time.ts';
import { answerTypes12, fitsAnswer } from './answerTypes.ts';
import { learnerRecord } from './learnerRecord.ts';
import { entryAfter, type ScormStandard } from './scorm.ts';

const DATA_TYPE_ERROR = 405;

export const scorm12: ScormStandard<Scorm12API> = {
  apiName: 'API',
  prefix: 'LMS',
  finish: 'Finish',
  record: learnerRecord('SCORM 1.2'),

  openSession({ learner, options }, stored) {
    // How the last session ended and how long it took belong to that session, so neither is loaded
    // into the new one. The old exit still decides the entry: after "suspend" it is "resume".
    const { exit, session_time, ...core } = (stored?.core ?? {}) as Record<string, unknown>;
    const session = new Scorm12API({ logLevel: 'NONE', mastery_override: false });
    session.loadFromJSON({
      cmi: {
        ...stored,
        core: {
          ...core,
          student_id: learner.id,
          student_name: learner.name,
          credit: 'credit',
          lesson_mode: options.mode,
          entry: entryAfter(stored, exit),
        },
      },
    });
    return session;
  },

  summarise: ({ core, suspend_data, interactions = {} }) => ({
    status: core?.lesson_status ?? '',
    score: core?.score?.raw ?? '',
    time: readSeconds(core?.total_time),
    place: core?.lesson_location ?? '',
    resumeText: suspend_data ?? '',
    answers: Object.values<Record<string, string>>(interactions).map(
      ({ id = '', student_response = '', result = '' }) => ({
        question: id,
        response: student_response,
        result,
      }),
    ),
  }),

  setValue(session, { options }, element, value) {
    // What a course writes here is one more comment.
    if (element === 'cmi.comments') {
      // With "a" stored, writing "b" leaves "ab".
      return session.lmsSetValue(element, session.cmi.comments + value);
    }
    const typeOf = (index: string) => typeOfAnswer(session, index);
    if (options.isStrict && !fitsAnswer(answerTypes12, element, value, typeOf)) {
      session.throwSCORMError(element, DATA_TYPE_ERROR);
      return 'false';
    }
  },
};

/** The standard forbids a course to read this back, so it is taken from the whole. */
function typeOfAnswer(session: Scorm12API, index: string): string {
  const { cmi } = session.renderCommitCMI(false) as unknown as {
    cmi: { interactions: Record<string, { type: string }> };
  };
  // An index without an interaction, or an interaction without a type, gives an empty text instead
  // of throwing.
  return cmi.interactions[index]?.type ?? '';
}
