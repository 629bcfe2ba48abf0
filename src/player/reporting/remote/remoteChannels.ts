import { tinCan } from './tinCan.ts';
import { zel } from './zel.ts';

const remoteChannels = { tinCan, zel };

declare global {
  /** A script of its own, which the player loads on pages that report to one of these. */
  var remoteReporting: typeof remoteChannels | undefined;
}

globalThis.remoteReporting = remoteChannels;
