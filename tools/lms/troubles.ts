import type { ServerResponse } from 'node:http';
import type { Call } from './page/callLog.ts';

const PLAIN = { 'Content-Type': 'text/plain; charset=utf-8' };
const HTML = { 'Content-Type': 'text/html; charset=utf-8' };

/** Servers that never pass a request on to the peer. */
export const losses: Record<string, (response: ServerResponse) => void> = {
  'HTTP 500': (response) => response.writeHead(500, PLAIN).end('Internal server error'),
  'breaks off': (response) => {
    response.writeHead(200, { ...PLAIN, 'Content-Length': 1000 });
    response.write('error=0\r\nerror_text=Succ', () => response.destroy());
  },
  'never answers': () => {},
  'shows its login page': (response) =>
    response
      .writeHead(200, HTML)
      .end('<!-- Sign-on --><html><body><h1>Please log in</h1></body></html>'),
};

/**
 * "HTTP 500" troubles every command, "HTTP 500: PUTPARAM" one of them, and "HTTP 500: PUTPARAM: 2"
 * its first two calls of a launch.
 */
export function troubleOf(wanted: string, command: string, calls: Call[]): string {
  const [trouble = '', troubledCommand = command, times = 'Infinity'] = wanted.split(': ');
  const launch = calls.at(-1)?.launch;
  const earlier = calls.filter((call) => call.launch === launch && call.name === command);
  return troubledCommand === command && earlier.length < Number(times) ? trouble : '';
}
