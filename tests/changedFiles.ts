import { readFileSync } from 'node:fs';
import {
  type FrameRecord,
  readContainer,
  type SlideRecord,
  writeContainer,
} from '../src/course-data/index.ts';
import { idOf } from '../tools/course/ids.ts';

/** Files for `openCourse`, by their paths in the package. */
type Files = Record<string, string>;

export const fileOf = (slide: string) => `html5/data/js/${idOf(slide)}.js`;

/** The file of a slide, as if its author had changed the slide. */
export function changedSlide(name: string, change: (slide: SlideRecord) => void): Files {
  const slide = read<SlideRecord>(fileOf(name));
  change(slide);
  return { [fileOf(name)]: writeContainer('slide', slide) };
}

/** What the author has chosen for the frame, changed. */
export function changedFrame(change: (frame: FrameRecord) => void): Files {
  const file = 'html5/data/js/frame.js';
  const frame = read<FrameRecord>(file);
  change(frame);
  return { [file]: writeContainer('frame', frame) };
}

const read = <T>(file: string): T =>
  readContainer(readFileSync(`dist/${file}`, 'utf8')).document as T;
