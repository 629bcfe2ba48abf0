/*
 * Tells what kind of background a model brings and, for a picture, finds its asset, its address
 * and its place on the page. The picture methods build on one another, starting from the asset id,
 * and need a background of type `swf`.
 */
import type { Background } from '../../course-data/index.ts';
import type { BaseModel } from '../base/BaseModel.ts';
import { mixin } from '../base/mixer.ts';
import { pxify } from '../base/utils.ts';
import type { Asset } from '../media/Asset.ts';
import { assetManager } from '../media/assetManager.ts';
import type { BaseView } from '../view/BaseView.ts';

/** The background that an object brings of its own. */
export interface Backgroundable {
  hasVectorBackground(): boolean;
  hasImageBackground(): boolean;
  getImageBgAssetId(): number;
  getImageBgAsset(): Asset | undefined;
  getImageBgUrl(): string;
  getImageBgStyle(): Record<string, string>;
}

interface Self extends BaseView, Backgroundable {
  props: BaseView['props'] & { model: BaseModel; winScale: number };
}

type PictureBackground = Extract<Background, { type: 'swf' }>;

export const backgroundable = mixin<Self>({
  hasVectorBackground() {
    return backgroundOf(this)?.type === 'vector';
  },

  hasImageBackground() {
    return backgroundOf(this)?.type === 'swf';
  },

  // Ask `hasImageBackground` first: without a background this throws, as the cast does not check
  // anything.
  getImageBgAssetId() {
    return (backgroundOf(this) as PictureBackground).imagedata.assetId;
  },

  getImageBgAsset() {
    return assetManager.getAsset(this.getImageBgAssetId());
  },

  getImageBgUrl() {
    return assetManager.getAssetUrl(this.getImageBgAssetId());
  },

  getImageBgStyle() {
    const asset = this.getImageBgAsset();
    // Lengths are scaled to window pixels, so 40 at a scale of 1.5 becomes 60. An asset that is
    // not found gives 0 for each length.
    const px = (length = 0) => pxify(length * this.props.winScale);
    return {
      position: 'absolute',
      left: px(asset?.mobiledx()),
      top: px(asset?.mobiledy()),
      width: px(asset?.width()),
      height: px(asset?.height()),
    };
  },
});

const backgroundOf = ({ props: { model } }: Self) =>
  model.get('background') as Background | undefined;
