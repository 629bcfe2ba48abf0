import { join } from 'node:path';
import { buildCourse } from '../course/buildCourse.ts';
import type { Course } from '../course/course.ts';
import { courseStyles } from './courseStyles.ts';
import { write } from './files.ts';

/** The data, the media and the look of a course. */
export async function writeCourseFiles(course: Course, folder: string) {
  const styles = join(folder, 'html5/data/css');
  const [documents] = await Promise.all([
    buildCourse(course, folder),
    write(join(styles, 'output.min.css'), courseStyles(course)),
  ]);
  return documents;
}
