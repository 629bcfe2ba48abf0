import { cp, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { minify, transformWithOxc } from 'vite';
import { listFiles, ROOT, write } from './files.ts';

const SOURCE = join(ROOT, 'src/lms');

/** Written without types, so that it can be published as it stands. */
const SETTINGS = 'Configuration';

/** The published scripts, and which source files go into each. The first that matches takes a file. */
const SCRIPTS: Record<string, RegExp> = {
  APIConstants: /^APIConstants/,
  Configuration: /^Configuration/,
  UtilityFunctions: /^Utility/,
  SCORM2004Functions: /^SCORM2004/,
  SCORMFunctions: /^SCORM/,
  DebugKeys: /^DebugKeys/,
  AICCComm: /^AICCComm/,
  AICCFunctions: /^AICC/,
  NONEFunctions: /^NONE/,
  LMSAPI: /^LMSAPI/,
  API: /./,
};

/**
 * The LMS layer as classic scripts, neither bundled nor renamed: its functions find each other by
 * name across windows. People edit the settings in published packages, so that script stays as
 * it was written; the others lose their comments.
 */
export async function buildLmsLayer(outDir: string, forDevelopment: boolean): Promise<void> {
  const scripts: Record<string, string> = {};
  for (const file of listFiles(SOURCE)) {
    if (file.endsWith('.html')) await cp(join(SOURCE, file), join(outDir, file));
    if (!/^\w+\.ts$/.test(file)) continue;
    const source = await readFile(join(SOURCE, file), 'utf8');
    const name = Object.keys(SCRIPTS).find((script) => SCRIPTS[script]?.test(file)) ?? 'API';
    if (name === SETTINGS) await write(join(outDir, `${name}.js`), source);
    else scripts[name] = (scripts[name] ?? '') + (await transformWithOxc(source, file)).code;
  }
  for (const [name, code] of Object.entries(scripts)) {
    const script = forDevelopment ? code : await withoutComments(name, code);
    await write(join(outDir, `${name}.js`), script);
  }
}

async function withoutComments(name: string, code: string): Promise<string> {
  const options = { module: false, mangle: false, compress: false };
  return (await minify(`${name}.js`, code, options)).code;
}
