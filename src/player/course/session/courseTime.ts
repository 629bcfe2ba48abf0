let start: number | undefined;

/** How long the learner has been in the course, in this launch. */
export const courseTime = {
  start(): void {
    start = Date.now();
  },

  /** Milliseconds since the course started. */
  now: (): number => (start === undefined ? 0 : Date.now() - start),
};
