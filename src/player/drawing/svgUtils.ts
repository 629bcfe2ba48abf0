import { NODE_DELIMITER, SVG_NODE_PREFIX, XMLNS } from './constants.ts';
import type { NodeConfig } from './nodeConfig.ts';
import { transformTranslate } from './transforms.ts';

// What every step of a drawing may use, by subject.
export * from './nodeConfig.ts';
export * from './shapePaths.ts';
export * from './transforms.ts';

/** The key of a drawing in its path library. */
export const svgPrefix = (commandSet: number | string): string =>
  `${SVG_NODE_PREFIX}${NODE_DELIMITER}${commandSet}`;

export const buildUrl = (id: string): string => `url(#${id})`;

export function createElement<Tag extends keyof SVGElementTagNameMap>(
  tag: Tag,
): SVGElementTagNameMap[Tag] {
  return document.createElementNS(XMLNS, tag) as SVGElementTagNameMap[Tag];
}

export function createSvgNode(width: number, height: number): SVGSVGElement {
  const svg = createElement('svg');
  svg.setAttribute('width', String(width));
  svg.setAttribute('height', String(height));
  return svg;
}

/** The box that a drawing fills, in slide units. */
export interface DrawingBounds {
  fullX: number;
  fullY: number;
  fullWidth: number;
  fullHeight: number;
  strokewidth: number;
}

/**
 * Puts a drawing into an SVG of its own, at the window's scale. The box around it leaves room for
 * the half of the stroke that lies outside the shape.
 */
export function getFullSvgConfig(
  content: NodeConfig,
  bounds: DrawingBounds,
  commandSetId: number | string | undefined,
  scale: number,
): NodeConfig {
  const { fullX, fullY, fullWidth, fullHeight, strokewidth } = bounds;
  const stroke = Math.ceil(strokewidth / 2);
  return {
    nodeType: 'div',
    className: 'slideobject-maskable',
    style: {
      height: `${(fullHeight + stroke) * scale}px`,
      width: `${(fullWidth + stroke) * scale}px`,
      transform: transformTranslate(`${fullX * scale}px`, `${fullY * scale}px`),
    },
    children: [
      {
        nodeType: 'svg',
        height: fullHeight * scale,
        width: fullWidth * scale,
        viewBox: [fullX, fullY, fullWidth, fullHeight].join(' '),
        children: [content],
        'data-commandset-id': commandSetId,
        'data-accepts': 'events',
      },
    ],
  };
}
