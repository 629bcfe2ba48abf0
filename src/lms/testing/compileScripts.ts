import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Script } from 'node:vm';
import { transformWithOxc } from 'vite';

/** Page scripts that a test runs as a page does: their functions and variables are its globals. */
export async function compileScripts(folder: string, files: string[]): Promise<Script> {
  const codes = await Promise.all(
    files.map((file) => transformWithOxc(readFileSync(join(folder, file), 'utf8'), file)),
  );
  return new Script(codes.map(({ code }) => code).join('\n'), { filename: `${folder}/joined.js` });
}
