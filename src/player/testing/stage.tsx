/*
 * Draws the base layer of a course with one slide on a page of its own, so that a test can look at
 * elements and send them mouse events. `openStage` opens the course, mounts an empty host and then
 * hands it the layer's view as state, so the layer is drawn by an update of the host and not by
 * the first rendering.
 */
import '../helpers/templateManager.ts';
import '../views/events/allEvents.ts';
import '../views/viewMap.ts';
import type { VariableRecord } from '../../course-data/index.ts';
import { Component, type ComponentChildren, render } from '../platform/view.ts';
import { viewClass } from '../views/registry.ts';
import { type OpenCourse, openCourse } from './openCourse.ts';
import type { SlideSketch } from './records.ts';

/** A slide's base layer on the page, drawn by its real views. */
export interface Stage extends OpenCourse {
  /** Whether the page has the object's element and shows it. */
  isShown(id: string): boolean;
  /**
   * Null when the object is not on the page, whatever the type says; `isShown` tests for that.
   */
  element(id: string): HTMLElement;
  /** A pointer event on what the object draws. */
  point(id: string, type: string, more?: MouseEventInit): void;
  close(): void;
}

interface StageOptions {
  objects: NonNullable<SlideSketch['objects']>;
  cues?: SlideSketch['cues'];
  variables?: VariableRecord[];
  winScale?: number;
}

export function openStage({ objects, cues, variables, winScale = 1 }: StageOptions): Stage {
  const course = openCourse({ slides: [{ id: 'stage', objects, cues }], variables });
  const page = document.body.appendChild(document.createElement('div'));
  const SlideLayer = viewClass('views/presentation/SlideLayer');
  let host: Host | undefined;
  // Called with null when the host is taken down.
  const ref = (mounted: Host | null) => {
    host = mounted ?? undefined;
  };
  // The host has to be mounted first, as the layer is passed to it through the `ref`.
  render(<Host ref={ref} />, page);
  const model = course.slide().getBaseLayer();
  // As in the player, where a change of state brings every slide.
  host?.setState({
    children: <SlideLayer model={model} winScale={winScale} width={1280} height={720} />,
  });

  const element = (id: string) =>
    page.querySelector<HTMLElement>(`[data-model-id="${id}"]`) as HTMLElement;
  return {
    ...course,
    element,
    // `closest` begins at the element itself and goes up, so an object in a hidden group counts as
    // hidden too.
    isShown: (id) => Boolean(element(id)) && !element(id).closest('.hidden'),
    point(id, type, more) {
      // Aims at the part marked as accepting events, or else at the object's own element; from
      // there the event bubbles up.
      const drawn = element(id).querySelector('[data-accepts]') ?? element(id);
      const place = { clientX: 5, clientY: 5, bubbles: true, cancelable: true };
      drawn.dispatchEvent(new MouseEvent(type, { ...place, ...more }));
    },
    close() {
      render(null, page);
      page.remove();
    },
  };
}

class Host extends Component<object, { children?: ComponentChildren }> {
  override render(): ComponentChildren {
    return this.state.children;
  }
}
