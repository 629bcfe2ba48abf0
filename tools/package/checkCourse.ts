import { existsSync } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { CourseFault } from '../course/courseFault.ts';
import { listFiles } from './files.ts';
import { firstFiles } from './firstFiles.ts';
import { readCourse, readDocument } from './readCourse.ts';

const STYLES = 'html5/data/css/output.min.css';

/**
 * Looks whether a published course is whole. Without its drawings or its first slide nobody can take
 * it. Whatever else is missing is named in the answer: learners would have to do without.
 */
export async function checkCourse(folder: string): Promise<string[]> {
  await checkFolder(folder);
  const { data } = await readCourse(folder);
  const [firstSlide] = firstFiles(data);
  await readDocument(folder, 'html5/data/js/paths.js', 'paths');
  if (firstSlide) await readDocument(folder, fileOf(firstSlide), 'slide');

  const slides = [...data.scenes, ...(data.slideBank ? [data.slideBank] : [])]
    .flatMap((each) => each.slides)
    // Those of messages stand in the course's own file.
    .flatMap(({ html5url }) => html5url ?? [])
    .map(fileOf);
  const assets = (data.assetLib ?? []).filter(({ url }) => !isElsewhere(url));
  // By their exact names: servers tell upper from lower case, even where this machine does not.
  const files = new Set(listFiles(folder));
  const missing = [...slides, STYLES, ...assets.map(({ url }) => fileOf(url))]
    .filter((file) => !files.has(file))
    .map((file) => {
      const similar = [...files].find((each) => each.toLowerCase() === file.toLowerCase());
      const hint = similar ? ` Give ${similar} that name.` : '';
      return `The course in ${folder} has no ${file}.${hint}`;
    });
  const present = slides.filter((file) => files.has(file));
  const unreadable = present.map((file) =>
    readDocument(folder, file, 'slide').then(
      () => [],
      (fault: Error) => fault.message,
    ),
  );
  return [...(await Promise.all(unreadable)).flat(), ...missing];
}

/** Says what to name instead of what holds no course. */
async function checkFolder(folder: string): Promise<void> {
  const found = await stat(folder).catch(() => undefined);
  if (!found) throw new CourseFault(`There is no ${folder}.`);
  if (!found.isDirectory()) {
    const hint = /\.zip$/i.test(folder) ? 'Unpack it, and name' : 'Name';
    throw new CourseFault(`${folder} is no folder. ${hint} the folder that holds html5/data/.`);
  }
  if (isCourse(folder)) return;
  const inside = (await readdir(folder)).map((name) => join(folder, name)).find(isCourse);
  if (inside) throw new CourseFault(`The course is in ${inside}. Name that folder.`);
  if (!existsSync(join(folder, 'html5/data'))) {
    throw new CourseFault(
      `There is no course in ${folder}. Name the folder that holds html5/data/.`,
    );
  }
}

const isCourse = (folder: string): boolean => existsSync(join(folder, 'html5/data/js/data.js'));

/** On another server, or of a kind that no browser plays any more. */
const isElsewhere = (url: string): boolean => /^([a-z]+:|\/\/)|\.swf$/i.test(url);

/** The file that a server takes for an address of the course. */
function fileOf(url: string): string {
  const path = url.replace(/[?#].*/, '');
  try {
    return decodeURI(path);
  } catch {
    return path;
  }
}
