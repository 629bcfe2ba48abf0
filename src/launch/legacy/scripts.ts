/**
 * The scripts that the host page of the older player loads, by their paths in the package, and the
 * files that each is joined from. All stand in the order in which they run.
 */
export const WRAPPER_SCRIPTS = {
  'vesk_content/vesk': [
    'wrapper/hostPage.ts',
    'wrapper/browser.ts',
    'wrapper/attempt.ts',
    'wrapper/startParameters.ts',
    'wrapper/plugIn.ts',
    'wrapper/plugInSize.ts',
    'wrapper/rightButton.ts',
    'wrapper/quizResults.ts',
    'wrapper/printing.ts',
    'wrapper/email.ts',
    'wrapper/requests.ts',
    'wrapper/webObjects.ts',
    'wrapper/popups.ts',
    'wrapper/windowSize.ts',
    'wrapper/commands.ts',
    'wrapper/metrics.ts',
    'wrapper/closing.ts',
    'wrapper/start.ts',
  ],
  'lms/lms': ['glue/answers.ts', 'glue/resumeText.ts', 'glue/status.ts', 'glue/lms.ts'],
};
