import { hypot } from '../base/utils.ts';
import type { Asset } from '../media/Asset.ts';
import type { Step } from './draw.ts';
import { aspectRatioOf, assetOf } from './imageHelper.ts';
import {
  isDefsNode,
  isImageNode,
  isPatternNode,
  isUseNode,
  type NodeConfig,
} from './nodeConfig.ts';
import { buildTranslateConfig, getFirstScale, type TransformConfig } from './transforms.ts';

/** Sizes a pattern that fills an area with a picture, stretched over it or laid in tiles. */
export const applyImagePattern: Step = (node, { imagelib, bounds }) => {
  if (!imagelib || !bounds || !isPatternNode(node) || node['data-type'] !== 'image') return node;
  const image = childrenOf(childrenOf(node).find(isDefsNode)).find(isImageNode);
  const asset = image && assetOf(imagelib, image);
  if (!image || !asset?.isValid()) return node;
  if (!aspectRatioOf(image)) return layTiles(node, asset);
  node.width = node.height = Math.round(hypot(bounds.fullWidth, bounds.fullHeight));
  return node;
};

/** A pattern holds the picture up to four times, side by side; some are mirrored. */
function layTiles(pattern: NodeConfig, picture: Asset): NodeConfig {
  const width = picture.width() ?? 0;
  const height = picture.height() ?? 0;
  let place = 0;
  const children = pattern.children?.map((child) => {
    if (typeof child === 'string' || !isUseNode(child)) return child;
    const scale = getFirstScale((child.transform ?? []) as TransformConfig[]);
    const [isRight, isBelow] = [place % 2 === 1, place >= 2];
    place += 1;
    if (!scale) return child;
    const [sx = 1, sy = sx] = scale.args;
    const start = buildTranslateConfig(width * offset(isRight, sx), height * offset(isBelow, sy));
    return { ...child, transform: [start, scale] };
  });
  return { ...pattern, width, height, children };
}

/** In parts of the picture. A mirrored tile grows backwards, so it starts at its far edge. */
function offset(isSecond: boolean, scale: number): number {
  if (!isSecond) return 0;
  return scale > 0 ? 0.5 : 1;
}

const childrenOf = (node?: NodeConfig): NodeConfig[] =>
  (node?.children ?? []).filter((child) => typeof child !== 'string');
