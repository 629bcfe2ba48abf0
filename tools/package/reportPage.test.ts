/*
 * Lays one page into a folder, runs `writeReportPage` over it and compares the file with what lay
 * there: a kept page must cause no warning, a replaced one exactly one.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, it, vi } from 'vitest';
import { folderWith } from './folderWith.ts';
import { writeReportPage } from './reportPage.ts';

const PATH = 'vesk_content/report.html';
const styles = '<link rel="stylesheet" href="../html5/data/css/output.min.css">';
/**
 * `writeReportPage` looks for the first sentence only, so the second may differ from today's page.
 * The link in `styles` leads into `html5/data/` and is no reason to replace it.
 */
const ours = '<main>This page shows the results of a course. Open it from there.</main>';

it.each([
  ['keeps the page that a course has brought', `${styles}<h1>Ergebnisse</h1>`, true],
  ['replaces one that needs scripts of another player', '<script src="../html5/lib/a.js">', false],
  ['replaces an older one of ours', styles + ours, false],
])('%s', async (_what, page, isKept) => {
  const say = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const folder = await folderWith({ [PATH]: page });
  await writeReportPage(folder, PATH);
  expect((await readFile(join(folder, PATH), 'utf8')) === page).toBe(isKept);
  expect(say).toHaveBeenCalledTimes(isKept ? 0 : 1);
  say.mockRestore();
});
