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

export const isEmpty = ({ width, height }: HTMLCanvasElement): boolean => !width || !height;
