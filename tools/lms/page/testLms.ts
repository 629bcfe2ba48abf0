import { packagePath } from '../packagePath.ts';
import { callLog } from './callLog.ts';
import { options } from './options.ts';
import { aicc } from './peers/aicc.ts';
import type { Peer } from './peers/peer.ts';
import { scormPeer } from './peers/scorm.ts';
import { scorm12 } from './peers/scorm12.ts';
import { scorm2004 } from './peers/scorm2004.ts';

const scorm12Peer = scormPeer(scorm12);

export const peers: Record<string, Peer> = {
  'SCORM 1.2': scorm12Peer,
  'SCORM 2004': scormPeer(scorm2004),
  AICC: aicc,
};

export const peer = peers[options.standard] ?? scorm12Peer;

/** Makes ready for a launch, and answers the address of the course. */
export function prepareLaunch(): string {
  const learner = { id: 'ana.rivera', name: 'Rivera, Ana' };
  const device = options.screen === 'window' ? '' : 'deviceType=phone';
  const query = [peer.offer({ learner, options }), device, options.query].filter(Boolean).join('&');
  const { lms = {}, ...rest } = options.changes;
  const changes = options.frame === 'as authored' ? rest : { ...rest, frame: options.frame };
  const settings = { ...peer.settings, ...lms };
  const path = packagePath(
    Object.keys(settings).length > 0 ? { ...changes, lms: settings } : changes,
  );
  return `${path}index_lms.html${query && `?${query}`}`;
}

export function forgetLearner(): void {
  peer.forget();
  callLog.clear();
}
