import type { ImageEntry } from '../../course-data/index.ts';
import { backtick, throwError } from '../base/errorManager.ts';
import { uniqueId } from '../base/uniqueId.ts';
import { dataVersioner } from '../device/dataVersioner.ts';
import type { Asset } from '../media/Asset.ts';
import { assetManager } from '../media/assetManager.ts';
import type { Step } from './draw.ts';
import { isImageNode, type NodeConfig } from './nodeConfig.ts';

type ImageLibrary = readonly ImageEntry[];

const ENTRY = 'data-original-image';

/** Puts in the object's picture. One that can't be had leaves the drawing. */
export const applyImage: Step = (node, { imagelib }) => {
  if (!imagelib || !isImageNode(node) || !(ENTRY in node)) return node;
  const asset = findImage(imagelib, node);
  return asset?.isValid() ? applyAsset(node, asset) : undefined;
};

/** The picture that an image node names. One that is missing is reported. */
function findImage(library: ImageLibrary, node: NodeConfig): Asset | undefined {
  const isThere = library.some(({ id }) => id === node[ENTRY]);
  if (isThere) return assetOf(library, node);
  throwError('imageHelper', 'findImage', 'No image lib item with id of', backtick(node[ENTRY]));
  return undefined;
}

export function assetOf(library: ImageLibrary, node: NodeConfig): Asset | undefined {
  const entry = library.find(({ id }) => id === node[ENTRY]);
  return entry && assetManager.getAsset(entry.assetId);
}

const isGif = (asset?: Asset): boolean => asset?.get('imageType') === 'animatedgif';

function applyAsset(node: NodeConfig, asset: Asset): NodeConfig {
  // Under an address of its own an animated picture starts from its first frame.
  const restart = isGif(asset) ? `?rs=${uniqueId()}` : '';
  node['xlink:href'] = asset.url() + restart;
  node.width = asset.width();
  node.height = asset.height();
  node.x = (node.x ?? 0) + (asset.mobiledx() ?? 0);
  node.y = (node.y ?? 0) + (asset.mobiledy() ?? 0);
  node.preserveAspectRatio = aspectRatioOf(node);
  return node;
}

/** Older courses say of no picture whether it fills a pattern. */
export const aspectRatioOf = (image: NodeConfig): string | undefined =>
  !('patternImage' in image) && dataVersioner.hasPatternImageFlag()
    ? 'none'
    : image.preserveAspectRatio;
