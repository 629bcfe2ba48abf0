/** Something that the author of a course has to mend. */
export class CourseFault extends Error {}

// A fault in a text is found deep below the slide's file.
Error.stackTraceLimit = 50;

/**
 * The file and the line in a folder from which a fault has come, such as "slides/welcome.ts:26".
 * Texts are laid out as a slide's file is loaded, and until then nothing else tells which slide it is.
 */
export function placeIn(folder: string, { stack = '' }: Error): string | undefined {
  const outermost = stack.split('\n').findLast((line) => line.includes(folder));
  return outermost?.split(folder)[1]?.match(/^[\\/](.+:\d+):\d+/)?.[1];
}
