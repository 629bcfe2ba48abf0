/** Every drawing of a course: libraries by their ids, drawings by "commandset-" and a number. */
export type PathLibraries = Record<string, PathLibrary>;
export type PathLibrary = Record<CommandSetKey, PathNode>;
type CommandSetKey = `commandset-${number}`;

/** An SVG transform function and its numbers. */
export interface PathTransform {
  type: string;
  args: number[];
}

/** A node of a drawing. Any other key is an SVG attribute under its SVG name. */
export interface PathNode {
  nodeType: string;
  /** Under "tspan" the characters to draw. */
  children?: (PathNode | string)[];
  /** Unique within the drawing. */
  id?: string;
  /** Whether the node takes pointer events. */
  className?: 'eventable' | 'uneventable';
  transform?: PathTransform[] | string;
  /** On "image": the picture of the object's `imagelib`. */
  'data-original-image'?: string;
  /** On "use": a place for a text of the object's `textLib`. */
  'data-reference-type'?: 'text';
  'data-reference-id'?: string;
  'data-shadow'?: boolean;
  /** Degrees. */
  'data-rotation'?: number;
  /** Filled with what lies behind the slide. */
  'data-slidefill'?: boolean;
  [attribute: string]: unknown;
}
