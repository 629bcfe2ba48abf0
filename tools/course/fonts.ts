/**
 * The fonts of a course. A slide's text is laid out when the course is built, so each character
 * must be measured with the very font that the learner's browser will draw it with.
 */

import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import opentype, { type Font } from 'opentype.js';
import { CourseFault } from './courseFault.ts';

export interface FontFace {
  /** The name by which slides and the course's style sheet know the face. */
  family: string;
  /** The WOFF file, as a path inside an installed package. */
  file: string;
}

/** The course's style sheet carries a font as a whole. */
export function fontFile(face: FontFace): Buffer {
  return readFileSync(createRequire(import.meta.url).resolve(face.file));
}

interface Measures {
  font: Font;
  /** How far the next character stands from one, by the two of them, in font sizes. */
  steps: Map<string, number>;
}

const known = new Map<string, Measures>();

function measuresOf(face: FontFace): Measures {
  let measures = known.get(face.file);
  if (!measures) {
    const { buffer, byteOffset, byteLength } = fontFile(face);
    const file = buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer;
    measures = { font: opentype.parse(file), steps: new Map() };
    known.set(face.file, measures);
  }
  return measures;
}

export interface MeasuredText {
  /** Where each character starts, in pixels, one number for each UTF-16 unit. */
  positions: number[];
  /** Pixels. */
  width: number;
}

/** Measures a line of text. Ligatures are left out: every character has a place of its own. */
export function measure(text: string, face: FontFace, size: number): MeasuredText {
  const characters = [...text];
  const positions: number[] = [];
  let width = 0;
  characters.forEach((character, index) => {
    // A character outside the basic plane takes two units, and so two positions.
    for (const _unit of character.split('')) positions.push(round(width));
    width += step(character, characters[index + 1] ?? '', face) * size;
  });
  return { positions, width };
}

/** Pixels. */
export function widthOf(text: string, face: FontFace, size: number): number {
  const characters = [...text];
  return characters.reduce(
    (width, character, index) => width + step(character, characters[index + 1] ?? '', face) * size,
    0,
  );
}

function step(character: string, next: string, face: FontFace): number {
  const { font, steps } = measuresOf(face);
  let distance = steps.get(character + next);
  if (distance === undefined) {
    if (font.charToGlyphIndex(character) === 0) {
      throw new CourseFault(`the font ${face.family} has no "${character}"`);
    }
    const places: number[] = [];
    const options = { kerning: true, features: { liga: false, rlig: false } };
    const width = font.forEachGlyph(character + next, 0, 0, 1, options, (_, x) => places.push(x));
    distance = places[1] ?? width;
    steps.set(character + next, distance);
  }
  return distance;
}

/** Pixels from a line's top to its baseline, when the line is as high as the font asks. */
export function ascent(face: FontFace, size: number): number {
  const { font } = measuresOf(face);
  return (font.ascender / font.unitsPerEm) * size;
}

/** Pixels from a line's top to its bottom. */
export function naturalHeight(face: FontFace, size: number): number {
  const { font } = measuresOf(face);
  return ((font.ascender - font.descender) / font.unitsPerEm) * size;
}

const round = (pixels: number) => Math.round(pixels * 100) / 100;
