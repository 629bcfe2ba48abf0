/*
 * Holds the script list of the LMS layer against the files in `src/lms`, then against the same
 * files and an invented one in a nested folder.
 */
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { checkScriptList } from './classicScripts.ts';
import { listFiles, ROOT } from './files.ts';
import { LMS_LAYER } from './lmsLayer.ts';

it('names a script that the package would lack, wherever it lies', () => {
  const sources = listFiles(join(ROOT, 'src/lms'));
  expect(() => checkScriptList(LMS_LAYER, sources)).not.toThrow();
  expect(() => checkScriptList(LMS_LAYER, [...sources, 'aicc/new/Record.ts'])).toThrow(
    'src/lms/aicc/new/Record.ts is in no script of the package',
  );
});
