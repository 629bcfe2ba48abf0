import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import sirv from 'sirv';
import { compileScript } from '../package/bundle.ts';
import { aicc } from './aicc.ts';
import { changedPackage } from './changedPackage.ts';
import { missingPackage } from './missingPackage.ts';

/** Answers a request and says true, or leaves it to the next one. */
export type Handler = (
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => boolean | Promise<boolean>;

export interface RunningServer {
  /** Without a slash at the end. */
  url: string;
  close(): void;
}

const PAGE = join(import.meta.dirname, 'page');

/**
 * The test LMS: its page at "/", the package below "/package/", and the package with changed
 * settings below "/with/". Peers that live on a server each add a handler here.
 */
export async function startServer(packageDir: string, port = 0): Promise<RunningServer> {
  const handlers: Handler[] = [
    lmsScript(),
    aicc,
    missingPackage(packageDir),
    changedPackage(packageDir),
    folder('/package/', packageDir),
    folder('/', PAGE),
  ];

  const server = createServer(async (request, response) => {
    const url = new URL(request.url ?? '/', 'http://localhost');
    // Files change while the developer works, and a reload must show them.
    response.setHeader('Cache-Control', 'no-store');
    try {
      for (const handle of handlers) if (await handle(request, response, url)) return;
      response.writeHead(404).end(`Nothing here: ${url.pathname}`);
    } catch (error) {
      console.error(error);
      response.writeHead(500).end(String(error));
    }
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, '127.0.0.1', resolve);
  });
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: () => {
      server.close();
      server.closeAllConnections();
    },
  };
}

/** The files of a folder, read anew for each request. */
export function folder(prefix: string, path: string): Handler {
  const serve = sirv(path, { dev: true, dotfiles: true });
  return (request, response, url) => {
    if (!url.pathname.startsWith(prefix)) return false;
    return new Promise((resolve) => {
      request.url = `/${url.pathname.slice(prefix.length)}${url.search}`;
      response.once('close', () => resolve(true));
      serve(request, response, () => resolve(false));
    });
  };
}

function lmsScript(): Handler {
  const script = compileScript(join(PAGE, 'main.tsx'), false);
  return async (_request, response, url) => {
    if (url.pathname !== '/main.js') return false;
    response.writeHead(200, { 'Content-Type': 'text/javascript' }).end(await script);
    return true;
  };
}
