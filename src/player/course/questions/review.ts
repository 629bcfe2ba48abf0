import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { stripPlayer } from '../../base/utils.ts';
import { resumer } from '../resume/resumer.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import type { Quiz } from './Quiz.ts';

/**
 * Leads the learner through the questions that they have seen, in the order in which they saw them,
 * and then to the slide that the author has set for the end.
 */
export function goToNextReviewed(
  quiz: Quiz,
  { status_filter: status, completed_slide_ref: end }: ActionOf<'nextviewedslide'>,
): void {
  const isEverySlide = !status || quiz.issurvey();
  const viewed = resumer.getTotalViewedSlides();
  const slides = quiz
    .getAllSlides()
    .filter((slide) => isEverySlide || slide.getInteractionStatus() === status)
    // What was never seen stands in front.
    .sort((a, b) => viewed.indexOf(a) - viewed.indexOf(b));

  const current = playerGlobals.presentation?.prop('CurrentSlideId');
  const next = slides.findIndex((slide) => stripPlayer(slide.absoluteId ?? '') === current) + 1;
  if (next === slides.length) pubSub.trigger(events.request.NEXT_SLIDE, end?.value as string);
  else {
    const slide = slides.slice(next).find((each) => viewed.includes(each));
    if (slide) pubSub.trigger(events.request.NEXT_SLIDE, slide.absoluteId ?? '');
  }
}
