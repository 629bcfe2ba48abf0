let start: number | undefined;

/** How long the learner has been in the course, in this launch, whatever the time of day is set to. */
export const courseTime = {
  start(): void {
    start = performance.now();
  },

  /** Whole milliseconds since the course started, as LMSs want them. */
  now: (): number => (start === undefined ? 0 : Math.round(performance.now() - start)),
};
