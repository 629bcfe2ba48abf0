import { existsSync, readdirSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join, relative, sep } from 'node:path';
import type { Readable } from 'node:stream';

/** The repository's root. */
export const ROOT = join(import.meta.dirname, '../..');

/**
 * All files below a folder as sorted paths from there, with slashes on every system. Links don't count:
 * in a course from strangers, they could bring along any file of this machine.
 */
export function listFiles(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, '/'))
    .sort();
}

/** Writes a file, and the folders that it lies in. */
export async function write(path: string, content: string | Uint8Array | Readable): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFile(path, content);
}
