import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type CourseDocuments, readContainer } from '../../src/course-data/index.ts';
import { CourseFault } from '../course/courseFault.ts';

/** What a folder with a published course says of the course and of its frame. */
export async function readCourse(folder: string): Promise<Pick<CourseDocuments, 'data' | 'frame'>> {
  const [data, frame] = await Promise.all([read(folder, 'data'), read(folder, 'frame')]);
  return { data, frame };
}

async function read<Kind extends 'data' | 'frame'>(
  folder: string,
  kind: Kind,
): Promise<CourseDocuments[Kind]> {
  const path = `html5/data/js/${kind}.js`;
  const text = await readFile(join(folder, path), 'utf8').catch(() => {
    throw new CourseFault(`There is no course in ${folder}: it has no ${path}.`);
  });
  try {
    return readContainer(text).document as CourseDocuments[Kind];
  } catch (error) {
    throw new CourseFault(`${join(folder, path)} can't be read: ${(error as Error).message}`);
  }
}
