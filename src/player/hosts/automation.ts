/** Not built yet: an outside program that drives the player frame by frame. None does. */
export const automation = {
  /** The host moves the frame clock, and media follow it. */
  clockIsOverridden: false,
  /** What the host's scripts may do beyond the author's; only while a host drives the player. */
  getPlayer: undefined as (() => object) | undefined,
};
