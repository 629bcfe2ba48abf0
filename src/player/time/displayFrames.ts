/**
 * The browser's display frames and the time they come at. Whatever waits for a frame or measures
 * time between frames asks here, so that tests can move both by hand (`manualFrames`).
 */
export const displayFrames = {
  request(callback: () => void): void {
    requestAnimationFrame(callback);
  },

  /** For what can wait until the learner sees what has been drawn by now: the next frame shows it. */
  afterNext(callback: () => void): void {
    displayFrames.request(() => displayFrames.request(callback));
  },

  /** Milliseconds. It never runs backwards, as the time of day may. */
  now: (): number => performance.now(),
};
