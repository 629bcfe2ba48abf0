import type { ActionGroup, ActionOf, TypedRef } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { refs } from '../../base/constants.ts';
import { backtick, nameOf, throwError } from '../../base/errorManager.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from './ActionContext.ts';

/** One run of a group: its actions, and what they run with. */
export interface GroupRun {
  group: ActionGroup;
  data: ActionContext;
}

const report = throwError('actionManager')('executeActionGroup');

const OWNER = '_owner';

/**
 * The runs that a call of an action group asks for. `_children.` in front of the group's name calls
 * it on every child that has it; otherwise one group may run for several scopes.
 */
export function findGroupRuns(call: ActionOf<'exe_actiongroup'>, data: ActionContext): GroupRun[] {
  const { context } = data;
  const ownerPath = resolver.splitPath(call.id);
  const groupName = ownerPath.pop() as string;
  const owners =
    ownerPath.length > 0 ? resolver.resolvePathArray(ownerPath, context) : (context as unknown);
  const scopePath = call.scopeRef && resolver.getRef<string>(call.scopeRef, context, data);
  const isOnChildren = ownerPath[0] === refs.CHILDREN;

  const findScopes = (owner: BaseModel): BaseModel[] => {
    const isOwner = !scopePath || scopePath === OWNER;
    if (isOwner || (isOnChildren && scopePath === refs.CHILDREN)) return [owner];
    return listOf(resolver.resolvePath(scopePath, Array.isArray(owners) ? owner : context));
  };

  return listOf(owners).flatMap((owner) => {
    const group = resolver.resolvePath<ActionGroup>(groupName, owner, { optional: true });
    if (!group) {
      if (!isOnChildren)
        report(`no action group ${backtick(call.id)} for ${nameOf(context)}, skipped`);
      return [];
    }
    const params = resolveParams(call.params, owner, data);
    return findScopes(owner).map((scope) => ({ group, data: { ...data, context: scope, params } }));
  });
}

/** Their values now. What the group's actions find under a name is not resolved again. */
function resolveParams(
  params: Record<string, TypedRef> = {},
  owner: BaseModel,
  data: ActionContext,
): Record<string, TypedRef> {
  const resolved: Record<string, TypedRef> = {};
  for (const name in params) {
    resolved[name] = { type: 'object', value: resolver.getRef(params[name], owner, data) };
  }
  return resolved;
}

function listOf(found: unknown): BaseModel[] {
  if (Array.isArray(found)) return found;
  return found ? [found as BaseModel] : [];
}
