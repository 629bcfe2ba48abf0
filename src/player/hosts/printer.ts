import type { ActionOf } from '../../course-data/index.ts';
import type { ActionContext } from '../course/actions/actionManager.ts';
import type { Presentation } from '../course/Presentation.ts';

/** Not built yet: the page from which a learner prints the results of a quiz. Nothing opens. */
export const printer = {
  initialize(_presentation: Presentation): void {},
  printQuizResults(_action: ActionOf<'printresults'>, _data: ActionContext): void {},
};
