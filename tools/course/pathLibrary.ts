/*
 * Stores drawings under numbers and hands out references to them, so that equal drawings take up
 * one entry.
 */
import type { PathLibraries, PathNode, PathRef } from '../../src/course-data/index.ts';

/** Collects the drawings of a course. Objects that look alike share one. */
export interface PathLibraryBuilder {
  add(drawing: PathNode): PathRef;
  readonly libraries: PathLibraries;
}

export function buildPathLibrary(): PathLibraryBuilder {
  const numbers = new Map<string, number>();
  const library: PathLibraries[string] = {};
  return {
    libraries: { Lib: library },
    add(drawing) {
      const text = JSON.stringify(drawing);
      // The first drawing gets 0, a different one 1, and a repeat of the first gets 0 again. `??`
      // is needed because 0 is a valid number.
      const i = numbers.get(text) ?? numbers.size;
      numbers.set(text, i);
      library[`commandset-${i}`] = drawing;
      return { l: 'Lib', i };
    },
  };
}
