import { warn } from '../../base/errorManager.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideWindow } from '../windows/SlideWindow.ts';
import type { Windows } from '../windows/Windows.ts';
import { readSlideReference, writeSlideReference } from './slideReference.ts';

/**
 * How far the learner can go back after a relaunch. The history grows with every step, and old LMSs
 * cut off what is longer than 4096 characters: then all would be lost.
 */
export const STORED_HISTORY = 100;

/** A window as it was when the learner left, and what it had shown, oldest first. */
export interface StoredWindow {
  /** Nothing for the main window. */
  id?: string;
  slides: Slide[];
}

/**
 * One chunk for each open window, from the main one up. One that still waits for its first slide
 * has nothing to come back to.
 */
export function writeWindows(
  open: readonly SlideWindow[],
  windows: Windows,
  steps = STORED_HISTORY,
): string {
  return open
    .map((window) => {
      const slide = window.getCurrentSlide();
      return slide ? Chunk.create(writeWindow(window, slide, windows, steps)) : '';
    })
    .join('');
}

function writeWindow(window: SlideWindow, current: Slide, windows: Windows, steps: number): string {
  const model = windows.get(window.getId());
  // 0 is the main window.
  const position = model ? model.index() + 1 : 0;
  return (
    Chunk.ofPosition(position) +
    writeSlideReference(current) +
    Chunk.create(window.getHistory().slice(-steps).map(writeSlideReference).join(''))
  );
}

/** Leaves out what this version of the course does not have. Nothing opens over an empty window. */
export function readWindows(text: string, windows: Windows): StoredWindow[] {
  const stored = new RecordReader(text)
    .chunks()
    .filter(Boolean)
    .map((record) => readWindow(record, windows));
  const [main] = stored;
  if (text && (!main || main.id || main.slides.length === 0)) {
    warn('resumer', 'readWindows', 'the slide that the learner left is gone: back to the start');
    return [];
  }
  return stored.filter(({ slides }) => slides.length > 0);
}

function readWindow(text: string, windows: Windows): StoredWindow {
  const reader = new RecordReader(text);
  const position = reader.number();
  const id = windows.at(position - 1)?.id;
  if (position > 0 && !id) return { slides: [] };
  const current = readSlideReference(reader);
  const history = new RecordReader(reader.chunk());
  const slides: Slide[] = [];
  while (history.rest) {
    const slide = readSlideReference(history);
    if (slide) slides.push(slide);
  }
  if (slides.length === 0 && current) slides.push(current);
  return { id, slides };
}
