import { stripPlayer } from '../../base/utils.ts';
import type { Scoring } from '../../course/questions/Scoring.ts';
import type { resumer } from '../../course/resume/resumer.ts';
import { escapeText, writeCloseNode, writeNode } from '../../view/dom/xmlTags.ts';
import { writeQuizXml } from './resultsXml.ts';

type Resumer = typeof resumer;

// What the hosted service is told of the learner: where they are, what they have seen, how they did.

export function writePlayerData(attributes: object, ...parts: string[]): string {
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

export function writeResults(scoring: Scoring, duration: number): string {
  const points = { score: scoring.prop('PercentScore'), possibleScore: 100 };
  const summary = {
    ...(scoring.isType('quiz') && points),
    duration,
    status: scoring.prop('Status'),
  };
  const quizzes = element('quizzes', {}, scoring.quiz && writeQuizXml(scoring.quiz));
  return element('results', {}, element('summary', summary) + quizzes);
}

/** For a course that is completed by looking at its slides. */
export function writeViewResults(
  scoring: Scoring,
  resumer: Resumer,
  total: number,
  duration: number,
): string {
  const summary = {
    slidesviewed: resumer.getTotalViewedSlides().length,
    slidestotal: total,
    duration,
    status: scoring.getViewedStatus(),
  };
  return element('results', {}, element('summary', summary));
}

/** The author has decided. */
export const writeStatus = (scoring: Scoring): string =>
  element('results', {}, element('summary', { status: scoring.prop('Status') }));

function element(name: string, attributes: object, content = ''): string {
  const isEmpty = content === '';
  const start = writeNode(name, attributes as Record<string, unknown>, isEmpty);
  return isEmpty ? start : start + content + writeCloseNode(name);
}
