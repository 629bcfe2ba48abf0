import { onDeed } from '../../device/deeds.ts';

/** Under this name the browser keeps when the learner last did something in any tab with this course. */
const NAME = `last-deed:${globalThis.location?.pathname}`;

/** The last deed in this tab, or the one before the learner came. */
let known = lastDeed();

export function watchForDeeds(): void {
  onDeed(() => {
    try {
      localStorage.setItem(NAME, String(Date.now()));
    } catch {
      // It is full or blocked. Then every tab saves.
    }
    known = lastDeed();
  });
}

/** The learner has done nothing in another tab since, which would know better where they are. */
export function isLatestTab(): boolean {
  // Which of two is later can't be told: clocks are set back.
  return [null, known].includes(lastDeed());
}

function lastDeed(): string | null {
  try {
    return localStorage.getItem(NAME);
  } catch {
    return null;
  }
}
