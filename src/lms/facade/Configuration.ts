/**
 * The settings of the link between this course and your LMS. You may edit this file in the published
 * package: change a value, save the file, and launch the course again.
 */

/**
 * The standard that the LMS speaks: "SCORM" (SCORM 1.2), "SCORM2004", "AICC", or "NONE" to report to
 * nobody. "AUTO" finds out at launch.
 */
var strLMSStandard = 'SCORM';

/** With "AUTO", when there is no LMS: true plays the course without one, false shows an error. */
var ALLOW_NONE_STANDARD = true;

// When the learner leaves

/**
 * How a session ends that the course does not end itself: EXIT_TYPE_SUSPEND keeps the learner's
 * place; EXIT_TYPE_FINISH, EXIT_TYPE_TIMEOUT and EXIT_TYPE_UNLOAD are the others.
 */
var DEFAULT_EXIT_TYPE = EXIT_TYPE_SUSPEND;

/**
 * What happens to the course's window then:
 * "SCORM_RECOMMENDED"    closes the course's own window; in a frame, shows EXIT_TARGET in its place
 * "ALWAYS_CLOSE"         closes the window that holds this page
 * "ALWAYS_CLOSE_TOP"     closes the topmost window
 * "REDIR_CONTENT_FRAME"  shows EXIT_TARGET in place of the course
 * "NOTHING"              leaves all as it is
 * A window that the browser keeps open shows EXIT_TARGET, too.
 */
var EXIT_BEHAVIOR = 'SCORM_RECOMMENDED';

/** The page shown after the course: an address, or a file of this package. */
var EXIT_TARGET = 'lms/goodbye.html';

/** Not in use. */
var LMS_SPECIFIED_REDIRECT_EVAL_STATEMENT = '';

// What the LMS is told

/** Milliseconds between two savings while the learner is at work. "0" saves only at the end. */
var FORCED_COMMIT_TIME = '60000';

/** True keeps the answers to single questions from the LMS. */
var DO_NOT_REPORT_INTERACTIONS = false;

/** True keeps the learner's best score: a lower one is not sent. */
var SCORE_CAN_ONLY_IMPROVE = false;

/** True changes nothing at the LMS when the learner comes back to review the course. */
var REVIEW_MODE_IS_READ_ONLY = true;

/** SCORM 2004: true asks the LMS to suspend all activities when the learner leaves the course. */
var USE_2004_SUSPENDALL_NAVREQ = false;

// For support

/** True keeps a log of all that passes between course and LMS, for the debug window. */
var blnDebug = true;

/** True opens the debug window at launch, as "ShowDebug=true" in the launch address does. */
var SHOW_DEBUG_ON_LAUNCH = false;

// AICC only

/** Names this course in the journal of answers. */
var AICC_LESSON_ID = '1';

/** How the learner came, when the LMS does not say. Or: ENTRY_FIRST_TIME, ENTRY_RESUME. */
var AICC_ENTRY_FLAG_DEFAULT = ENTRY_REVIEW;

/** True sends the highest and lowest possible score too, to an LMS of AICC version 3 or later. */
var AICC_REPORT_MIN_MAX_SCORE = false;

/** True completes an LMS address that comes without "http://" or "https://". */
var AICC_COMM_PREPEND_HTTP_IF_MISSING = true;

/** True never sends by blocking request. */
var AICC_COMM_DISABLE_XMLHTTP = false;

/** True never sends through a hidden frame whose answer is read. */
var AICC_COMM_DISABLE_IFRAME = false;

/** Milliseconds between two looks for an answer in that frame, and how many looks it gets. */
var AICC_RE_CHECK_LOADED_INTERVAL = 250;
var AICC_RE_CHECK_ATTEMPTS_BEFORE_TIMEOUT = 240;

/** True puts a short pause between two messages, so that they arrive in order. */
var USE_AICC_KILL_TIME = true;
