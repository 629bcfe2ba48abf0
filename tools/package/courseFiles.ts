/*
 * Writes the course's documents, its style sheet and the licences of its fonts side by side, and
 * returns what `buildCourse` gives.
 */
import { join } from 'node:path';
import { buildCourse } from '../course/buildCourse.ts';
import type { Course } from '../course/course.ts';
import { courseStyles } from './courseStyles.ts';
import { write } from './files.ts';
import { licences } from './licences.ts';

/** The data, the media and the look of a course. */
export async function writeCourseFiles(course: Course, folder: string) {
  const faces = [...course.fonts, course.frameFont.regular, course.frameFont.bold];
  // Keeps the part before `/files/`, the folder of the font's package: `a/files/b.woff` gives `a`.
  const fontPackages = faces.map(({ file }) => file.split('/files/')[0] ?? '');
  const styles = join(folder, 'html5/data/css');
  const [documents] = await Promise.all([
    buildCourse(course, folder),
    write(join(styles, 'output.min.css'), courseStyles(course)),
    write(join(styles, 'licences.txt'), licences(fontPackages)),
  ]);
  return documents;
}
