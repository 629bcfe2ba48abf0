import type { ActionOf } from '../../course-data/index.ts';
import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { resolver } from '../base/resolver.ts';
import type { ActionContext } from '../course/actions/ActionContext.ts';
import { player as frameConstants } from '../course/frame/playerConstants.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { contentFolder } from './contentFolders.ts';
import { type PrintRecord, printRecord } from './printRecord.ts';

let presentation: Presentation;

/** Prints the results of a quiz: a page in a window of its own asks for them and lays them out. */
export const printer = {
  initialize(course: Presentation): void {
    presentation = course;
  },

  /** Gives what is printed. */
  printQuizResults(action: ActionOf<'printresults'>, data: ActionContext): PrintRecord | undefined {
    if (presentation.isPreview()) {
      pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_PRINT_RESULTS');
      return undefined;
    }
    const quiz = findQuiz(action, data);
    if (!quiz) {
      report('printQuizResults', `no quiz ${action.quizid}, nothing is printed`);
      return undefined;
    }
    const record = printRecord(quiz, nameOfLearner(action, data), action);
    const page = globalThis.open(
      `${contentFolder(frameConstants.OUTPUT_TYPE)}report.html`,
      '_blank',
    );
    if (page) answer(page, JSON.stringify(record));
    return record;
  },
};

const report = throwError('printer');

function findQuiz(
  { quizidtype, quizid }: ActionOf<'printresults'>,
  data: ActionContext,
): Quiz | undefined {
  const path = resolver.getRef<string>(
    { type: quizidtype, value: quizid } as never,
    data.context,
    data,
  );
  return resolver.resolvePath<Quiz>(path, data.context);
}

function nameOfLearner(
  { usernamevar }: ActionOf<'printresults'>,
  { context }: ActionContext,
): string {
  return usernamevar
    ? String(resolver.getRef({ type: 'var', value: usernamevar }, context) ?? '')
    : '';
}

/** Each time that the page asks, since the learner may load it again. */
function answer(page: Window, record: string): void {
  addEventListener('message', ({ data, source, origin }) => {
    if (data !== 'getQuizData' || source !== page || origin !== self.origin) return;
    // A page of the file system has no origin that could be named.
    page.postMessage(record, origin === 'null' ? '*' : origin);
  });
}
