import type { ActionRecord } from '../../course-data/index.ts';
import type { ActionContext } from '../helpers/actionManager.ts';
import { backtick, throwError } from '../helpers/errorManager.ts';
import { mixin } from '../helpers/mixer.ts';
import type { Observable } from '../platform/Observable.ts';

/** Can be the target of actions. Its class, and its view, hear the kinds that they can do. */
export interface Actionable {
  triggerAction(action: ActionRecord, data: ActionContext): void;
}

export const actionable = mixin<Observable>({
  triggerAction(action: ActionRecord, data: ActionContext) {
    raiseAction(this, action, data);
  },
});

/** For a class that does more than hear an action when one is delivered to it. */
export function raiseAction(target: Observable, action: ActionRecord, data: ActionContext): void {
  if (action.kind) target.trigger(`action:${action.kind}`, action, data);
  else report('triggerAction', 'Cannot execute action without', backtick('kind'));
}

const report = throwError('actionable');
