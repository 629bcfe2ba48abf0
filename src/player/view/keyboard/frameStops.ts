import type { BaseView } from '../BaseView.ts';
import { windowIdOf } from '../dom/dom.ts';
import type { Tabbable } from './Tabbable.ts';

/** The parts of the frame, in the order in which Tab comes to them after the slide. */
const GROUPS = ['navigation', 'presenter', 'sidebar', 'topbar', 'playback'] as const;

declare module 'preact' {
  interface HTMLAttributes<RefType extends EventTarget = EventTarget> {
    /** Tab comes to the views in this element with that part of the frame. */
    'data-tab-group'?: (typeof GROUPS)[number];
  }
}

type FrameView = Pick<BaseView, 'el' | 'getTabbableItems'>;

const views = new Set<FrameView>();

/** What the frame offers to Tab. Its views name their stops, and where they stand is the order. */
export const frameStops = {
  addView(view: FrameView): void {
    views.add(view);
  },

  removeView(view: FrameView): void {
    views.delete(view);
  },

  /** Those of one window, as they are now: part by part, and in each as the views stand on the page. */
  read(windowId: string): Tabbable[] {
    const present = [...views].filter(({ el }) => el && windowIdOf(el) === windowId);
    const inOrder = GROUPS.flatMap((group) =>
      present.filter((view) => groupOf(view) === group).sort(byPlaceOnPage),
    );
    return inOrder.flatMap((view) => view.getTabbableItems?.() ?? []);
  },
};

const groupOf = ({ el }: FrameView) =>
  el?.closest('[data-tab-group]')?.getAttribute('data-tab-group');

/** A view comes before those that it contains. */
function byPlaceOnPage(a: FrameView, b: FrameView): number {
  const place = (a.el as Element).compareDocumentPosition(b.el as Element);
  return place & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1;
}
