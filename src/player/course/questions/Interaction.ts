import type {
  ActionOf,
  AnswerRule,
  InteractionRecord,
  QuestionOption,
} from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { PATH_DELIMITER, refs } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import type { Attributes } from '../../base/Model.ts';
import { courseTime } from '../../time/courseTime.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { statuses } from '../constants.ts';
import { type InteractionResumable, interactionResumable } from '../resume/interactionResumable.ts';
import { Standing } from '../resume/Standing.ts';
import { storeResults } from '../resume/storeResults.ts';
import type { Slide } from '../slide/Slide.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { presses } from '../triggers/presses.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variable } from '../variables/Variable.ts';
import { findCorrectValues } from './correctValues.ts';
import { interactionHelper } from './interactionHelper.ts';
import { toPoints } from './marks.ts';
import { isAnswer, type ResponseItem, type ResponseValue, toNumber, toValue } from './responses.ts';
import { tryQuestion } from './tryQuestion.ts';

const shorthand = [
  'type',
  'maxpoints',
  'istracked',
  'issurvey',
  'skipenabled',
  'choices',
  'statements',
  'responseDefinition',
] as const;

const playerPropNames = {
  AttemptCount: 0,
  Status: statuses.INCOMPLETE as string,
  /** The number of a numeric question, and otherwise the list of responses. */
  Value: '' as unknown,
  Description: '',
  Score: 0,
  /** Stays when the slide starts afresh. */
  LastScore: 0,
  AnswerIndex: -1,
  Answered: false,
  /** It was handed in blank, with the rest. */
  Unanswered: false,
  Viewed: false,
  Sent: false,
  QuestionIndex: -1,
};

export interface Interaction
  extends Accessors<InteractionRecord, typeof shorthand>,
    Actionable,
    Propertizable<typeof playerPropNames & { CorrectResponse: ResponseValue[] }>,
    InteractionResumable {}

/** The question's properties as they were when it was judged. */
export interface Attempt extends Attributes {
  responses: ResponseItem[];
  /** Milliseconds since the course started. */
  Latency: number;
}

/**
 * A question of a slide. It collects what the learner has answered there, finds the author's answer
 * that this is, and takes its points and status from that.
 */
export class Interaction extends BaseModel<InteractionRecord> {
  static {
    extend(this, {
      mixins: [actionable, propertizable, interactionResumable],
      shorthand,
      playerPropNames,
      answers: {
        eval_interaction: 'onEvalInteraction',
        addchoiceresponse: 'onAddChoiceResponse',
        addpairresponse: 'onAddPairResponse',
      } satisfies AnswersOf<'question', Interaction>,
      subscriptions: { [events.player.RESET]: 'reset' },
    });
  }

  declare responses: ResponseItem[];
  /** The author's answer that the learner has given. */
  declare curAnswer?: AnswerRule;
  /** Since the page has loaded: nothing resets them. */
  declare attempts: Attempt[];
  /** What the learner has handed in last, until they start anew. */
  declare lastAttempt?: Attempt;

  override initialize(): void {
    this.responses = [];
    this.attempts = [];
    // The slide's own file brings the question once more. What the learner has done stays.
    this.resumedProps = this.playerProps.attributes;
    this.prop('CorrectResponse', tryQuestion(this, () => findCorrectValues(this)) ?? []);
    this.listenTo(this.playerProps, 'change:Answered', () =>
      this.trigger(events.interaction.ANSWERED, this),
    );
  }

  getSlide(): Slide {
    return this.getClosestAncestor((ancestor) => 'isSlide' in ancestor) as Slide;
  }

  // What the author has written

  /** Tried in order. `answers` itself is what the model does about actions. */
  getAnswers(): readonly AnswerRule[] {
    return this.get('answers') ?? [];
  }

  getCorrectAnswer(): AnswerRule | undefined {
    return this.getAnswers().find(({ status }) => status === statuses.CORRECT);
  }

  /** It is neither right nor wrong. */
  isOpinion(): boolean {
    return this.issurvey() === true || !tryQuestion(this, () => this.getCorrectAnswer());
  }

  getCorrectValues(): ResponseValue[] {
    return this.prop('CorrectResponse');
  }

  getChoiceById(path: unknown): QuestionOption | undefined {
    return findOption(this.choices(), refs.CHOICES, path);
  }

  getStatementById(path: unknown): QuestionOption | undefined {
    return findOption(this.statements(), refs.STMTS, path);
  }

  // What the learner has answered

  /** What stands on the slide now, as the author has laid down. The question keeps what it has. */
  readResponses(): ResponseItem[] {
    const actions = this.responseDefinition()?.actions ?? [];
    const { responses } = this;
    this.responses = [];
    try {
      if (actions.length > 0) {
        actionManager.executeActions(actions, { context: this.getSlide(), isReading: true });
      }
      return this.responses;
    } finally {
      this.responses = responses;
    }
  }

  setResponses(responses: ResponseItem[]): this {
    this.responses = responses;
    return this.updateValue();
  }

  updateValue(): this {
    const { responses } = this;
    return this.prop('Value', this.isType('numeric') ? toNumber(responses[0]) : responses);
  }

  addResponse(item: ResponseItem): void {
    this.responses.push(item);
  }

  onAddChoiceResponse({ type, value }: ActionOf<'addchoiceresponse'>): void {
    if (type === 'string') this.addResponse(value);
    else if (type === 'var') this.addResponse(readVariable(this.resolvePath(value)));
    else this.addResponse(this.resolvePath(value));
  }

  onAddPairResponse({ valuea, valueb }: ActionOf<'addpairresponse'>): void {
    const isChoice = valueb.startsWith(refs.CHOICES);
    this.addResponse({
      statementResponse: valuea,
      choiceResponse: isChoice ? valueb : this.resolvePath(valueb),
    });
  }

  hasResponses(): boolean {
    return this.responses.length > 0;
  }

  hasValidResponses(): boolean {
    return isAnswer(this.responses);
  }

  getResponseValues(): ResponseValue[] {
    return this.responses.map((item) => toValue(this, item));
  }

  // Judging

  onEvalInteraction(action: ActionOf<'eval_interaction'>): void {
    const slide = this.getSlide();
    const { visit } = slide;
    // Nothing can be read off a slide that is gone. What stood there was kept.
    const responses = visit?.isOnPage ? this.readResponses() : this.responses;
    if (this.isPressedAgain(responses)) return;
    const canStay = !visit?.isOpen || this.standing.stays;
    const isLeft = canStay && this.standing.takeBack(responses);
    const isOld = isLeft || (!visit?.isOnPage && !isAnswer(responses));
    // The learner had submitted it, and has answered nothing new.
    if (isOld && this.prop('AttemptCount') > 0) {
      if (!visit?.isOpen) return;
      for (const quiz of slide.quizzes) quiz.updateSubmitted();
      this.giveFeedback(action);
      return;
    }
    this.setResponses(isLeft ? this.responses : responses).evaluate(action);
    if (!visit?.isOnPage) storeResults([slide]);
  }

  /** One more attempt. */
  evaluate(action?: ActionOf<'eval_interaction'>): this {
    this.standing = new Standing(this);
    this.isUntouched = false;
    this.prop('AttemptCount', this.prop('AttemptCount') + 1);
    this.chooseAnswer();
    const points = toPoints(this.curAnswer?.points);
    this.prop({ LastScore: points, Score: points, Status: this.judge() });
    this.lastAttempt = {
      ...this.getPlayerPropsRaw(),
      responses: [...this.responses],
      Latency: courseTime.now(),
    };
    this.attempts.push(this.lastAttempt);
    this.trigger(events.interaction.JUDGED, this);
    this.giveFeedback(action);
    return this;
  }

  /** Remembers what the learner's present answer would be. Nobody is told, and it costs no attempt. */
  updateUserResponse(): void {
    const responses = this.readResponses();
    if (this.standing.takeBack(responses)) return;
    this.setResponses(responses);
    if (this.hasValidResponses()) this.chooseAnswer();
  }

  /** The learner hands everything in, this one unsubmitted. An empty answer is none. */
  evaluateUnanswered(): void {
    if (this.hasValidResponses()) {
      this.evaluate();
      return;
    }
    this.isUntouched = false;
    this.curAnswer = undefined;
    this.lastAttempt = undefined;
    this.prop({
      AttemptCount: this.prop('AttemptCount') + 1,
      AnswerIndex: -1,
      Status: this.judge(),
      Answered: true,
      Unanswered: true,
    });
    this.trigger(events.interaction.JUDGED, this);
  }

  isPassing(): boolean {
    return this.getResult().Status === statuses.CORRECT;
  }

  /** It is neither wrong nor missing. */
  isSettled(): boolean {
    if (!this.isOpinion()) return this.isPassing();
    const { Answered, Unanswered } = this.standing.left?.props ?? this.playerProps.attributes;
    return Answered === true && !Unanswered;
  }

  getLastScore(): number {
    return this.prop('LastScore');
  }

  setAsViewed(isViewed: boolean): void {
    this.prop('Viewed', isViewed);
    this.trigger(events.interaction.VIEWED, this.absoluteId, this.maxpoints());
  }

  /** For a learner who has submitted it: there is an action then. */
  private giveFeedback(action?: ActionOf<'eval_interaction'>): void {
    const feedback = action && this.curAnswer?.actions;
    if (feedback) actionManager.executeActions(feedback, { context: this.getSlide() });
  }

  /** Keys reach the slide also below the feedback that lies over it, and the answer there is the old one. */
  private isPressedAgain(responses: ResponseItem[]): boolean {
    const layers = this.getSlide().slideLayers();
    return (
      presses.isByKey() &&
      layers.hasModalLayerAbove(layers.getBaseLayer()) &&
      this.prop('AttemptCount') > 0 &&
      JSON.stringify(responses) === JSON.stringify(this.responses)
    );
  }

  private chooseAnswer(): void {
    const answer = interactionHelper.findAnswer(this);
    this.curAnswer = answer;
    this.prop({
      Answered: true,
      Unanswered: false,
      AnswerIndex: answer ? this.getAnswers().indexOf(answer) : -1,
    });
  }

  private judge(): string {
    const withoutAnswer = this.issurvey() ? statuses.NEUTRAL : statuses.INCORRECT;
    return this.curAnswer?.status ?? withoutAnswer;
  }
}

/**
 * The path of an object's own variable gives its value straight away. What the learner is still writing
 * counts when the time is up, or when the slide leads on by itself.
 */
function readVariable(found: unknown): ResponseItem {
  return found instanceof Variable ? (found.draft ?? found.value()) : (found as ResponseItem);
}

function findOption(
  options: QuestionOption[] | undefined,
  list: string,
  path: unknown,
): QuestionOption | undefined {
  const id = String(path ?? '').replace(list + PATH_DELIMITER, '');
  return options?.find((option) => option.id === id);
}
