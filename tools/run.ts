import { spawnSync } from 'node:child_process';

/** Runs a command in the foreground; what it prints is shown as it comes. True when it succeeds. */
export function run(command: string, ...args: string[]): boolean {
  return spawnSync(command, args, { stdio: 'inherit' }).status === 0;
}

/** The same with a command of npm's. */
export const runNpm = (...args: string[]): boolean => run(...npm(...args));

/** Windows starts no program by the name "npm", so this Node.js runs the one that has started it. */
export function npm(...args: string[]): [command: string, ...args: string[]] {
  const script = process.env.npm_execpath;
  return script ? [process.execPath, script, ...args] : ['npm', ...args];
}
