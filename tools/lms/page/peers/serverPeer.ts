import { type Call, callLog } from '../callLog.ts';
import type { Lms, Peer, RecordSummary } from './peer.ts';

interface ServerPeer extends Pick<Peer, 'settings' | 'globals' | 'troubles'> {
  /** Its path on the server. */
  name: string;
  offer(session: string, lms: Lms): string;
}

const POLL_INTERVAL = 300;

/** A peer that lives on the server. This page only asks it what was said. */
export function serverPeer({ name, offer, ...peer }: ServerPeer): Peer {
  const key = `test-lms:${name}-session`;
  let session = '';
  let record: RecordSummary | undefined;

  /** For as long as this page is open. */
  async function receiveCalls(): Promise<void> {
    const answer = await fetch(`/${name}/calls?session=${session}&after=${callLog.calls.length}`);
    const calls: Call[] = await answer.json();
    if (calls.length > 0 || !record) {
      record = await (await fetch(`/${name}/record?session=${session}`)).json();
      callLog.onChange();
    }
    for (const call of calls) callLog.add(call);
    setTimeout(receiveCalls, POLL_INTERVAL);
  }

  return {
    ...peer,
    offer(lms) {
      const isFirstLaunch = session === '';
      session = localStorage.getItem(key) ?? crypto.randomUUID();
      localStorage.setItem(key, session);
      if (isFirstLaunch) receiveCalls();
      return offer(session, lms);
    },
    readRecord: () => record,
    // Whatever arrives is kept.
    isSaved: () => true,
    forget: () => localStorage.removeItem(key),
  };
}
