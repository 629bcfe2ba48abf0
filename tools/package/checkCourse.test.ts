/*
 * Tests `checkCourse` on small courses, each written to a folder of its own. One complete course
 * stands as a map from paths to contents; the tests take files out of it or put others in their
 * place, and `folderWith` writes the result. Faults that leave the course playable are expected in
 * the answer, the others as a rejected promise.
 */
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { writeContainer } from '../../src/course-data/index.ts';
import { checkCourse } from './checkCourse.ts';
import { folderWith } from './folderWith.ts';

const slideFile = (id: string) => `html5/data/js/${id}.js`;
/**
 * One base layer by default, since `checkCourse` refuses a slide without it. A test passes `[]` to
 * bring that about.
 */
const slide = (id: string, slideLayers: object[] = [{ isBaseLayer: true }]) =>
  writeContainer('slide', { id, slideLayers } as never);
const asset = (url: string) => ({ id: url, url });
/**
 * Encoded as in a URL, while `whole` holds `media/My film.mp4` with a plain space: nothing is
 * missing only if the names are decoded first.
 */
const film = { ...asset('media/My%20film.mp4'), captions: 'media/My%20captions.js' };

/**
 * The entry point ends in `.pier`, the id of a slide, so the start is found. The slide `notice`
 * has no `html5url`, and `whole` holds neither the far film nor the `.swf`, yet none of them may
 * be reported.
 */
const presentation = {
  entryPoint: '_player.bay.pier',
  scenes: [
    null,
    { id: 'bay', slides: ['pier', 'island'].map((id) => ({ id, html5url: slideFile(id) })) },
    { id: 'exam', slides: null, slidedraws: [] },
    { id: 'messages', slides: [{ id: 'notice' }] },
  ],
  slideBank: { slides: [{ id: 'reef', html5url: slideFile('reef') }] },
  slideMap: {},
  assetLib: [film, ...['https://far.away/film.mp4', 'media/old.swf'].map(asset)],
};
/**
 * Replaces fields as a whole: new `scenes` drop all the old ones.
 */
const dataWith = (changes: object) =>
  writeContainer('data', { ...presentation, ...changes } as never);
const data = dataWith({});
/**
 * Only the first must be in the folder, as `Tide table #1.pdf` once `%20` and `%23` are decoded.
 */
const attachments = ['./Tide%20table%20%231.pdf', 'mailto:crew@far.away', '/shared/rules.pdf'];
const frame = { layouts: {}, resourceData: { resources: attachments.map((url) => ({ url })) } };

const whole = {
  'html5/data/js/data.js': data,
  'html5/data/js/frame.js': writeContainer('frame', frame as never),
  'html5/data/js/paths.js': writeContainer('paths', {}),
  'html5/data/css/output.min.css': '',
  [slideFile('pier')]: slide('pier'),
  [slideFile('island')]: slide('island'),
  [slideFile('reef')]: slide('reef'),
  'media/My film.mp4': '',
  'media/My captions.js': '',
  'Tide table #1.pdf': '',
};

const without = ({ ...files }: Record<string, string>, ...paths: string[]) => {
  // The rest pattern above has made a copy, so deleting leaves the shared `whole` as it was for
  // the other tests.
  for (const path of paths) delete files[path];
  return files;
};

it('finds no fault in a whole course', async () => {
  expect(await checkCourse(await folderWith(whole))).toEqual([]);
});

it('names whatever learners would have to do without', async () => {
  const styles = 'html5/data/css/output.min.css';
  const attachment = 'Tide table #1.pdf';
  const media = ['media/My film.mp4', 'media/My captions.js'];
  const files = without(whole, slideFile('reef'), ...media, styles, attachment);
  const folder = await folderWith({
    ...files,
    'html5/data/js/data.js': dataWith({
      entryPoint: '_player.quay',
      scoring: { type: 'quiz', scoreRefs: [{ ref: 'lisence' }] },
      quizzes: [{ id: 'licence' }],
    }),
    [slideFile('island')]: 'window.globalProv',
  });
  const faults = (await checkCourse(folder)).join('\n');
  // A dot matches no line break, so the pattern also fixes the order: start, quiz, unreadable
  // slides, then missing files, with slides before styles and media.
  expect(faults).toMatch(
    /nothing at .* _player\.quay\. .*\n.* no quiz lisence.*\n.*island\.js can't be read.*\n.* no .*reef\.js.*\n.* no .*output\.min\.css.*\n.* no media\/My film\.mp4.*\n.* no media\/My captions\.js.*\n.* no Tide table #1\.pdf/,
  );
});

it('tells upper from lower case, as servers do', async () => {
  const files = without(whole, slideFile('reef'), 'media/My film.mp4');
  const folder = await folderWith({
    ...files,
    [slideFile('REEF')]: slide('reef'),
    'Media/my film.MP4': '',
  });
  expect((await checkCourse(folder)).join('\n')).toMatch(
    /no .*reef\.js\. Give .*REEF\.js that name\.\n.* no media.* Give Media\/my film\.MP4 that name/,
  );
});

// The last row keeps `scenes` as an empty list, which passes the check for missing fields and
// fails only at the count of slides.
it.each([
  ['no drawings', without(whole, 'html5/data/js/paths.js'), 'has no html5/data/js/paths.js'],
  ['empty drawings', { ...whole, 'html5/data/js/paths.js': '' }, "paths.js can't be read"],
  ['no first slide', without(whole, slideFile('pier')), `has no ${slideFile('pier')}`],
  [
    'another slide in place of the first',
    { ...whole, [slideFile('pier')]: slide('quay') },
    "pier.js can't be played: it holds the slide `quay` in place of `pier`",
  ],
  [
    'nothing on its first slide',
    { ...whole, [slideFile('pier')]: slide('pier', []) },
    "pier.js can't be played: it has no base layer",
  ],
  [
    'no start and no slides',
    { ...whole, 'html5/data/js/data.js': writeContainer('data', { slideMap: {} } as never) },
    "data.js can't be played: it has no `entryPoint` and no `scenes`",
  ],
  [
    'no slides',
    { ...whole, 'html5/data/js/data.js': dataWith({ scenes: [], slideBank: null }) },
    "data.js can't be played: it has no list of `scenes` with slides",
  ],
])('refuses a course with %s', async (_fault, files, message) => {
  await expect(checkCourse(await folderWith(files))).rejects.toThrow(message);
});

// The paths are joined to a folder that holds `course.zip` and `unpacked`; the empty path gives
// that folder itself.
it.each([
  ['a packed course', 'course.zip', 'Unpack it'],
  ['a file of the course', 'unpacked/html5/data/js/data.js', 'Name the folder'],
  ['a folder that is not there', 'elsewhere', 'There is no'],
  ['the folder above the course', '', 'unpacked. Name that folder'],
  ['a folder inside the course', 'unpacked/html5', 'Name the folder that holds html5/data/'],
])('says what to name instead of %s', async (_wrong, path, message) => {
  const folder = await folderWith({ 'course.zip': '', 'unpacked/html5/data/js/data.js': data });
  await expect(checkCourse(join(folder, path))).rejects.toThrow(message);
});
