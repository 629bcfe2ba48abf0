import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Script } from 'node:vm';
import { transformWithOxc } from 'vite';
import { vi } from 'vitest';
import { FRAME_SCRIPTS, LAUNCH_PAGE_SCRIPTS } from '../scripts.ts';

const SOURCE = join(import.meta.dirname, '..');

const layer = await compile(Object.values(LAUNCH_PAGE_SCRIPTS).flat());
const transportPage = await compile(FRAME_SCRIPTS.AICCComm);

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

async function compile(files: string[]): Promise<Script> {
  const codes = await Promise.all(
    files.map((file) => transformWithOxc(readFileSync(join(SOURCE, file), 'utf8'), file)),
  );
  return new Script(codes.map(({ code }) => code).join('\n'), { filename: 'lms/layer.js' });
}
