/** A drawing surface that the page never shows. Its pixels are read often. */
export interface Surface {
  canvas: HTMLCanvasElement;
  context: CanvasRenderingContext2D;
}

/** Whole pixels. Browsers refuse to draw a surface without width or height. */
export function createSurface(width: number, height: number): Surface {
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(0, width) || 0;
  canvas.height = Math.max(0, height) || 0;
  return { canvas, context: contextOf(canvas) };
}

export const contextOf = (canvas: HTMLCanvasElement): CanvasRenderingContext2D =>
  canvas.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;

/**
 * Whether the page can read what it has drawn. So that nobody is known by it, some browsers answer with
 * random pixels, and some extensions refuse.
 */
export function isReadable(): boolean {
  isAnswerTrue ??= readsAsEmpty(createSurface(16, 16));
  return isAnswerTrue;
}
let isAnswerTrue: boolean | undefined;

function readsAsEmpty({ context }: Surface): boolean {
  try {
    return context.getImageData(0, 0, 16, 16).data.every((value, index) => index % 4 < 3 || !value);
  } catch {
    return false;
  }
}

export const isEmpty = ({ width, height }: HTMLCanvasElement): boolean => !width || !height;
