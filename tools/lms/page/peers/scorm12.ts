import { Scorm12API } from 'scorm-again';
import { readSeconds } from '../time.ts';
import { learnerRecord } from './learnerRecord.ts';
import { entryAfter, type ScormStandard } from './scorm.ts';

const DATA_TYPE_ERROR = 405;
const SHORT_IDENTIFIERS = /^\{?[a-z0-9](\.[a-z0-9])?(,[a-z0-9](\.[a-z0-9])?)*\}?$/i;
const TYPES_WITH_IDENTIFIERS = ['choice', 'sequencing', 'matching', 'likert'];

export const scorm12: ScormStandard<Scorm12API> = {
  apiName: 'API',
  prefix: 'LMS',
  finish: 'Finish',
  record: learnerRecord('SCORM 1.2'),

  openSession({ learner, options }, stored) {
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
      return session.lmsSetValue(element, session.cmi.comments + value);
    }
    if (options.isStrict && isLongResponse(session, element, value)) {
      session.throwSCORMError(element, DATA_TYPE_ERROR);
      return 'false';
    }
  },
};

/** An old LMS takes identifiers of one character only. */
function isLongResponse(session: Scorm12API, element: string, value: string): boolean {
  const [, index] =
    /^cmi\.interactions\.(\d+)\.(student_response|correct_responses\.)/.exec(element) ?? [];
  if (index === undefined) return false;
  // The standard forbids a course to read this back, so it is taken from the whole.
  const { cmi } = session.renderCommitCMI(false) as unknown as {
    cmi: { interactions: Record<string, { type: string }> };
  };
  const type = cmi.interactions[index]?.type ?? '';
  return TYPES_WITH_IDENTIFIERS.includes(type) && !SHORT_IDENTIFIERS.test(value);
}
