import { json } from 'node:stream/consumers';
import type { Handler } from './handler.ts';

/**
 * A service that takes usage metrics, as the makers of the player run one. At the address that it
 * takes them at, it also shows those that have come.
 */
export function metrics(): Handler {
  const received: unknown[] = [];
  return async (request, response, url) => {
    if (url.pathname !== '/v1/import') return false;
    // Courses stand on other sites, whose pages the browser lets ask first.
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', 'Content-Type');
    if (request.method === 'POST') received.push(await json(request));
    response.writeHead(200, { 'Content-Type': 'application/json' });
    response.end(request.method === 'GET' ? JSON.stringify(received, null, 2) : '{}');
    return true;
  };
}
