import { WRAPPER_SCRIPTS } from '../../src/launch/legacy/scripts.ts';
import { buildScripts } from './classicScripts.ts';

/** The wrapper for the older player. No page of the package loads it. */
export const buildLegacyWrapper = (outDir: string, forDevelopment: boolean): Promise<void> =>
  buildScripts({ folder: 'src/launch/legacy', scripts: WRAPPER_SCRIPTS }, outDir, forDevelopment);
