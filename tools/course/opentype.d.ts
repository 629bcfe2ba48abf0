/** The part of the library that measures text. It brings no types of its own. */
declare module 'opentype.js' {
  export interface Font {
    unitsPerEm: number;
    ascender: number;
    descender: number;
    charToGlyphIndex(character: string): number;
    forEachGlyph(
      text: string,
      x: number,
      y: number,
      fontSize: number,
      options: { kerning: boolean; features: Record<string, boolean> },
      callback: (glyph: object, x: number, y: number) => void,
    ): number;
  }

  const opentype: { parse(file: ArrayBuffer): Font };
  export default opentype;
}
