import { type Character, widthOf } from './characters.ts';

/** A line of a paragraph: its characters, and whether it begins the paragraph or follows a break. */
export interface BrokenLine {
  characters: Character[];
  isFirst: boolean;
}

/**
 * Breaks a paragraph into lines, after a blank where there is one, else within the word. Blanks may
 * hang over the end of a line.
 */
export function breakLines(
  characters: readonly Character[],
  /** Pixels that a line has. */
  room: (isFirst: boolean) => number,
): BrokenLine[] {
  const lines: BrokenLine[] = [];
  let isFirst = true;
  let start = 0;
  let afterBlank = 0;
  let width = 0;
  const endLine = (end: number): void => {
    lines.push({ characters: characters.slice(start, end), isFirst });
    start = end;
  };

  characters.forEach((character, index) => {
    width += character.width;
    if (character.endsLine) {
      endLine(index + 1);
      isFirst = true;
      width = 0;
    } else if (character.isWhitespace) {
      if (!character.isNewLine) afterBlank = index + 1;
    } else {
      while (index > start && width - character.look.spacing > room(isFirst)) {
        endLine(afterBlank > start ? afterBlank : index);
        isFirst = false;
        width = widthOf(characters.slice(start, index + 1));
      }
    }
  });
  endLine(characters.length);
  return lines;
}
