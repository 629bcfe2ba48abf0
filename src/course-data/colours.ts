import type { PathRef } from './references.ts';

/** One stop of a gradient. */
export interface ColourStop {
  kind?: 'color';
  /** "0x" and six hexadecimal digits; "#" may stand in place of "0x". */
  rgb: string;
  /** Percent, 0 to 100. */
  alpha: number;
  /** Place along the gradient, 0 to 255. */
  stop: number;
}

/** Always drawn as a linear gradient. */
export interface Fill {
  type?: string;
  /** Degrees, about the centre of what is filled. */
  rotation: number;
  colors: ColourStop[];
}

/** A fill that a view finds by its name. */
export interface NamedFill {
  name: string;
  fill: Fill;
}

/** The picture of an asset of the asset library. */
export interface AssetPicture {
  assetId: number;
  url?: string;
  type?: string;
  width?: number;
  height?: number;
  mobiledx?: number;
  mobiledy?: number;
}

/** A drawing of the path library and its box in pixels. */
export interface VectorDrawing {
  left: number;
  top: number;
  right: number;
  bottom: number;
  pr: PathRef;
  pngfb?: boolean;
  /** Template of the accessible text. */
  altText?: string;
}

/** What lies behind a slide, a layer or an object. Any other type is read as a picture. */
export type Background =
  | { type: 'fill'; fill: Fill }
  | { type: 'swf'; imagedata: AssetPicture }
  | { type: 'vector'; vectorData: VectorDrawing };

/** What lies behind the slide area of the main window, in pixels. */
export type SlideWindowBackground = Background & { width: number; height: number };
