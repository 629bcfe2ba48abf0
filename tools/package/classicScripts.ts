import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { minify, transformWithOxc } from 'vite';
import { BROWSERS, compileScript } from './bundle.ts';
import { listFiles, ROOT, write } from './files.ts';

/** A folder of page scripts: neither bundled nor renamed, since other windows call them by name. */
export interface ScriptFolder {
  /** From the root of the repository. */
  folder: string;
  /** By the name of each script, the files that it is joined from. */
  scripts: Record<string, string[]>;
  /** Written without types and published as they stand: people edit them in published packages. */
  settings?: string[];
}

/** Not published: the list of the files, and the tests. */
const BESIDE_THE_SCRIPTS = /^scripts\.ts$|^testing\/|\.test\.ts$/;

/** Writes the scripts of a folder. But for settings, they are made short. */
export async function buildScripts(
  source: ScriptFolder,
  outDir: string,
  forDevelopment: boolean,
): Promise<void> {
  const { folder, scripts, settings = [] } = source;
  checkScriptList(source, listFiles(join(ROOT, folder)));
  for (const [name, files] of Object.entries(scripts)) {
    const isSettings = settings.includes(name);
    const script = await joinFiles(join(ROOT, folder), files, !isSettings);
    const isPublishedAsWritten = forDevelopment || isSettings;
    const published = isPublishedAsWritten ? script : await shorten(name, script);
    await write(join(outDir, `${name}.js`), published);
  }
}

/** A file that the list lacks would be missing from the package, and nobody would know. */
export function checkScriptList({ folder, scripts }: ScriptFolder, sources: string[]): void {
  const listed = Object.values(scripts).flat();
  const found = sources.filter((file) => file.endsWith('.ts') && !BESIDE_THE_SCRIPTS.test(file));
  const faults = [
    ...found
      .filter((file) => !listed.includes(file))
      .map((file) => `${folder}/${file} is in no script of the package: add it to the list`),
    ...listed
      .filter((file) => !found.includes(file))
      .map((file) => `${folder}/${file} is in the list, but does not exist`),
  ];
  if (faults.length)
    throw new Error([`${folder}/scripts.ts is out of date.`, ...faults].join('\n'));
}

/** The files of a script in the order in which they run. Those of settings have no types. */
export async function joinFiles(folder: string, files: string[], hasTypes = true): Promise<string> {
  const codes = files.map(async (file) => {
    const source = await readFile(join(folder, file), 'utf8');
    if (!hasTypes) return source;
    // A file that imports brings its modules along, and says itself what it puts on the window.
    if (/^import /m.test(source)) return `${await compileScript(join(folder, file), false)}\n`;
    // Without helpers from a module: there are none here.
    const assumptions = { setPublicClassFields: true };
    return (await transformWithOxc(source, file, { target: BROWSERS, assumptions })).code;
  });
  return (await Promise.all(codes)).join('');
}

/** What stands at the top level keeps its name: it is the page's. */
async function shorten(name: string, code: string): Promise<string> {
  const options = { module: false, mangle: { toplevel: false }, compress: false };
  return (await minify(`${name}.js`, code, options)).code;
}
