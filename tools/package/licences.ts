import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import packageFile from '../../package.json' with { type: 'json' };
import { ROOT } from './files.ts';

export const PLAYER_LICENCES = 'html5/lib/licences.txt';

/**
 * Of what others have written and the player brings to its learners: the project's `dependencies`.
 * The linter lets the player import nothing else.
 */
export const playerLicences = (): string => licences(Object.keys(packageFile.dependencies));

/** The licence texts of installed packages, as these ask for them beside each copy. */
export function licences(packages: string[]): string {
  return [...new Set(packages)]
    .sort()
    .map(licence)
    .join(`\n${'-'.repeat(80)}\n\n`);
}

function licence(name: string): string {
  const folder = join(ROOT, 'node_modules', name);
  const file = readdirSync(folder).find((each) => /^licen[cs]e/i.test(each));
  if (!file) throw new Error(`${name} has no licence text, and the package must hold it`);
  return `${name}\n\n${readFileSync(join(folder, file), 'utf8').trim()}\n`;
}
