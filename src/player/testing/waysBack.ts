import type { OpenCourse } from './openCourse.ts';
import type { Screen } from './screen.tsx';

type WayBack = <C extends OpenCourse | Screen>(course: C, openAgain: () => C) => C;

/** How a learner comes back to the slide where they are: from another slide, or on another day. */
export const waysBack: [words: string, comeBack: WayBack][] = [
  [
    'from another slide',
    (course) => {
      const { id } = course.slide();
      const others = course.presentation.getFlatSlides().filter((slide) => slide.id !== id);
      for (const next of [others[0]?.id, id]) course.goTo(String(next));
      return course;
    },
  ],
  [
    'after a relaunch',
    (course, openAgain) => {
      dispatchEvent(new Event('pagehide'));
      if ('close' in course) course.close();
      return openAgain();
    },
  ],
];
