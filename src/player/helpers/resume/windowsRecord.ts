import type { Windows } from '../../collections/presentation/Windows.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import type { SlideWindow } from '../../views/presentation/mixins/slideWindow.ts';
import { Chunk } from './Chunk.ts';
import { readSlideReference, writeSlideReference } from './slideReference.ts';

/** A window as it was when the learner left, and what it had shown, oldest first. */
export interface StoredWindow {
  /** Nothing for the main window. */
  id?: string;
  slides: Slide[];
}

/** One chunk for each open window, from the main one up. */
export function writeWindows(open: readonly SlideWindow[], windows: Windows): string {
  return open.map((window) => Chunk.create(writeWindow(window, windows))).join('');
}

function writeWindow(window: SlideWindow, windows: Windows): string {
  const current = window.getCurrentSlide();
  const model = windows.get(window.getId());
  // 0 is the main window.
  const position = model ? model.index() + 1 : 0;
  return (
    Chunk.create(Chunk.toUnsignedString64(position)) +
    (current ? writeSlideReference(current) : '') +
    Chunk.create(window.getHistory().map(writeSlideReference).join(''))
  );
}

/** Leaves out windows and slides that this version of the course does not have. */
export function readWindows(text: string, windows: Windows): StoredWindow[] {
  const stored: StoredWindow[] = [];
  for (let chunk = new Chunk(text); chunk.encodedString; chunk = chunk.reChunk()) {
    const window = readWindow(chunk.encodedString, windows);
    if (window.slides.length > 0) stored.push(window);
  }
  return stored;
}

function readWindow(text: string, windows: Windows): StoredWindow {
  const place = new Chunk(text);
  const position = Number(place.getUnsignedValue());
  const id = position > 0 ? windows.at(position - 1)?.id : undefined;
  if (position > 0 && !id) return { slides: [] };
  const current = readSlideReference(place.remainder);
  const slides: Slide[] = [];
  let rest = new Chunk(current.rest).encodedString;
  while (rest) {
    const reference = readSlideReference(rest);
    if (reference.slide) slides.push(reference.slide);
    rest = reference.rest;
  }
  if (slides.length === 0 && current.slide) slides.push(current.slide);
  return { id, slides };
}
