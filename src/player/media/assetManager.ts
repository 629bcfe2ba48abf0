import { backtick, throwError } from '../base/errorManager.ts';
import { after, type Deferred, type Vow } from '../base/vow.ts';
import type { Asset } from './Asset.ts';
import type { Assets } from './Assets.ts';
import { audioManager } from './audioManager.ts';

/** Settles when every single load has; these can be failed one by one to stop them. */
export type AssetLoads = Vow & { dfds: Deferred[] };

const report = throwError('assetManager');
/** Pictures first: the slide needs them to show. */
const LOAD_ORDER = ['img', 'audio', 'video'];

let library: Assets | undefined;

/** The media of the course by their ids. */
export const assetManager = {
  initialize(assets: Assets): void {
    library = assets;
  },

  getAsset(id: number | string): Asset | undefined {
    const asset = library?.get(id);
    if (!asset) report('getAsset', 'No asset with id of', backtick(id));
    return asset;
  },

  /** Empty for an id that names nothing, which is reported. */
  getAssetUrl(id: number | string): string {
    return assetManager.getAsset(id)?.url() ?? '';
  },

  loadAssets(ids: (number | string)[], isForView?: boolean): AssetLoads {
    if (!Array.isArray(ids)) report('loadAssets', 'Must pass in an array of asset ids');
    const loads = assetManager
      .prioritizeAssets(Array.isArray(ids) ? ids : [])
      .map((asset) => asset.load(isForView));
    return Object.assign(after(...loads), { dfds: loads.map(({ dfd }) => dfd) });
  },

  prioritizeAssets(ids: (number | string)[]): Asset[] {
    const assets = ids.map(assetManager.getAsset).filter((asset) => asset !== undefined);
    const rank = (asset: Asset) => Math.max(0, LOAD_ORDER.indexOf(asset.type() ?? ''));
    return assets.sort((a, b) => rank(a) - rank(b));
  },

  /** Drops the decoded sounds; other media stay. */
  offloadAssets(ids: (number | string)[]): void {
    for (const asset of ids.map(assetManager.getAsset)) {
      if (asset?.isType('audio')) audioManager.forget(asset.url());
    }
  },
};
