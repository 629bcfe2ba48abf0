/*
 * Takes a usage event from the parent window's messages or, where `postMessage` is missing, from
 * the query of its own address, and posts it to the metrics service as a batch of one. Then
 * `tellPlayer` reports 'xhr sent', even when the request failed or no service is set.
 */
import { randomId } from '../../player/base/randomId.ts';
import { eventOfAddress, type MetricsEvent } from './eventOfAddress.ts';
import { tellPlayer } from './tellPlayer.ts';

declare global {
  /** The origin of the service that takes the metrics. Empty: none does. */
  var metricsService: string;
}

if ('postMessage' in window) {
  addEventListener('message', ({ source, data }) => {
    // With `#a1` in the address, only a message whose data has the id `a1` is sent on.
    if (source === parent && data?.id === location.hash.slice(1)) send(data);
  });
} else send(eventOfAddress((location as Location).search.slice(1)));

async function send(event: MetricsEvent): Promise<void> {
  try {
    // Without the `await`, a rejected request would escape the catch.
    if (metricsService) await post(event);
  } catch {
    // The learner has nothing to do with it.
  }
  tellPlayer('xhr sent');
}

function post({ event, properties, aid }: MetricsEvent): Promise<Response> {
  const now = new Date().toISOString();
  const page = { path: '/', referrer: '', search: '', title: '', url: 'http://' };
  const entry = {
    event,
    properties,
    type: 'track',
    messageId: randomId(),
    timestamp: now,
    context: { ip: '0.0.0.0', page },
    integrations: {},
    userId: aid,
  };
  return fetch(`${metricsService}/v1/import`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ messageId: randomId(), sentAt: now, batch: [entry] }),
  });
}
