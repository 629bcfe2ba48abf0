/*
 * Turns what the scoring and the resumer know into XML strings, each built by `element`. Some
 * builders return a finished string, which can serve as a part of `writePlayerData`; those for
 * results return an object whose `write` gives the string later. Content is put in as it stands,
 * so plain text must be escaped first, as the resume text is.
 */
import { stripPlayer } from '../../base/utils.ts';
import type { Attempt } from '../../course/questions/Interaction.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import type { resumer } from '../../course/resume/resumer.ts';
import { escapeText, writeCloseNode, writeNode } from '../../view/dom/xmlTags.ts';
import { attemptsIn, type LateText, writeQuizXml } from './resultsXml.ts';

type Resumer = typeof resumer;

/**
 * The attempts are gathered when the results are made, but `write` may run later and then shows
 * which of them have been sent by that time.
 */
export interface Results {
  write: LateText;
  /** Those that it tells of. */
  attempts: Attempt[];
}

// What the hosted service is told of the learner: where they are, what they have seen, how they did.

export function writePlayerData(attributes: object, ...parts: string[]): string {
  // The parts are joined without escaping, so each must be XML already.
  return element('playerdata', attributes, parts.join(''));
}

export const writeResumeData = (text: string): string =>
  element('resumeData', {}, escapeText(text));

export function writeViewData(resumer: Resumer, total: number): string {
  const slides = resumer.getViewedSlides().map((slide) =>
    element('slide', {
      id: stripPlayer(slide.absoluteId ?? ''),
      viewgroupid: slide.getViewGroupId(),
    }),
  );
  const counts = {
    total,
    viewed: resumer.getUniqueViewedSlides().length,
    viewedcomplete: resumer.getUniqueTotalSlides().length,
  };
  return element('viewdata', counts, slides.join(''));
}

export function writeResults(scoring: Scoring, duration: number): Results {
  // The score is a percentage, hence the fixed 100. It is left out below when the scoring is not
  // of the type 'quiz', though a quiz that is present is still written.
  const points = { score: scoring.prop('PercentScore'), possibleScore: 100 };
  const summary = {
    ...(scoring.isType('quiz') && points),
    duration,
    status: scoring.prop('Status'),
  };
  // Written now and not within `write`, so score, duration and status stay those of this moment
  // however late the text is asked for.
  const start = element('summary', summary);
  const { quiz } = scoring;
  const writeQuiz = quiz && writeQuizXml(quiz);
  return {
    // Without a quiz the content is undefined, which `element` takes as empty: the quizzes node is
    // there, but closed in itself.
    write: () => element('results', {}, start + element('quizzes', {}, writeQuiz?.())),
    attempts: quiz ? attemptsIn(quiz) : [],
  };
}

/** For a course that is completed by looking at its slides. */
export function writeViewResults(
  scoring: Scoring,
  resumer: Resumer,
  total: number,
  duration: number,
): Results {
  const summary = {
    slidesviewed: resumer.getTotalViewedSlides().length,
    slidestotal: total,
    duration,
    status: scoring.getViewedStatus(),
  };
  return onlySummary(summary);
}

/** The author has decided. */
export const writeStatus = (scoring: Scoring): Results =>
  onlySummary({ status: scoring.prop('Status') });

/**
 * There is no quiz in these results, so they have no attempts to be marked as sent.
 */
const onlySummary = (summary: object): Results => ({
  write: () => element('results', {}, element('summary', summary)),
  attempts: [],
});

function element(name: string, attributes: object, content = ''): string {
  // Empty content gives one self-closing node. Otherwise the start tag stays open and needs the
  // closing one after the content.
  const isEmpty = content === '';
  const start = writeNode(name, attributes as Record<string, unknown>, isEmpty);
  return isEmpty ? start : start + content + writeCloseNode(name);
}
