import { join } from 'node:path';
import type { Handler } from '../../tools/lms/handler.ts';
import { type RunningServer, startServer } from '../../tools/lms/server.ts';
import { ROOT } from '../../tools/package/files.ts';

/** A server of its own for a package in which some files are others, by their paths in it. */
export function serveWith(files: Record<string, string>): Promise<RunningServer> {
  const layOver: Handler = (_request, response, { pathname }) => {
    const file = files[pathname.replace('/package/', '')];
    if (file === undefined) return false;
    response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' }).end(file);
    return true;
  };
  return startServer(join(ROOT, 'dist'), 0, [layOver]);
}
