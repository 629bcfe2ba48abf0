/*
 * Runs lists of actions against a small tree of things and checks what a learner would notice, in
 * order, and what is warned of. Objects whose stage state changes, requests for a slide and
 * closing windows all write to one shared list, which makes the order across them comparable. Both
 * that list and the warnings start empty before each test, and the listeners are removed after it.
 * The cases cover how a list ends, is cancelled or goes on after a failure, how targets and groups
 * are found, and how runaway groups are stopped.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, TypedRef } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { openThings, type Thing, type ThingData } from '../../testing/Thing.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { actionator } from './actionator.ts';
import { actionManager } from './actionManager.ts';

const text = (value: string): TypedRef => ({ type: 'string', value });
const show = (object: string): ActionRecord => ({ kind: 'show', objRef: text(object) });
const goTo = (slide: string): ActionRecord => ({ kind: 'gotoplay', objRef: text(slide) });
/**
 * The further fields carry what a call may add, such as a scopeRef or params.
 */
const call = (id: string, more = {}): ActionRecord => ({ kind: 'exe_actiongroup', id, ...more });
const closeWindow: ActionRecord = { kind: 'close_window' };
const cancel: ActionRecord = { kind: 'cancel_event' };
/**
 * Without statements, "and" holds and "or" does not, so a branch is decided without any variable.
 */
const when = (isTrue: boolean, thenActions: ActionRecord[]): ActionRecord => ({
  kind: 'if_action',
  condition: { statement: { kind: isTrue ? 'and' : 'or', statements: [] } },
  thenActions,
});
/**
 * Adding joins strings and sums numbers: "A" and "da" give "Ada", 0 and 2 give 2.
 */
const write = (variable: string, value: TypedRef): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'add',
  value,
});
const group = (...actions: ActionRecord[]) => ({ kind: 'actiongroup' as const, actions });

/** What the learner would notice, in order. */
let happened: string[];
let warnings: string[];

/**
 * Has to follow the reset of happened, as its listeners write there. Only a change of OnStage is
 * noted, under the id of the object.
 */
function open(data: ThingData): { course: Thing; run(...list: ActionRecord[]): ActionContext } {
  const course = openThings(data);
  const none = {} as never;
  actionator.initialize(none, { isPreview: () => false } as never, none, none);
  for (const thing of course.objects()) {
    thing.playerProps.on('change:OnStage', () => happened.push(thing.id ?? ''));
  }
  return {
    course,
    // Hands back the context that the list ran with, because a cancelled event shows only as a
    // flag on it.
    run(...list) {
      const data: ActionContext = { context: course };
      actionManager.executeActions(list, data);
      return data;
    },
  };
}

// The list itself serves as the listeners' context, by which afterEach removes them. A test must
// therefore not assign a new array to happened, or they would stay for the next one.
beforeEach(() => {
  happened = [];
  warnings = [];
  vi.spyOn(console, 'warn').mockImplementation((words) => void warnings.push(words));
  pubSub.on(events.request.NEXT_SLIDE, (path) => happened.push(`to ${path}`), happened);
  pubSub.on(events.window.CLOSING, () => happened.push('window closes'), happened);
});

afterEach(() => {
  pubSub.off(undefined, undefined, happened);
  vi.restoreAllMocks();
});

describe('a list of actions', () => {
  // The jump stops b and c from being shown, and each of the two leaves a warning. Closing the
  // window comes after the jump as well, yet is carried out.
  it('ends with a jump, but still closes a window', () => {
    const { run } = open({ objects: [{ id: 'a' }, { id: 'b' }, { id: 'c' }] });
    run(show('a'), goTo('b'), show('b'), closeWindow, show('c'));
    expect(happened).toEqual(['a', 'to _player.b', 'window closes']);
    expect(warnings).toHaveLength(2);
    expect(warnings[0]).toContain('skip action:');
  });

  it.each<[string, ActionRecord]>([
    ['a group', call('leave')],
    ['one of several groups', call('_children.go')],
    ['a branch', when(true, [goTo('a')])],
    ['a round of a loop', { kind: 'foreach', iterables: [{ valueref: [] }], actions: [goTo('a')] }],
    ['a trigger that an action sets off', show('door')],
    ['a jump that no one answers', { kind: 'nextunansweredslide' }],
  ])('ends when the jump is in %s', (_, action) => {
    // For the groups of the children, a's jumps and b's is empty; the door likewise has a second
    // trigger after the one that jumps. The outer list must end although something harmless
    // follows the jump inside.
    const { run } = open({
      actionGroups: { leave: group(goTo('a')) },
      objects: [
        { id: 'a', actionGroups: { go: group(goTo('_this')) } },
        { id: 'b', actionGroups: { go: group() } },
        {
          id: 'door',
          events: [
            { kind: 'ontransitionin', actions: [goTo('_parent.a')] },
            { kind: 'ontransitionin', actions: [] },
          ],
        },
      ],
    });
    // Only the absence of b is checked, since what happens before it differs from row to row.
    run(action, show('b'));
    expect(happened).not.toContain('b');
  });

  // The flag has to travel from the branch through the group to the context of the outer list. The
  // same action in a loop leaves that context untouched.
  it('is cancelled from a group and from a branch, not from a loop', () => {
    const { run } = open({ actionGroups: { stay: group(when(true, [cancel])) } });
    expect(run(call('stay')).cancel).toBe(true);
    const loop: ActionRecord = {
      kind: 'foreach',
      iterables: [{ valueref: [] }],
      actions: [cancel],
    };
    expect(run(loop).cancel).toBeUndefined();
  });

  // Four actions fail, each in its own way: an unknown kind, no kind, a missing target and a
  // listener that throws. Each gives one warning, in the order of the list, and b is still shown.
  it('goes on after what cannot be done, and says what it was', () => {
    const { course, run } = open({ objects: [{ id: 'a' }, { id: 'b' }] });
    course.find('a').on('action:hide', () => {
      throw new Error('out of paint');
    });
    run(
      { kind: 'shwo', objRef: text('a') } as never,
      { objRef: text('a') } as never,
      show('nowhere'),
      { kind: 'hide', objRef: text('a') },
      show('b'),
    );
    expect(happened).toEqual(['b']);
    expect(warnings).toEqual([
      expect.stringContaining('`shwo`'),
      expect.stringContaining('Cannot execute action without `kind`'),
      expect.stringContaining('the object "nowhere" does not exist in this scope: "_player"'),
      expect.stringContaining('out of paint'),
    ]);
  });

  // The visit marked as replaced makes the list skip the object, while the window can still be
  // closed.
  it('leaves a slide alone that is being replaced', () => {
    const { course, run } = open({ objects: [{ id: 'a' }] });
    Object.assign(course, { isSlide: true, visit: { isReplaced: true } });
    run(show('a'), closeWindow);
    expect(happened).toEqual(['window closes']);
  });
});

it('lets a slide say goodbye, but not choose where to go', () => {
  const { course } = open({ objects: [{ id: 'a' }, { id: 'b' }] });
  Object.assign(course, { isSlide: true, visit: { isReplaced: true } });
  // The context is built by hand because run passes no eventType, and it is this one that lets a
  // replaced slide still show things. The jump is dropped without ending the list, so b follows a.
  const data = { context: course, eventType: 'ontransitionout' };
  actionManager.executeActions([show('a'), goTo('c'), show('b')], data);
  expect(happened).toEqual(['a', 'b']);
});

describe('the target of an action', () => {
  // The empty objRef is passed over and the variable named instead, so "da" is added to "A".
  it('is named by the first field that is not empty', () => {
    const { course, run } = open({ variables: [{ name: 'name', type: 'string', value: 'A' }] });
    run({ ...write('name', text('da')), objRef: text('') } as ActionRecord);
    expect(course.variables().get('name')?.value()).toBe('Ada');
  });

  // Child b has no inner object, which is no fault and gives no warning.
  it('is every child that has the rest of the path', () => {
    const inner = [{ id: 'inner' }];
    const { course, run } = open({
      objects: [{ id: 'a', objects: inner }, { id: 'b' }, { id: 'c', objects: inner }],
    });
    run(show('_children.inner'));
    // Both objects have the id "inner", so the list of what happened couldn't tell them apart.
    const shown = ['a', 'c'].map((id) => course.find(`${id}.inner`).prop('OnStage'));
    expect(shown).toEqual([true, true]);
    expect(warnings).toEqual([]);
  });
});

describe('an action group', () => {
  // With a scopeRef, "_this" in the course's own group means b. Called through the children, it
  // means the owner of each group, and b, which has none, is passed over silently.
  it('runs for its owner, for another scope, and for every child that has it', () => {
    const { run } = open({
      actionGroups: { appear: group(show('_this')) },
      objects: [
        { id: 'a', actionGroups: { appear: group(show('_this')) } },
        { id: 'b' },
        { id: 'c', actionGroups: { appear: group(show('_this')) } },
      ],
    });
    run(call('_player.appear', { scopeRef: text('b') }));
    run(call('_children.appear'));
    expect(happened).toEqual(['b', 'a', 'c']);
    expect(warnings).toEqual([]);
  });

  // The param is looked up by name among the values of the call, so "who" becomes "Ada".
  it('finds the values that it was called with', () => {
    const { course, run } = open({
      variables: [{ name: 'greeting', type: 'string', value: 'Hello, ' }],
      actionGroups: { greet: group(write('greeting', { type: 'param', value: 'who' })) },
    });
    run(call('greet', { params: { who: text('Ada') } }));
    expect(course.variables().get('greeting')?.value()).toBe('Hello, Ada');
  });

  // No group calls itself here, so watching for recursion alone wouldn't catch it. Each calls the
  // next twice, and the last of the 30 would run 2 to the power of 29 times for a single call of
  // the first. The second call of g0 adds no second warning.
  it('that doubles from group to group is ended, and the list goes on', () => {
    const names = Array.from({ length: 30 }, (_, place) => `g${place}`);
    const actionGroups = Object.fromEntries(
      names.map((name, place) => {
        // The last group has no next one and stays empty, so the chain is finite.
        const next = names[place + 1];
        return [name, next ? group(call(next), call(next)) : group()];
      }),
    );
    const { run } = open({ id: 'course', objects: [{ id: 'dog' }], actionGroups });
    run(call('g0'), call('g0'), show('dog'));
    expect(happened).toEqual(['dog']);
    expect(warnings).toEqual([expect.stringContaining('without end')]);
  });

  // Both calls inside the group lead back to it, yet one warning is all that may come of them, and
  // the list still reaches a.
  it('that calls itself, twice even, is ended and reported once', () => {
    const { run } = open({
      actionGroups: { echo: group(call('echo'), call('echo')) },
      objects: [{ id: 'a' }],
    });
    run(call('echo'), show('a'));
    expect(happened).toEqual(['a']);
    expect(warnings).toHaveLength(1);
  });
});

// The name n stands for 2 in the first round and 3 in the second, so the sum goes from 0 to 2 to
// 5.
it('runs a loop with the values of each round', () => {
  const { course, run } = open({ variables: [{ name: 'sum', type: 'number', value: 0 }] });
  const rounds = [2, 3].map((value) => ({ valueref: [{ name: 'n', type: 'number', value }] }));
  const actions = [write('sum', { type: 'valueref', value: 'n' })];
  run({ kind: 'foreach', iterables: rounds, actions } as ActionRecord);
  expect(course.variables().get('sum')?.value()).toBe(5);
});

// Groups and true branches are replaced by the actions inside them, and the false branch drops
// out. The group also calls itself, which must neither trap the trace nor list its jump twice.
it('foretells what a list would do, and does nothing of it', () => {
  const { course } = open({ actionGroups: { leave: group(goTo('a'), call('leave')) } });
  const list = [call('leave'), when(true, [closeWindow]), when(false, [cancel])];
  expect(actionManager.traceActions(list, { context: course })).toEqual([goTo('a'), closeWindow]);
  expect(happened).toEqual([]);
});
