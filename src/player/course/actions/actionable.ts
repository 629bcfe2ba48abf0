import type { ActionKind, ActionOf, ActionRecord } from '../../../course-data/index.ts';
import { backtick, throwError } from '../../base/errorManager.ts';
import type { MethodFor } from '../../base/extend.ts';
import { mixin } from '../../base/mixer.ts';
import { anyName, type Observable } from '../../base/Observable.ts';
import type { ActionContext } from './ActionContext.ts';

declare module '../../base/extend.ts' {
  interface Answers<T> extends ActionAnswers<T> {}
}

type ActionAnswers<T> = {
  [Kind in ActionKind]?: MethodFor<T, [ActionOf<Kind>, ActionContext]>;
};

/** Can be the target of actions. */
export interface Actionable {
  /**
   * The actions that the model does itself: by kind, the method that does it. Stated for the whole
   * class, because a slide may hold a thousand objects, and most are never addressed.
   */
  answers?: Partial<Record<ActionKind, string>>;
  triggerAction(action: ActionRecord, data: ActionContext): void;
}

type Target = Observable & Pick<Actionable, 'answers'>;

export const actionable = mixin<Target>({
  triggerAction(action: ActionRecord, data: ActionContext) {
    answerAction(this, action, data);
  },
});

/** The model does what it can do, and then its view hears of the action. */
export function answerAction(target: Target, action: ActionRecord, data: ActionContext): void {
  if (!action.kind) {
    throwError('actionable', 'triggerAction', 'Cannot execute action without', backtick('kind'));
    return;
  }
  const method = target.answers?.[action.kind];
  if (method) (target as unknown as Record<string, Answer>)[method]?.(action, data);
  target.trigger(anyName(`action:${action.kind}`), action, data);
}

type Answer = (action: ActionRecord, data: ActionContext) => void;
