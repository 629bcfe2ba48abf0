/*
 * Opens a sketched course and draws its windows into an element of its own at the end of the body.
 * `openOnPage` does the work for any content, and `openScreen` gives it the main window and the
 * container for overlays.
 */
import '../stage/gestures/allEvents.ts';
import { Player } from '../course/frame/Player.ts';
import { MainWindowView } from '../frame/windows/MainWindowView.tsx';
import { pageWindowHost } from '../frame/windows/windowHost.ts';
import { type ComponentChildren, render } from '../view/view.ts';
import { type CourseSketch, type OpenCourse, openCourse } from './openCourse.ts';

export interface Screen extends OpenCourse {
  page: HTMLElement;
  close(): void;
}

/** A small course in its real windows, without the frame around them. */
export const openScreen = (sketch: CourseSketch): Screen =>
  openOnPage(sketch, () => (
    <>
      <MainWindowView player={new Player()} hasUi={false} />
      <div id="overlay-container" />
    </>
  ));

export function openOnPage(sketch: CourseSketch, content: () => ComponentChildren): Screen {
  const page = document.body.appendChild(document.createElement('div'));
  // Handed to the course, not called here.
  const openMainWindow = () => render(content(), page);
  const course = openCourse({ ...sketch, openMainWindow, windowHost: pageWindowHost });
  return {
    ...course,
    page,
    close() {
      // The views are taken down before their element goes, as removing the element alone would
      // leave them mounted.
      render(null, page);
      page.remove();
    },
  };
}
