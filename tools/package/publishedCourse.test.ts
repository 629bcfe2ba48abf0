/*
 * Runs `bringPublishedCourse` on small courses in temporary folders and looks at the package
 * folder and the course that it returns. The cases cover which files are taken, that copies can be
 * written to, how identifiers are chosen, how unprintable characters are replaced, and where the
 * language comes from. The helpers write just the fields that a case needs, so defaults have to
 * carry the rest.
 */
import { chmod, readFile, stat, symlink } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { writeContainer } from '../../src/course-data/index.ts';
import { listFiles } from './files.ts';
import { folderWith } from './folderWith.ts';
import { identifiersOf } from './manifest.ts';
import { bringPublishedCourse, type PublishedCourse } from './publishedCourse.ts';
import { readCourse } from './readCourse.ts';

/**
 * Without a title the field stays undefined, as in a course that names none.
 */
const frame = (titleText?: string, resources: object[] = []) =>
  writeContainer('frame', {
    controlOptions: { sidebarOptions: { titleText } },
    resourceData: { resources },
  } as never);
const data = (fields: object = {}) => writeContainer('data', { scenes: [], ...fields } as never);

/**
 * The outer item has no `identifierref`, so the identifier expected of this manifest is that of
 * the inner one, "Étude.1".
 */
const manifest = `\uFEFF<manifest identifier="M 1" xmlns="http://www.imsglobal.org/xsd/imscp_v1p1">
  <organizations default="O">
    <organization identifier="O"><item identifier="chapter"><item identifier="Étude.1" identifierref="R"/></item></organization>
  </organizations>
</manifest>`;

it('takes all that belongs to a published course, and leaves the player as it is', async () => {
  const own = {
    'html5/lib/player.js': 'ours',
    'lms/API.js': 'ours',
    'vesk_content/vesk.js': 'ours',
    'vesk_content/user.js': 'ours',
  };
  // The first address is encoded and must lead to `Tide table.html`. The second names a player
  // file, which must stay ours even though the course offers it as a resource.
  const theirs = {
    'html5/data/js/data.js': data(),
    'html5/data/js/frame.js': frame('', [{ url: 'Tide%20table.html' }, { url: 'lms/API.js' }]),
    'html5/data/css/output.min.css': '.cs-HTML{background:#123}',
    'pages/map.html': 'theirs',
    'Tide table.html': 'theirs',
    'sea.png': 'theirs',
    'vesk_content/user.js': 'theirs',
  };
  // Each player file exists here too, with other content, so a wrong copy would show. The entries
  // after `theirs` must not reach the package at all.
  const folder = await folderWith({
    ...Object.fromEntries(Object.keys(own).map((path) => [path, 'theirs'])),
    ...theirs,
    '.git/HEAD': '',
    'pages/.DS_Store': '',
    'lms/Other.js': '',
    'story.html': '',
    'imscp.XSD': '',
  });
  // A link must not be followed or copied, so its name is missing from the expected list.
  await symlink(import.meta.filename, join(folder, 'elsewhere.ts'));
  const packageDir = await folderWith(own);
  const { globals } = await bringPublishedCourse({ folder }, packageDir);

  // `vesk_content/user.js` is in both; the later spread wins, as the course's copy should replace
  // ours.
  const expected: Record<string, string> = { ...own, ...theirs };
  // `meta.xml` is generated, so its presence is checked but not its content.
  expect(listFiles(packageDir)).toEqual([...Object.keys(expected), 'meta.xml'].sort());
  for (const [path, content] of Object.entries(expected)) {
    expect(await readFile(join(packageDir, path), 'utf8'), path).toBe(content);
  }
  expect(globals.bgColor).toBe('#123');
});

it('makes a package that can be replaced, also of files that nobody may change', async () => {
  const folder = await folderWith({
    'html5/data/js/data.js': data(),
    'html5/data/js/frame.js': frame(),
    'sea.png': '',
  });
  await chmod(join(folder, 'sea.png'), 0o444);
  const packageDir = await folderWith({});
  await bringPublishedCourse({ folder }, packageDir);
  // 0o200 is the owner's right to write, which the source file lost with 0o444.
  expect((await stat(join(packageDir, 'sea.png'))).mode & 0o200).not.toBe(0);
});

// Each row gives files laid over a minimal course, options, and the identifiers expected. The
// second row has both a course id and a place's id, and the course id wins. The last shows that an
// id from the author outranks even the manifest.
it.each<[known: string, files: Record<string, string>, Omit<PublishedCourse, 'folder'>, object]>([
  [
    'by its own manifest',
    { 'imsmanifest.xml': manifest },
    { title: 'Scales' },
    { manifest: 'M 1', organization: 'O', item: 'Étude.1', resource: 'R' },
  ],
  [
    'by its id',
    { 'html5/data/js/data.js': data({ courseId: 'abc', resume: { id: 'place' } }) },
    {},
    identifiersOf('abc', 'Études'),
  ],
  [
    'by its number',
    { 'html5/data/js/data.js': data({ courseId: 12 }) },
    {},
    identifiersOf('12', 'Études'),
  ],
  [
    'by where its learners’ places are kept',
    { 'html5/data/js/data.js': data({ resume: { id: 'place' } }) },
    {},
    identifiersOf('place', 'Études'),
  ],
  ['by its title', {}, {}, identifiersOf('Études', 'Études')],
  [
    'as the author wants it',
    { 'imsmanifest.xml': manifest },
    { id: 'second' },
    identifiersOf('second', 'Études'),
  ],
])('lets an LMS know the course again %s', async (_known, files, options, identifiers) => {
  // The row's files come last, so its `data.js` replaces the empty one.
  const folder = await folderWith({
    'html5/data/js/data.js': data(),
    'html5/data/js/frame.js': frame('Études'),
    ...files,
  });
  const course = await bringPublishedCourse({ folder, ...options }, await folderWith({}));
  expect(course.identifiers).toEqual(identifiers);
});

it('writes a blank for what neither XML nor browsers can show', async () => {
  const folder = await folderWith({
    'html5/data/js/data.js': data({ courseId: 'a\0b' }),
    'html5/data/js/frame.js': frame('Safety\vat  sea', [{ title: '\\u000b' }]),
  });
  const packageDir = await folderWith({});
  const { title, identifiers } = await bringPublishedCourse({ folder }, packageDir);
  expect(title).toBe('Safety at  sea');
  // One blank stands for each bad character and becomes "_": "a\0b" ends as "a_b", and the two
  // blanks before "sea" stay two.
  expect(identifiers).toMatchObject({ organization: 'Safety_at__sea_ORG', item: 'a_b_SCO' });
  for (const file of ['meta.xml', 'html5/data/js/frame.js']) {
    expect(await readFile(join(packageDir, file), 'utf8')).toContain('"Safety at  sea"');
  }
  const { frame: shown } = await readCourse(packageDir);
  // The six written characters of an escape are ordinary text, unlike the character they describe,
  // and must survive.
  expect(shown.resourceData?.resources, 'the words for one').toEqual([{ title: '\\u000b' }]);
});

it('names the language that its builder gives it, or gave it in an earlier package', async () => {
  const files = {
    'html5/data/js/data.js': data(),
    'html5/data/js/frame.js': frame('Études'),
    'index_lms_html5.html': '<!DOCTYPE html>\n<html lang="fr">\n',
  };
  const others = await folderWith(files);
  // The licence list is all that sets this folder apart, and with it the page's `lang` is
  // believed.
  const ours = await folderWith({ ...files, 'html5/lib/licences.txt': '' });
  const languageOf = async (language?: string, folder = others) =>
    (await bringPublishedCourse({ folder, language }, await folderWith({}))).language;
  expect([await languageOf(), await languageOf('pt-br')]).toEqual([undefined, 'pt-BR']);
  // An empty language counts as none given, so the page's "fr" holds; a real one overrides it.
  expect([await languageOf('', ours), await languageOf('de', ours)]).toEqual(['fr', 'de']);
  // "jp" has the form of a language code and is still refused.
  for (const word of ['German, please', 'German', 'jp']) {
    await expect(languageOf(word)).rejects.toThrow(`"${word}" is no language`);
  }
});
