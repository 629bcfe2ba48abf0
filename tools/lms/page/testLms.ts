/*
 * Picks the peer for the chosen standard and prepares launches with it. prepareLaunch first lets
 * the peer make its offer, then joins the launch query and the changed settings into the address
 * of the course. The choice is made once, when the module loads, and an unknown standard gets
 * SCORM 1.2.
 */
import { type PackageChanges, packagePath } from '../packagePath.ts';
import { callLog } from './callLog.ts';
import { options } from './options.ts';
import { aicc } from './peers/aicc.ts';
import { hostedService } from './peers/hostedService.ts';
import type { Peer } from './peers/peer.ts';
import { scormPeer } from './peers/scorm.ts';
import { scorm12 } from './peers/scorm12.ts';
import { scorm2004 } from './peers/scorm2004.ts';
import { xapi } from './peers/xapi.ts';

const scorm12Peer = scormPeer(scorm12);

export const peers: Record<string, Peer> = {
  'SCORM 1.2': scorm12Peer,
  'SCORM 2004': scormPeer(scorm2004),
  AICC: aicc,
  xAPI: xapi,
  'Hosted service': hostedService,
};

export const peer = peers[options.standard] ?? scorm12Peer;

/** Makes ready for a launch, and answers the address of the course. */
export function prepareLaunch(): string {
  const learner = { id: 'ana.rivera', name: 'Rivera, Ana' };
  const device = options.screen === 'window' ? '' : 'deviceType=phone';
  // Empty parts are dropped, so no stray "&" is left: a SCORM peer offers an empty text, and on a
  // phone the query may be just "deviceType=phone".
  const query = [peer.offer({ learner, options }), device, options.query].filter(Boolean).join('&');
  // These two are taken out because they are merged with the peer's own, not put in their place.
  const { lms, globals, ...changes } = options.changes;
  const path = packagePath({
    ...changes,
    ...(options.frame !== 'as authored' && { frame: options.frame }),
    ...merge('lms', peer.settings, lms),
    ...merge('globals', peer.globals, globals),
  });
  return `${path}index_lms.html${query && `?${query}`}`;
}

/** Nothing for a launch that leaves these settings alone: it gets the package as it was built. */
function merge(name: keyof PackageChanges, ...settings: (object | undefined)[]): PackageChanges {
  // Later settings win, so the options override the peer. Undefined ones are skipped.
  const merged = Object.assign({}, ...settings);
  return Object.keys(merged).length > 0 ? { [name]: merged } : {};
}

export function forgetLearner(): void {
  peer.forget();
  callLog.clear();
}
