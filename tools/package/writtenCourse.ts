/*
 * Fills the package folder from a `Course` object and returns what the packaging still needs:
 * title, language, identifiers and page colour. The data files are written first, since the
 * descriptions are made from the documents that this step returns.
 */
import { cp } from 'node:fs/promises';
import { join } from 'node:path';
import type { Course } from '../course/course.ts';
import { PAGES } from '../course/webObject.ts';
import type { PackagedCourse } from './buildPackage.ts';
import { colourSchemes } from './colourGroups.ts';
import { writeCourseFiles } from './courseFiles.ts';
import { description } from './description.ts';
import { write } from './files.ts';
import { frameXml } from './frameXml.ts';
import { buildInnerCourse } from './innerCourse.ts';
import { identifiersOf } from './manifest.ts';

/** Puts a course that is described in code, such as the demonstration, into a package. */
export async function bringWrittenCourse(
  course: Course,
  packageDir: string,
): Promise<PackagedCourse> {
  const {
    id,
    title,
    language,
    projectId,
    author,
    frameFont,
    colours,
    pages,
    innerCourses = {},
  } = course;
  const { data, frame } = await writeCourseFiles(course, packageDir);
  const project = { id: projectId, courseId: id, title, author, hasThumbnail: true };
  // These run side by side, and the first to fail rejects the whole. Without `pages` the entry is
  // just `undefined`, which `Promise.all` lets pass. Each key of `innerCourses` is a folder in the
  // package: "a/b" is built in `packageDir/a/b`.
  await Promise.all([
    write(join(packageDir, 'meta.xml'), description(project, data)),
    write(
      join(packageDir, 'vesk_content/frame.xml'),
      frameXml(frame, frameFont.family, colourSchemes(course)),
    ),
    pages && cp(pages, join(packageDir, PAGES), { recursive: true }),
    ...Object.entries(innerCourses).map(([folder, inner]) =>
      buildInnerCourse(inner, join(packageDir, folder), packageDir),
    ),
  ]);
  return {
    title,
    language,
    identifiers: identifiersOf(id, title),
    globals: { bgColor: colours.page },
  };
}
