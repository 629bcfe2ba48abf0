/*
 * Supplies scormPeer with the rules of SCORM 2004. Outside strict mode, reads and writes go to the
 * bucket functions first, and what these leave undefined goes on to the scorm-again session. In
 * strict mode the buckets are passed over, and fitsAnswer judges each write before the session
 * gets it.
 */
import { Scorm2004API } from 'scorm-again';
import { readSeconds } from '../time.ts';
import { answerTypes2004, fitsAnswer } from './answerTypes.ts';
import { readBucketElement, writeBucketElement } from './buckets.ts';
import { learnerRecord } from './learnerRecord.ts';
import { entryAfter, type ScormStandard } from './scorm.ts';

const GENERAL_SET_FAILURE = 351;
const DATA_TYPE_ERROR = 406;

export const scorm2004: ScormStandard<Scorm2004API> = {
  settings: { strLMSStandard: 'SCORM2004' },
  apiName: 'API_1484_11',
  prefix: '',
  finish: 'Terminate',
  record: learnerRecord('SCORM 2004'),

  openSession({ learner, options }, earlier) {
    // An attempt that was not suspended is over, and the next one starts blank.
    const stored = earlier?.exit === 'suspend' ? earlier : undefined;
    // As only a suspended attempt is kept, the entry below comes out as "resume" or "ab-initio",
    // never as an empty text.
    const { exit, session_time, ...kept } = stored ?? {};
    const session = new Scorm2004API({ logLevel: 'NONE' });
    session.loadFromJSON({
      cmi: {
        ...kept,
        learner_id: learner.id,
        learner_name: learner.name,
        credit: 'credit',
        mode: options.mode,
        entry: entryAfter(stored, exit),
      },
    });
    return session;
  },

  // A status of "completed" and "unknown" reads "completed"; with "passed" it reads "completed,
  // passed". An empty description gives way to the id, just as a missing one does.
  summarise: ({
    success_status,
    completion_status,
    score,
    total_time,
    location,
    suspend_data,
    interactions = {},
  }) => ({
    status: [completion_status, success_status].filter((status) => status !== 'unknown').join(', '),
    score: score?.raw ?? '',
    time: readSeconds(total_time),
    place: location ?? '',
    resumeText: suspend_data ?? '',
    answers: Object.values<Record<string, string>>(interactions).map(
      ({ id = '', description, learner_response = '', result = '' }) => ({
        question: description || id,
        response: learner_response,
        result,
      }),
    ),
  }),

  getValue(session, { options }, element) {
    const answer = options.isStrict ? undefined : readBucketElement(element);
    // The session was not asked, so an error from an earlier call would otherwise still stand.
    if (answer !== undefined) session.clearSCORMError('true');
    return answer;
  },

  setValue(session, { options }, element, value) {
    const typeOf = (index: string) => String(session.lmsGetValue(`cmi.interactions.${index}.type`));
    if (options.isStrict && !fitsAnswer(answerTypes2004, element, value, typeOf)) {
      session.throwSCORMError(element, DATA_TYPE_ERROR);
      return 'false';
    }
    const answer = options.isStrict ? undefined : writeBucketElement(element, value);
    // The session does not see a write that the buckets have answered, so its error is set here to
    // match: cleared on "true", raised on "false".
    if (answer === 'true') session.clearSCORMError(answer);
    if (answer === 'false') session.throwSCORMError(element, GENERAL_SET_FAILURE);
    return answer;
  },
};
