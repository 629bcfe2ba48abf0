import type { ActionOf, VariableRecord, VariableValue } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { backtick, throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { isNumeric } from '../../base/utils.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { replays } from '../actions/replay.ts';
import { varTypes } from '../constants.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { escapeText, unescapeText } from '../resumeText/escapeText.ts';

const shorthand = ['name', 'type', 'value', 'resume'] as const;

export interface Variable extends Accessors<VariableRecord, typeof shorthand>, Actionable {}

/** Stands in the resume data for a text that is as it was at the start. */
const UNCHANGED = '^';
/** Stands in the resume data between a value and its draft. No other text has this pair. */
const DRAFT = '^F';
/** Stands there before a number that the learner has typed. It is a text, and comes back as one. */
const TYPED = ' ';

/** A value of the course that conditions test, texts show and actions change. */
export class Variable extends BaseModel<VariableRecord> {
  static {
    extend(this, {
      mixins: [actionable],
      idAttribute: 'name',
      shorthand,
      answers: { adjustvar: 'adjust' } satisfies AnswersOf<'variable', Variable>,
    });
  }

  declare private initialValue: VariableValue;
  /** The initial value was drawn, and the next launch draws another one. */
  declare private hasRandomStart: boolean;
  /**
   * What the learner is writing in its place. The course hears of it when they leave the field, and the
   * next launch does when this one ends before.
   */
  declare draft?: string;

  override initialize(): void {
    this.hasRandomStart = this.isRandomValue();
    const start = this.getRandom(this.value());
    // Some courses write their numbers as texts.
    this.initialValue = this.isNumber() && isNumeric(start) ? Number(start) : start;
    this.value(this.initialValue, { silent: true });
  }

  isString(): boolean {
    return this.isType(varTypes.STRING);
  }

  isNumber(): boolean {
    return this.isType(varTypes.NUM);
  }

  isBoolean(): boolean {
    return this.isType(varTypes.BOOL);
  }

  adjust(action: ActionOf<'adjustvar'>, data: ActionContext): void {
    const isJoin = action.operator === 'add' && this.isString();
    const operator = isJoin ? 'addStrings' : action.operator;
    if (!Object.hasOwn(operators, operator)) {
      report('adjust', 'Invalid adjustment operator', backtick(operator));
      return;
    }
    const present = this.value();
    const operand = action.value
      ? resolver.getRef<VariableValue>(action.value, data.context, data)
      : present;
    const value = operators[operator](present, this.getRandom(operand));
    this.changeValue(replays.valueFor(this, value, operator !== 'set'));
  }

  /** Tells the triggers that watch this variable, then everyone. */
  changeValue(value: VariableValue): void {
    this.draft = undefined;
    const former = this.value();
    if (value === former) return;
    this.value(value);
    pubSub.trigger(events.variable.CHANGED, this.absoluteId, value, former);
  }

  hasInitValue(): boolean {
    return this.value() === this.initialValue;
  }

  /** It will not be as it is now by itself when the learner comes back. */
  isWorthKeeping(): boolean {
    return this.hasRandomStart || !this.hasInitValue() || this.draft !== undefined;
  }

  /** Triggers hear nothing of it; texts that show the variable follow. */
  restoreValue(value: VariableValue): void {
    this.draft = undefined;
    this.value(value, { silent: true });
    this.trigger(events.variable.REFRESH_VIEW);
  }

  resetValue(): void {
    this.restoreValue(this.initialValue);
  }

  wipe(): void {
    this.resetValue();
  }

  isRandomValue(value: unknown = this.value()): boolean {
    return this.isNumber() && resolver.isRandomToken(value);
  }

  /** `RAND|1|6` becomes a whole number from 1 to 6; anything else stays as it is. */
  getRandom(value: VariableValue): VariableValue {
    if (!this.isRandomValue(value)) return value;
    const [, low = 0, high = 0] = String(value).split('|').map(toNumber);
    return low + Math.floor(Math.random() * (high - low + 1));
  }

  shouldResume(): boolean {
    return this.resume() !== false;
  }

  /** For the resume data. Their list packs boolean variables itself. */
  getEncodedValue(longestText?: number): string {
    const { draft } = this;
    const value = this.encodeValue(longestText);
    return Chunk.create(
      draft === undefined ? value : value + DRAFT + encodeText(draft, longestText),
    );
  }

  setEncodedValue(chunk: Chunk): void {
    const [content = '', draft] = chunk.encodedString.split(DRAFT);
    if (this.isString()) {
      if (content !== UNCHANGED) this.restoreValue(unescapeText(content));
    } else if (content.startsWith(TYPED)) {
      this.restoreValue(unescapeText(content.slice(TYPED.length)));
    } else {
      const number = Number(new Chunk(Chunk.create(content)).getSignedValue());
      if (Number.isFinite(number)) this.restoreValue(number);
    }
    this.draft = draft && unescapeText(draft);
  }

  private encodeValue(longestText?: number): string {
    const value = this.value();
    if (this.isNumber()) {
      const isTyped = typeof value === 'string' && longestText === undefined;
      return isTyped ? TYPED + encodeText(value) : Chunk.contentOfNumber(value);
    }
    return this.hasInitValue() ? UNCHANGED : encodeText(String(value ?? ''), longestText);
  }
}

const report = throwError('Variable');

/** An emoji is two characters long, and half of one is none. */
const encodeText = (text: string, length?: number): string =>
  escapeText(text.slice(0, length).replace(/[\ud800-\udbff]$/, ''));

type Operator = (a: VariableValue, b: VariableValue) => VariableValue;

const operators: Record<ActionOf<'adjustvar'>['operator'] | 'addStrings', Operator> = {
  set: (_, b) => b,
  toggle: (a) => !a,
  add: exactIfWhole((a, b) => a + b),
  sub: exactIfWhole((a, b) => a - b),
  mult: exactIfWhole((a, b) => a * b),
  div: (a, b) => round(toNumber(a) / toNumber(b)),
  addStrings: (a, b) => `${a ?? ''}${b ?? ''}`,
};

function exactIfWhole(calculate: (a: number, b: number) => number): Operator {
  return (first, second) => {
    const a = toNumber(first);
    const b = toNumber(second);
    const result = calculate(a, b);
    return Number.isInteger(a) && Number.isInteger(b) ? result : round(result);
  };
}

/** To 7 significant digits, so that 0.1 and 0.2 make 0.3. */
function round(value: number): number {
  return Number(value.toPrecision(7));
}

/** The number that the value's text begins with. */
function toNumber(value: unknown): number {
  return typeof value === 'number' ? value : Number.parseFloat(String(value));
}
