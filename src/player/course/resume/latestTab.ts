import { onDeed } from '../../device/deeds.ts';

/** Under this name the browser keeps when the learner last did something in any tab with this course. */
const NAME = `last-deed:${globalThis.location?.pathname}`;

/** When they last did something here, or have come. */
let lastDeed = Date.now();

export function watchForDeeds(): void {
  onDeed(() => {
    lastDeed = Date.now();
    try {
      localStorage.setItem(NAME, String(lastDeed));
    } catch {
      // It is full or blocked. Then every tab saves.
    }
  });
}

/** The learner has done nothing in another tab since, which would know better where they are. */
export function isLatestTab(): boolean {
  try {
    return Number(localStorage.getItem(NAME)) <= lastDeed;
  } catch {
    return true;
  }
}
