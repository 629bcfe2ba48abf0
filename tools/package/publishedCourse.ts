import { existsSync } from 'node:fs';
import { cp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { CourseFault } from '../course/courseFault.ts';

/** These hold nothing but the course: its data, and its pictures. */
const REPLACED = ['html5/data', 'mobile'];

/** Here its sounds and videos lie beside files that every package has. */
const SHARED = 'vesk_content';

/** Puts a course that any tool has published in the place of the package's own. */
export async function replaceCourse(packageDir: string, courseDir: string): Promise<void> {
  if (!existsSync(join(courseDir, 'html5/data/js/data.js'))) {
    throw new CourseFault(`There is no course in ${courseDir}: it has no html5/data/js/data.js.`);
  }
  for (const folder of REPLACED) {
    await rm(join(packageDir, folder), { recursive: true, force: true });
  }
  for (const folder of [...REPLACED, SHARED]) {
    const from = join(courseDir, folder);
    if (existsSync(from)) await cp(from, join(packageDir, folder), { recursive: true });
  }
}
