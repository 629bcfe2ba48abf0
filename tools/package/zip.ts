import { createWriteStream } from 'node:fs';
import { pipeline } from 'node:stream/promises';
import { ZipArchive } from 'archiver';

/** Zips what a folder holds, with the manifest at the top, where an LMS looks for it. */
export async function zipFolder(folder: string, path: string): Promise<void> {
  const archive = new ZipArchive({ zlib: { level: 9 } });
  const written = pipeline(archive, createWriteStream(path));
  archive.directory(folder, false);
  await Promise.all([archive.finalize(), written]);
}
