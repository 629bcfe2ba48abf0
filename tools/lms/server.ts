import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { compileScript } from '../package/bundle.ts';
import { aicc } from './aicc.ts';
import { changedPackage } from './changedPackage.ts';
import { folder, type Handler, isFromElsewhere } from './handler.ts';
import { hostedService } from './hostedService.ts';
import { metrics } from './metrics.ts';
import { missingPackage } from './missingPackage.ts';
import { xapi } from './xapi.ts';

export interface RunningServer {
  /** Without a slash at the end. */
  url: string;
  close(): void;
}

const PAGE = join(import.meta.dirname, 'page');

/** What a course for the older player brings into the package. */
const OLDER_COURSE = join(import.meta.dirname, 'olderCourse');

/**
 * The test LMS: its page at "/", the package below "/package/", and the package with changed
 * settings below "/with/". Peers that live on a server each add a handler here. Those that are
 * given come first.
 */
export async function startServer(
  packageDir: string,
  port = 0,
  first: Handler[] = [],
): Promise<RunningServer> {
  const handlers: Handler[] = [
    ...first,
    pageScript('main'),
    pageScript('preview'),
    aicc,
    metrics(),
    xapi,
    hostedService,
    missingPackage(packageDir),
    changedPackage(packageDir),
    folder('/package/', packageDir),
    folder('/package/', OLDER_COURSE),
    withoutStrangersOptions,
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

/** Our own pages take their options from the address, and may be told there what to load. */
const withoutStrangersOptions: Handler = (request, response, url) => {
  if (!isFromElsewhere(request) || !url.search) return false;
  response.writeHead(302, { Location: url.pathname }).end();
  return true;
};

/** The script of a page, from the file of its name. */
function pageScript(name: string): Handler {
  let script: Promise<string> | undefined;
  return async (_request, response, url) => {
    if (url.pathname !== `/${name}.js`) return false;
    script ??= compileScript(join(PAGE, `${name}.tsx`), false);
    response.writeHead(200, { 'Content-Type': 'text/javascript' }).end(await script);
    return true;
  };
}
