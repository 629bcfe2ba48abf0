import { cp } from 'node:fs/promises';
import { join } from 'node:path';
import { launchSettings } from '../../src/launch/settings.ts';
import type { Course } from '../course/course.ts';
import { writeCourseFiles } from './courseFiles.ts';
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
  const pages = await launchPages({ ...settings, language: course.language });
  await Promise.all([
    writeCourseFiles(course, folder),
    cp(join(packageDir, 'html5/lib'), join(folder, 'html5/lib'), { recursive: true }),
    write(join(folder, 'vesk_content/user.js'), ''),
    write(join(folder, 'index.html'), pages['vesk_html5.html'] ?? ''),
  ]);
}
