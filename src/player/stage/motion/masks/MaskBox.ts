import type { MaskProps } from '../../../course/animations/animationConfig.ts';
import { rectPath } from '../../../drawing/shapePaths.ts';

/** The area that a mask covers, in slide pixels from its own corner. */
export interface MaskBox {
  width: number;
  height: number;
  halfWidth: number;
  halfHeight: number;
  fullRect: string;
  /** For what goes out of sight, the full rectangle: what follows is cut out of it. */
  invertRect: string;
  /** The same for a shape that closes instead of opening. */
  inRect: string;
  direction?: string;
  spokes: number;
  isExit: boolean;
}

export function maskBox(width: number, height: number, props: MaskProps): MaskBox {
  const { direction, spokes, isExit } = props;
  const fullRect = rectPath(0, 0, width, height);
  return {
    width,
    height,
    halfWidth: width / 2,
    halfHeight: height / 2,
    fullRect,
    invertRect: isExit ? fullRect : '',
    inRect: direction === 'in' ? fullRect : '',
    direction,
    spokes: Math.trunc(Number(spokes)) || 0,
    isExit,
  };
}
