/**
 * The same slides as a page without a player draws them: one `svg` for each object, a list of when
 * they appear, and buttons that put the next slide in place of the last.
 */
import { join } from 'node:path';
import type {
  ImageEntry,
  PathLibraries,
  PathNode,
  PathRef,
  PathTransform,
  SlideObjectRecord,
  SlideRecord,
  TextItem,
} from '../../src/course-data/index.ts';
import type { Course } from '../course/course.ts';
import { idOf } from '../course/ids.ts';
import { publishCourse } from '../course/publishCourse.ts';
import { compileScript } from '../package/bundle.ts';
import { write } from '../package/files.ts';
import type { Road } from './course.ts';

/** Markup of a slide. Objects that the timeline brings in wait with their time in `data-at`. */
function drawSlide(slide: SlideRecord, libraries: PathLibraries): string {
  const layer = slide.slideLayers[0];
  // Gathers the time of each object that an action of the timeline names. If several events name
  // the same object, the last one in the list counts.
  const appearances = new Map(
    layer?.timeline.events.flatMap(({ time, actions }) =>
      actions.map((action) => [lastId(action), time] as const),
    ),
  );
  const draw = (object: SlideObjectRecord): string => {
    const { id, xPos, yPos, width, height, data, imagelib = [], textLib = [] } = object;
    // An object that the timeline doesn't mention gets 0 and is drawn without waiting.
    const time = appearances.get(id) ?? 0;
    const drawing = drawingOf(data?.vectorData?.pr, libraries);
    const content = drawNode(drawing, { imagelib, textLib, libraries });
    const waits = time > 0 ? `class="waits" data-at="${time}"` : '';
    // Only the duration of the first animation is passed on, not its path.
    const moves = object.animations?.length ? `data-moves="${object.animations[0]?.duration}"` : '';
    return `<svg data-model-id="${id}" ${waits} ${moves}
      style="left: ${xPos}px; top: ${yPos}px" width="${width}" height="${height}">${content}</svg>`;
  };
  return layer?.objects.map(draw).join('\n') ?? '';
}

/** Writes the page of the first slide, and each slide's markup beside it. */
export async function writeBarePages(course: Course, road: Road, outDir: string): Promise<void> {
  // Publishes the course once and takes records and paths from that, so both pages draw from the
  // same data.
  const { slides, documents } = publishCourse(course);
  const markup = road.map(({ slide }) => {
    const published = slides.find(({ record }) => record.id === idOf(slide.name));
    return published ? drawSlide(published.record, documents.paths) : '';
  });
  // File names follow the position in the road, and the numbers in `buttons` below point into this
  // list.
  const urls = markup.map((_, index) => `bare${index}.html`);
  await Promise.all(urls.map((url, index) => write(join(outDir, url), markup[index] ?? '')));

  // Maps the id of each button to the position of the slide it opens. With three slides that is 0
  // to 1, 1 to 2 and 2 to 1, so the first slide is shown only at the start.
  const buttons = road.map(({ slide, button }, index) => [
    idOf(button, slide.name),
    road[index + 1] ? index + 1 : 1,
  ]);
  const data = JSON.stringify({ urls, buttons: Object.fromEntries(buttons) });
  const script = await compileScript(join(import.meta.dirname, 'page/barePage.ts'));
  // The script stands after the slide's markup, which it can therefore find at once, and in the
  // same element as `bareSlides`, which it needs declared before it.
  const page = `<!DOCTYPE html>
<meta charset="utf-8">
<title>Bare page</title>
<link rel="stylesheet" href="html5/data/css/output.min.css">
<style>
  body { margin: 0 }
  svg { position: absolute; overflow: visible }
  .waits { visibility: hidden }
</style>
<div id="slide">${markup[0]}</div>
<script>const bareSlides = ${data};${script}</script>`;
  await write(join(outDir, 'bare.html'), page);
}

interface Libraries {
  imagelib: ImageEntry[];
  textLib: TextItem[];
  libraries: PathLibraries;
}

function drawNode(node: PathNode | string, around: Libraries): string {
  // The ampersand goes first. The other way round, "<" would become "&lt;" and then "&amp;lt;".
  if (typeof node === 'string') return node.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
  // `attributes` is a new object, so the changes below leave the published record as it was.
  // `className` is taken out and not written.
  const { nodeType, children = [], className, transform, ...attributes } = node;
  // A reference to a text is replaced by the drawing of that text. One without vector text draws
  // nothing.
  if (nodeType === 'use') {
    const text = around.textLib.find(({ id }) => id === node['data-reference-id']);
    return text?.type === 'vectortext'
      ? drawNode(drawingOf(text.vectortext.pr, around.libraries), around)
      : '';
  }
  if (nodeType === 'image') {
    // The node names its picture by id; address and size come from the library's entry.
    const picture = around.imagelib.find(({ id }) => id === node['data-original-image']);
    const { url: href, width, height } = picture ?? {};
    Object.assign(attributes, { href, width, height });
  }
  if (Array.isArray(transform)) attributes.transform = transform.map(drawTransform).join(' ');
  const written = Object.entries(attributes).map(([name, value]) => ` ${name}="${value}"`);
  const content = children.map((child) => drawNode(child, around)).join('');
  return `<${nodeType}${written.join('')}>${content}</${nodeType}>`;
}

/**
 * For example, type "translate" with the arguments 3 and 4 gives "translate(3 4)".
 */
const drawTransform = ({ type, args }: PathTransform): string => `${type}(${args.join(' ')})`;

/**
 * An object without a drawing, or with a reference that leads nowhere, becomes an empty group, so
 * `drawNode` has a node in any case.
 */
const drawingOf = (ref: PathRef | undefined, libraries: PathLibraries): PathNode =>
  (ref && libraries[ref.l]?.[`commandset-${ref.i}`]) ?? { nodeType: 'g' };

/** The object that an action is about. */
const lastId = (action: object): string =>
  'objRef' in action ? ((action.objRef as { value: string }).value.split('.').at(-1) ?? '') : '';
