/*
 * Turns the ids that a quiz refers to into the quizzes, slides and draws themselves. A reference
 * that can't be used is reported and left out, and the quiz goes on with the rest.
 */
import { backtick, warn } from '../../base/errorManager.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import { slidesController } from '../windows/slidesController.ts';
import type { Quiz } from './Quiz.ts';

interface CountedQuiz {
  quiz: Quiz;
  mustpass: boolean;
  weight: number;
}

/** The quizzes that count in this one. */
export function findQuizzes(quiz: Quiz): CountedQuiz[] {
  return (quiz.quizrefs() ?? []).flatMap(({ id, mustpass = true, weight = 1 }) => {
    const found = quizAt(id);
    // If A counts B and B counts A, each is left out of the other: from B the search reaches A,
    // and from A it reaches B.
    if (found && !holds(found, quiz)) return [{ quiz: found, mustpass, weight }];
    report(backtick(quiz.id), 'counts without', backtick(id), found ? 'which holds it' : '');
    return [];
  });
}

/** Its slides, and the draws that bring further ones. */
export function findContents(quiz: Quiz): { slides: Slide[]; draws: SlideDraw[] } {
  // Sets keep a slide or draw that is named twice from counting twice.
  const slides = new Set<Slide>();
  const draws = new Set<SlideDraw>();
  for (const { id } of quiz.sliderefs() ?? []) {
    const path = prefixWithPlayer(id);
    const found = resolver.resolvePath<SlideDraw>(path, { optional: true });
    const slide = slidesController.getSlide(path);
    // A draw is recognized first, so it is not taken for a slide.
    if (found && 'isSlideDraw' in found) draws.add(found);
    else if (slide) slides.add(slide);
    else report(backtick(quiz.id), 'goes on without its slide', backtick(id));
  }
  return { slides: [...slides], draws: [...draws] };
}

const report = warn('Quiz')('buildReferences');

const quizAt = (id: string): Quiz | undefined =>
  resolver.resolvePath<Quiz>(prefixWithPlayer(id), { optional: true });

/** Its points would count in themselves, without end. */
function holds(outer: Quiz, inner: Quiz, passed = new Set<Quiz>()): boolean {
  if (outer === inner) return true;
  // Ends the search in a circle that doesn't contain the inner quiz, which would otherwise go
  // round without end.
  if (passed.has(outer)) return false;
  passed.add(outer);
  return (outer.quizrefs() ?? []).some(({ id }) => {
    const next = quizAt(id);
    return next !== undefined && holds(next, inner, passed);
  });
}
