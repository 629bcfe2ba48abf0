import { join } from 'node:path';
import { vi } from 'vitest';
import { FRAME_SCRIPTS, LAUNCH_PAGE_SCRIPTS } from '../scripts.ts';
import { compileScripts } from './compileScripts.ts';

const SOURCE = join(import.meta.dirname, '..');

const layer = await compileScripts(SOURCE, Object.values(LAUNCH_PAGE_SCRIPTS).flat());
const transportPage = await compileScripts(SOURCE, FRAME_SCRIPTS.AICCComm);

/**
 * Runs the scripts of the LMS layer as a launch page does, so that their functions and variables are
 * the test's own globals. Call it before each test: all state starts afresh.
 */
export function loadLayer(): void {
  layer.runInThisContext();
}

/** Runs those of the AICC transport page too, which then is the launch page itself. */
export function loadTransportPage(): void {
  vi.stubGlobal('AICCComm', globalThis);
  transportPage.runInThisContext();
}
