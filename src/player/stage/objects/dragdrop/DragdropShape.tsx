import type { NamedFill, PathRef } from '../../../../course-data/index.ts';
import { LinearBackgroundGradientView } from '../../../drawing/LinearBackgroundGradientView.tsx';
import { VectorTextItemView } from '../../../drawing/VectorTextItemView.tsx';

/** Slide pixels: how far the tab of a matching item reaches into its place, and from what height. */
export const NOTCH_WIDTH = 10;
const NOTCH_HEIGHT = 6;

export interface DragdropLook {
  style: 'wordbank' | 'matching';
  isArea?: boolean;
  hovered?: boolean;
  /** An item that lies where it was dropped. */
  dropped?: boolean;
  /** The word lies in a gap, which has a pill of its own. */
  isBare?: boolean;
  /** An item is held over the area. */
  isAimedAt?: boolean;
  reviewStroke?: 'green' | 'red';
  reviewDot?: 'drag-correct' | 'drag-incorrect' | 'drop-correct' | 'drop-incorrect';
  /** What a right pair shares; the dot shows it. */
  mark?: string;
}

interface Props {
  id: string;
  width: number;
  height: number;
  winScale: number;
  text?: PathRef;
  /** From the corner to the text. */
  xOff?: number;
  yOff?: number;
  colors?: readonly NamedFill[];
  look: DragdropLook;
  onOver?(): void;
  onOut?(): void;
}

/** The pill of a word, or a tab and the place that it fits into. */
export function DragdropShape(props: Props) {
  const { id, width, height, winScale, text, xOff = 0, yOff = 0, look, onOver, onOut } = props;
  const { style, isArea, hovered, dropped, isAimedAt, reviewDot, mark } = look;
  const isHovered = hovered && !dropped && !(isArea && style === 'matching');
  const hover = props.colors?.find(({ name }) => name === 'hover')?.fill;
  const gradientId = hover ? `${id}-hover-gradient` : 'dragdrop-hover-gradient';
  const isFilled = isHovered && !(isArea && style === 'wordbank');
  return (
    // biome-ignore lint/a11y/noSvgWithoutTitle: the object around it has the name
    <svg
      class={[
        'slide-object-dragdrop',
        `slide-object-dragdrop-${style}`,
        'draggable',
        isHovered && 'slide-object-dragitem-hover',
      ]
        .filter(Boolean)
        .join(' ')}
      data-accepts="events"
      width={width * winScale}
      height={height * winScale}
      viewBox={`0 0 ${width} ${height}`}
      onMouseEnter={onOver}
      onTouchStart={onOver}
      onMouseLeave={onOut}
      onTouchEnd={onOut}
      onTouchCancel={onOut}
    >
      {hover && (isHovered || isAimedAt) && (
        <defs>
          <LinearBackgroundGradientView patternFillId={gradientId} fill={hover} />
        </defs>
      )}
      <path
        class="slide-object-dragdrop-shape"
        transform="translate(0.5, 0.5)"
        d={outlineOf(look, width - 1, height - 1)}
        fill={`url(#${isFilled ? gradientId : 'dragdrop-gradient'})`}
        {...edgeOf(look, hover && gradientId)}
      />
      {style === 'wordbank' && isAimedAt && !hover && (
        <path
          d={outlineOf(look, width - 1, height - 1)}
          transform="translate(2, 1.5) scale(0.995, 0.92)"
          fill="none"
          stroke="#bafbfb"
        />
      )}
      {text && (
        <g transform={`translate(${xOff}, ${yOff})`}>
          <VectorTextItemView pathLib={text.l} commandsetId={text.i as number} />
        </g>
      )}
      {reviewDot && (
        <g class="dragdrop-review-dot" transform="translate(8, 8)">
          <circle r={8} class={`dragdrop-review-dot-${reviewDot}`} />
          <circle r={7} class={`dragdrop-review-dot-${reviewDot}`} />
          <text y={4} text-anchor="middle">
            {mark}
          </text>
        </g>
      )}
    </svg>
  );
}

function outlineOf({ style, isArea }: DragdropLook, width: number, height: number): string {
  const [w, h] = [width, height];
  if (style === 'wordbank') {
    const r = Math.min(w, h) / 2;
    const side = `a ${r},${r} 0 0,1`;
    return `M ${r},0 H ${w - r} ${side} 0,${2 * r} H ${r} ${side} 0,${-2 * r} z`;
  }
  if (isArea) {
    const bottom = h - NOTCH_HEIGHT;
    const notch = `V ${NOTCH_HEIGHT} H ${w - NOTCH_WIDTH} V ${bottom} H ${w}`;
    return `M 0,0 H ${w} ${notch} V ${h} H 0 z`;
  }
  const [left, top] = [NOTCH_WIDTH + 1, NOTCH_HEIGHT + 1];
  return `M ${left},0 H ${w} V ${h} H ${left} V ${h - top} H 1 V ${top} H ${left} z`;
}

/** How the shape is outlined. The style sheet has the rest. */
function edgeOf(look: DragdropLook, hoverGradient?: string) {
  const { style, isArea, dropped, isAimedAt, isBare, reviewStroke } = look;
  const filter = 'url(#dragdrop-inner-stroke)';
  if (style === 'matching') {
    if (isAimedAt) return { 'stroke-width': 3 };
    return { filter, ...(!isArea && !dropped && { 'stroke-dasharray': '1,1' }) };
  }
  const visibility = isBare ? 'hidden' : undefined;
  if (reviewStroke) return { visibility, style: { stroke: reviewStroke, strokeWidth: 2 } };
  const isLit = isAimedAt && hoverGradient;
  return { visibility, filter, ...(isLit && { style: { stroke: `url(#${hoverGradient})` } }) };
}
