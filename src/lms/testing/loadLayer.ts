import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Script } from 'node:vm';
import { transformWithOxc } from 'vite';
import { vi } from 'vitest';

const SOURCE = join(import.meta.dirname, '..');

/** The launch page's order: a script's variables may be set from those of an earlier one. */
const ORDER = ['APIConstants', 'Configuration', 'Utility', 'SCORM', 'AICC', 'NONE', 'LMSAPI', ''];

const layer = await compile(/^(?!AICCComm|DebugKeys)/);
const transportPage = await compile(/^AICCComm/);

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

async function compile(names: RegExp): Promise<Script> {
  const files = readdirSync(SOURCE)
    .filter((file) => names.test(file) && /^\w+\.ts$/.test(file))
    .sort((a, b) => placeOf(a) - placeOf(b) || (a < b ? -1 : 1));
  const codes = await Promise.all(
    files.map((file) => transformWithOxc(readFileSync(join(SOURCE, file), 'utf8'), file)),
  );
  return new Script(codes.map(({ code }) => code).join('\n'), { filename: 'lms/layer.js' });
}

function placeOf(file: string): number {
  return ORDER.findIndex((start) => file.startsWith(start));
}
