import { serverPeer } from './serverPeer.ts';

const CLOSED_PORT = 'http://127.0.0.1:9/';

/** An xAPI record store. The launch query names it, with the learner and the key to it. */
export const xapi = serverPeer({
  name: 'xapi',
  globals: { tinCanPresent: true, lmsPresent: false },
  troubles: [
    'takes five seconds',
    'HTTP 500',
    'HTTP 500: GET activities/state: 1',
    'HTTP 500: POST statements: 3',
    'never answers',
    'shows its login page',
    'is down',
  ],

  offer(session, { learner, options }) {
    const launch = Date.now();
    const path = `/xapi/${session}/${launch}/${encodeURIComponent(options.trouble)}/`;
    // Of another origin, as it is out there.
    const endpoint = new URL(path, options.trouble === 'is down' ? CLOSED_PORT : location.href);
    if (options.trouble !== 'is down') endpoint.hostname = '127.0.0.1';
    const actor = { name: learner.name, mbox: `mailto:${learner.id}@example.org` };
    return new URLSearchParams({
      endpoint: endpoint.href,
      auth: `Basic ${btoa('course:secret+word')}`,
      actor: JSON.stringify(actor),
      registration: session,
      activity_id: 'http://courses.example/harbour-tour/',
      activity_platform: 'Test LMS',
    }).toString();
  },
});
