import type { ImageEntry } from '../../course-data/index.ts';
import { backtick, throwError } from '../base/errorManager.ts';
import { uniqueId } from '../base/uniqueId.ts';
import { dataVersioner } from '../device/dataVersioner.ts';
import type { Asset } from '../media/Asset.ts';
import { assetManager } from '../media/assetManager.ts';
import { isImageNode, type NodeConfig, transformNodeConfig } from './nodeConfig.ts';

type ImageLibrary = readonly ImageEntry[];

const ENTRY = 'data-original-image';

/** Puts the object's pictures into its drawing. A picture that can't be had leaves it. */
export function applyImagelib(tree: NodeConfig, library: ImageLibrary): NodeConfig {
  return transformNodeConfig((node) => {
    if (!isImageNode(node) || !(ENTRY in node)) return node;
    const asset = findImage(library, node);
    return asset?.isValid() ? applyAsset(node, asset) : { nodeType: false };
  }, tree);
}

/** The picture that an image node names. One that is missing is reported. */
export function findImage(library: ImageLibrary, node: NodeConfig): Asset | undefined {
  const id = node[ENTRY];
  const entry = library.find((each) => each.id === id);
  if (entry) return assetManager.getAsset(entry.assetId);
  throwError('imageHelper', 'findImage', 'No image lib item with id of', backtick(id));
  return undefined;
}

export const containsGif = (library: ImageLibrary): boolean =>
  library.some(({ assetId }) => isGif(assetManager.getAsset(assetId)));

const isGif = (asset?: Asset): boolean => asset?.get('imageType') === 'animatedgif';

function applyAsset(node: NodeConfig, asset: Asset): NodeConfig {
  // Under an address of its own an animated picture starts from its first frame.
  const restart = isGif(asset) ? `?rs=${uniqueId()}` : '';
  node['xlink:href'] = asset.url() + restart;
  node.width = asset.width();
  node.height = asset.height();
  node.x = (node.x ?? 0) + (asset.mobiledx() ?? 0);
  node.y = (node.y ?? 0) + (asset.mobiledy() ?? 0);
  if (!('patternImage' in node) && dataVersioner.hasPatternImageFlag()) {
    node.preserveAspectRatio = 'none';
  }
  return node;
}
