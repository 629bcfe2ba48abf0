import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';

/** Milliseconds. */
const TICK = 500;
const LATE_TICK = 900;
const HIDDEN_AFTER = 2000;

interface PressContext {
  eventType?: string;
}

export const iOSOverrides = {
  /** A closed audio context can't be made again without the learner's touch. */
  destroyAudioContext(): void {},

  /**
   * Timers of a hidden page run late. That tells more here than the page's own events. By the time of
   * day: every other clock may stand still while the device sleeps.
   */
  detectVisibilityChange(): void {
    let lastTick = Date.now();
    let lateSince: number | undefined;
    let isHidden = false;
    setInterval(() => {
      const now = Date.now();
      const isLate = now - lastTick >= LATE_TICK;
      lastTick = now;
      if (isLate) {
        lateSince ??= now;
        if (isHidden || now - lateSince < HIDDEN_AFTER) return;
        isHidden = true;
        pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
      } else if (lateSince !== undefined) {
        lateSince = undefined;
        isHidden = false;
        pubSub.trigger(events.detection.VISIBILITY_SHOWN);
      }
    }, TICK);
  },

  /** A window may open only as a touch ends: a press by finger waits for that. */
  onOpenWindow(_action: unknown, { eventType }: PressContext, open: () => void): void {
    const touch = globalThis.event;
    if (eventType !== 'onpress' || touch?.type !== 'touchstart') {
      open();
      return;
    }
    const ended = new AbortController();
    for (const name of ['touchend', 'touchcancel']) {
      const end = () => {
        ended.abort();
        if (name === 'touchend') open();
      };
      touch.target?.addEventListener(name, end, ended);
    }
  },
};

type Register = (
  element: Element,
  event: string,
  filter: (event: Event) => boolean,
  callback: (gesture: unknown) => void,
) => () => void;

/** Web views inside apps. */
export const webViewOverrides = {
  /**
   * Sound starts only from a true click, so buttons are released by one. What screen readers press is
   * the button as a whole, and that counts as the Enter key already.
   */
  registerAudioInitEvent(
    register: Register,
    element: Element,
    callback: (gesture: unknown) => void,
    view: { props: { model?: { get(name: string): unknown } } },
  ): { teardown(): void }[] | undefined {
    if (view.props.model?.get('kind') !== 'button') return undefined;
    return [{ teardown: register(element, 'click', ({ target }) => target !== element, callback) }];
  },
};
