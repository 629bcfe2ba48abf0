import { createReadStream, existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { DOMParser, type Document, type Element } from '@xmldom/xmldom';
import { type FrameRecord, writeContainer } from '../../src/course-data/index.ts';
import { blankUnwritable } from '../../src/player/view/dom/xmlTags.ts';
import { CourseFault } from '../course/courseFault.ts';
import type { PackagedCourse } from './buildPackage.ts';
import { description } from './description.ts';
import { listFiles, write } from './files.ts';
import { PLAYER_LICENCES } from './licences.ts';
import { type Identifiers, identifiersOf } from './manifest.ts';
import { namedFiles } from './namedFiles.ts';
import { readCourse } from './readCourse.ts';

/** A course that any tool has published. */
export interface PublishedCourse {
  /** The one that holds `html5/data/`. */
  folder: string;
  /** In place of its own. */
  title?: string;
  /** Such as "de" or "pt-BR". Its data don't tell it, only a package of this player. */
  language?: string;
  /** Makes another course of it, for an LMS that has it already. */
  id?: string;
}

/** Not a course's own, though they lie in its folder, unless its data name what the player lacks. */
const LEFT_OUT = [
  /^html5\/(?!data\/)/,
  /^lms\//,
  /^vesk_content\/(vesk\.js|blank\.html)$/,
  // The pages and the descriptions of a package lie at its top.
  /^[^/]+\.(html?|xml|xsd|dtd)$/i,
  // Left there by the system, or by version control.
  /(^|\/)\./,
];

/** Puts a published course into a package, its data as they are: learners' places hang on them. */
export async function bringPublishedCourse(
  { folder, title: newTitle, language, id }: PublishedCourse,
  packageDir: string,
): Promise<PackagedCourse> {
  const { data, frame } = await readCourse(folder);
  const ownTitle = String(frame.controlOptions?.sidebarOptions?.titleText ?? '').trim();
  // Titles come with soft line breaks, and XML has no way to write these.
  const title = blankUnwritable(newTitle || ownTitle || basename(folder));
  // Some tools count their courses.
  const courseId = blankUnwritable(String(id || data.courseId || data.resume?.id || title));

  await copyCourse(folder, packageDir, namedFiles(data, frame));
  await writeFrame(frame, packageDir);
  const hasThumbnail = existsSync(join(folder, 'vesk_content/thumbnail.jpg'));
  const project = { id: courseId, courseId, title, author: '', hasThumbnail };
  const meta = (await ownDescription(folder, title)) ?? description(project, data);
  await write(join(packageDir, 'meta.xml'), meta);

  const published = id ? undefined : await readXml(join(folder, 'imsmanifest.xml'));
  const bgColor = await pageColour(folder);
  return {
    title,
    language: language ? readLanguage(language) : await packageLanguage(folder),
    identifiers: { ...identifiersOf(courseId, title), ...(published && identifiersIn(published)) },
    // Usage metrics would count its learners as those of the demonstration.
    globals: { aid: undefined, cid: undefined, ...(bgColor && { bgColor }) },
  };
}

/** Words such as "German" have the form of a code, and "jp" is a country's. */
function readLanguage(tag: string): string {
  try {
    const { baseName, language } = new Intl.Locale(tag);
    const names = new Intl.DisplayNames('en', { type: 'language', fallback: 'none' });
    // Not all of the rarer languages, which have three letters, have a name there.
    if (language.length === 3 || names.of(language)) return baseName;
  } catch {}
  throw new CourseFault(`"${tag}" is no language. Write it like "de" or "pt-BR".`);
}

/** Of a package that is built anew. Other players' pages say "en" whatever the course speaks. */
async function packageLanguage(folder: string): Promise<string | undefined> {
  if (!existsSync(join(folder, PLAYER_LICENCES))) return undefined;
  const page = await readFile(join(folder, 'index_lms_html5.html'), 'utf8').catch(() => '');
  return /^<html lang="([^"]+)">/m.exec(page)?.[1];
}

/** Sounds, films, attachments and web pages may lie anywhere. `named` are those that the data name. */
async function copyCourse(folder: string, packageDir: string, named: string[]): Promise<void> {
  for (const file of listFiles(folder)) {
    const target = join(packageDir, file);
    const isCourses = named.includes(file) && !existsSync(target);
    if (LEFT_OUT.some((known) => known.test(file)) && !isCourses) continue;
    // Not `cp`: of files that nobody may change, it would make a package that nobody can replace.
    await write(target, createReadStream(join(folder, file)));
  }
}

/** Browsers would draw a box for each soft line break in the title and the menu. */
async function writeFrame(frame: FrameRecord, packageDir: string): Promise<void> {
  const shown = JSON.parse(JSON.stringify(frame), (_name, value) =>
    typeof value === 'string' ? blankUnwritable(value) : value,
  );
  await write(join(packageDir, 'html5/data/js/frame.js'), writeContainer('frame', shown));
}

/** Names the author and the day, which nothing else of the course tells. */
async function ownDescription(folder: string, title: string): Promise<string | undefined> {
  const meta = await readXml(join(folder, 'meta.xml'));
  meta?.getElementsByTagName('project')[0]?.setAttribute('title', title);
  return meta && `\uFEFF${meta}`;
}

async function readXml(path: string): Promise<Document | undefined> {
  if (!existsSync(path)) return undefined;
  const text = await readFile(path, 'utf8');
  try {
    // It would write to the console by itself.
    const parser = new DOMParser({ onError() {} });
    return parser.parseFromString(text.replace(/^\uFEFF/, ''), 'text/xml');
  } catch (error) {
    throw new CourseFault(`${path} can't be read: ${(error as Error).message}`);
  }
}

/** As they stand in a manifest: those of the item that an LMS launches, and of what it belongs to. */
function identifiersIn(manifest: Document): Partial<Identifiers> {
  const organizations = elements(manifest, 'organization');
  const preferred = elements(manifest, 'organizations')[0]?.getAttribute('default');
  const isPreferred = (each: Element) => each.getAttribute('identifier') === preferred;
  const organization = organizations.find(isPreferred) ?? organizations[0];
  const item = elements(organization, 'item').find((each) => each.hasAttribute('identifierref'));
  const identifiers = {
    manifest: manifest.documentElement?.getAttribute('identifier'),
    organization: organization?.getAttribute('identifier'),
    item: item?.getAttribute('identifier'),
    resource: item?.getAttribute('identifierref'),
  };
  return Object.fromEntries(Object.entries(identifiers).filter(([, value]) => value));
}

/** In whichever version of the standard. */
const elements = (parent: Document | Element | undefined, name: string): Element[] =>
  parent ? [...parent.getElementsByTagNameNS('*', name)] : [];

/** Behind everything, as the course's style sheet says. */
async function pageColour(folder: string): Promise<string | undefined> {
  const styles = await readFile(join(folder, 'html5/data/css/output.min.css'), 'utf8').catch(
    () => '',
  );
  const rule =
    /\.cs-HTML\s*\{[^}]*?background(?:-color)?:\s*(#[\da-f]{3,8}|rgba?\([^)"']*\)|[a-z]+(?=[\s;}]))/i;
  return rule.exec(styles)?.[1];
}
