import type { ActionOf } from '../../course-data/index.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import { quizResultsHelper } from './quizResultsHelper.ts';

/**
 * What the report page is told of a quiz. Courses bring report pages of their own, so the names
 * stay as they are, and in this order.
 */
export interface PrintRecord {
  g_oContentResults: {
    /** An ISO 8601 time in double quotes: JSON inside the JSON. */
    dtmFinished: string;
  };
  g_oPrintOptions: {
    strName: string;
    /** The quizzes whose questions are printed. */
    arrQuizzes: string[];
    strMainQuizId: string;
    bShowUserScore: boolean;
    bShowPassingScore: boolean;
    bShowShowPassFail: boolean;
    bShowQuizReview: boolean;
    bSurvey: boolean;
  };
  g_listQuizzes: Record<string, PrintedQuiz>;
}

export interface PrintedQuiz {
  strQuizId: string;
  strQuizName: string;
  /** Points. */
  nScore: number;
  /** Percent. */
  nPassingScore: number;
  /** Percent. */
  nPtScore: number;
  dtmFinished?: string;
  arrQuestions: PrintedQuestion[];
  /** Only where the percentages say otherwise, as when a part was failed that had to be passed. */
  bPassed?: boolean;
}

export interface PrintedQuestion {
  nQuestionNumber: number;
  strDescription: string;
  strCorrectResponse: string;
  strUserResponse: string;
  strStatus: string;
  nPoints: number;
  strLMSId: string;
  strType: string;
}

export function printRecord(
  quiz: Quiz,
  learner: string,
  action: ActionOf<'printresults'>,
): PrintRecord {
  const parts = quiz.quizzes;
  return {
    g_oContentResults: { dtmFinished: JSON.stringify(quiz.timeComplete ?? new Date()) },
    g_oPrintOptions: {
      strName: learner,
      arrQuizzes: (parts.length > 0 ? parts : [quiz]).map(idOf),
      strMainQuizId: idOf(quiz),
      bShowUserScore: action.showuserscore === true,
      bShowPassingScore: action.showpassingscore === true,
      bShowShowPassFail: action.showpassfail === true,
      bShowQuizReview: action.showquizreview === true,
      bSurvey: quiz.issurvey() === true,
    },
    g_listQuizzes: Object.fromEntries([quiz, ...parts].map((each) => [idOf(each), printed(each)])),
  };
}

function printed(quiz: Quiz): PrintedQuiz {
  const nPassingScore = quiz.prop('PassPercent') ?? 0;
  const nPtScore = quiz.prop('PercentScore');
  const bPassed = quiz.isPassed();
  return {
    strQuizId: idOf(quiz),
    strQuizName: quiz.get('lmstext') ?? '',
    nScore: quiz.prop('Score'),
    nPassingScore,
    nPtScore,
    dtmFinished: quiz.timeComplete?.toISOString(),
    arrQuestions: quiz.flatInteractions.map(printedQuestion),
    ...(bPassed !== nPtScore >= nPassingScore && { bPassed }),
  };
}

const printedQuestion = (question: Interaction, place: number): PrintedQuestion => ({
  nQuestionNumber: place + 1,
  strDescription: question.get('lmstext') ?? '',
  strCorrectResponse: quizResultsHelper.correctResponseToString(question),
  strUserResponse: quizResultsHelper.actualResponseToString(question),
  strStatus: question.getResult().Status,
  nPoints: question.getResult().Score,
  strLMSId: question.get('lmsId') ?? '',
  strType: question.type(),
});

const idOf = (quiz: Quiz): string => String(quiz.id);
