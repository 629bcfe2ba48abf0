import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import type { Readable } from 'node:stream';
import { COMMANDS, type Driver } from './Driver.ts';
import { start, stop, waitFor } from './processes.ts';

/** What the player goes by when it tells Safari on a Mac from others. */
const SAFARI =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko) ' +
  'Version/26.0 Safari/605.1.15';

/** The engine of Safari, in a small browser that needs a screen. It gets one that nobody sees. */
export async function startWebKit(): Promise<Driver> {
  // It writes the number of the first free display to its fourth stream.
  const screen = start('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1200x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const [display] = await once(screen.stdio[3] as Readable, 'data');
  const port = await freePort();
  const driver = start('WebKitWebDriver', [`--port=${port}`], {
    env: {
      ...process.env,
      DISPLAY: `:${String(display).trim()}`,
      // Without a graphics card, several threads paint through one in software, which crashes at times.
      WEBKIT_SKIA_ENABLE_CPU_RENDERING: '1',
    },
  });
  const ask = async (method: string, path: string, body?: object) => {
    const response = await fetch(`http://127.0.0.1:${port}/${path}`, {
      method,
      body: body && JSON.stringify(body),
    });
    const { value } = (await response.json()) as { value: never };
    if (!response.ok) throw new Error(`${path}: ${(value as { message: string }).message}`);
    return value;
  };
  await waitFor('WebKit', () => ask('GET', 'status'));
  const { sessionId } = await ask('POST', 'session', {
    capabilities: {
      alwaysMatch: {
        'webkitgtk:browserOptions': { args: ['--automation', `--user-agent=${SAFARI}`] },
      },
    },
  });
  return {
    send: (command, parameters: { id?: string } = {}) => {
      const [method = '', path] = COMMANDS[command].replace('{id}', `${parameters.id}`).split(' ');
      return ask(
        method,
        `session/${sessionId}/${path}`,
        method === 'POST' ? parameters : undefined,
      );
    },
    close: async () => {
      await ask('DELETE', `session/${sessionId}`);
      await stop(driver);
      await stop(screen);
    },
  };
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}
