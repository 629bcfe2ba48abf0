import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Script } from 'node:vm';
import { transformWithOxc } from 'vite';

const SOURCE = join(import.meta.dirname, '..');

/** The launch page's order: a script's variables may be set from those of an earlier one. */
const ORDER = ['APIConstants', 'Configuration', 'Utility', 'SCORM', 'AICC', 'NONE', 'LMSAPI', ''];

const codes = await Promise.all(
  readdirSync(SOURCE)
    .filter((file) => /^(?!AICCComm|DebugKeys|.*\.test).*\.ts$/.test(file))
    .sort((a, b) => placeOf(a) - placeOf(b) || (a < b ? -1 : 1))
    .map((file) => transformWithOxc(readFileSync(join(SOURCE, file), 'utf8'), file)),
);
const layer = new Script(codes.map(({ code }) => code).join('\n'), { filename: 'lms/layer.js' });

/**
 * Runs the scripts of the LMS layer as a launch page does, so that their functions and variables are
 * the test's own globals. Call it before each test: all state starts afresh.
 */
export function loadLayer(): void {
  layer.runInThisContext();
}

function placeOf(file: string): number {
  return ORDER.findIndex((start) => file.startsWith(start));
}
