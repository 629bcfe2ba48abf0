import { mkdir, rename, rm } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { buildPackage } from './package/buildPackage.ts';
import { ROOT } from './package/files.ts';
import { checkSize } from './package/size.ts';

// npm run build: the package in dist/, as an LMS gets it.
// With --development FOLDER: the same there, readable in a debugger and of any size.
const { development } = parseArgs({ options: { development: { type: 'string' } } }).values;
const outDir = resolve(development ?? join(ROOT, 'dist'));

// Built aside and moved at the end: whoever reads the folder meanwhile finds a whole package.
const workshop = join(ROOT, '.cache', `build-${process.pid}`);
try {
  await mkdir(workshop, { recursive: true });
  await buildPackage(workshop, development !== undefined);
  await rm(outDir, { recursive: true, force: true });
  await rename(workshop, outDir);
} finally {
  // After a failure the other steps may still be writing here.
  await rm(workshop, { recursive: true, force: true, maxRetries: 5 });
}

if (!development && !(await checkSize(outDir))) {
  console.error(
    'Over the size budget. If the size is worth it, raise size-budget.json and say why.',
  );
  process.exitCode = 1;
}
