import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { CompareOperator, ConditionStatement, TypedRef } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from './ActionContext.ts';
import { conditioner } from './conditioner.ts';

/**
 * Taking the methods off the object works because they call each other through `conditioner`, not
 * through `this`.
 */
const { evaluateStatement, statementToString } = conditioner;

class Place extends BaseModel {
  static {
    // The conditions below name `circle` and `score` without any path; they are found on the slide
    // through these two maps.
    extend(this, { resolveables: ['objects', 'actionGroups'] });
  }
}

/**
 * It covers a single point, (12, 30), and has a single state. An unknown state name gives
 * undefined, which the evaluator turns into false.
 */
const circle = {
  currView: { coversSlidePoint: (x: number, y: number) => x === 12 && y === 30 },
  getStateFromName: (name: string) => ['Correct'].find((state) => state === name),
};
const slide = new Place({ id: 'slide', objects: { circle }, actionGroups: { score: {} } });

const text = (value: string): TypedRef => ({ type: 'string', value });
const number = (value: number): TypedRef => ({ type: 'number', value });

/**
 * Calling `comparison` above its declaration works because function declarations are hoisted.
 */
const yes: ConditionStatement = comparison('eq', 1, 1);
const no: ConditionStatement = comparison('eq', 1, 2);

function comparison(operator: CompareOperator, a: unknown, b: unknown): ConditionStatement {
  // The type `object` stands on both sides so that a row can hold whatever it likes, lists, NaN
  // and undefined included.
  return { kind: 'compare', operator, typea: 'object', valuea: a, typeb: 'object', valueb: b };
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
// This also undoes the spy on `resolver.resolvePath`, which would otherwise answer for the tests
// that follow.
afterEach(() => void vi.restoreAllMocks());

/**
 * One array shared by the rows, so `eq` meets the very same object on both sides. Its 5 is a
 * number: the row that looks for the text '5' in it expects false.
 */
const list = ['a', 5];
// Text that reads as a number equals that number, so '' is 0 and '0x10' is 16, but '5 pieces' is
// not 5. Two texts are ordered as texts: '10' is not greater than '9', though it is greater than
// the number 9. Undefined equals null but neither 0 nor ''. Membership works from either side, and
// `ic` operators ignore case.
it.each<[unknown, CompareOperator, unknown, boolean]>([
  ['5', 'eq', 5, true],
  [' 5e0 ', 'eq', 5, true],
  ['0x10', 'eq', 16, true],
  ['', 'eq', 0, true],
  ['5 pieces', 'eq', 5, false],
  ['Yes', 'eq', 'yes', false],
  ['it\u2019s \u201Cso\u201D', 'eq', 'it\'s "so"', true],
  [true, 'eq', '1', true],
  [true, 'eq', 'true', false],
  [undefined, 'eq', null, true],
  [undefined, 'eq', 0, false],
  [undefined, 'eq', '', false],
  [Number.NaN, 'eq', Number.NaN, false],
  [list, 'eq', list, true],
  [['a'], 'eq', 'a', false],
  ['5', 'noteq', 5, false],
  ['Yes', 'iceq', 'yes', true],
  ['IT\u2019S', 'iceq', "it's", true],
  [true, 'iceq', 'True', true],
  [undefined, 'iceq', '', true],
  ['Yes', 'icneq', 'no', true],
  ['10', 'gt', '9', false],
  [10, 'gt', 9, true],
  ['10', 'gt', 9, true],
  ['b', 'lt', 'a', false],
  [5, 'gte', '5', true],
  ['a', 'lte', 'a', true],
  [null, 'lte', 0, true],
  [undefined, 'lte', 3, false],
  [undefined, 'gte', undefined, false],
  [list, 'has', 'a', true],
  ['a', 'has', list, true],
  [list, 'has', '5', false],
  ['choice', 'has', 'choices.7', true],
  ['A', 'has', { first: 'A' }, true],
  ['A', 'has', undefined, false],
  ['A', 'has', list, false],
  ['A', 'ichas', list, true],
  [['Fish'], 'ichas', 'fish', true],
])('%j %s %j is %s', (a, operator, b, isTrue) => {
  expect(evaluateStatement(comparison(operator, a, b), slide)).toBe(isTrue);
});

// An empty `and` holds and an empty `or` does not, as with `every` and `some`. The exists
// statements spread a reference into themselves because they carry its `type` and `value`
// directly.
it.each<[string, ConditionStatement, boolean]>([
  ['all of them', { kind: 'and', statements: [yes, yes] }, true],
  ['all but one', { kind: 'and', statements: [yes, no] }, false],
  ['one of them', { kind: 'or', statements: [no, yes] }, true],
  ['not all', { kind: 'nand', statements: [yes, no] }, true],
  ['none', { kind: 'nor', statements: [no, no] }, true],
  ['not none', { kind: 'nor', statements: [no, yes] }, false],
  ['and of nothing', { kind: 'and', statements: [] }, true],
  ['or of nothing', { kind: 'or', statements: [] }, false],
  ['a group that is there', { kind: 'actiongroupexists', ...text('score') }, true],
  ['a variable that is not', { kind: 'varexists', ...text('#points') }, false],
  [
    'a state of an object',
    { kind: 'stateexists', objRef: text('circle'), stateRef: text('Correct') },
    true,
  ],
  [
    'a state that it lacks',
    { kind: 'stateexists', objRef: text('circle'), stateRef: text('_default') },
    false,
  ],
  ['a state of nothing', { kind: 'stateexists', objRef: text('x'), stateRef: text('Up') }, false],
  [
    'a pair that fits',
    {
      kind: 'pair',
      statementid: 'statements.1',
      choiceid: 'choices.2',
      statementResponse: 'statements.1',
      choiceResponse: 'choices.2',
    },
    true,
  ],
  [
    'a pair without a response',
    { kind: 'pair', statementid: 'statements.1', choiceid: 'choices.2' },
    false,
  ],
  [
    'a text in a text',
    { kind: 'containstext', targetref: text('Blue Whale'), searchref: text('whale') },
    true,
  ],
  [
    'a text in other letters',
    {
      kind: 'containstext',
      targetref: text('Blue Whale'),
      searchref: text('whale'),
      casesensitive: true,
    },
    false,
  ],
  [
    'a number in a text',
    { kind: 'containstext', targetref: text('No. 7'), searchref: number(7) },
    true,
  ],
])('tells %s', (_what, statement, isTrue) => {
  expect(evaluateStatement(statement, slide)).toBe(isTrue);
  // A missing variable, state or object is an ordinary no here, not something to report.
  expect(console.warn).not.toHaveBeenCalled();
});

it('finds an object below another, but not below one whose id merely begins alike', () => {
  // These are complete ids, so `slide.group1` is found only once `_player.` stands before it,
  // while a path that already has the prefix must keep just the one.
  const ids = ['_player.slide.group1', '_player.slide.group1.shape', '_player.slide.group10'];
  vi.spyOn(resolver, 'resolvePath').mockImplementation(
    (path) => (ids.includes(path) ? { absoluteId: path } : undefined) as never,
  );
  const isBelow = (targeta: string, targetb: string): boolean => {
    const types = { typea: 'string', typeb: 'string' } as const;
    return evaluateStatement({ kind: 'isdescendant', targeta, targetb, ...types }, slide);
  };
  expect(isBelow('slide.group1.shape', '_player.slide.group1')).toBe(true);
  // An object counts as below itself.
  expect(isBelow('slide.group1', 'slide.group1')).toBe(true);
  // As plain text `group10` begins with `group1`; the dot that the evaluator adds to both ids
  // tells them apart.
  expect(isBelow('slide.group10', 'slide.group1')).toBe(false);
  expect(isBelow('slide.group1', 'slide.gone')).toBe(false);
});

it('asks the object on the slide whether a point hits it', () => {
  // The height stays at 30, which the circle covers, so x alone decides. No `square` exists on the
  // slide, and that counts as a miss.
  const isHit = (path: string, x: number): boolean => {
    const at = { xPos: number(x), yPos: number(30) };
    return evaluateStatement({ kind: 'hittestpoint', objRef: text(path), ...at }, slide);
  };
  expect([isHit('circle', 12), isHit('circle', 13), isHit('square', 12)]).toEqual([
    ...[true, false, false],
  ]);
});

it('reads the parameters of the running action', () => {
  // `goal` is found among the params as a typed reference, `clicks` directly on the context; both
  // give 3. Having no `isModel`, this object is taken for the context of an action, and its
  // `context` for the model.
  const context = { context: slide, params: { goal: number(3) }, clicks: 3 };
  const condition: ConditionStatement = {
    kind: 'compare',
    operator: 'eq',
    typea: 'param',
    valuea: 'goal',
    typeb: 'actparam',
    valueb: 'clicks',
  };
  const action = { kind: 'if_action', condition: { statement: condition } } as const;
  expect(conditioner.evaluateAction(action, context as unknown as ActionContext)).toBe(true);
  // An action without a statement does not hold.
  expect(conditioner.evaluateAction({ kind: 'if_action', condition: {} }, slide)).toBe(false);
});

it('reports an operator that it does not know, and says no', () => {
  // The operands are equal, so the false can only come from the operator.
  expect(evaluateStatement(comparison('about' as CompareOperator, 1, 1), slide)).toBe(false);
  expect(console.warn).toHaveBeenCalledWith(
    'conditioner::evaluate - Cannot evaluate unsupported operator `about` in a condition of `slide`',
  );
});

describe('in words', () => {
  // The `property` operand is worded as Correct Response and never read, which is why the slide
  // needs no `$Value`. `has` has no words of its own and falls back to a bare comma.
  it.each<[string, ConditionStatement]>([
    [
      'Correct Response is greater than 5 and Correct Response is less than or equal to 9',
      { kind: 'and', statements: [response('gt', 5), response('lte', 9)] },
    ],
    ['Correct Response,5', response('has', 5)],
  ])('%s', (words, statement) => {
    expect(statementToString(statement, slide)).toBe(words);
  });

  function response(operator: CompareOperator, value: number): ConditionStatement {
    const answer = { typea: 'property', valuea: '$Value' } as const;
    return { kind: 'compare', operator, ...answer, typeb: 'number', valueb: value };
  }
});
