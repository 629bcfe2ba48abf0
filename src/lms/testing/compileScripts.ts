import { Script } from 'node:vm';
import { joinFiles } from '../../../tools/package/classicScripts.ts';

/** Page scripts that a test runs as a page does: their functions and variables are its globals. */
export async function compileScripts(folder: string, files: string[]): Promise<Script> {
  return new Script(await joinFiles(folder, files), { filename: `${folder}/joined.js` });
}
