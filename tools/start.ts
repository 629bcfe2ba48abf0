import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { join } from 'node:path';
import { startServer } from './lms/server.ts';
import { ROOT } from './package/files.ts';

// npm start: builds the demonstration course and opens it in the test LMS.
const PORT = 8080;
const outDir = join(ROOT, '.cache/package');

await build();
const server = await startServer(outDir, PORT).catch(() => startServer(outDir));
console.log(`
The course plays in the test LMS: ${server.url}
Change the code and reload the page to see it. Ctrl+C ends.
`);
openBrowser(server.url);
for (const folder of ['src', 'course', 'tools']) {
  watch(join(ROOT, folder), { recursive: true }, buildSoon);
}

let timer: NodeJS.Timeout | undefined;
let lastBuild = Promise.resolve();

/** Saving one file often gives several events, and a build waits for the one before. */
function buildSoon(): void {
  clearTimeout(timer);
  timer = setTimeout(() => {
    lastBuild = lastBuild.then(build);
  }, 100);
}

/** In a process of its own: the course is code too, and a process loads code only once. */
function build(): Promise<void> {
  const start = performance.now();
  const script = join(ROOT, 'tools/build.ts');
  return new Promise((resolve) => {
    const process = spawn('npx', ['tsx', script, '--development', outDir], { stdio: 'inherit' });
    process.once('exit', (code) => {
      const seconds = ((performance.now() - start) / 1000).toFixed(1);
      console.log(
        code === 0 ? `Built in ${seconds} s.` : 'The build failed; the last good one stays.',
      );
      resolve();
    });
  });
}

/** A machine without a desktop has no such command, and the address is printed anyway. */
function openBrowser(url: string): void {
  const commands: Partial<Record<NodeJS.Platform, string>> = { darwin: 'open', win32: 'explorer' };
  spawn(commands[process.platform] ?? 'xdg-open', [url], { stdio: 'ignore' }).on('error', () => {});
}
