import * as dom from '../../view/dom/dom.ts';
import { type Gesture, type GestureInstaller, mouseEvents, type Removal } from './mouseEvents.ts';
import { isTouchEventName, type TouchOptions, touchHelper } from './touchHelper.ts';

export { parentNodesOf } from '../../view/dom/dom.ts';

type EventOf<N extends string> = N extends keyof GlobalEventHandlersEventMap
  ? GlobalEventHandlersEventMap[N]
  : Event;

/**
 * Listens for one event of the page and gives the function that stops it. What the filter lets
 * pass reaches the callback as a gesture, with the fields of the record that the filter answers.
 */
export type Binder = <N extends string>(
  element: EventTarget,
  eventName: N,
  filter: ((event: EventOf<N>) => boolean | Partial<Gesture> | undefined) | undefined,
  callback: (gesture: Gesture) => void,
  options?: TouchOptions,
) => () => void;

/** Enters a gesture. Its factory gets what listens on behalf of a gesture of that name. */
export function registerEvent(
  name: string,
  createInstaller: (on: Binder) => GestureInstaller,
): void {
  mouseEvents[name] = createInstaller(binderFor(name));
}

const binderFor =
  (type: string): Binder =>
  (element, eventName, filter, callback, options = {}) => {
    const handler = (event: Event) => {
      if (event.type.startsWith('mouse') && dom.isEchoOfTouch(event)) return;
      const result = filter ? filter(event as Parameters<typeof filter>[0]) : true;
      if (!result) return;
      // A zoom or a scroll presses nothing, but the finger has left the object.
      if (dom.hasViewMoved && event.type === 'touchend' && type !== 'rollout') return;
      const fields = typeof result === 'object' ? result : undefined;
      callback({ type, node: element as Element, ...fields, origEvent: event });
    };
    return isTouchEventName(eventName)
      ? touchHelper.on(element, eventName, handler, options)
      : dom.on(element, eventName, handler, options.isCapturing);
  };

/** Ends all that belongs to one gesture. */
export const removal = (...offs: (() => void)[]): Removal => ({
  teardown() {
    for (const off of offs) off();
  },
});

export const isLeftMouseBtn = ({ button }: MouseEvent): boolean => button === 0;
export const isRightMouseBtn = ({ button }: MouseEvent): boolean => button === 2;

const acceptsEvents = (element: Element): boolean =>
  element.getAttribute?.('data-accepts') === 'events';

/** Whether the event lies in an area that takes gestures. The stop test ends the search upwards. */
export function doesEventTargetAcceptEvents({ target }: Event, isLast?: dom.ElementTest): boolean {
  const element = target as SVGElement;
  const drawing = element.ownerSVGElement;
  if (drawing && acceptsEvents(drawing)) return true;
  return dom.closest(element, acceptsEvents, isLast) !== undefined;
}
