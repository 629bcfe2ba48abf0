/** How a sound or film of a slide stands. */
export interface Running {
  isPlaying: boolean;
  /** Its slide waits, and the medium with it. It goes on when the slide does. */
  isHeld: boolean;
}

export const isRunning = ({ isPlaying, isHeld }: Running): boolean => isPlaying && !isHeld;
