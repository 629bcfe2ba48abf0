import * as dom from '../../view/dom/dom.ts';
import { elementUnderPointer } from '../../view/dom/underPointer.ts';
import { collisionHelper } from '../geometry/collisionHelper.ts';
import { transformHelper } from '../geometry/transformHelper.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { type Binder, registerEvent, removal } from './eventHelper.ts';
import type { Gesture } from './mouseEvents.ts';

/** Milliseconds between two looks at the pointer. */
const POLL_TIME = 16;

registerEvent('rollout', (on) => (element, callback, view) => {
  const object = view as SlideObjectView;
  // A call or a dialog of the browser's takes the finger away as well.
  const byTouch = (['touchend', 'touchcancel'] as const).map((name) =>
    on(element, name, undefined, callback, { isCapturing: true, keepsDefault: true }),
  );
  const byMouse = object.isObscurable
    ? pollPointer(on, element, callback, object)
    : on(element, 'mouseleave', undefined, callback);
  return removal(...byTouch, byMouse);
});

/**
 * What the object shows while it is hovered may cover it, so that the pointer seems to leave. This
 * asks the object's own shape instead, for as long as the pointer is on it.
 */
function pollPointer(
  on: Binder,
  element: HTMLElement,
  callback: (gesture: Gesture) => void,
  object: SlideObjectView,
): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const stop = () => clearInterval(timer);
  const start = (entering: MouseEvent) => {
    stop();
    const look = () => {
      if (object.isMounted && isOnShape(object)) return;
      stop();
      if (!object.isMounted) return;
      callback({ type: 'rollout', node: element, target: element, origEvent: entering });
    };
    object.rollOverHandler = look;
    timer = setInterval(look, POLL_TIME);
    return false;
  };
  const off = on(element, 'mouseenter', start, callback);
  return () => {
    off();
    stop();
  };
}

function isOnShape(object: SlideObjectView): boolean {
  if (object.props.model.isZoomable() && isZoomImage(elementUnderPointer())) return true;
  const { x, y } = transformHelper.globalPtToSlideObject(object, dom.mouseX, dom.mouseY);
  return collisionHelper.containsPoint(object, x, y);
}

const isZoomImage = (element: Element | null) => element && dom.hasClass(element, 'zoom-image');
