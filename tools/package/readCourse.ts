import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type CourseDocuments, readContainer } from '../../src/course-data/index.ts';
import { CourseFault } from '../course/courseFault.ts';

/** What a folder with a published course says of the course and of its frame. */
export async function readCourse(folder: string): Promise<Pick<CourseDocuments, 'data' | 'frame'>> {
  const [data, frame] = await Promise.all([
    readDocument(folder, 'html5/data/js/data.js', 'data'),
    readDocument(folder, 'html5/data/js/frame.js', 'frame'),
  ]);
  return { data: withoutNulls(data), frame: withoutNulls(frame) };
}

/** Some tools write `null` for what isn't there, and the player plays their courses. */
const withoutNulls = <Document>(document: Document): Document =>
  JSON.parse(JSON.stringify(document), (_name, value) =>
    Array.isArray(value) ? value.filter((entry) => entry != null) : (value ?? undefined),
  );

/** One of the course's files, by its path in the folder. */
export async function readDocument<Kind extends keyof CourseDocuments>(
  folder: string,
  path: string,
  kind: Kind,
): Promise<CourseDocuments[Kind]> {
  const text = await readFile(join(folder, path), 'utf8').catch(() => {
    throw new CourseFault(`The course in ${folder} has no ${path}.`);
  });
  try {
    const container = readContainer(text);
    if (container.kind !== kind) throw new Error(`it holds a \`${container.kind}\` document`);
    return container.document as CourseDocuments[Kind];
  } catch (error) {
    throw new CourseFault(`${join(folder, path)} can't be read: ${(error as Error).message}.`);
  }
}
