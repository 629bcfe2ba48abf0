/*
 * Describes the LMS layer's scripts and builds it into a folder: first its HTML pages are copied,
 * then the scripts are built from the same description.
 */
import { cp } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { FRAME_SCRIPTS, LAUNCH_PAGE_SCRIPTS } from '../../src/lms/scripts.ts';
import { buildScripts, type ScriptFolder } from './classicScripts.ts';
import { listFiles, ROOT } from './files.ts';

export const LMS_LAYER: ScriptFolder = {
  folder: 'src/lms',
  scripts: { ...LAUNCH_PAGE_SCRIPTS, ...FRAME_SCRIPTS },
  settings: ['Configuration'],
};

/** The LMS layer: its scripts, and the pages of its hidden frames. */
export async function buildLmsLayer(outDir: string, forDevelopment: boolean): Promise<void> {
  const source = join(ROOT, LMS_LAYER.folder);
  for (const page of listFiles(source).filter((file) => file.endsWith('.html'))) {
    // Subfolders are flattened, so two pages of the same name would overwrite each other.
    await cp(join(source, page), join(outDir, basename(page)));
  }
  await buildScripts(LMS_LAYER, outDir, forDevelopment);
}
