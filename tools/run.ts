import { spawnSync } from 'node:child_process';

/** Runs a command in the foreground; what it prints is shown as it comes. True when it succeeds. */
export function run(command: string, ...args: string[]): boolean {
  return spawnSync(command, args, { stdio: 'inherit' }).status === 0;
}
