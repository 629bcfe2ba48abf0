/*
 * Publishes a course in memory first, then writes the results and copies its files below one
 * output folder. Publishing comes before any writing, so a course that fails there leaves nothing
 * behind. The writes then run side by side, and the caller gets the data and frame documents once
 * all have ended.
 */
import { copyFile, cp, mkdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import {
  type CourseDocuments,
  type DocumentKind,
  writeContainer,
} from '../../src/course-data/index.ts';
import { ATTACHMENTS, type Course } from './course.ts';
import { publishCourse } from './publishCourse.ts';

/** Writes the data files and the media of a course, each to its place in the package. */
export async function buildCourse(
  course: Course,
  outDir: string,
): Promise<Pick<CourseDocuments, 'data' | 'frame'>> {
  const { slides, documents } = publishCourse(course);
  // Makes the folder each time, since writes run in no fixed order and none can count on another's
  // folder.
  const write = async (path: string, content: string) => {
    await mkdir(dirname(join(outDir, path)), { recursive: true });
    await writeFile(join(outDir, path), content);
  };
  const writeDocument = <Kind extends DocumentKind>(
    path: string,
    kind: Kind,
    document: CourseDocuments[Kind],
  ) => write(path, writeContainer(kind, document));
  const copy = async (from: string, path: string) => {
    await mkdir(dirname(join(outDir, path)), { recursive: true });
    await copyFile(from, join(outDir, path));
  };

  // The first failure rejects the whole, but writes already begun go on. Without attachments the
  // entry is undefined, which Promise.all accepts.
  await Promise.all([
    writeDocument('html5/data/js/data.js', 'data', documents.data),
    writeDocument('html5/data/js/frame.js', 'frame', documents.frame),
    writeDocument('html5/data/js/paths.js', 'paths', documents.paths),
    ...slides.map(({ record }) => writeDocument(`html5/data/js/${record.id}.js`, 'slide', record)),
    course.attachments && cp(course.attachments, join(outDir, ATTACHMENTS), { recursive: true }),
    copy(course.thumbnail, 'vesk_content/thumbnail.jpg'),
    ...playlistFiles(course).map((file) =>
      copy(course.media.path(file), `presentation_content/${file}`),
    ),
    ...course.media.media.map(async ({ path, asset, captions }) => {
      // The text is percent-encoded, "é" as "%C3%A9", so whoever reads it must decode it.
      await copy(path, asset.url);
      if (!captions || !asset.captions) return;
      const text = await readFile(captions, 'utf8');
      await writeDocument(asset.captions, 'caption', { data: encodeURIComponent(text) });
    }),
  ]);
  return documents;
}

/**
 * Lists [a, b] and [b, c] give a, b, c: no file is copied twice at once.
 */
const playlistFiles = (course: Course): string[] => [
  ...new Set((course.audioplaylists ?? []).flatMap(({ filenames }) => filenames)),
];
