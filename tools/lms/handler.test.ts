/*
 * Serves a folder over real HTTP and fetches each file by its encoded name, with a query behind it
 * that must not count as part of the name.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it, onTestFinished } from 'vitest';
import { folderWith } from '../package/folderWith.ts';
import { folder } from './handler.ts';

it('finds files by the names that their authors have given them', async () => {
  // Each name is also its file's text, so the body shows which file came. "100%25.txt" travels as
  // "100%2525.txt" and must be decoded just once.
  const names = ['Q&A #1?.txt', '100%25.txt', '潮汐 a+b.txt'];
  const handle = folder(
    '/package/',
    await folderWith(Object.fromEntries(names.map((name) => [name, name]))),
  );
  const server = createServer((request, response) =>
    handle(request, response, new URL(request.url ?? '', 'http://localhost')),
  );
  onTestFinished(() => void server.close());
  await new Promise<void>((resolve) => void server.listen(0, resolve));
  const { port } = server.address() as AddressInfo;
  for (const name of names) {
    const response = await fetch(
      `http://localhost:${port}/package/${encodeURIComponent(name)}?again=1`,
    );
    expect(await response.text()).toBe(name);
  }
});
