import type {
  ActionGroup,
  ActionKind,
  ActionOf,
  ActionRecord,
} from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { debug } from '../../base/debug.ts';
import { backtick, nameOf, throwError, warn } from '../../base/errorManager.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { findGroupRuns } from '../actions/actionGroups.ts';
import {
  answer,
  answererOf,
  type Handlers,
  isJump,
  type ManagerKind,
  type PlayerKind,
} from '../actions/actions.ts';
import { deliver, findTarget } from '../actions/actionTarget.ts';
import { conditioner } from '../actions/conditioner.ts';
import { replays } from '../actions/replay.ts';
import type { Slide } from '../slide/Slide.ts';
import { actionator } from './actionator.ts';
import { presses } from './presses.ts';

/**
 * Lists start lists: groups, branches, and triggers that an action sets off. A group or a variable
 * trigger that calls itself would go on until the browser gives up.
 */
const DEEPEST_LIST = 200;
/** Twenty variables that each change the next one twice start a million lists, none of them deep. */
const MOST_LISTS = 100_000;

let depth = 0;
/** Lists that the outermost one has set off. */
let count = 0;
/** Either limit was reached: all lists end, and the outermost goes on with its next action. */
let isRunaway = false;

/** Runs what the author wants to happen. `../actions/actions.ts` lists the kinds of actions there are. */
export const actionManager = {
  /** The last list, or one that its actions set off, has asked for another slide. */
  slideJumpPerformed: false,
  /** By kind: skipped, because an outside program decides when slides change and when to close. */
  silenceActions: {} as Partial<Record<string, boolean>>,

  /** In their order. After a jump the rest is skipped, all but a `close_window`. */
  executeActions(list: readonly ActionRecord[], data: ActionContext): void {
    count = depth === 0 ? 0 : count + 1;
    if (count > MOST_LISTS) isRunaway = true;
    if (!isRunaway && (depth === DEEPEST_LIST || count === MOST_LISTS)) {
      const owner = backtick(data.context?.absoluteId);
      report('executeActions', 'actions of', owner, 'start each other without end, skipped');
      isRunaway = true;
    }
    if (isRunaway) return;

    // An action may set off several lists: a jump of the first counts when the second has none.
    const hasJumpedBefore = depth > 0 && actionManager.slideJumpPerformed;
    let hasJumped = false;
    depth += 1;
    try {
      for (const action of list) {
        if (hasJumped && action.kind !== 'close_window') reportSkipped(action, data);
        else if (runInList(action, data)) hasJumped = true;
        if (depth === 1) isRunaway = false;
        if (isRunaway) break;
      }
    } finally {
      depth -= 1;
    }
    actionManager.slideJumpPerformed = hasJumped || hasJumpedBefore;
  },

  executeAction(action: ActionRecord, data: ActionContext): void {
    const { kind } = action;
    if (actionManager.silenceActions[kind]) return;
    const context = data?.context;
    if (!context) {
      report('executeAction', 'Cannot execute action without a context:', backtick(kind));
      return;
    }
    if (replays.leavesOut(action, data)) return;
    // As when the pointer leaves a button that has led to another slide.
    if (isTooLate(kind, data)) {
      if (isJump(kind)) reportSkipped(action, data);
      return;
    }
    data.actionTarget = findTarget(action, data);
    const answerer = answererOf(kind);
    if (answerer === 'manager') actionManager.triggerAction(action as ActionOf<ManagerKind>, data);
    else if (answerer === 'player') actionator.triggerAction(action as ActionOf<PlayerKind>, data);
    // Without a kind it goes to its target, which reports that.
    else if (answerer === 'target' || !kind) deliver(action, data);
    else if (!isJump(kind)) {
      report('executeAction', `unknown action ${backtick(kind)} of ${nameOf(context)}, skipped`);
    }
  },

  triggerAction(action: ActionOf<ManagerKind>, data: ActionContext): void {
    answer(handlers, action, data);
  },

  executeActionGroup(action: ActionOf<'exe_actiongroup'>, data: ActionContext): void {
    for (const run of findGroupRuns(action, data)) {
      actionManager.executeActions(run.group.actions, run.data);
      if (run.data.cancel) data.cancel = true;
    }
  },

  evaluateConditional(action: ActionOf<'if_action'>, data: ActionContext): void {
    actionManager.executeActions(chooseBranch(action, data), data);
  },

  /** The actions run once for each round, and find its values as `valueref`. */
  executeLoop({ iterables, actions }: ActionOf<'foreach'>, data: ActionContext): void {
    for (const { valueref } of iterables) {
      actionManager.executeActions(actions, { ...data, iterables: valueref });
    }
  },

  logDebugMessage({ message }: ActionOf<'debug_trace'>): void {
    if (debug.debugMode) console.log('DEBUG:', message);
  },

  logErrorMessage({ message }: ActionOf<'debug_error'>): void {
    if (!debug.debugMode) return;
    console.error('ERROR:', message);
    debug.throwError();
  },

  /** The actions that a list would run now, with groups and conditions followed. None runs. */
  traceActions: (list: readonly ActionRecord[], data: ActionContext): ActionRecord[] =>
    trace(list, data, []),

  isJumpAction: (action: ActionRecord): boolean => isJump(action.kind),
};

const handlers: Handlers<ManagerKind> = {
  exe_actiongroup: actionManager.executeActionGroup,
  if_action: actionManager.evaluateConditional,
  foreach: actionManager.executeLoop,
  debug_trace: actionManager.logDebugMessage,
  debug_error: actionManager.logErrorMessage,
};

const report = throwError('actionManager');

function reportSkipped(action: ActionRecord, { context }: ActionContext): void {
  const { kind, id } = action as { kind: string; id?: string };
  const words = `${backtick(kind)} comes after a jump of ${nameOf(context)}`;
  warn('actionManager', 'executeActions', 'skip action:', id ?? '-', words);
}

/** Answers whether the action, or a list that it set off, has asked for another slide. */
function runInList(action: ActionRecord, data: ActionContext): boolean {
  actionManager.slideJumpPerformed = false;
  const jumps = isJump(action.kind) && !isLeaving(data.context);
  // What is written later has its place from the start: to add a field to a copy is slow.
  const own = { actionTarget: undefined, params: undefined, iterables: undefined, ...data };
  try {
    actionManager.executeAction(action, own);
  } catch (error) {
    const name = `${backtick(action.kind)} of ${nameOf(data.context)}`;
    report('executeActions', name, 'failed and the list goes on:', error);
  }
  if (own.cancel) data.cancel = true;
  return jumps || actionManager.slideJumpPerformed;
}

/**
 * A slide that is being replaced only says goodbye. It can't ask for another slide any more, unless the
 * learner does: as long as the next one waits for its pictures, this one is what they see.
 */
function isTooLate(kind: ActionKind, { context, eventType, isReading }: ActionContext): boolean {
  if (kind === 'close_window' || isReading || !isLeaving(context)) return false;
  if (isJump(kind) && presses.isNewWish()) return false;
  return eventType !== 'ontransitionout' || isJump(kind);
}

function isLeaving(context: BaseModel | undefined): boolean {
  const slide = context?.getClosestAncestor(isSlide, true) as Slide | undefined;
  return slide?.visit?.isReplaced === true;
}

const isSlide = (model: object): boolean => 'isSlide' in model;

function chooseBranch(action: ActionOf<'if_action'>, data: ActionContext): readonly ActionRecord[] {
  const isTrue = conditioner.evaluateAction(action, data);
  return (isTrue ? action.thenActions : action.elseActions) ?? [];
}

/** `callers` are the groups on the way here: one that calls itself adds nothing new. */
function trace(
  list: readonly ActionRecord[],
  data: ActionContext,
  callers: readonly ActionGroup[],
): ActionRecord[] {
  return list.flatMap((action) => {
    if (action.kind === 'if_action') return trace(chooseBranch(action, data), data, callers);
    if (action.kind !== 'exe_actiongroup') return [action];
    return findGroupRuns(action, data)
      .filter(({ group }) => !callers.includes(group))
      .flatMap((run) => trace(run.group.actions, run.data, [...callers, run.group]));
  });
}
