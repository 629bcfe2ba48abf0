/** What the frame's data say of the whole player. */
export const player: { OUTPUT_TYPE?: string; IS_CHROMELESS?: boolean } = {};
