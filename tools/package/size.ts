import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import budget from '../../size-budget.json' with { type: 'json' };
import { listFiles } from './files.ts';

/** What a learner's browser loads before the first slide, as the budget groups it. */
const GROUPS: Record<keyof typeof budget, RegExp> = {
  player: /^html5\/lib\/(scripts\/app|stylesheets\/)/,
  'launch pages and LMS layer':
    /^index_lms.*\.html$|^lms\/(?!lms\.js)\w+\.(js|html)$|^vesk_content\/user\.js$/,
  'course data and fonts': /^html5\/data\/(js\/(data|frame|paths)\.js|css\/.*\.css)$/,
};

/** Prints the gzipped size of each group. False when one is over its budget. */
export async function checkSize(outDir: string): Promise<boolean> {
  const files = listFiles(outDir);
  let isWithinBudget = true;
  for (const [name, pattern] of Object.entries(GROUPS)) {
    const sizes = files
      .filter((path) => pattern.test(path))
      .map(async (path) => gzipSync(await readFile(join(outDir, path))).length);
    const kilobytes = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0) / 1000;
    const limit = budget[name as keyof typeof budget];
    const isOver = kilobytes > limit;
    console.log(
      `${kilobytes.toFixed(1).padStart(7)} KB  ${name} (budget ${limit} KB)${isOver ? ': TOO LARGE' : ''}`,
    );
    if (isOver) isWithinBudget = false;
  }
  return isWithinBudget;
}
