import type { IncomingMessage, ServerResponse } from 'node:http';
import sirv from 'sirv';

/** Answers a request and says true, or leaves it to the next one. */
export type Handler = (
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
) => boolean | Promise<boolean>;

/**
 * Another website has led the developer's browser here. What its address says must not choose what runs
 * on this machine.
 */
export const isFromElsewhere = ({ headers }: IncomingMessage): boolean =>
  headers['sec-fetch-site'] === 'cross-site';

/** The files of a folder, read anew for each request. */
export function folder(prefix: string, path: string): Handler {
  const serve = sirv(path, { dev: true, dotfiles: true });
  return (request, response, url) => {
    if (!url.pathname.startsWith(prefix)) return false;
    return new Promise((resolve) => {
      // Out there, servers also decode "&", "#" and the like, which this one leaves alone. It takes a
      // path that is parsed already, or it would end it there.
      const name = url.pathname
        .slice(prefix.length)
        .replace(/%(2[346BCF]|3[ABDF]|40)/gi, decodeURIComponent);
      Object.assign(request, { _parsedUrl: { raw: request.url, pathname: `/${name}` } });
      response.once('close', () => resolve(true));
      serve(request, response, () => resolve(false));
    });
  };
}
