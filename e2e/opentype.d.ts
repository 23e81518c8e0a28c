declare module 'opentype.js' {
  interface Glyph {
    /** 0 if the font lacks the letter. */
    index: number;
    advanceWidth: number;
  }
  interface Font {
    unitsPerEm: number;
    charToGlyph(char: string): Glyph;
    getKerningValue(left: Glyph, right: Glyph): number;
  }
  function parse(file: ArrayBuffer): Font;
}
