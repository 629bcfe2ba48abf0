import {
  ACTION_TARGET_FIELDS,
  type ActionRecord,
  type TypedRef,
} from '../../../course-data/index.ts';
import { backtick, throwError } from '../../base/errorManager.ts';
import { resolver } from '../../base/resolver.ts';
import { doubleQuote, stripPlayer } from '../../base/utils.ts';
import type { ActionContext } from './ActionContext.ts';
import type { Actionable } from './actionable.ts';

/** The model that the action names, seen from its context; a list for a path through `_children`. */
export function findTarget(action: ActionRecord, data: ActionContext): unknown {
  const reference = findReference(action, data);
  // A typed reference may give the model itself.
  if (!reference || typeof reference === 'object') return reference;
  const path = String(reference);
  return resolver.resolvePath(path.startsWith('.') ? path.slice(1) : path, data.context, {
    optional: true,
  });
}

/** Hands the action to its target, or to each of them. */
export function deliver(action: ActionRecord, data: ActionContext): void {
  const { actionTarget } = data;
  if (Array.isArray(actionTarget)) {
    for (const target of actionTarget) deliverTo(target, action, data);
  } else deliverTo(actionTarget, action, data);
}

function deliverTo(target: unknown, action: ActionRecord, data: ActionContext): void {
  const answering = target as Partial<Actionable> | undefined;
  if (answering?.triggerAction) answering.triggerAction(action, data);
  else reportMissing(action, data);
}

/** The action names something, and nothing is there. */
export const isLost = (action: ActionRecord, data: ActionContext): boolean =>
  data.actionTarget == null && Boolean(findReference(action, data));

/** What the first of the target fields says that is not empty. */
function findReference(action: ActionRecord, data: ActionContext): unknown {
  for (const field of ACTION_TARGET_FIELDS) {
    const value = (action as Partial<Record<string, TypedRef | string>>)[field];
    if (!value) continue;
    const reference =
      typeof value === 'object' ? resolver.getRef(value, data.context, data) : value;
    if (reference) return reference;
  }
  return undefined;
}

/** With what happens instead, if anything does. */
export function reportMissing(action: ActionRecord, data: ActionContext, instead = ''): void {
  const object = doubleQuote(findReference(action, data) ?? '');
  const scope = doubleQuote(stripPlayer(data.context.absoluteId ?? ''));
  throwError(
    'actionManager',
    'executeAction',
    `the object ${object} does not exist in this scope: ${scope}`,
    `to execute the action ${backtick(action.kind)}${instead}`,
  );
}
