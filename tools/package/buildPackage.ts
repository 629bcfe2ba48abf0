import { cp, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { course as demonstration } from '../../course/index.ts';
import { type FrameRecord, readContainer } from '../../src/course-data/index.ts';
import { launchSettings } from '../../src/launch/settings.ts';
import { contentFolder } from '../../src/player/hosts/contentFolders.ts';
import { buildCourse } from '../course/buildCourse.ts';
import type { BuiltCourse, Course } from '../course/course.ts';
import { PAGES } from '../course/webObject.ts';
import { bundlePlayer } from './bundle.ts';
import { colourSchemes } from './colourGroups.ts';
import { courseStyles } from './courseStyles.ts';
import { description } from './description.ts';
import { listFiles, write } from './files.ts';
import { firstFiles } from './firstFiles.ts';
import { frameXml } from './frameXml.ts';
import { buildInnerCourse } from './innerCourse.ts';
import { launchPages } from './launchPages.ts';
import { buildLegacyWrapper } from './legacyWrapper.ts';
import { buildLmsLayer } from './lmsLayer.ts';
import { manifest } from './manifest.ts';
import { replaceCourse } from './publishedCourse.ts';
import { reportPage } from './reportPage.ts';
import { copySchemas } from './schemas.ts';

interface PackageOptions {
  /** Readable in a debugger. */
  forDevelopment?: boolean;
  /** The demonstration course when absent. */
  course?: Course;
  /** A folder with a published course, which takes the place of the other. */
  publishedCourse?: string;
}

/** Writes the package of a course as an LMS gets it. */
export async function buildPackage(
  outDir: string,
  { forDevelopment = false, course = demonstration, publishedCourse }: PackageOptions = {},
): Promise<void> {
  const [built] = await Promise.all([
    buildCourse(course, outDir),
    bundlePlayer(outDir, forDevelopment),
    buildLmsLayer(join(outDir, 'lms'), forDevelopment),
    buildLegacyWrapper(outDir, forDevelopment),
    copySchemas(outDir),
    write(join(outDir, 'vesk_content/user.js'), ''),
    write(join(outDir, 'vesk_content/blank.html'), '<!DOCTYPE html>\n'),
  ]);
  await describeCourse(course, built, outDir);
  if (course.pages) await cp(course.pages, join(outDir, PAGES), { recursive: true });
  for (const [folder, inner] of Object.entries(course.innerCourses ?? {})) {
    await buildInnerCourse(inner, join(outDir, folder), outDir);
  }
  if (publishedCourse) await replaceCourse(outDir, publishedCourse);
  const folder = contentFolder(await outputType(outDir));
  await write(join(outDir, folder, 'report.html'), await reportPage(course.frameFont.family));

  const settings = {
    ...launchSettings(course.title, { bgColor: course.colours.page }),
    firstFiles: publishedCourse ? [] : firstFiles(course, built),
  };
  const pages = await launchPages(settings);
  for (const [name, page] of Object.entries(pages)) await write(join(outDir, name), page);
  // Last, since it lists every file of the package.
  await write(join(outDir, 'imsmanifest.xml'), manifest(course, listFiles(outDir)));
}

/** Also of a course that another tool has published. */
async function outputType(outDir: string): Promise<string | undefined> {
  const frame = readContainer(await readFile(join(outDir, 'html5/data/js/frame.js'), 'utf8'));
  return (frame.document as FrameRecord).outputtype;
}

async function describeCourse(course: Course, built: BuiltCourse, outDir: string): Promise<void> {
  const { frameFont } = course;
  const frame = frameXml(built.frame, frameFont.family, colourSchemes(course));
  await write(join(outDir, 'vesk_content/frame.xml'), frame);
  await write(join(outDir, 'html5/data/css/output.min.css'), courseStyles(course));
  await write(join(outDir, 'meta.xml'), description(course, built));
}
