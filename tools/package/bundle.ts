import { cp } from 'node:fs/promises';
import { join } from 'node:path';
import { build, type InlineConfig, type Rolldown } from 'vite';
import { listFiles, ROOT, write } from './files.ts';
import { inlineEvents } from './inlineEvents.ts';

const PLAYER = join(ROOT, 'src/player');

/**
 * The oldest browsers that learners use. Many phones and tablets never get a newer Safari, nor older
 * Windows a newer Chrome. It holds for syntax alone: what a browser must know besides stands in the
 * `lib` of `tsconfig.json`.
 */
export const BROWSERS = ['chrome109', 'safari15', 'firefox115'];

/**
 * Bundles the player into one classic script and one style sheet. A classic script, because
 * browsers refuse module scripts on pages opened from the file system.
 */
export async function bundlePlayer(outDir: string, forDevelopment: boolean): Promise<void> {
  const output = await bundle('player', playerEntry(), {
    minify: !forDevelopment,
    sourcemap: forDevelopment && 'inline',
  });
  for (const file of output) {
    const content = file.type === 'chunk' ? file.code : file.source;
    await write(join(outDir, 'html5/lib', file.fileName), content);
  }
  const remoteChannels = join(PLAYER, 'reporting/remote/remoteChannels.ts');
  const script = await compileScript(remoteChannels, !forDevelopment);
  await write(join(outDir, 'html5/lib/scripts/remoteChannels.min.js'), script);
  await cp(join(PLAYER, 'frame/images'), join(outDir, 'html5/lib/img'), { recursive: true });
}

/** Compiles one of a page's own scripts, to be written into the page. */
export async function compileScript(file: string, minify = true): Promise<string> {
  const [script] = await bundle(file, `import ${JSON.stringify(file)};`, { minify });
  if (script?.type !== 'chunk') throw new Error(`${file} gave no script`);
  return script.code.trim().replaceAll('</script', '<\\/script');
}

/** Every style sheet that stands beside the player's modules, in the order of their paths. */
function playerEntry(): string {
  return listFiles(PLAYER)
    .filter((file) => file.endsWith('.css'))
    .concat('main.ts')
    .map((file) => `import ${JSON.stringify(join(PLAYER, file))};`)
    .join('\n');
}

async function bundle(name: string, entry: string, options: InlineConfig['build']) {
  const id = `virtual:${name}`;
  const result = await build({
    root: ROOT,
    base: './',
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    define: { 'process.env.NODE_ENV': '"production"' },
    plugins: [
      {
        name: 'entry',
        resolveId: (source) => (source === id ? id : undefined),
        load: (source) => (source === id ? entry : undefined),
      },
      options?.minify && inlineEvents,
    ],
    build: {
      ...options,
      target: BROWSERS,
      write: false,
      // One style sheet, and beside it the fonts that it names.
      cssCodeSplit: false,
      assetsInlineLimit: 0,
      reportCompressedSize: false,
      rolldownOptions: {
        input: id,
        output: {
          format: 'iife',
          entryFileNames: 'scripts/app.min.js',
          assetFileNames: ({ names: [name = ''] }) =>
            name.endsWith('.css') ? 'stylesheets/main.min.css' : 'mobile-fonts/[name][extname]',
        },
      },
    },
  });
  return (result as Rolldown.RolldownOutput).output;
}
