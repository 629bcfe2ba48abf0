import { spawn } from 'node:child_process';
import { rmSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { watch } from 'chokidar';
import { CourseFault } from './course/courseFault.ts';
import { checkCourse } from './package/checkCourse.ts';
import { ROOT } from './package/files.ts';
import { npm } from './run.ts';

// npm start: builds the demonstration course and opens it in the test LMS.
// npm start -- FOLDER: the published course of that folder, in this player.
const PORT = 8080;
// Of its own, since another course may play in the next terminal.
const outDir = join(ROOT, '.cache', `package-${process.pid}`);
const course = readCourse();
const sources = ['src', 'course', 'tools'].map((folder) => join(ROOT, folder));

let hasCourse = false;
let timer: NodeJS.Timeout | undefined;

if (course) await checkCourse(course).catch(endWithoutCourse);
process.once('exit', () => rmSync(outDir, { recursive: true, force: true }));
// Ctrl+C and a closed terminal would end it without an `exit`.
for (const signal of ['SIGINT', 'SIGHUP', 'SIGTERM']) process.on(signal, () => process.exit());
console.log(`Building ${course ?? 'the demonstration course'} …`);
let lastBuild = build();
// Takes its time to load, which the developer should not spend before an empty terminal.
const { startServer } = await import('./lms/server.ts');
await lastBuild;
const server = await startServer(outDir, PORT).catch(() => startServer(outDir));
console.log(`
The test LMS is open at ${server.url}
An authoring tool's preview is at ${server.url}/preview.html
Change the code and reload the page to see it. Ctrl+C ends.
`);
openBrowser(server.url);
watch(course ? [...sources, course] : sources, { ignoreInitial: true }).on('all', buildSoon);

/** The folder of a published course, if any. */
function readCourse(): string | undefined {
  try {
    const { positionals } = parseArgs({ allowPositionals: true });
    if (positionals.length === 0) return undefined;
    if (positionals.length === 1 && positionals[0]) return resolve(positionals[0]);
  } catch {}
  console.error(
    'Say "npm start" for the demonstration course, or "npm start -- FOLDER" for a published one. ' +
      'A folder with blanks in its name needs quotes around it.',
  );
  process.exit(1);
}

/** Before anything is built. */
function endWithoutCourse(error: Error): never {
  console.error(error instanceof CourseFault ? error.message : error);
  process.exit(1);
}

/** Saving one file often gives several events, and a build waits for the one before. */
function buildSoon(): void {
  clearTimeout(timer);
  timer = setTimeout(() => {
    lastBuild = lastBuild.then(() => {
      console.log('Something has changed. Building again …');
      return build();
    });
  }, 100);
}

/** In a process of its own: the course is code too, and a process loads code only once. */
async function build(): Promise<void> {
  const start = performance.now();
  const options = ['--development', outDir, ...(course ? ['--course', course] : [])];
  const types = run(...npm('run', '--silent', 'types'));
  const script = join(ROOT, 'tools/build.ts');
  const { succeeded, output } = await run(
    process.execPath,
    ...process.execArgv,
    script,
    ...options,
  );
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  hasCourse ||= succeeded;
  console.log(output + outcome(succeeded, seconds));

  // The course plays in spite of these.
  const { output: misfits } = await types;
  if (misfits) console.log(misfits);
}

function outcome(succeeded: boolean, seconds: string): string {
  if (succeeded) return `Built in ${seconds} s.`;
  return hasCourse
    ? 'The build failed; the last good one stays.'
    : 'The build failed, so there is no course to play yet. Every save builds it anew.';
}

/** Keeps what a command prints together, while others run beside it. */
function run(command: string, ...args: string[]): Promise<{ succeeded: boolean; output: string }> {
  return new Promise((resolve) => {
    const child = spawn(command, args, { cwd: ROOT });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text) => {
        output += text;
      });
    }
    child.once('close', (code) => resolve({ succeeded: code === 0, output }));
  });
}

/** A machine without a desktop has no such command, and the address is printed anyway. */
function openBrowser(url: string): void {
  const commands: Partial<Record<NodeJS.Platform, string>> = { darwin: 'open', win32: 'explorer' };
  spawn(commands[process.platform] ?? 'xdg-open', [url], { stdio: 'ignore' }).on('error', () => {});
}
