import { events } from './events.ts';
import { pubSub } from './pubSub.ts';

interface DebugGlobals {
  presentation?: unknown;
  player?: unknown;
  app?: unknown;
}

/** Debug mode, as the course sets it: reports are louder and the main objects stand on the page. */
export const debug = {
  /** Absent until the first render. */
  debugMode: undefined as boolean | undefined,

  initialize(presentation: { get(name: string): unknown }, player: unknown, app: unknown): void {
    debug.debugMode = presentation.get('debugMode') as boolean | undefined;
    debug.setGlobals(presentation, player, app);
  },

  setGlobals(presentation: unknown, player: unknown, app: unknown): void {
    if (debug.debugMode) Object.assign(globalThis as DebugGlobals, { presentation, player, app });
  },

  throwError(): void {
    if (debug.debugMode) pubSub.trigger(events.player.ERROR);
  },
};
