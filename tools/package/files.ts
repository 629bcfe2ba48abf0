import { existsSync, readdirSync, statSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import type { Readable } from 'node:stream';

/** The repository's root. */
export const ROOT = join(import.meta.dirname, '../..');

/** All files below a folder, behind links too, as sorted paths from there, with slashes on every system. */
export function listFiles(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder)
    .flatMap((name) => {
      const path = join(folder, name);
      // Some editors mark a file that is open with a link to nowhere.
      const found = statSync(path, { throwIfNoEntry: false });
      if (!found?.isDirectory()) return found ? name : [];
      return listFiles(path).map((file) => `${name}/${file}`);
    })
    .sort();
}

/** Writes a file, and the folders that it lies in. */
export async function write(path: string, content: string | Uint8Array | Readable): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFile(path, content);
}
