import type { VariableValue } from '../../course-data/index.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { actionManager } from '../course/triggers/actionManager.ts';
import { Variable } from '../course/variables/Variable.ts';

/** Only variables may be set from outside; scenes and quizzes are found by the same names. */
export const isVariable = (found: unknown): found is Variable => found instanceof Variable;

/** As an action of the course would, so everyone hears of it. The variable keeps its type. */
export function setVariable(course: Presentation, variable: Variable, value: VariableValue): void {
  if (!variable.absoluteId) return;
  actionManager.executeAction(
    {
      kind: 'adjustvar',
      variable: variable.absoluteId,
      operator: 'set',
      value: { type: variable.type(), value } as never,
    },
    { context: course },
  );
}
