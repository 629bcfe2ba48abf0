/*
 * Checks that the scripts in `src/lms` all belong to a script of the package, and that a stray one
 * is reported by its path.
 */
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { listFiles, ROOT } from './files.ts';
import { checkScriptList } from './lmsLayer.ts';

it('names a script that the package would lack, wherever it lies', () => {
  const sources = listFiles(join(ROOT, 'src/lms'));
  expect(() => checkScriptList(sources)).not.toThrow();
  expect(() => checkScriptList([...sources, 'aicc/new/Record.ts'])).toThrow(
    'src/lms/aicc/new/Record.ts is in no script of the package',
  );
});
