/*
 * Computes the matrix that scales and aligns a view box within its viewport.
 */
import { TransMatrix } from '../TransMatrix.ts';
import type { ViewPort } from './values.ts';

export interface ViewBox extends ViewPort {
  x: number;
  y: number;
}

const SHARES: Record<string, number> = { Min: 0, Mid: 0.5, Max: 1 };

/** Brings what lies in a view box onto its viewport, as `preserveAspectRatio` asks. */
export function fitViewBox(
  { x, y, width, height }: ViewBox,
  viewPort: ViewPort,
  aspect: string | null,
): TransMatrix {
  const scaleX = viewPort.width / width;
  const scaleY = viewPort.height / height;
  const matrix = new TransMatrix();
  if (aspect?.includes('none')) return matrix.scale(scaleX, scaleY).translate(-x, -y);
  // A box of 100 by 50 in a viewport of 200 by 200 has scales of 2 and 4. By default 2 is taken,
  // and half of the 100 left over in height goes above. With "slice" it is 4, and the width sticks
  // out by 100 on either side.
  const scale = aspect?.includes('slice') ? Math.max(scaleX, scaleY) : Math.min(scaleX, scaleY);
  const [, alongX = 'Mid', alongY = 'Mid'] = /x(M..)Y(M..)/.exec(aspect ?? '') ?? [];
  return matrix
    .translate(
      (viewPort.width - width * scale) * (SHARES[alongX] ?? 0),
      (viewPort.height - height * scale) * (SHARES[alongY] ?? 0),
    )
    .scale(scale, scale)
    .translate(-x, -y);
}
