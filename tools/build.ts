import { rmSync } from 'node:fs';
import { mkdir, rename, rm } from 'node:fs/promises';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { CourseFault, placeIn } from './course/courseFault.ts';
import { checkCourse } from './package/checkCourse.ts';
import { ROOT } from './package/files.ts';
import { checkSize } from './package/size.ts';

// npm run build: the package in dist/, and zipped in course.zip, as an LMS gets it.
// With --development FOLDER: the same there, readable in a debugger and of any size.
// With --course FOLDER: the published course of that folder in place of the demonstration, and with
// --title TEXT, --lang de and --id TEXT under another title, read out in German, and as another course
// for the LMS.
const { development, course, title, lang, id } = readOptions();
const outDir = resolve(development ?? join(ROOT, 'dist'));
const folder = course && resolve(course);

// Built aside and moved at the end: whoever reads the folder meanwhile finds a whole package.
const workshop = join(ROOT, '.cache', `build-${process.pid}`);
// Only then has the last step stopped writing, also after a failure.
process.once('exit', () => rmSync(workshop, { recursive: true, force: true }));
try {
  if (folder) for (const fault of await checkCourse(folder)) console.warn(fault);
  else if (title ?? lang ?? id) throw new CourseFault('--title, --lang and --id need a --course.');
  if (!development) console.log(`Building a package of ${folder ?? 'the demonstration course'} …`);

  await mkdir(workshop, { recursive: true });
  const { buildPackage } = await import('./package/buildPackage.ts');
  await buildPackage(workshop, bringCourse, development !== undefined);
  await rm(outDir, { recursive: true, force: true });
  await rename(workshop, outDir);
  if (!development) await zip();
  if (!development && !folder) await reportSize();
} catch (error) {
  if (!isFaultOfSource(error)) throw error;
  const place = placeIn(join(ROOT, 'course'), error);
  console.error(place ? `course/${place}: ${error.message}` : error.message);
  process.exitCode = 1;
}

function readOptions() {
  const type = 'string';
  const options = {
    development: { type },
    course: { type },
    title: { type },
    lang: { type },
    id: { type },
  } as const;
  try {
    const { values } = parseArgs({ options });
    // Such as that of a variable which isn't set: it does not mean the demonstration course.
    if (values.course !== '') return values;
  } catch {}
  console.error(
    'Say "npm run build" for the demonstration course, or "npm run build -- --course FOLDER" for a ' +
      'published one, with --title TEXT, --lang LANGUAGE and --id TEXT behind it if you like.',
  );
  process.exit(1);
}

/** The demonstration is code, and may fail as soon as it is loaded. */
async function bringCourse(packageDir: string) {
  if (folder) {
    const { bringPublishedCourse } = await import('./package/publishedCourse.ts');
    return bringPublishedCourse({ folder, title, language: lang, id }, packageDir);
  }
  const { bringWrittenCourse } = await import('./package/writtenCourse.ts');
  const demonstration = await import('../course/index.ts');
  return bringWrittenCourse(demonstration.course, packageDir);
}

/** Found by the course's builder or by a compiler: the message says where to look. */
function isFaultOfSource(error: unknown): error is Error {
  if (!(error instanceof Error)) return false;
  return error instanceof CourseFault || error.name === 'TransformError' || 'errors' in error;
}

async function zip(): Promise<void> {
  const { zipFolder } = await import('./package/zip.ts');
  const path = join(ROOT, 'course.zip');
  await zipFolder(outDir, path);
  console.log(`It is in ${outDir}, and zipped for an LMS in ${path}.`);
}

async function reportSize(): Promise<void> {
  if (await checkSize(outDir)) return;
  console.error(
    'Over the size budget. If the size is worth it, raise size-budget.json and say why. Until then, ' +
      '"npm test" runs no tests.',
  );
  process.exitCode = 1;
}
