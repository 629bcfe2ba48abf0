import { existsSync } from 'node:fs';
import { cp, readdir, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { CourseFault } from '../course/courseFault.ts';

/** These hold nothing but the course: its data, its pictures, and its music. */
const REPLACED = ['html5/data', 'mobile', 'presentation_content'];

/** These come with the player. */
const PLAYERS_OWN = ['html5', 'lms'];

/** Puts a course that any tool has published in the place of the package's own. */
export async function replaceCourse(packageDir: string, courseDir: string): Promise<void> {
  if (!existsSync(join(courseDir, 'html5/data/js/data.js'))) {
    throw new CourseFault(`There is no course in ${courseDir}: it has no html5/data/js/data.js.`);
  }
  for (const folder of REPLACED) {
    await rm(join(packageDir, folder), { recursive: true, force: true });
  }
  const entries = await readdir(courseDir, { withFileTypes: true });
  const folders = entries.filter((entry) => entry.isDirectory()).map(({ name }) => name);
  // Sounds, films, attachments and web pages may lie in any other folder.
  const others = folders.filter((name) => !PLAYERS_OWN.includes(name));
  for (const folder of ['html5/data', ...others]) {
    await cp(join(courseDir, folder), join(packageDir, folder), { recursive: true });
  }
}
