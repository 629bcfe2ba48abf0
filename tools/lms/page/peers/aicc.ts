import { type Call, callLog } from '../callLog.ts';
import type { Peer, RecordSummary } from './peer.ts';

const KEY = 'test-lms:aicc-session';
const POLL_INTERVAL = 300;

let session = '';
let record: RecordSummary | undefined;

/** AICC speaks to the server, whose address stands in the launch query. */
export const aicc: Peer = {
  settings: { strLMSStandard: 'AICC' },
  troubles: [
    'answers with an error',
    'HTTP 500',
    'breaks off',
    'never answers',
    'shows its login page',
    'wraps the answer in HTML',
    'is of another origin',
    'refuses long responses',
  ],

  offer({ options }) {
    const isFirstLaunch = session === '';
    session = localStorage.getItem(KEY) ?? crypto.randomUUID();
    localStorage.setItem(KEY, session);
    if (isFirstLaunch) receiveCalls();

    const address = new URL(`/aicc?trouble=${options.trouble}&mode=${options.mode}`, location.href);
    // The same server, but browsers let no page read what comes from there.
    if (options.trouble === 'is of another origin') address.hostname = '127.0.0.1';
    return new URLSearchParams({ AICC_URL: address.href, AICC_SID: session }).toString();
  },

  readRecord: () => record,
  // Whatever arrives is kept.
  isSaved: () => true,
  forget: () => localStorage.removeItem(KEY),
};

/** The server tells what was said, for as long as this page is open. */
async function receiveCalls(): Promise<void> {
  const answer = await fetch(`/aicc/calls?session=${session}&after=${callLog.calls.length}`);
  const calls: Call[] = await answer.json();
  if (calls.length > 0 || !record) {
    record = await (await fetch(`/aicc/record?session=${session}`)).json();
    callLog.onChange();
  }
  for (const call of calls) callLog.add(call);
  setTimeout(receiveCalls, POLL_INTERVAL);
}
