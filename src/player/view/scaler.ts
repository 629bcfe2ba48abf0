import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { fix } from '../base/utils.ts';
import { playerGlobals } from '../course/scenes/playerGlobals.ts';
import { detection } from '../device/detection.ts';
import { displayFrames } from '../time/displayFrames.ts';

/** Milliseconds between two announcements of a window that is being resized. */
const RESIZE_PAUSE = 16;

/** How large the authored slide is drawn in the window. */
export const scaler = {
  /** 1 is the authored size. */
  scaleValue: 1,
  pending: false,

  initialize(): void {
    if (scaler.isShowAll() && !detection.isMobile) scaler.startScaling();
    else addEventListener('resize', throttle(scaler.sendWindowScale, RESIZE_PAUSE));
  },

  /** The course fits itself into the window. */
  isShowAll: (): boolean => globalThis.globals?.scale === 'show all',
  getScale: (): number => scaler.scaleValue,
  getWindowDimensions: () => ({ height: innerHeight, width: innerWidth }),

  startScaling(): void {
    scaler.scale();
    addEventListener('resize', scaler.queueScale);
  },

  queueScale(): void {
    if (scaler.pending) return;
    scaler.pending = true;
    displayFrames.request(scaler.scale);
  },

  scale(): void {
    // Cleared first: a listener that fails must not end the scaling for good.
    scaler.pending = false;
    scaler.scaleValue = scaler.calcScale();
    scaler.sendWindowScale();
  },

  calcScale(): number {
    const display = playerGlobals.presentation?.display();
    if (!display) return 1;
    const { height, width } = scaler.getWindowDimensions();
    return fix(Math.min(height / display.height(), width / display.width()));
  },

  /** Tells the views that scale themselves, then those that measure them. */
  sendWindowScale(): void {
    pubSub.trigger(events.window.SCALE);
    pubSub.trigger(events.window.AFTER_SCALE);
  },
};

/** The first call runs at once, the last of a burst at the end of its pause. */
function throttle(action: () => void, pause: number): () => void {
  let isResting = false;
  let isWanted = false;
  const run = () => {
    isResting = true;
    isWanted = false;
    setTimeout(() => {
      isResting = false;
      if (isWanted) run();
    }, pause);
    action();
  };
  return () => {
    if (isResting) isWanted = true;
    else run();
  };
}
