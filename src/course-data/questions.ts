import type { ActionGroups, ActionRecord } from './actions.ts';
import type { ConditionStatement } from './conditions.ts';
import type { ObjectPath } from './references.ts';
import type { SlideReference } from './slideMap.ts';
import type { VariableRecord } from './variables.ts';

export type QuestionType =
  | 'multiplechoice'
  | 'truefalse'
  | 'hotspot'
  | 'wordbank'
  | 'multipleresponse'
  | 'likert'
  | 'sequence'
  | 'matching'
  | 'essay'
  | 'numeric'
  | 'fillin';

/** Something to choose, or to match it with. `lmstext` is reported and printed. */
export interface QuestionOption {
  id: string;
  lmstext: string;
}

/** A question of a slide. */
export interface InteractionRecord {
  id: string;
  type: QuestionType;
  maxpoints?: number;
  /** Counts in quiz scores. */
  istracked?: boolean;
  issurvey?: boolean;
  skipenabled?: boolean;
  lmstext?: string;
  lmsId?: string;
  choices?: QuestionOption[];
  statements?: QuestionOption[];
  /** Tried in order; the first that matches is the learner's answer. */
  answers?: AnswerRule[];
  /** Collects what the learner has answered, with the slide as context. */
  responseDefinition?: { actions: ActionRecord[] };
}

export interface AnswerRule {
  status: 'correct' | 'incorrect' | 'neutral';
  points?: number;
  actions?: ActionRecord[];
  evaluate: { statements: AnswerStatement[] };
}

export type AnswerStatement =
  /** Any response. */
  | { kind: 'other' }
  | { kind?: undefined; choiceid: string; ignorecase?: boolean }
  | { kind?: undefined; statement: ConditionStatement }
  | ConditionStatement;

/** A group of questions with a result. */
export interface QuizRecord {
  id: string;
  type?: string;
  lmstext?: string;
  issurvey?: boolean;
  /** Percent. */
  passPercent?: number;
  /** "viewed" counts only viewed questions as unanswered. */
  submitunanswered?: string;
  /** "partial" counts only viewed questions in the maximum. */
  scoretype?: string;
  resettype?: 'all' | 'incorrectonly';
  reviewtype?: string;
  sliderefs?: SlideReference[];
  quizrefs?: { id: ObjectPath; mustpass?: boolean; weight?: number }[];
  actionGroups?: ActionGroups;
  variables?: VariableRecord[];
}

/** The rule that completes the course. */
export interface ScoringRecord {
  /** Enough slides viewed, an action, a survey, or a quiz's result. */
  type: 'view' | 'action' | 'survey' | 'quiz';
  viewThreshold?: number;
  passStatus?: CourseStatus;
  failStatus?: CourseStatus;
  /** Only the first counts. */
  scoreRefs?: { ref: ObjectPath; mustpass?: boolean }[];
  weight?: number;
  /** The course's name and description for xAPI. */
  lmstext?: string;
  description?: string;
}

export type CourseStatus = 'complete' | 'incomplete' | 'pass' | 'fail';
