import { existsSync } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { PresentationRecord } from '../../src/course-data/index.ts';
import { CourseFault } from '../course/courseFault.ts';
import { listFiles } from './files.ts';
import { firstFiles } from './firstFiles.ts';
import { fileOf, namedFiles } from './namedFiles.ts';
import { readCourse, readDocument } from './readCourse.ts';

const STYLES = 'html5/data/css/output.min.css';

/**
 * Looks whether a published course is whole. Without its drawings or its first slide nobody can take
 * it. Whatever else is missing is named in the answer: learners would have to do without.
 */
export async function checkCourse(folder: string): Promise<string[]> {
  await checkFolder(folder);
  const { data, frame } = await readCourse(folder);
  checkData(join(folder, 'html5/data/js/data.js'), data);
  checkFields(join(folder, 'html5/data/js/frame.js'), frame, ['layouts']);
  const slides = allSlides(data)
    // Those of messages stand in the course's own file.
    .flatMap(({ id, html5url }) => (html5url ? { id, file: fileOf(html5url) } : []));
  const [firstFile = ''] = firstFiles(data);
  const first = slides.find(({ file }) => file === fileOf(firstFile));
  await readDocument(folder, 'html5/data/js/paths.js', 'paths');
  if (first) await checkSlide(folder, first);

  // By their exact names: servers tell upper from lower case, even where this machine does not.
  const files = new Set(listFiles(folder));
  const needed = new Set([...slides.map(({ file }) => file), STYLES, ...namedFiles(data, frame)]);
  const missing = [...needed]
    .filter((file) => !files.has(file))
    .map((file) => {
      const similar = [...files].find((each) => each.toLowerCase() === file.toLowerCase());
      const isLinked = existsSync(join(folder, file));
      const hint = isLinked ? ' Put the file itself there in place of a link.' : '';
      return `The course in ${folder} has no ${file}.${similar ? ` Give ${similar} that name.` : hint}`;
    });
  const present = slides.filter(({ file }) => files.has(file));
  const unreadable = present.map((slide) =>
    checkSlide(folder, slide).then(
      () => [],
      (fault: Error) => fault.message,
    ),
  );
  return [
    ...lostStart(folder, data),
    ...lostQuiz(folder, data),
    ...(await Promise.all(unreadable)).flat(),
    ...missing,
  ];
}

const allSlides = ({ scenes, slideBank }: PresentationRecord) =>
  [...scenes, slideBank].flatMap((each) => each?.slides ?? []);

function checkData(file: string, data: PresentationRecord): void {
  checkFields(file, data, ['entryPoint', 'scenes', 'slideMap']);
  if (Array.isArray(data.scenes) && allSlides(data).length > 0) return;
  throw new CourseFault(`${file} can't be played: it has no list of \`scenes\` with slides.`);
}

/** The player would tell it in the browser's console only. */
function lostStart(folder: string, data: PresentationRecord): string[] {
  const { entryPoint, scenes } = data;
  const draws = scenes.flatMap(({ slidedraws = [] }) => slidedraws);
  const places = [...scenes, ...draws, ...allSlides(data)];
  if (places.some(({ id }) => entryPoint.endsWith(`.${id}`))) return [];
  const words = `has nothing at its \`entryPoint\`, ${entryPoint}. It starts with its first slide.`;
  return [`The course in ${folder} ${words}`];
}

/** By its result the course is completed, so nobody ever could. */
function lostQuiz(folder: string, { scoring, quizzes }: PresentationRecord): string[] {
  const { ref } = scoring?.scoreRefs?.[0] ?? {};
  if (!ref || quizzes?.some((quiz) => quiz?.id === ref.split('.').at(-1))) return [];
  return [
    `The course in ${folder} has no quiz ${ref}, which its \`scoring\` names. Nobody can complete it.`,
  ];
}

function checkFields<Document>(file: string, document: Document, fields: (keyof Document)[]) {
  const missing = fields.filter((field) => !document[field]);
  if (missing.length === 0) return;
  throw new CourseFault(`${file} can't be played: it has no \`${missing.join('` and no `')}\`.`);
}

/** The player takes a slide's file only under the id that the course has for the slide. */
async function checkSlide(folder: string, { id, file }: { id: string; file: string }) {
  const slide = await readDocument(folder, file, 'slide');
  const fail = (fault: string) => {
    throw new CourseFault(`${join(folder, file)} can't be played: ${fault}.`);
  };
  if (slide.id !== id) fail(`it holds the slide \`${slide.id}\` in place of \`${id}\``);
  if (!slide.slideLayers?.some((layer) => layer?.isBaseLayer)) fail('it has no base layer');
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
