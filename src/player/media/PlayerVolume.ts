/** The learner's volume. */
export interface PlayerVolume {
  /** 0 to 1. */
  currentVolume(): number;
  /**
   * The handler gets no value and has to ask `currentVolume`.
   */
  on(event: 'change:currentVolume', handler: () => void): unknown;
  off(event: 'change:currentVolume', handler: () => void): unknown;
}
