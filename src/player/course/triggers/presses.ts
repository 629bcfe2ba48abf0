import { windowStack } from '../windows/windowStack.ts';

/** What one finger, button or key sets off, from going down to the next time that one does. */
interface Press {
  /** The objects that answer it; for a key trigger, the key. */
  answeredBy: Set<unknown>;
  key?: string;
  /** When the learner pressed, in milliseconds. A busy page hears of it later. */
  time: number;
  /** Its triggers have led the keyboard's focus somewhere. There it stays. */
  hasLedFocus?: boolean;
}

const OF_POINTER = new Set([
  'onpress',
  'onrelease',
  'ondoubleclick',
  'onrightpress',
  'onrightrelease',
  'onlinkrelease',
]);
const OF_KEY = new Set(['onkeypress', 'onanykeypress']);

/** Milliseconds. Who presses once more within them has meant to press once. */
const DOUBLE = 400;

let latest: Press = { answeredBy: new Set(), time: 0 };
let previous: Press | undefined;
/** The kind of trigger that the latest press is running. */
let answering: string | undefined;
/** The press that has asked for the slide on its way; nothing when a timeline or the menu has. */
let asker: Press | undefined;

/**
 * Tells the learner's own presses from all else that may ask for a slide. While one is on its way, a
 * new press may ask for another. The press that has asked for it may not, nor may a timeline; and a
 * second press on the same object does nothing: an impatient "Submit" would count twice.
 */
export const presses = {
  begin(time = 0, key?: string): void {
    previous = latest;
    latest = { answeredBy: new Set(), key, time };
  },

  isPress: (trigger: string): boolean => OF_POINTER.has(trigger) || OF_KEY.has(trigger),

  /** Runs the triggers of a press on an object. */
  answer(object: object, trigger: string, run: () => void): void {
    const answerer = OF_KEY.has(trigger) ? latest.key : object;
    const isRepeated = latest !== asker && asker?.answeredBy.has(answerer);
    if (isRepeated && windowStack.getCurrentWindow()?.isSlideOnItsWay()) return;
    latest.answeredBy.add(answerer);
    const outer = answering;
    answering = trigger;
    try {
      run();
    } finally {
      answering = outer;
    }
  },

  /** The learner presses this, and has pressed the same a moment ago. */
  isDouble(pressed: unknown): boolean {
    latest.answeredBy.add(pressed);
    return Boolean(previous?.answeredBy.has(pressed) && latest.time - previous.time < DOUBLE);
  },

  /** The press whose triggers run now. */
  current: (): Press | undefined => (answering ? latest : undefined),

  /** The keyboard's focus moves, perhaps by the triggers that run now. */
  noteFocus(): void {
    if (answering) latest.hasLedFocus = true;
  },

  /** Browsers and the player take the focus to what is pressed, but not after that. */
  hasLedFocus: (): boolean => latest.hasLedFocus === true,

  /** A trigger for a key runs now. */
  isByKey: (): boolean => answering !== undefined && OF_KEY.has(answering),

  /** A slide is on its way for this press. */
  haveAsked(press?: Press): void {
    asker = press;
  },

  /** The learner presses something else than what has asked for the slide on its way. */
  isNewWish: (): boolean => answering !== undefined && latest !== asker,
};
