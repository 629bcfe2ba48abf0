import { cp } from 'node:fs/promises';
import { join } from 'node:path';
import { launchSettings } from '../../src/launch/settings.ts';
import { buildCourse } from '../course/buildCourse.ts';
import type { Course } from '../course/course.ts';
import { courseStyles } from './courseStyles.ts';
import { write } from './files.ts';
import { launchPages } from './launchPages.ts';

/**
 * Writes a course that plays inside another one, with the player of that package. It has no LMS:
 * the course around it has that, and keeps the learner's place in this one.
 */
export async function buildInnerCourse(course: Course, folder: string, packageDir: string) {
  const settings = launchSettings(course.title, {
    bgColor: course.colours.page,
    lmsPresent: false,
    suppressAnalytics: true,
  });
  const pages = await launchPages(settings);
  await Promise.all([
    buildCourse(course, folder),
    cp(join(packageDir, 'html5/lib'), join(folder, 'html5/lib'), { recursive: true }),
    write(join(folder, 'html5/data/css/output.min.css'), courseStyles(course)),
    write(join(folder, 'vesk_content/user.js'), ''),
    write(join(folder, 'index.html'), pages['vesk_html5.html'] ?? ''),
  ]);
}
