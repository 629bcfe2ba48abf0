import { cp, readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { minify, transformWithOxc } from 'vite';
import { FRAME_SCRIPTS, LAUNCH_PAGE_SCRIPTS } from '../../src/lms/scripts.ts';
import { listFiles, ROOT, write } from './files.ts';

const SOURCE = join(ROOT, 'src/lms');

const SCRIPTS = { ...LAUNCH_PAGE_SCRIPTS, ...FRAME_SCRIPTS };

/** Written without types, so that it can be published as it stands. */
const SETTINGS = 'Configuration';

/** Not part of the layer: the list of its files, and the tests. */
const BESIDE_THE_LAYER = /^scripts\.ts$|^testing\/|\.test\.ts$/;

/**
 * The LMS layer as classic scripts, neither bundled nor renamed: its functions find each other by
 * name across windows. People edit the settings in published packages, so that script stays as
 * it was written; the others lose their comments.
 */
export async function buildLmsLayer(outDir: string, forDevelopment: boolean): Promise<void> {
  const sources = listFiles(SOURCE);
  checkScriptList(sources);
  for (const page of sources.filter((file) => file.endsWith('.html'))) {
    await cp(join(SOURCE, page), join(outDir, basename(page)));
  }
  for (const [name, files] of Object.entries(SCRIPTS)) {
    const script = await joinFiles(files, name !== SETTINGS);
    const isPublishedAsWritten = forDevelopment || name === SETTINGS;
    const published = isPublishedAsWritten ? script : await withoutComments(name, script);
    await write(join(outDir, `${name}.js`), published);
  }
}

/** A file that the list lacks would be missing from the package, and nobody would know. */
export function checkScriptList(sources: string[]): void {
  const listed = Object.values(SCRIPTS).flat();
  const scripts = sources.filter((file) => file.endsWith('.ts') && !BESIDE_THE_LAYER.test(file));
  const faults = [
    ...scripts
      .filter((file) => !listed.includes(file))
      .map((file) => `src/lms/${file} is in no script of the package: add it to the list`),
    ...listed
      .filter((file) => !scripts.includes(file))
      .map((file) => `src/lms/${file} is in the list, but does not exist`),
  ];
  if (faults.length) throw new Error(['src/lms/scripts.ts is out of date.', ...faults].join('\n'));
}

async function joinFiles(files: string[], hasTypes: boolean): Promise<string> {
  const codes = files.map(async (file) => {
    const source = await readFile(join(SOURCE, file), 'utf8');
    return hasTypes ? (await transformWithOxc(source, file)).code : source;
  });
  return (await Promise.all(codes)).join('');
}

async function withoutComments(name: string, code: string): Promise<string> {
  const options = { module: false, mangle: false, compress: false };
  return (await minify(`${name}.js`, code, options)).code;
}
