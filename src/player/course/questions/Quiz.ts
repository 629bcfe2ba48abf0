import type { ActionOf, QuizRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { Observable } from '../../base/Observable.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { type Actionable, actionable } from '../actions/actionable.ts';
import type { AnswersOf } from '../actions/actions.ts';
import { reviewResetTypes, statuses } from '../constants.ts';
import { storeResults } from '../resume/storeResults.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import { type Propertizable, type PropsOf, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import type { Interaction } from './Interaction.ts';
import { findContents, findQuizzes } from './quizContents.ts';
import { goToNextReviewed } from './review.ts';
import type { Scoring } from './Scoring.ts';
import { type Scored, scored } from './scored.ts';
import { tryQuestion } from './tryQuestion.ts';

const shorthand = [
  'issurvey',
  'passPercent',
  'submitunanswered',
  'scoretype',
  'resettype',
  'reviewtype',
  'actionGroups',
  'sliderefs',
  'quizrefs',
] as const;
const associations = { variables: Variables };
/** As many as the resume text has room for. */
const MOST_ATTEMPTS = 31;

const playerPropNames = {
  mustPass: true,
  QuizComplete: false,
  AllQuestionsSubmitted: false,
  AllQuestionsAnswered: false,
  Score: 0,
  PercentScore: 0,
  PassScore: 0,
  /** All was handed in. */
  Evaluated: false,
  Completed: false,
  Passed: false,
  Weight: 1,
  model: { PassPercent: 'passPercent' } as const,
};

export interface Quiz
  extends Accessors<QuizRecord, typeof shorthand>,
    Children<typeof associations>,
    Actionable,
    Propertizable<PropsOf<typeof playerPropNames, QuizRecord>>,
    Scored {}

/**
 * The questions of some slides, with one score. A quiz may hold other quizzes: their points count in
 * it, and it is passed only with those that the author demands.
 */
export class Quiz extends BaseModel<QuizRecord, typeof associations> {
  static {
    extend(this, {
      mixins: [propertizable, actionable, scored],
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['variables', 'actionGroups'],
      playerPropNames,
      answers: {
        eval_all_unanswered: 'evalAllUnanswered',
        setquizcomplete: 'setQuizComplete',
        nextviewedslide: 'onNextReviewedSlide',
        resetquiz: 'onReset',
      } satisfies AnswersOf<'quiz', Quiz>,
      subscriptions: {
        [events.data.INITIALIZED]: 'buildReferences',
        [events.player.RESET]: 'onPlayerReset',
      },
    });
  }

  /** In the order of the author's list; the drawn ones come last. */
  declare slides: Slide[];
  declare draws: SlideDraw[];
  /** The quizzes that count in this one. */
  declare quizzes: Quiz[];
  /** Its tracked questions, slide by slide. */
  declare flatInteractions: Interaction[];
  /** When the learner has finished it. */
  declare timeComplete?: Date;

  /** The quizzes that this one counts in. */
  declare parents: Quiz[];
  declare private ownSlides: Slide[];
  /** Hears the questions, which a new draw replaces. */
  declare private ear: Observable;
  /** The result of the course, where the quiz counts in it. */
  declare scoring?: Scoring;
  /** Its result has been announced, and nothing was answered since. */
  declare private completed: boolean;
  /** It need not be announced on another day either. */
  declare private isResultTaken: boolean;
  /** Shows the learner the present result. */
  declare private resultSlide?: Slide;
  /** How many times the learner has started it anew. */
  declare private attempts: number;

  override initialize(): void {
    this.slides = [];
    this.draws = [];
    this.quizzes = [];
    this.flatInteractions = [];
    this.parents = [];
    this.ownSlides = [];
    this.ear = new Observable();
    this.completed = false;
    this.isResultTaken = false;
    this.attempts = 0;
  }

  // What it is made of

  buildReferences(): void {
    for (const { quiz, mustpass, weight } of findQuizzes(this)) {
      quiz.prop({ mustPass: mustpass, Weight: weight });
      quiz.parents.push(this);
      if (this.scoring) quiz.setScoring(this.scoring);
      this.quizzes.push(quiz);
    }
    const { slides, draws } = findContents(this);
    this.ownSlides = slides;
    this.draws = draws;
    for (const draw of draws) this.listenTo(draw, events.draw.RESET_COMPLETE, this.gather);
    this.gather();
  }

  /** Every slide of it, and of the quizzes in it. */
  getAllSlides(): Slide[] {
    return [...new Set([...this.slides, ...this.quizzes.flatMap((quiz) => quiz.getAllSlides())])];
  }

  // The course result

  /** The quiz, or one around it, decides the result of the course. */
  setScoring(scoring: Scoring): void {
    this.scoring = scoring;
    for (const quiz of this.quizzes) quiz.setScoring(scoring);
  }

  hasScoring(): boolean {
    return this.scoring !== undefined;
  }

  /** What it could give in all. Never 0, so that a quiz without questions is not passed by itself. */
  get maxPoints(): number {
    return this.calcMaxPoints() || 1;
  }

  // How far the learner is

  getUnsubmittedInteractions(): Interaction[] {
    return this.flatInteractions.filter((question) => this.counts(question, isUnsubmitted));
  }

  /** A question has been answered. */
  attempted(): boolean {
    return (
      this.flatInteractions.some((question) => !isUnanswered(question)) ||
      this.quizzes.some((quiz) => quiz.attempted())
    );
  }

  /** It is open again while the learner has another try at a quiz in it. */
  getIsComplete(): boolean {
    return this.prop('QuizComplete') === true && this.quizzes.every((quiz) => quiz.getIsComplete());
  }

  getAttempts(): number {
    return this.attempts;
  }

  updateSubmitted(): void {
    this.prop('AllQuestionsSubmitted', !this.isWaitingFor(isUnsubmitted));
  }

  // What the learner does

  /** Hands in what the learner has answered, and what they have not: once, until they start anew. */
  evalAllUnanswered(_action?: object, data?: ActionContext): void {
    for (const slide of this.getSlidesOnPage()) slide.storeInteractionResults();
    this.handIn();
    this.noteResultSlide(data);
    storeResults(this.getAllSlides());
  }

  setQuizComplete(_action?: object, data?: ActionContext): void {
    this.noteResultSlide(data);
    const wasCompleted = this.completed;
    this.completed = true;
    this.prop(
      'QuizComplete',
      this.quizzes.every((quiz) => quiz.getIsComplete()),
    );
    this.updateScore();
    if (!wasCompleted) pubSub.trigger(events.quiz.COMPLETED, this);
    this.scoring?.checkCourseComplete();
    this.timeComplete = new Date();
  }

  /** A record store has got the result. */
  onResultTaken(): void {
    this.isResultTaken = this.completed;
  }

  onNextReviewedSlide(action: ActionOf<'nextviewedslide'>): void {
    goToNextReviewed(this, action);
  }

  /** The learner tries again, perhaps only what was wrong. */
  onReset(): void {
    const isFiltered = this.resettype() === reviewResetTypes.INCORRECTONLY;
    this.startAnew(isFiltered && !this.issurvey() && !this.asksOnlyOpinions());
    if (!isFiltered) for (const draw of this.draws) draw.generateDraw();
    for (const slide of this.getSlidesOnPage()) slide.markAsViewed();
    this.finishReset();
    storeResults(this.slides);
  }

  /** The whole course starts anew, and the draws with it. */
  onPlayerReset(): void {
    this.startAnew(false);
    this.finishReset();
  }

  // Resuming

  /** How often it was started anew, and whether its result was taken, share a digit: 0 is left out. */
  getResumeData(): string {
    const digits = (['Evaluated', 'QuizComplete'] as const).map((name) =>
      this.prop(name) ? '1' : '0',
    );
    const rest = Math.min(this.attempts, MOST_ATTEMPTS) * 2 + Number(this.isResultTaken);
    return digits.join('') + (rest ? Chunk.toUnsignedString64(rest) : '');
  }

  setResumeData(text: string): void {
    const rest = Chunk.fromUnsignedString64(text.charAt(2));
    this.attempts = rest >> 1;
    this.prop({ Evaluated: text[0] === '1', QuizComplete: text[1] === '1' });
    this.setAnnounced(rest % 2 === 1);
    this.updateScore();
    this.updateSubmitted();
  }

  /** The learner may start and end a quiz on a question of it, or in a lightbox over one. */
  private getSlidesOnPage(): Slide[] {
    return this.getAllSlides().filter(({ visit }) => visit?.isOpen);
  }

  /** The questions as they are now: a new draw brings new ones. */
  private gather(): void {
    const drawn = this.draws.flatMap((draw) => draw.slides().toArray());
    this.slides = [...this.ownSlides, ...drawn];
    this.ear.stopListening();
    for (const slide of this.slides) {
      slide.setQuiz(this);
      this.ear.listenTo(slide.interactions(), {
        [events.interaction.VIEWED]: () => this.onQuestionViewed(),
        [events.interaction.ANSWERED]: (question) => this.onAnswered(question),
        [events.interaction.JUDGED]: (question) => this.onEvaluated(question),
      });
    }
    this.flatInteractions = this.slides
      .flatMap((slide) => slide.interactions().toArray())
      .filter((question) => question.istracked() === true);
    this.flatInteractions.forEach((question, place) => {
      question.prop('QuestionIndex', place);
    });
    this.passIfEmpty();
    this.onMaximumChanged();
  }

  private onAnswered(question: Interaction): void {
    if (!question.istracked()) return;
    this.prop('AllQuestionsAnswered', !this.isWaitingFor(isUnanswered));
  }

  private onEvaluated(question: Interaction): void {
    if (question.istracked()) this.makeNews();
    this.updateScore();
    this.updateSubmitted();
    pubSub.trigger(events.interaction.EVALUATED, this, question);
  }

  /** The result may be another one now, and so may that of the quizzes around this one. */
  private makeNews(): void {
    this.setAnnounced(false);
    for (const parent of this.parents) parent.makeNews();
    const { resultSlide } = this;
    if (!resultSlide) return;
    // Brought back as it was, it would still show the former one.
    this.resultSlide = undefined;
    resultSlide.clearResumeData();
    storeResults([resultSlide]);
  }

  /** One with questions keeps what was answered there. */
  private noteResultSlide(data?: ActionContext): void {
    const slide = data?.context.getClosestAncestor((each) => 'isSlide' in each, true);
    if (slide && !(slide as Slide).hasInteractions()) this.resultSlide = slide as Slide;
  }

  private setAnnounced(isAnnounced: boolean): void {
    this.completed = isAnnounced;
    this.isResultTaken = isAnnounced;
    if (this.scoring?.quiz === this) this.scoring.prop('Completed', isAnnounced);
  }

  /** Where nothing is asked, nothing is open. */
  private passIfEmpty(): void {
    if (this.flatInteractions.length > 0) return;
    this.prop({ AllQuestionsSubmitted: true, AllQuestionsAnswered: true });
  }

  /** A question is open that may not stay so. Asked for each answer, so it ends at the first. */
  private isWaitingFor(isOpen: Test): boolean {
    return this.flatInteractions.some(
      (question) => question.skipenabled() !== true && this.counts(question, isOpen),
    );
  }

  /** In some quizzes only what the learner has seen can be open. */
  private counts(question: Interaction, isOpen: Test): boolean {
    return isOpen(question) && (this.submitunanswered() !== 'viewed' || question.prop('Viewed'));
  }

  private handIn(): void {
    const open = this.prop('Evaluated') ? [] : this.getUnsubmittedInteractions();
    for (const question of open) tryQuestion(question, () => question.evaluateUnanswered());
    for (const quiz of this.quizzes) quiz.handIn();
    this.prop('Evaluated', true);
    this.updateScore();
    this.timeComplete ??= new Date();
  }

  /** None of them could be wrong. */
  private asksOnlyOpinions(): boolean {
    const { flatInteractions } = this;
    return flatInteractions.length > 0 && flatInteractions.every((each) => each.isOpinion());
  }

  private startAnew(isForWrong: boolean): void {
    const isWrong = (slide: Slide) => slide.getInteractionStatus() === statuses.INCORRECT;
    // Chosen first: once the questions are reset, none is wrong any more.
    const slides = isForWrong ? this.slides.filter(isWrong) : this.slides;
    for (const question of this.flatInteractions) {
      if (!isForWrong || !question.isSettled()) question.reset();
      else question.standing.stays ||= comesBackBlank(question.getSlide(), slides);
    }
    for (const slide of slides) slide.setResumeData('');
    this.resetPropsExcept(['mustPass', 'Weight']);
    this.makeNews();
    this.passIfEmpty();
  }

  private finishReset(): void {
    this.updateScore();
    this.attempts += 1;
  }
}

type Test = (question: Interaction) => boolean;

/** Once the learner has left it, where they are on it. */
const comesBackBlank = (slide: Slide, reset: readonly Slide[]): boolean =>
  slide.resume() !== true || (reset.includes(slide) && !slide.visit?.isOpen);

const isUnsubmitted: Test = (question) => question.prop('AttemptCount') === 0;
const isUnanswered: Test = (question) => !question.prop('Answered');
