import { existsSync } from 'node:fs';
import { cp } from 'node:fs/promises';
import { join } from 'node:path';
import { CourseFault } from '../course/courseFault.ts';

/** Where a package has its course: the data, the pictures, and what there is to hear and watch. */
const FOLDERS = ['html5/data', 'mobile', 'vesk_content'];

/** Lays a course that any tool has published over the one of the package. */
export async function layCourseOver(packageDir: string, courseDir: string): Promise<void> {
  if (!existsSync(join(courseDir, 'html5/data/js/data.js'))) {
    throw new CourseFault(`There is no course in ${courseDir}: it has no html5/data/js/data.js.`);
  }
  for (const folder of FOLDERS) {
    const from = join(courseDir, folder);
    if (existsSync(from)) await cp(from, join(packageDir, folder), { recursive: true });
  }
}
