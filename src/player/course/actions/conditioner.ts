/*
 * Decides whether a condition holds, and puts numeric ones into words. A statement is a tree:
 * groups recurse through `evaluateStatements`, while the other kinds go to a helper that reads
 * their operands with `read`. That asks the resolver from the model at hand and passes the
 * action's context along when an action is running. An operator or kind that is not known is
 * reported and counts as false; a missing statement is false without a report. Nothing is stored
 * between calls.
 */
import type {
  ActionOf,
  CompareStatement,
  ConditionStatement,
  TypedRef,
} from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { backtick, nameOf, throwError } from '../../base/errorManager.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { ActionContext } from './ActionContext.ts';
import { comparisons, textOf } from './comparison.ts';

/** Where the operands' paths begin: a running action's context, or a model. */
type Context = ActionContext | BaseModel;

/**
 * `nand` and `nor` are not needed here: they are evaluated as the opposite of these two.
 */
type Combiner = 'and' | 'or';
type Statement<Kind extends ConditionStatement['kind']> = Extract<
  ConditionStatement,
  { kind: Kind }
>;

/**
 * Messages begin with this name and the one passed first, as in `conditioner::evaluate - `.
 */
const report = throwError('conditioner');

/** Tells whether the conditions hold that an author has set, or a question's answer. */
export const conditioner = {
  evaluateAction: ({ condition }: ActionOf<'if_action'>, context: Context): boolean =>
    conditioner.evaluateStatement(condition?.statement, context),

  evaluateStatement(statement: ConditionStatement | undefined, context: Context): boolean {
    // The methods here call each other by way of `conditioner`, so they keep working when taken
    // off the object.
    switch (statement?.kind) {
      case 'and':
      case 'or':
        return conditioner.evaluateStatements(statement.kind, statement.statements, context);
      case 'nand':
        // With no statements `nand` is false and `nor` is true, the reverse of an empty `and` and
        // `or`.
        return !conditioner.evaluateStatements('and', statement.statements, context);
      case 'nor':
        return !conditioner.evaluateStatements('or', statement.statements, context);
      case 'compare':
        return compare(statement, context);
      case 'varexists':
      case 'actiongroupexists':
        // The statement has a `type` and `value` of its own and so serves as the reference itself.
        return lookUp(statement, context) != null;
      case 'stateexists':
        return hasState(statement, context);
      case 'hittestpoint':
        return isHit(statement, context);
      case 'pair':
        // Both halves must match. Without a response the comparison is with undefined, which gives
        // false.
        return (
          statement.statementResponse === statement.statementid &&
          statement.choiceResponse === statement.choiceid
        );
      case 'isdescendant':
        return isDescendant(statement, context);
      case 'containstext':
        return containsText(statement, context);
      default:
        // An error here names a kind of our own that still needs its case above.
        statement satisfies undefined;
        // A missing statement also ends up here and stays unreported.
        if (statement) reportUnknown('statement', (statement as { kind: unknown }).kind, context);
        return false;
    }
  },

  /** Stops at the first statement that decides. */
  evaluateStatements(combiner: Combiner, list: ConditionStatement[], context: Context): boolean {
    // Groups may lie within groups. For an `and` of a false and a true statement the second is
    // never evaluated, so its operands are not read or reported either.
    const holds = (statement: ConditionStatement): boolean =>
      conditioner.evaluateStatement(statement, context);
    return combiner === 'and' ? list.every(holds) : list.some(holds);
  },

  /** The statement as a learner reads it in the review of a numeric question. */
  statementToString(statement: ConditionStatement | undefined, context: BaseModel): string {
    switch (statement?.kind) {
      case 'and':
      case 'or':
      case 'nand':
      case 'nor':
        // Groups within groups get no brackets: an `or` inside an `and` reads as `a or b and c`.
        return statement.statements
          .map((each) => conditioner.statementToString(each, context))
          .join(` ${statement.kind} `);
      case 'compare': {
        const { first, second } = operandsOf(statement);
        // The words bring their own spaces, since the three parts are joined without any.
        const words = comparisons[statement.operator]?.words ?? ',';
        return operandToString(first, context) + words + operandToString(second, context);
      }
      default:
        return '';
    }
  },
};

/**
 * The presence of the property decides, not its value, so an action's context must not have one of
 * this name.
 */
const isModel = (context: Context): context is BaseModel => 'isModel' in context;

const modelOf = (context: Context): BaseModel => (isModel(context) ? context : context.context);

/**
 * The third argument lets `param` and `actparam` operands be read; a bare model has none to offer.
 */
const read = <T = unknown>(ref: TypedRef, context: Context): T =>
  resolver.getRef<T>(ref, modelOf(context), isModel(context) ? undefined : context);

/** What lies at the path that the reference gives. It need not be there. */
function lookUp<T>(ref: TypedRef, context: Context): T | undefined {
  // Two steps: the reference yields a path, and the path yields the object. An empty path is not
  // resolved at all.
  const path = read<string | undefined>(ref, context);
  return path ? resolver.resolvePath<T>(path, modelOf(context), { optional: true }) : undefined;
}

const operandsOf = (statement: CompareStatement): { first: TypedRef; second: TypedRef } => ({
  first: { type: statement.typea, value: statement.valuea } as TypedRef,
  second: { type: statement.typeb, value: statement.valueb } as TypedRef,
});

function compare(statement: CompareStatement, context: Context): boolean {
  const { operator } = statement;
  // An own-property check keeps inherited names such as `toString` from passing as operators.
  if (!Object.hasOwn(comparisons, operator)) {
    reportUnknown('operator', operator, context);
    return false;
  }
  const { first, second } = operandsOf(statement);
  // Both operands are read before they are compared, so two missing variables give two reports.
  const [a, b] = [first, second].map((operand) => readOperand(operand, context));
  return comparisons[operator].holds(a, b);
}

function reportUnknown(part: 'operator' | 'statement', word: unknown, context: Context): void {
  const owner = nameOf(modelOf(context));
  report(
    'evaluate',
    `Cannot evaluate unsupported ${part}`,
    backtick(word),
    'in a condition of',
    owner,
  );
}

/**
 * An undefined value is reported for variables but still handed on, and the comparison decides
 * what it means.
 */
function readOperand(operand: TypedRef, context: Context): unknown {
  const value = read(operand, context);
  // Those that the player gives to objects, such as `_hover`, only some objects have.
  if (value === undefined && /^var(iable)?$/.test(operand.type) && !isOfPlayer(operand)) {
    const owner = nameOf(modelOf(context));
    report(
      'evaluate',
      'no variable',
      `${backtick(operand.value)}, a condition of ${owner} goes without`,
    );
  }
  return value;
}

/**
 * Looks at the last part of the path: `circle._hover` matches, `_player.points` does not.
 */
const isOfPlayer = ({ value }: TypedRef): boolean => /(^|[.#])_[^.]*$/.test(String(value));

const operandToString = (operand: TypedRef, context: BaseModel): string =>
  operand.type === 'property' ? 'Correct Response' : textOf(read(operand, context));

interface Stateful {
  getStateFromName?(name: string): unknown;
}

function hasState({ objRef, stateRef }: Statement<'stateexists'>, context: Context): boolean {
  const object = lookUp<Stateful>(objRef, context);
  // The state's name is read only if the object is found and can look up states.
  return Boolean(object?.getStateFromName?.(read(stateRef, context)));
}

/** An object. Its drawing knows what it covers. */
interface Hittable {
  currView?: { coversSlidePoint?(x: number, y: number): boolean } | null;
}

function isHit({ objRef, xPos, yPos }: Statement<'hittestpoint'>, context: Context): boolean {
  // The reference's value is itself the path here; `hasState`, in contrast, reads the reference to
  // get one.
  const object = resolver.resolvePath<Hittable>(objRef.value as string, modelOf(context));
  return object?.currView?.coversSlidePoint?.(read(xPos, context), read(yPos, context)) ?? false;
}

function isDescendant(statement: Statement<'isdescendant'>, context: Context): boolean {
  const { typea, targeta, typeb, targetb } = statement;
  const inner = absoluteIdAt({ type: typea, value: targeta } as TypedRef, context);
  const outer = absoluteIdAt({ type: typeb, value: targetb } as TypedRef, context);
  // The closing dots make `a.group10` no descendant of `a.group1`, while equal ids do match.
  // Without the check for both ids, two objects that are not found would both read `undefined.`
  // and match.
  return Boolean(inner && outer) && `${inner}.`.startsWith(`${outer}.`);
}

function absoluteIdAt(ref: TypedRef, context: Context): string | null | undefined {
  const path = read<string | undefined>(ref, context);
  // The path is resolved from the player down, without a model to start from.
  return path ? resolver.resolvePath<BaseModel>(prefixWithPlayer(path))?.absoluteId : undefined;
}

function containsText(statement: Statement<'containstext'>, context: Context): boolean {
  const { targetref, searchref, casesensitive } = statement;
  const textAt = (ref: TypedRef): string => {
    const text = textOf(read(ref, context));
    // Unless the flag is exactly true, both texts are lowered. An empty search text is found in
    // any text.
    return casesensitive === true ? text : text.toLowerCase();
  };
  return textAt(targetref).includes(textAt(searchref));
}
