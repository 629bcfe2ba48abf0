/** The results that the plug-in reports, for the LMS, for printing and for the learner's mail. */

/** Of the course as a whole. What commands say stays text. */
var g_oContentResults = {
  /** JSON inside the JSON of the report page: with quotes of its own. */
  dtmFinished: JSON.stringify(new Date()),
  nPassingScore: 80 as number | string,
  nScore: 0 as number | string,
  strStatus: 'incomplete',
  /** "quiz": the score counts. */
  strType: 'view',
};

interface QuestionResults {
  strId: string;
  strLMSId: string;
  strType: string;
  strCorrectResponse: string;
  strUserResponse: string;
  nLatency: string;
  strStatus: string;
  nPoints: string;
  strCompletedTime: string;
  nWeight: string;
  nQuestionNumber: string;
  strDescription: string;
  bTracked: boolean;
}

interface QuizData {
  strQuizId: string;
  strQuizName: string;
  arrQuestions: QuestionResults[];
  dtmFinished: Date;
  strStatus: string;
  nScore: number;
  /** Percent, as are the two below. */
  nPassingScore: number | string;
  nMinScore: number;
  nMaxScore: number;
  nPtScore: number | string;
  nPtMax: number;
  AddQuestionResult(question: QuestionResults): void;
}

var QuizData = class implements QuizData {
  strQuizId: string;
  strQuizName: string;
  arrQuestions: QuestionResults[] = [];
  dtmFinished = new Date();
  strStatus = '';
  nScore = 0;
  nPassingScore: number | string = 80;
  nMinScore = 0;
  nMaxScore = 100;
  nPtScore: number | string = 0;
  nPtMax = 100;

  constructor(strQuizId: string, strQuizName: string) {
    this.strQuizId = strQuizId;
    this.strQuizName = strQuizName;
  }

  /** A question that is answered again keeps its place. */
  AddQuestionResult(question: QuestionResults): void {
    const bIsSame = ({ nQuestionNumber }: QuestionResults) =>
      String(nQuestionNumber) === String(question.nQuestionNumber);
    if (!this.arrQuestions.some(bIsSame)) this.arrQuestions.push(question);
    else this.arrQuestions = this.arrQuestions.map((old) => (bIsSame(old) ? question : old));
  }
};

/** By their ids, which are the author's: no object's own properties among them. */
var g_listQuizzes: Record<string, QuizData> = Object.create(null);

function GetQuiz(strQuizId: string, strQuizName: string): QuizData {
  g_listQuizzes[strQuizId] ??= new QuizData(strQuizId, strQuizName);
  return g_listQuizzes[strQuizId] as QuizData;
}

function UpdateViewStatus([strStatus = '', strType = '']: string[]): void {
  Object.assign(g_oContentResults, { strStatus, strType });
}

function UpdateStatus(aryFields: string[]): void {
  const [strStatus = '', nScore = '', , , nPassingScore = '', strType = ''] = aryFields;
  const dtmFinished = JSON.stringify(new Date());
  Object.assign(g_oContentResults, { dtmFinished, strStatus, nScore, nPassingScore, strType });
}

function StoreQuestionResult(aryFields: string[]): void {
  const Field = (nPlace: number) => aryFields[nPlace] ?? '';
  GetQuiz(Field(0), Field(13)).AddQuestionResult({
    strId: Field(1),
    strLMSId: Field(2),
    strType: Field(3),
    strCorrectResponse: Field(4),
    strUserResponse: Field(5),
    nLatency: Field(6),
    strStatus: Field(7),
    nPoints: Field(8),
    strCompletedTime: Field(9),
    nWeight: Field(10),
    nQuestionNumber: Field(11),
    strDescription: Field(12),
    bTracked: Field(14) === 'true',
  });
}

function UpdateQuizResults(aryFields: string[]): void {
  const [strQuizId = '', strQuizName = '', , nPassingScore = '', , nPtScore = ''] = aryFields;
  const dtmFinished = new Date();
  Object.assign(GetQuiz(strQuizId, strQuizName), { nPassingScore, nPtScore, dtmFinished });
}
