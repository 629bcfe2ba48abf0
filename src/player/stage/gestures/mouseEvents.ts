import type { BaseView } from '../../view/BaseView.ts';

/** What a gesture tells its listener. */
export interface Gesture {
  type: string;
  /** The element that the gesture was installed on, unless the gesture names a better one. */
  node: Element;
  /** What completed the gesture. */
  origEvent: Event;
  target?: Element;
  data?: unknown;
}

/** Ends an installed gesture. */
export interface Removal {
  teardown(): void;
}

export type GestureInstaller = (
  element: HTMLElement,
  callback: (gesture: Gesture) => void,
  view: BaseView,
) => Removal | Removal[];

/** The pointer gestures by name. Each gesture's module enters itself as it loads. */
export const mouseEvents: Record<string, GestureInstaller> = {};
