import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { type Detection, type Orientation, orientationOf } from './detect.ts';

const MAX_RECHECKS = 5;
/** Milliseconds. */
const RECHECK_DELAY = 100;
const FRAME_CHECK_INTERVAL = 300;

/** Keeps the detection's orientation and window size, and tells the bus when the device turns. */
export function watchOrientation(detection: Detection): void {
  const { body } = document;
  const isBodyPinned =
    detection.isTouchableTheme && detection.isInIframe && !detection.isMobilePreview;
  let recheckCount = 0;

  function check(): void {
    const { innerWidth, innerHeight } = globalThis;
    const orientation = orientationOf({ width: innerWidth, height: innerHeight });
    Object.assign(detection, { orientation, innerWidth, innerHeight });
    if (detection.isAndroid) {
      detection.forceHideOrientationWarning = orientationOf(screen) !== orientation;
    }
    if (isBodyPinned) {
      Object.assign(body.style, { width: `${innerWidth}px`, height: `${innerHeight}px` });
    }

    if (orientation !== detection.prevOrientation || detection.forceHideOrientationWarning) {
      publish(orientation);
    } else if (recheckCount < MAX_RECHECKS) {
      // Some devices tell their new size only a while after the resize.
      recheckCount += 1;
      setTimeout(check, RECHECK_DELAY);
    }
  }

  function publish(orientation: Orientation): void {
    if (detection.isTouchableTheme) {
      body.classList.toggle('is-portrait', orientation === 'portrait');
      body.classList.toggle('is-landscape', orientation === 'landscape');
    }
    pubSub.trigger(events.detection.ORIENTATION_CHANGE, { orientation });
    detection.prevOrientation = orientation;
  }

  if (isBodyPinned) body.style.position = 'fixed';
  if (detection.isInIframe && !detection.isMobileAndNotPreview) {
    // A host page may resize the frame at any time, without an event that can be relied on.
    setInterval(check, FRAME_CHECK_INTERVAL);
    return;
  }
  check();
  addEventListener('resize', () => {
    recheckCount = 0;
    check();
  });
}
