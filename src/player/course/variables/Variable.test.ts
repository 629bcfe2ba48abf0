/*
 * Checks what a variable does with its value: arithmetic, announcements, random starts, reset and
 * the way through the resume data. `make` opens a course with one variable, and `adjust` sends it
 * the same kind of action that a trigger would. Changes published to everyone gather in
 * `announced`, which is renewed for each test. The last test leaves the course out and uses two
 * `Variables` lists, one to write the record and one to read it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { TypedRef, VariableRecord, VariableValue } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { openThings } from '../../testing/Thing.ts';
import type { Variable } from './Variable.ts';
import { Variables } from './Variables.ts';

type Type = VariableRecord['type'];

/**
 * The type follows from the value unless it is given, as for a number written as text.
 */
const variable = (value: VariableValue, type = typeof value as Type): VariableRecord =>
  ({ kind: 'variable', name: 'it', type, value }) as VariableRecord;

function make(record: VariableRecord): Variable {
  const course = openThings({ variables: [record] });
  return course.variables().get('it') as Variable;
}

function adjust(target: Variable, operator: string, value?: VariableValue): void {
  // Without a value the action has no operand, and the variable's present value takes its place.
  // `toggle` ignores it either way.
  const operand = value === undefined ? undefined : ({ type: 'object', value } as TypedRef);
  const action = { kind: 'adjustvar', variable: 'it', operator, value: operand } as never;
  target.triggerAction(action, { context: target });
}

let announced: unknown[][];
beforeEach(() => {
  announced = [];
  // The array is also the context of the subscription, by which `afterEach` can drop it without
  // naming the event or the callback.
  pubSub.on(events.variable.CHANGED, (...change) => announced.push(change), announced);
});
afterEach(() => {
  pubSub.off(undefined, undefined, announced);
  vi.restoreAllMocks();
});

// Unless both operands are whole, results are rounded to 7 significant digits: 1234567.9 becomes
// 1234568. Whole operands skip this for all but `div`, or 123456790 would turn into 123456800.
// Text counts as the number it begins with, so `3 pieces` is 3 and `pieces` is NaN. `set` takes a
// value of another type as it is.
it.each<[VariableValue, string, VariableValue | undefined, VariableValue]>([
  [0.1, 'add', 0.2, 0.3],
  [1234567.8, 'add', 0.1, 1234568],
  [123456789, 'add', 1, 123456790],
  [123456789, 'sub', 1, 123456788],
  [3, 'mult', 4, 12],
  [0.1, 'mult', 3, 0.3],
  [1, 'div', 3, 0.3333333],
  [1, 'div', 0, Number.POSITIVE_INFINITY],
  [2, 'add', '3 pieces', 5],
  [2, 'add', 'pieces', Number.NaN],
  ['x', 'add', 'abc', 'xabc'],
  [true, 'toggle', undefined, false],
  [5, 'set', 'five', 'five'],
])('%s %s %s makes %s', (start, operator, operand, result) => {
  const target = make(variable(start));
  adjust(target, operator, operand);
  expect(target.value()).toBe(result);
});

it('tells its own listeners of a change and then everyone, and nobody when nothing changes', () => {
  const target = make(variable(2));
  target.on('change:value', () => announced.push(['itself']));
  adjust(target, 'set', 2);
  adjust(target, 'set', 3);
  // Setting 2 again leaves no entry. The published change carries the id, the new value and the
  // former one.
  expect(announced).toEqual([['itself'], ['_player.it', 3, 2]]);
});

it('keeps its value when asked for what it cannot do', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const target = make(variable(2));
  // Every object inherits a `toString`, so a plain lookup among the operators would find one and
  // call it.
  adjust(target, 'toString', 3);
  expect(target.value()).toBe(2);
  expect(warn).toHaveBeenCalledWith(
    expect.stringContaining('Invalid adjustment operator `toString`'),
  );
});

it('starts with a number that the course writes as text', () => {
  expect(make(variable('2.5', 'number')).value()).toBe(2.5);
});

it('draws a random number once at the start, and anew for each action', () => {
  const random = vi.spyOn(Math, 'random').mockReturnValue(0);
  const target = make(variable('RAND|1|6', 'number'));
  expect(target.value()).toBe(1);
  // The draw is 1 + floor(0.999 * 6) = 6, the upper end; 0 gave the lower end, 1.
  random.mockReturnValue(0.999);
  adjust(target, 'set', 'RAND|1|6');
  expect(target.value()).toBe(6);
  pubSub.trigger(events.player.RESET);
  // The random source still gives 0.999, so a new draw would be 6. The reset brings back the value
  // drawn at the start.
  expect(target.value()).toBe(1);
});

it('goes back to its start without a change that triggers hear', () => {
  const target = make(variable('Ada'));
  target.changeValue('Grace');
  const changed = vi.fn();
  const redraw = vi.fn();
  target.on({ 'change:value': changed, 'variable:refreshView': redraw });
  pubSub.trigger(events.player.RESET);
  expect(target.hasInitValue()).toBe(true);
  expect(redraw).toHaveBeenCalledOnce();
  expect(changed).not.toHaveBeenCalled();
  // The one entry is the change to Grace, from before the reset.
  expect(announced).toHaveLength(1);
});

it('comes back from the resume data', () => {
  const booleans = Array.from({ length: 7 }, (_, index) => ({
    ...variable(false),
    name: `b${index}`,
  }));
  const records = [
    ...booleans,
    { ...variable('kept'), name: 'start' },
    { ...variable(''), name: 'text' },
    { ...variable(0), name: 'price' },
    { ...variable(0), name: 'count' },
    { ...variable(0), name: 'typed' },
    { ...variable(1), name: 'emptied' },
    { ...variable('draft'), name: 'passing', resume: false },
    { ...variable('full'), name: 'cleared' },
  ];
  // Awkward values on purpose: `^` also marks an unchanged text in the record, and `5.0` and the
  // empty text sit in number variables, where they must come back as texts and not as 5 or 0.
  const values = {
    b0: true,
    b6: true,
    text: `^1,% “it's”`,
    price: -2.5,
    count: -70,
    typed: '5.0',
    emptied: '',
    passing: 'no',
  };
  const left = new Variables(records);
  // With each value at its start and no draft there is nothing worth keeping, so the fallback is
  // returned.
  expect(left.getResumeDataOrReturn('nothing')).toBe('nothing');
  for (const [name, value] of Object.entries(values)) left.get(name)?.value(value);
  // As an author's script may set it.
  left.get('cleared')?.value(null as never);
  // Set after the values and past `changeValue`, which would clear them. `^F` is the mark between
  // value and draft, so it has to be escaped inside one. The empty draft must not be lost as if
  // there were none.
  const drafts = { start: '', text: 'maybe, ^F', count: '7' };
  for (const [name, draft] of Object.entries(drafts))
    Object.assign(left.get(name) ?? {}, { draft });

  // Built from the same records, because the data hold no names and are matched by order.
  const found = new Variables(records);
  expect(found.setResumeData(`${left.getResumeData()}rest`)).toBe('rest');
  const back = Object.fromEntries(found.map((each) => [each.name(), each.value()]));
  // `start` was at its initial value, `passing` is excluded from resuming, and the null in
  // `cleared` is written as an empty text.
  const others = { b1: false, start: 'kept', passing: 'draft', cleared: '' };
  expect(back).toMatchObject({ ...values, ...others });
  const written = found.filter(({ draft }) => draft !== undefined);
  expect(Object.fromEntries(written.map((each) => [each.name(), each.draft]))).toEqual(drafts);
});
