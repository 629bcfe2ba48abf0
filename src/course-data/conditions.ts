import type { TypedRef } from './references.ts';

export type CompareOperator =
  | 'eq'
  | 'noteq'
  /** Equal, without regard to case. */
  | 'iceq'
  /** Not equal, without regard to case. */
  | 'icneq'
  | 'gt'
  | 'lt'
  | 'gte'
  | 'lte'
  /** One operand is a list that contains the other. */
  | 'has'
  /** As `has`, without regard to case. */
  | 'ichas';

/** Compares two typed references that are written into one record. */
export interface CompareStatement {
  kind: 'compare';
  operator: CompareOperator;
  typea: TypedRef['type'];
  valuea: TypedRef['value'];
  typeb: TypedRef['type'];
  valueb: TypedRef['value'];
}

/** True when the response to a matching question joins this statement and this choice. */
export interface PairStatement {
  kind: 'pair';
  statementid: string;
  choiceid: string;
  /** Joined in from the learner's response before the statement is evaluated. */
  statementResponse?: string;
  choiceResponse?: string;
}

/** A tree of tests. Groups stop at the first statement that decides. */
export type ConditionStatement =
  | CompareStatement
  | PairStatement
  | { kind: 'and' | 'or' | 'nand' | 'nor'; statements: ConditionStatement[] }
  /** The path that this typed reference yields must resolve. */
  | ({ kind: 'varexists' | 'actiongroupexists' } & TypedRef)
  | { kind: 'stateexists'; objRef: TypedRef; stateRef: TypedRef }
  /** `xPos` and `yPos` are in slide coordinates. */
  | { kind: 'hittestpoint'; objRef: TypedRef; xPos: TypedRef; yPos: TypedRef }
  | {
      kind: 'isdescendant';
      typea: TypedRef['type'];
      targeta: TypedRef['value'];
      typeb: TypedRef['type'];
      targetb: TypedRef['value'];
    }
  | { kind: 'containstext'; targetref: TypedRef; searchref: TypedRef; casesensitive?: boolean };

/** A missing statement is false. */
export interface Condition {
  statement?: ConditionStatement;
}
