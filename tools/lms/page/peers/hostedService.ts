import { serverPeer } from './serverPeer.ts';

/** The hosted course service. It knows the learner by the address of the course. */
export const hostedService = serverPeer({
  name: 'service',
  globals: { zelSupport: true, lmsPresent: false },
  troubles: [
    'HTTP 500',
    'HTTP 500: GetResumeInfo',
    'HTTP 500: SavePlayerData: 2',
    'never answers',
    'shows its login page',
  ],
  offer: (session, { options }) =>
    new URLSearchParams({ session, trouble: options.trouble }).toString(),
});
