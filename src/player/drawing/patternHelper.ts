import type { ImageEntry } from '../../course-data/index.ts';
import { hypot } from '../base/utils.ts';
import { findImage } from './imageHelper.ts';
import {
  isDefsNode,
  isImageNode,
  isPatternNode,
  isUseNode,
  type NodeConfig,
  transformNodeConfig,
} from './nodeConfig.ts';
import { buildTranslateConfig, getFirstScale, getTransformOf } from './transforms.ts';

/** Sizes the patterns that fill an area with a picture, stretched over it or laid in tiles. */
export function applyImagePatterns(
  tree: NodeConfig,
  library: readonly ImageEntry[],
  { fullWidth, fullHeight }: { fullWidth: number; fullHeight: number },
): NodeConfig {
  return transformNodeConfig((node) => {
    if (!isPatternNode(node) || node['data-type'] !== 'image') return node;
    const image = childrenOf(childrenOf(node).find(isDefsNode)).find(isImageNode);
    if (!image) return node;
    if (image.preserveAspectRatio) {
      node.width = node.height = Math.round(hypot(fullWidth, fullHeight));
    } else layTiles(node, findImage(library, image));
    return node;
  }, tree);
}

interface Size {
  width(): number | undefined;
  height(): number | undefined;
}

/** A pattern holds the picture up to four times, side by side; some are mirrored. */
function layTiles(pattern: NodeConfig, picture?: Size): void {
  const width = picture?.width() ?? 0;
  const height = picture?.height() ?? 0;
  pattern.width = width;
  pattern.height = height;
  childrenOf(pattern)
    .filter(isUseNode)
    .forEach((tile, place) => {
      const scale = getFirstScale(getTransformOf(tile));
      if (!scale) return;
      const [sx = 1, sy = sx] = scale.args;
      const x = width * offset(place % 2 === 1, sx);
      const y = height * offset(place >= 2, sy);
      tile.transform = [buildTranslateConfig(x, y), scale];
    });
}

/** In parts of the picture. A mirrored tile grows backwards, so it starts at its far edge. */
function offset(isSecond: boolean, scale: number): number {
  if (!isSecond) return 0;
  return scale > 0 ? 0.5 : 1;
}

const childrenOf = (node?: NodeConfig): NodeConfig[] =>
  (node?.children ?? []).filter((child) => typeof child !== 'string');
