import { serverPeer } from './serverPeer.ts';

/** AICC speaks to the server, whose address stands in the launch query. */
export const aicc = serverPeer({
  name: 'aicc',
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

  offer(session, { options }) {
    const address = new URL(`/aicc?trouble=${options.trouble}&mode=${options.mode}`, location.href);
    // The same server, but browsers let no page read what comes from there.
    if (options.trouble === 'is of another origin') address.hostname = '127.0.0.1';
    return new URLSearchParams({ AICC_URL: address.href, AICC_SID: session }).toString();
  },
});
