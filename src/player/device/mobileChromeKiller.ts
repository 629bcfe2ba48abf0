/** Not built yet: keeps the address and tool bars of phone browsers from covering the course. */
export const mobileChromeKiller = {
  /** Called at the learner's first gesture. */
  init(): void {},
};
