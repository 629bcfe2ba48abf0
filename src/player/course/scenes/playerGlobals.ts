import type { Player } from '../frame/Player.ts';
import type { Presentation } from './Presentation.ts';

/** The two root models, for modules that are loaded before these exist. Each sets itself here. */
export const playerGlobals = Object.seal({
  presentation: null as Presentation | null,
  player: null as Player | null,
});
