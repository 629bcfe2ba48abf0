import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.ts';

/** The first program on the PATH that has one of these names. */
export function findProgram(...names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(isExecutable);
}

/** Installs the system's packages where this user may. */
export function installPackages(...names: string[]): boolean {
  const mayInstall = process.platform === 'linux' && process.getuid?.() === 0;
  if (!mayInstall) return false;
  console.log(`Installing the system’s packages: ${names.join(', ')}`);
  return run('apt-get', 'update') && run('apt-get', 'install', '-y', ...names);
}

function isExecutable(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
